namespace Tarrowind.Bulwarth.Audio;

/// <summary>Lets a button be felt: <c>Components = [new TapticController()]</c>.</summary>
public sealed class TapticController : Component
{
    public const int TapMilliseconds = 25;

    protected override void OnCreated()
    {
        var vibration = KRGC.Features.Vibration();
        ((Clickable)Object).Clicked += () => vibration.SimpleVibrate(TapMilliseconds);
    }
}

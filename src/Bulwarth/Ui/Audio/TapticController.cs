namespace Tarrowind.Bulwarth.Audio;

/// <summary>Makes the device vibrate at each click on a button: <c>Components = [new TapticController()]</c>.</summary>
public sealed class TapticController : Component
{
    public const int TapMilliseconds = 25;

    protected override void OnCreated()
    {
        var vibration = KRGC.Features.Vibration();
        ((Clickable)Object).Clicked += () => vibration.SimpleVibrate(TapMilliseconds);
    }
}

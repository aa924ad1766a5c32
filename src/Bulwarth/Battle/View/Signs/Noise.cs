namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>Goes on as long as its object is shown and it is not switched off itself.</summary>
public sealed class Noise(SoundId sound) : Component
{
    private IDisposable? playing;

    protected override void OnEnabled() => playing = Stage.Sound.Loop(sound);

    protected override void OnDisabled() => playing?.Dispose();
}

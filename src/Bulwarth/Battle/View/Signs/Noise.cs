namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>Plays a looping sound while its object is shown and the component is enabled.</summary>
public sealed class Noise(SoundId sound) : Component
{
    private IDisposable? playing;

    protected override void OnEnabled() => playing = Stage.Sound.Loop(sound);

    protected override void OnDisabled() => playing?.Dispose();
}

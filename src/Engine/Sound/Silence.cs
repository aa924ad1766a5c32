namespace Tarrowind.Engine.Sound;

/// <summary>A speaker without output, for runs without a window. It records what it was asked to play.</summary>
public sealed class Silence : ISpeaker
{
    private readonly List<SoundId> played = [];
    private readonly float[] volumes = new float[ISpeaker.Voices];

    /// <summary>Every sound that was started, in order.</summary>
    public IReadOnlyList<SoundId> Played => played;

    public bool IsPaused { get; set; }

    public void Play(int voice, SoundId sound, ReadOnlySpan<float> samples, float volume, float speed)
    {
        played.Add(sound);
        volumes[voice] = volume;
    }

    public void Continue(int voice, ReadOnlySpan<float> samples) { }

    /// <summary>Always reports a full buffer, so that no music is rendered for it.</summary>
    public float SecondsLeft(int voice) => float.PositiveInfinity;

    public void SetVolume(int voice, float volume) => volumes[voice] = volume;

    public void Stop(int voice) => volumes[voice] = 0;
}

/*
 * Stands in for the sound hardware: the player fills voices through Play and Continue, and Pass
 * uses up their remaining seconds. Tests then read which voices still have time and volume left,
 * or the samples they were given, which include those queued but not yet due.
 */
namespace Tarrowind.Engine.Tests.Sound;

/// <summary>Plays samples as time passes, like a real speaker, and records them.</summary>
internal sealed class TestSpeaker : ISpeaker
{
    private readonly Voice[] voices = [.. Enumerable.Range(0, ISpeaker.Voices).Select(_ => new Voice())];

    public bool IsPaused { get; set; }

    /// <summary>The audible sounds, sorted by name.</summary>
    public IEnumerable<SoundId> Sounding => voices.Where(voice => voice is { SecondsLeft: > 0, Volume: > 0.01f })
        .Select(voice => voice.Sound).OrderBy(sound => sound.Name);

    public float VolumeOf(SoundId sound) => voices.Single(voice => voice.Sound == sound && voice.SecondsLeft > 0).Volume;

    /// <summary>All samples that the sound has played.</summary>
    public List<float> Heard(SoundId sound) => voices.SingleOrDefault(voice => voice.Sound == sound)?.Samples ?? [];

    public void Pass(float seconds)
    {
        foreach (var voice in voices)
            voice.SecondsLeft = Math.Max(voice.SecondsLeft - seconds, 0);
    }

    public void Play(int voice, SoundId sound, ReadOnlySpan<float> samples, float volume, float speed)
    {
        // A new Voice drops the samples of whatever played here before, so Heard covers only the
        // latest start.
        voices[voice] = new Voice { Sound = sound, Volume = volume };
        Continue(voice, samples);
    }

    public void Continue(int voice, ReadOnlySpan<float> samples)
    {
        voices[voice].Samples.AddRange(samples);
        // Samples of both channels are counted together, 88200 a second: 44100 of them last half a
        // second.
        voices[voice].SecondsLeft += samples.Length / 88200f;
    }

    public float SecondsLeft(int voice) => voices[voice].SecondsLeft;

    public void SetVolume(int voice, float volume) => voices[voice].Volume = volume;

    /// <summary>
    /// Sound and Samples stay, so Heard still answers after a stop.
    /// </summary>
    public void Stop(int voice) => voices[voice].SecondsLeft = 0;

    private sealed class Voice
    {
        public readonly List<float> Samples = [];
        public SoundId Sound;
        public float SecondsLeft, Volume;
    }
}

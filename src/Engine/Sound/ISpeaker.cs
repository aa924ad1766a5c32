namespace Tarrowind.Engine.Sound;

/// <summary>What the player listens to: a few voices that sound together, each playing one thing at a time.</summary>
public interface ISpeaker
{
    const int Voices = 16;

    /// <summary>How loud a voice at full volume is. A full battle then has the loudness of other games (see the bench).</summary>
    const float Gain = 1.5f;

    /// <summary>Nothing is heard meanwhile, and everything goes on from where it was.</summary>
    bool IsPaused { get; set; }

    /// <summary>Plays samples, 44,100 a second with left and right in turn, in place of whatever the voice played.</summary>
    /// <param name="voice">From 0.</param>
    /// <param name="sound">The sound's name, for tests that record what is played.</param>
    /// <param name="samples">May be used again after the call.</param>
    /// <param name="volume">From 0 to 1.</param>
    /// <param name="speed">2 plays twice as fast and an octave higher.</param>
    void Play(int voice, SoundId sound, ReadOnlySpan<float> samples, float volume, float speed);

    /// <summary>Adds to what the voice plays. A sound without an end is fed with this.</summary>
    void Continue(int voice, ReadOnlySpan<float> samples);

    /// <summary>How much the voice has left to play.</summary>
    float SecondsLeft(int voice);

    void SetVolume(int voice, float volume);

    void Stop(int voice);
}

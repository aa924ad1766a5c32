namespace Tarrowind.Engine.Sound;

/// <summary>The sound output: a few voices that play at the same time, one sound each.</summary>
public interface ISpeaker
{
    const int Voices = 16;

    /// <summary>Amplifies every voice, so that a full battle is about as loud as other games. The bench measures it.</summary>
    const float Gain = 1.5f;

    /// <summary>While paused, the speaker is silent; every voice then continues where it was.</summary>
    bool IsPaused { get; set; }

    /// <summary>Stops what the voice is playing, and plays these samples instead.</summary>
    /// <param name="voice">From 0.</param>
    /// <param name="sound">The sound's name, for tests that record what is played.</param>
    /// <param name="samples">Left and right in turn, 44,100 of each per second. The buffer may be reused after the call.</param>
    /// <param name="volume">From 0 to 1.</param>
    /// <param name="speed">2 plays twice as fast and an octave higher.</param>
    void Play(int voice, SoundId sound, ReadOnlySpan<float> samples, float volume, float speed);

    /// <summary>Appends samples to what the voice is playing.</summary>
    void Continue(int voice, ReadOnlySpan<float> samples);

    /// <summary>How much the voice has left to play.</summary>
    float SecondsLeft(int voice);

    void SetVolume(int voice, float volume);

    void Stop(int voice);
}

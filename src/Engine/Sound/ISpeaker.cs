namespace Tarrowind.Engine.Sound;

/// <summary>Plays samples: 44,100 a second, left and right in turn, from -1 to 1.</summary>
public interface ISpeaker
{
    /// <returns>A number by which <see cref="Stop"/> and <see cref="SetVolume"/> know the sound.</returns>
    int Play(float[] samples, float volume, bool loops);

    void Stop(int sound);

    void SetVolume(int sound, float volume);

    /// <summary>Once a frame: feeds what loops.</summary>
    void Update();
}

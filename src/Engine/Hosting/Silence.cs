/*
 * Discards all sound calls; Play returns 0 every time, a number that Stop and SetVolume ignore.
 */
using Tarrowind.Engine.Sound;

namespace Tarrowind.Engine.Hosting;

/// <summary>The speaker where nobody listens.</summary>
public sealed class Silence : ISpeaker
{
    public int Play(float[] samples, float volume, bool loops) => 0;

    public void Stop(int sound) { }

    public void SetVolume(int sound, float volume) { }

    public void Update() { }
}

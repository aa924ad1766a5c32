namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Jumps when it is touched, for the fun of it: nothing follows.</summary>
/// <param name="voice">Heard with it.</param>
/// <param name="trick">What it can do besides.</param>
internal sealed class Ticklish(SoundId voice, Action? trick = null) : Component, IPressed
{
    public void Pressed(PointerEvent pointer) => Jump();

    public void Jump()
    {
        Stage.Sound.Play(voice);
        Object.Get<Bouncing>()?.Bounce(1);
        trick?.Invoke();
    }
}

namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Makes its object jump with a sound when tapped. It has no effect on the game.</summary>
/// <param name="voice">The sound that it makes.</param>
/// <param name="trick">Something else that it does when tapped.</param>
internal sealed class Ticklish(SoundId voice, Action? trick = null) : Component, IPressHandler
{
    public void Pressed(PointerEvent pointer) => Jump();

    public void Jump()
    {
        Stage.Sound.Play(voice);
        Object.Get<Bouncing>()?.Bounce(1);
        trick?.Invoke();
    }
}

using Tarrowind.Engine.Input;
using Tarrowind.Engine.Objects;
using Tarrowind.Engine.Sound;

namespace Tarrowind.Bulwarth.Scenery;

/// <summary>Jumps when it is touched, for the fun of it: nothing follows.</summary>
internal sealed class Ticklish(SoundId voice) : Component, IPressed
{
    public void Pressed(PointerEvent pointer)
    {
        Stage.Sound.Play(voice);
        Object.Get<Bouncing>()?.Bounce(1);
    }
}

namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>Covers a screen while the player can only wait. A tap speeds time up until the cover is gone.</summary>
public sealed class Haste : Clickable
{
    private const float Speed = 5;

    public Haste()
    {
        Anchor = Anchor.Fill;
        Clicked += () => Stage.Clock.Scale = Speed;
    }

    protected override void OnDisabled()
    {
        Stage.Clock.Scale = 1;
        base.OnDisabled();
    }
}

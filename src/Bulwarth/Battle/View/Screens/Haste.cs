namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>Covers a screen while the player can only wait: time goes faster, and after a tap faster still.</summary>
public sealed class Haste : Clickable
{
    private const float Pace = 3, PaceAfterTap = 5;

    public Haste()
    {
        Anchor = Anchor.Fill;
        Clicked += () => Stage.Clock.Scale = PaceAfterTap;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Stage.Clock.Scale = Pace;
    }

    protected override void OnDisabled()
    {
        Stage.Clock.Scale = 1;
        base.OnDisabled();
    }
}

namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Lies over the whole window, between what is open and what is behind it: dark, and out of reach.</summary>
public sealed class Shade : Widget
{
    public Shade()
    {
        Anchor = Anchor.Fill;
        IsHitTarget = true;
        HitShape = static _ => true;
    }

    protected override void Draw(Painter painter) => painter.Fill(GetUpwards<Canvas>()!.Visible, Theme.Blocker);
}

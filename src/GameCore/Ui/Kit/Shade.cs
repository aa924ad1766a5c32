namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Darkens the whole window behind an open screen or alert, and blocks taps on it.</summary>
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

/*
 * Draws a sheet of paper over a page's content and fades it in and out.
 */
namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>Covers all of a page's content, inside its frame.</summary>
internal abstract class FragmentCover : Fader
{
    protected FragmentCover() : base(seconds: 0.2f)
    {
        Floating = true;
        Anchor = Anchor.Fill;
        Margins = Panel.Inside;
        // Takes the taps, so the content underneath can't be used meanwhile.
        IsHitTarget = true;
        Spacing = Theme.Gap;
    }

    public void Hide() => Fade(false);

    protected override void Draw(Painter painter) => painter.Fill(Area, Theme.Paper, 8);
}

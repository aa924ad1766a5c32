namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>Darkens the upper edge of a list while it is scrolled down.</summary>
public sealed class ScrollShadow : Fader
{
    /// <summary>There is no shadow within this fraction of the way from the top.</summary>
    private const float NearTop = 0.05f;

    public ScrollShadow(ScrollView view) : base(seconds: 0.2f)
    {
        Anchor = Anchor.FillTop;
        Height = 10;
        Add(new Picture(Sprites.Clans.Window.Shadow) { Floating = true, Anchor = Anchor.Fill });
        // A list that fits counts as scrolled to its end, so this checks the offset too.
        view.Changed += () => Fade(view.Offset.Y > 0 && view.Part.Y < 1 - NearTop);
    }
}

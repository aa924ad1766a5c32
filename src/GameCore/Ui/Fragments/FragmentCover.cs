namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>Lies over all that a page shows, inside its frame.</summary>
internal abstract class FragmentCover : Column
{
    private const float FadeSeconds = 0.2f;

    protected FragmentCover()
    {
        (Floating, Anchor, Margins, TakesHits) = (true, Anchor.Fill, new Borders(15, 29, 15, 15), true);
        (Alpha, Active, Spacing) = (0, false, Theme.Gap);
    }

    public bool IsShown { get; private set; }

    public void Hide() => Fade(false);

    protected void Show() => Fade(true);

    protected override void Draw(Painter painter) => painter.Fill(Area, Theme.Paper, 8);

    private void Fade(bool isShown)
    {
        if (IsShown == isShown)
            return;
        IsShown = isShown;
        this.KillTweens();
        Active = true;
        this.FadeTo(isShown ? 1 : 0, FadeSeconds).InRealTime().OnEnd(() => Active = isShown);
    }
}

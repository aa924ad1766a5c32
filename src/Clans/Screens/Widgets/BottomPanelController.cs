using Tarrowind.GameCore.Ui.BackPress;

namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>
/// A sheet that slides up from the bottom of its area, which is the whole parent by default. The back key closes it.
/// </summary>
public class BottomPanelController : Widget, IBackPressListener
{
    private const float TransitionTime = 0.2f;

    private readonly Widget sheet;
    private readonly Dimming background;
    private Block? onClose;

    /// <param name="content">The sheet. It sits at the bottom centre unless it has another anchor.</param>
    /// <param name="dims">Whether the rest of the area goes dark, and closes the sheet on a tap.</param>
    public BottomPanelController(Widget content, bool dims)
    {
        Floating = true;
        Anchor = Anchor.Fill;
        Active = false;
        if (content.Anchor == Anchor.Center)
            content.Anchor = Anchor.Bottom;
        content.IsHitTarget = true;
        Content = content;
        Add(background = new Dimming(ClosePanel) { Anchor = Anchor.Fill, Alpha = 0, Active = dims });
        Add(new Widget
        {
            Anchor = Anchor.Fill, Clips = true,
            Children = [sheet = new Widget { Anchor = Anchor.Fill, Alpha = 0, Children = [content] }],
        });
        AddComponent(new BackPressListening(this));
    }

    public bool PanelIsOpen { get; private set; }

    /// <summary>A widget whose height changes between these two values to make room for the open sheet.</summary>
    public (Widget Widget, float ClosedHeight, float OpenedHeight)? Room { get; init; }

    protected Widget Content { get; }

    /// <param name="onClose">Called when the sheet starts to close. Ignored if the sheet is already open.</param>
    public virtual void OpenPanel(Block? onClose = null)
    {
        if (PanelIsOpen)
            return;
        this.onClose = onClose;
        PanelIsOpen = true;
        IsHitTestVisible = true;
        if (!Active)
        {
            Active = true;
            sheet.Position = new Vector2(0, -Content.Height);
        }

        Slide();
    }

    public virtual void ClosePanel()
    {
        if (!PanelIsOpen)
            return;
        PanelIsOpen = false;
        IsHitTestVisible = false;
        Slide();
        onClose.SafeInvoke();
    }

    bool IBackPressListener.OnBackPress()
    {
        var wasOpen = PanelIsOpen;
        ClosePanel();
        return wasOpen;
    }

    private void Slide()
    {
        if (IsGone)
            return;
        Stage.Sound.Play(PanelIsOpen ? Sounds.PanelOpen : Sounds.PanelClose);
        sheet.KillTweens();
        sheet.SlideToY(PanelIsOpen ? 0 : -Content.Height, TransitionTime).InRealTime().OnEnd(() => Active = PanelIsOpen);
        sheet.Change(() => sheet.Alpha, alpha => sheet.Alpha = background.Alpha = alpha, PanelIsOpen ? 1 : 0, TransitionTime)
            .InRealTime();
        if (Room is var (room, closed, opened))
            sheet.Change(() => room.Height, to => room.Height = to, PanelIsOpen ? opened : closed, TransitionTime).InRealTime();
    }

    private sealed class Dimming(Action close) : Clickable(close)
    {
        protected override void Draw(Painter painter) => painter.Fill(Area, Theme.Plate, 8);
    }
}

using Tarrowind.Clans.Screens.Menus;
using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.Clans.Screens.Window;

/// <summary>A panel of the clans window: the frame, a loader and an error over it, and a stack of pages on top.</summary>
public abstract class ClanPanel : CorePanel
{
    private readonly Shade shade = new();
    private bool isUnderPanel, isClosing;

    protected ClanPanel(ClansContext context, Phrase title) : this(context, title, new Widget { Anchor = Anchor.Fill }) { }

    private ClanPanel(ClansContext context, Phrase title, Widget sliding) : base(sliding)
    {
        Context = context with { ShowPage = Fragments.AddFragment, Menus = Add(new ContextController(context.Core)) };
        Add(shade).SiblingIndex = 0;
        Frame = sliding.Add(new Panel(title));
        Body = ClanLayout.AddBody(Frame);
        Frame.Add(Loader);
        Error = Frame.Add(new ErrorController(() => CloseRequest()));
        Frame.Ribbon.BringToFront();
        CloseButton = Frame.Add(new RoundButton(Sprites.Icons.Close, () => CloseRequest())
        {
            Floating = true, Anchor = Anchor.TopRight.Astride, Position = new Vector2(-9, -9),
        });
        Add(Fragments).FragmentsCountChanged += _ => ShowCovering();
    }

    public ClansContext Context { get; }

    public LoaderController Loader { get; } = new();

    public ErrorController Error { get; }

    /// <summary>The panel that this one hides while open.</summary>
    internal ClanPanel? Below { get; set; }

    protected ClanCore Core => Context.Core;

    protected IState State => Context.State;

    protected Panel Frame { get; }

    /// <summary>
    /// Covers the whole screen, not only the frame. Place the panel's widgets in it with <see cref="ClanLayout.FromTop"/>.
    /// </summary>
    protected Widget Body { get; }

    protected RoundButton CloseButton { get; }

    /// <summary>Neither closing nor covered by a page or another panel.</summary>
    protected bool IsInFront => !isClosing && !IsCovered;

    protected sealed override FragmentsController Fragments { get; } = new() { LiesOnPanel = true };

    private bool IsCovered => isUnderPanel || Fragments.FragmentsCount > 0;

    public override void Open()
    {
        base.Open();
        Stage.Sound.Play(Sounds.PanelOpen);
        CoverBelow(true);
    }

    public override void Close()
    {
        if (isClosing)
            return;
        isClosing = true;
        // Blocks all taps: a page opened now would vanish with the panel, and the game behind it isn't back yet.
        Add(new Widget { Anchor = Anchor.Fill, IsHitTarget = true, HitShape = static _ => true });
        Stage.Input.SetFocus(null);
        Stage.Sound.Play(Sounds.PanelClose);
        CoverBelow(false);
        base.Close();
    }

    private void CoverBelow(bool isCovered)
    {
        if (Below is not { IsGone: false, isClosing: false } below)
            return;
        below.isUnderPanel = isCovered;
        below.ShowCovering();
    }

    /// <summary>Hides the frame and shade while a page or another panel covers them with its own.</summary>
    private void ShowCovering()
    {
        if (IsCovered && Stage.Input.Focus is SceneObject focus && focus.IsWithin(Frame))
            Stage.Input.SetFocus(null);
        foreach (var part in (Widget[])[Frame, shade])
        {
            part.KillTweens();
            part.FadeTo(IsCovered ? 0 : 1, TransitionStep).With(IsCovered ? Ease.InQuad : Ease.OutQuad).InRealTime();
        }
    }
}

namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>A screen that slides up when it opens; when it closes, it slides down and is destroyed.</summary>
public abstract class CorePanel : Widget, IBackPressListener
{
    protected const float TransitionStep = 0.2f;

    private readonly Widget content;
    private bool processing, isClosing;

    /// <param name="content">The part that slides. Anything behind it, such as a shade, only fades.</param>
    protected CorePanel(Widget content)
    {
        Anchor = Anchor.Fill;
        this.content = Add(content);
        AddComponent(new BackPressListening(this));
    }

    /// <summary>Opens the panel's pages; null if it has none.</summary>
    public FragmentsSystem? FragmentsSystem { get; private set; }

    protected PanelsController Controller { get; private set; } = null!;

    /// <summary>Holds the panel's pages; null if it has none.</summary>
    protected virtual FragmentsController? Fragments => null;

    public virtual void Open()
    {
        processing = true;
        Alpha = 0;
        content.Position = new Vector2(0, -Height);
        this.FadeTo(1, TransitionStep).InRealTime();
        content.SlideToY(0, TransitionStep).InRealTime().OnEnd(Showed);
    }

    public virtual void Close()
    {
        if (isClosing)
            return;
        isClosing = true;
        this.FadeTo(0, TransitionStep).InRealTime();
        content.SlideToY(-Height, TransitionStep).With(Ease.InQuad).InRealTime().OnEnd(Hided);
    }

    /// <summary>Closes the panel and returns true, unless it is still opening.</summary>
    public virtual bool CloseRequest()
    {
        if (processing)
            return false;
        Close();
        return true;
    }

    /// <summary>Called when the panel in front of this one has closed.</summary>
    public virtual void Refresh() { }

    /// <summary>Handles the key even if the panel can't close yet.</summary>
    public virtual bool OnBackPress()
    {
        CloseRequest();
        return true;
    }

    internal void Inject(PanelsController controller, FragmentsSystemFactory fragmentsSystemFactory)
    {
        Controller = controller;
        if (Fragments is { } fragments)
            FragmentsSystem = fragmentsSystemFactory.Create(fragments);
    }

    protected virtual void Showed() => processing = false;

    protected virtual void Hided()
    {
        Controller.PanelClosed(this);
        Destroy();
    }
}

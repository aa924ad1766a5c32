namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>One of the framework's own screens. It slides up when it opens, and down when it is closed, which ends it.</summary>
public abstract class CorePanel : Widget, IBackPressListener
{
    protected const float TransitionStep = 0.2f;

    private readonly Widget content;
    private bool processing, isClosing;

    /// <param name="content">Slides. What is added behind it, a shade for instance, only fades.</param>
    protected CorePanel(Widget content)
    {
        Anchor = Anchor.Fill;
        this.content = Add(content);
        AddComponent(new BackPressListening(this));
    }

    /// <summary>Opens pages in it, if it has a place for them.</summary>
    public FragmentsSystem? FragmentsSystem { get; private set; }

    protected PanelsController Controller { get; private set; } = null!;

    /// <summary>The place for pages in it.</summary>
    protected virtual FragmentsController? Fragments => null;

    public virtual void Open()
    {
        processing = true;
        (Alpha, content.Position) = (0, new Vector2(0, -Height));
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

    /// <summary>While it is still opening it refuses.</summary>
    public virtual bool CloseRequest()
    {
        if (processing)
            return false;
        Close();
        return true;
    }

    /// <summary>The panel over it has closed.</summary>
    public virtual void Refresh() { }

    /// <summary>A panel that refuses to close uses the key up as well.</summary>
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

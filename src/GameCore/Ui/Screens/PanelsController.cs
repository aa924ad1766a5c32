namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>A layer of panels. The last one opened is in front.</summary>
public class PanelsController
{
    private const float FadeSeconds = 0.2f;

    private readonly FragmentsSystemFactory fragmentsSystemFactory;
    private readonly List<CorePanel> openedPanels = [];

    /// <param name="fragmentsSystemFactory">For panels with pages in them.</param>
    /// <param name="root">Holds the panels. Inactive until the first one opens, and while the layer is hidden.</param>
    public PanelsController(FragmentsSystemFactory fragmentsSystemFactory, Widget root)
    {
        this.fragmentsSystemFactory = fragmentsSystemFactory;
        Root = root;
        root.Active = false;
    }

    public event Block<bool>? OnShowStateChanged;

    public CorePanel? CurrentPanel => openedPanels.LastOrDefault();

    /// <summary>Whether any panel of the layer is open, even if the layer is hidden.</summary>
    public bool IsShowed
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            OnShowStateChanged.SafeInvoke(value);
        }
    }

    protected IReadOnlyList<CorePanel> OpenedPanels => openedPanels;

    protected Widget Root { get; }

    /// <summary>Slides a new panel in, in front of the others.</summary>
    public void Open(CorePanel panel)
    {
        Place(panel);
        Enter();
        panel.Open();
    }

    public void CloseAllBesides<T>()
    {
        foreach (var panel in openedPanels.Where(static panel => panel is not T).ToList())
            panel.Close();
    }

    public void ShowRoot(bool instant)
    {
        Root.KillTweens();
        Root.Active = true;
        if (instant)
            Root.Alpha = 1;
        else
            Root.FadeTo(1, FadeSeconds).InRealTime();
    }

    public void HideRoot()
    {
        Root.KillTweens();
        Root.FadeTo(0, FadeSeconds).InRealTime().OnEnd(() => Root.Active = false);
    }

    internal void PanelClosed(CorePanel panel)
    {
        var isCurrent = panel == CurrentPanel;
        if (!openedPanels.Remove(panel))
            return;
        if (isCurrent)
            CurrentPanel?.Refresh();
        IsShowed &= openedPanels.Count > 0;
        Root.Stage.Unloading.RequestUnload();
    }

    protected void Place(CorePanel panel)
    {
        panel.Inject(this, fragmentsSystemFactory);
        openedPanels.Add(panel);
        // Removes it from the list however it is destroyed.
        panel.Own(Disposable.Create(() => PanelClosed(panel)));
        Root.Add(panel);
    }

    protected void Enter()
    {
        ShowRoot(instant: true);
        IsShowed = true;
    }
}

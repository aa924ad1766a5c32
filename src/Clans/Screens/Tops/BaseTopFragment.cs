namespace Tarrowind.Clans.Screens.Tops;

/// <summary>Base of a page with the game's own rankings, one on each tab, and a loader for further rows.</summary>
public abstract class BaseTopFragment : Fragment
{
    private const float TabWidth = 110;

    private readonly CircleLoader circleLoader = new();

    protected BaseTopFragment(Phrase title, params Phrase[] tabs) : base(title)
    {
        Body = ClanLayout.AddBody(Frame);
        foreach (var (index, text) in tabs.Index())
            Body.Add(new Tab(text)
            {
                Group = TopSwitchController, IsOn = index == 0,
            }.FromTop(41 + index * TabWidth, 50, TabWidth - 4, 28));
        Body.Add(new Well().FromTop(34, 77, 599, 272));
        Body.Add(circleLoader.FromTop(322, 318, 22, 22));
        TopSwitchController.Changed += index => SwitchTop(index, force: false);
        circleLoader.OnShow += OnCircleLoaderShowed;
    }

    public ToggleGroup TopSwitchController { get; } = new();

    /// <summary>
    /// Covers the whole screen, not only the frame. Place the page's widgets in it with <see cref="ClanLayout.FromTop"/>.
    /// </summary>
    protected Widget Body { get; }

    public void ShowCircleLoader() => circleLoader.Show();

    public void HideCircleLoader() => circleLoader.Hide();

    /// <param name="index">Index of the tab.</param>
    /// <param name="force">Whether the page has just opened.</param>
    protected abstract void SwitchTop(int index, bool force);

    protected virtual void OnCircleLoaderShowed() { }

    protected override void OnFirstFrame() => SwitchTop(0, force: true);
}

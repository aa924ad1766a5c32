namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>A stack of pages. The last one is in front; the others wait behind it, unseen.</summary>
public sealed class FragmentsController : Widget, ILateUpdate
{
    /// <summary>A little longer than the shade takes to fade.</summary>
    private const float HideSeconds = 0.21f;

    private const float FadeSeconds = 0.2f;

    private readonly List<Fragment> fragments = [];
    private readonly Shade shade = new() { Alpha = 0 };
    private Tween? hiding;

    public FragmentsController()
    {
        Anchor = Anchor.Fill;
        Active = false;
        Add(shade);
    }

    public event Block<int>? FragmentsCountChanged;

    /// <summary>Raised when all pages have closed, and the shade behind them has faded.</summary>
    public event Block? Closed;

    /// <summary>Whether there is a panel behind the stack to go back to. Then the first page has a back button, too.</summary>
    public bool LiesOnPanel { get; init; }

    public int FragmentsCount => fragments.Count;

    public Fragment? CurrentFragment => fragments.LastOrDefault();

    /// <summary>Opens a page over the others. It replaces an older one with the same id.</summary>
    public void AddFragment(Fragment fragment)
    {
        Show();
        foreach (var same in fragments.FindAll(other => other.FragmentId == fragment.FragmentId))
        {
            fragments.Remove(same);
            same.Leave();
        }

        CurrentFragment?.LostFocus();
        fragments.Add(fragment);
        fragment.FragmentsController = this;
        // Takes the page off the stack however it is destroyed.
        fragment.Own(Disposable.Create(() => Close(fragment)));
        fragment.Own(Disposable.Create(() => fragment.Stage.Unloading.RequestUnload()));
        Add(fragment);
        CountChanged();
    }

    /// <summary>Does nothing when the page has left the stack already.</summary>
    public void Close(Fragment fragment)
    {
        var isCurrent = fragment == CurrentFragment;
        if (IsGone || !fragments.Remove(fragment))
            return;
        if (isCurrent)
            CurrentFragment?.OnFocus();
        fragment.Leave();
        CountChanged();
    }

    public void CloseAll()
    {
        if (CurrentFragment is not { } current)
            return;
        var covered = fragments[..^1];
        fragments.Clear();
        foreach (var fragment in covered)
            fragment.Destroy();
        current.Leave();
        CountChanged();
    }

    /// <summary>Pages fade in as they slide into place, and fade out what is behind them.</summary>
    void ILateUpdate.LateUpdate()
    {
        var uncovered = 1f;
        for (var i = Children.Count - 1; i >= 0; i--)
        {
            if (Children[i] is not Fragment fragment)
                continue;
            fragment.Alpha = uncovered * (1 - fragment.Aside * fragment.Aside);
            uncovered *= fragment.Aside;
        }
    }

    private void CountChanged()
    {
        for (var i = 0; i < fragments.Count; i++)
            fragments[i].IsFirst = i == 0 && !LiesOnPanel;
        FragmentsCountChanged.SafeInvoke(fragments.Count);
        if (fragments.Count == 0)
            Hide();
    }

    private void Show()
    {
        hiding?.Kill();
        Active = true;
        shade.FadeTo(1, FadeSeconds).InRealTime();
    }

    private void Hide()
    {
        shade.FadeTo(0, FadeSeconds).InRealTime();
        hiding = this.Later(HideSeconds, () =>
        {
            Active = false;
            Closed.SafeInvoke();
        }).InRealTime();
    }
}

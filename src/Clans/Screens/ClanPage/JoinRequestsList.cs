namespace Tarrowind.Clans.Screens.ClanPage;

/// <summary>All who wait to be accepted into the player's clan.</summary>
public sealed class JoinRequestsList : Widget
{
    /// <summary>Others may apply while the moderator looks at the list.</summary>
    private const long RefreshSeconds = 30;

    private readonly ClansContext context;
    private readonly HashSet<string> listed = [];
    private readonly Column cellsRoot = new() { ExpandWidth = true, Spacing = 4, Padding = new Borders(5, 4, 12, 4) };
    private readonly Label emptyText = new(Texts.ClansReqNone) { Style = Theme.Heading with { Color = Theme.FaintInk } };
    private long nextRefresh;

    public JoinRequestsList(ClansContext context)
    {
        this.context = context;
        Children =
        [
            new Well { Anchor = Anchor.Fill },
            emptyText,
            new ScrollView
            {
                Anchor = Anchor.Fill, Margins = new Borders(0, 2, 0, 2), Content = cellsRoot, Children = [new ScrollRail()],
            },
        ];
        AddComponent(new Ticker(() => Refresh().Forget()));
    }

    /// <summary>The player has accepted or declined an applicant, or another one has come.</summary>
    public event Action? Changed;

    /// <summary>Applicants whose profile cannot be had are listed all the same, under a temporary name.</summary>
    public async Task<Reply<ClanUser[]>> LoadPlayers()
    {
        var reply = await context.Core.GetIncomingPlayers();
        if (reply.Value is { } users)
            context.Failed("OnProfilesLoadFailed", await context.State.ProfileCache.LoadPlayersAsync(users));
        return reply;
    }

    public void Show(ClanUser[] users)
    {
        nextRefresh = context.Core.Now + RefreshSeconds;
        listed.Clear();
        listed.UnionWith(users.Select(static user => user.Id));
        emptyText.Active = users.Length == 0;
        cellsRoot.DestroyChildren();
        foreach (var (index, user) in users.Index())
        {
            cellsRoot.Add(new JoinRequestCell(context, user, index + 1, answered: () =>
            {
                // They may apply again.
                listed.Remove(user.Id);
                Changed?.Invoke();
            }));
        }
    }

    /// <summary>Those who were answered stay, with the answer, until somebody new has come.</summary>
    private async Task Refresh()
    {
        if (context.Core.Now < nextRefresh || !context.State.Role.IsModerator())
            return;

        nextRefresh = context.Core.Now + RefreshSeconds;
        // As of now: who is answered during the load may still be in its reply.
        string[] known = [.. listed];
        if ((await LoadPlayers()).Value is not { } users || IsGone || users.All(user => known.Contains(user.Id)))
            return;

        Show(users);
        Changed?.Invoke();
    }
}

/// <summary>The applicants on a page of their own.</summary>
public sealed class ClanJoinRequestsFragment(ClansContext context) : ClanFragment(context, Texts.ClansClanTabRequests)
{
    public override ClanFragmentKind Kind => ClanFragmentKind.ClanJoinRequests;

    protected override bool IsAllowed => State.Role.IsModerator();

    protected override void OnCreated()
    {
        base.OnCreated();
        var list = Body.Add(new JoinRequestsList(Context).FromTop(34, 52, 599, 297));
        Load("OnClanUsersLoadingFailed", list.LoadPlayers, list.Show).Forget();
    }
}

namespace Tarrowind.Clans.Screens.ClanPage;

/// <summary>The applicants to the player's clan.</summary>
public sealed class JoinRequestsList : Widget
{
    private readonly ClansContext context;

    /// <summary>Ids of the listed applicants who haven't been answered yet.</summary>
    private readonly HashSet<string> waiting = [];
    private int listed;

    private readonly Column cellsRoot = new() { ExpandWidth = true, Spacing = 4, Padding = new Insets(5, 4, 12, 4) };
    private readonly Label emptyText = new(Texts.ClansReqNone) { Style = Theme.Heading with { Color = Theme.FaintInk } };

    public JoinRequestsList(ClansContext context)
    {
        this.context = context;
        Children =
        [
            new Well { Anchor = Anchor.Fill },
            emptyText,
            new ScrollView
            {
                Anchor = Anchor.Fill, Margins = new Insets(0, 2, 0, 2), Content = cellsRoot, Children = [new ScrollRail()],
            },
        ];
    }

    /// <summary>Raised after the player has answered an applicant, even if another moderator was faster.</summary>
    public event Action? Changed;

    /// <summary>Succeeds even if profiles can't be loaded: applicants without one are listed under a temporary name.</summary>
    public async Task<Reply<ClanUser[]>> LoadPlayers()
    {
        var reply = await context.Core.GetIncomingPlayers();
        if (reply.Value is { } users)
            context.Failed("OnProfilesLoadFailed", await context.State.ProfileCache.LoadPlayersAsync(users));
        return reply;
    }

    public void Show(ClanUser[] users)
    {
        cellsRoot.DestroyChildren();
        waiting.Clear();
        listed = 0;
        Add(users);
    }

    /// <summary>Adds the applicants who aren't listed yet. Answered ones stay.</summary>
    public void Add(IEnumerable<ClanUser> applicants)
    {
        foreach (var user in applicants.Where(user => waiting.Add(user.Id)))
        {
            cellsRoot.Add(new JoinRequestCell(context, user, ++listed, answered: () =>
            {
                waiting.Remove(user.Id);
                Changed?.Invoke();
            }));
        }

        emptyText.Active = listed == 0;
    }
}

/// <summary>The list of applicants as a separate page.</summary>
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

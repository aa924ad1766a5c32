namespace Tarrowind.Clans.Screens.ClanPage;

/// <summary>The page of one clan: its head at the left, its tabs at the right.</summary>
public sealed partial class ClanInfoFragment : ClanFragment
{
    private readonly ClanInfoControllerLandscape header;
    private readonly Clan opened;
    private int lastRecount;

    public ClanInfoFragment(ClansContext context, Clan clan, InfoType tabType) : base(context, clan.Title)
    {
        opened = clan;
        header = Body.Add(new ClanInfoControllerLandscape(context).FromTop(34, 52, 200, 297));
        header.EditButton.Clicked += () => Context.Open.ShowClanEdit(UpdateViews, CloseRequest);
        header.ExitButton.Clicked += OnExitClick;
        header.JoinCancelButton.Clicked += OnExitClick;
        header.JoinButton.Clicked += OnJoinClick;

        usersController = new UsersListController(context, OnUserSelected);
        requestsList = new JoinRequestsList(context);
        requestsList.Changed += () => Recount().Forget();
        AddTabs(tabType == InfoType.Info && State.IsUserClan(clan) ? InfoType.Users : tabType);
    }

    public override ClanFragmentKind Kind => ClanFragmentKind.ClanInfo;

    /// <summary>For the player's own clan the state's record: that is the one which edits and promotions change.</summary>
    private Clan Clan => State.IsUserClan(opened) ? State.Clan! : opened;

    private bool HasRequests => State.IsUserClan(opened) && State.Role.IsModerator() && Clan.JoinRequests > 0;

    protected override void OnCreated()
    {
        base.OnCreated();
        UpdateViews();
        Reload();
    }

    protected override void OnFocus() => Recount().Forget();

    private void Reload() =>
        Load("OnClanReloadFailed", () => Core.GetClanAndValidateProfiles(Clan, onlyClanMembers: true), OnReloaded).Forget();

    private void OnReloaded((Clan Clan, bool HasProfiles) loaded)
    {
        UpdateViews();
        OnClanReload?.Invoke(loaded.Clan);
        if (!loaded.HasProfiles)
            ReloadProfiles().Forget();
        if (HasRequests)
            Load("OnClanUsersLoadingFailed", requestsList.LoadPlayers, requestsList.Show).Forget();
        else
            requestsList.Show([]);
    }

    private async Task ReloadProfiles()
    {
        if (!Context.Failed("OnClanReloaded", await State.ProfileCache.LoadPlayersForClanAsync(Clan, onlyClanMembers: true)))
            UpdateViews();
    }

    /// <summary>Without the loader: the player goes on answering requests meanwhile.</summary>
    private async Task Recount()
    {
        UpdateViews();
        var (clan, number) = (Clan, ++lastRecount);
        var reply = await Core.GetClanAndValidateProfiles(clan, onlyClanMembers: false);
        // An older count may still have those who were answered since.
        if (!reply.Succeeded || IsGone || number != lastRecount)
            return;

        UpdateViews();
        if (HasRequests)
            requestsList.Add(clan.Users.Where(static user => !user.Role.IsClanMember()));
    }

    private void UpdateViews()
    {
        if (IsGone)
            return;

        Title = Clan.Title;
        header.Show(Clan);
        usersController.Users = Clan.Users;

        // The tab stays under the player's eyes after the last answer.
        tabs[InfoType.Requests].Active = HasRequests || tabs[InfoType.Requests].IsOn;
        requestsCount.Count = HasRequests ? Clan.JoinRequests : 0;
    }
}

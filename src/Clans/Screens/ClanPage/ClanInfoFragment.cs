namespace Tarrowind.Clans.Screens.ClanPage;

/// <summary>A clan's page: the header on the left, the tabs on the right.</summary>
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

    /// <summary>The clan shown. For the player's own, this is the state's record, which edits and promotions change.</summary>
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

    /// <summary>Reloads the clan without the loader, so that the player can keep answering requests to join.</summary>
    private async Task Recount()
    {
        UpdateViews();
        var clan = Clan;
        var number = ++lastRecount;
        var reply = await Core.GetClanAndValidateProfiles(clan, onlyClanMembers: false);
        // An overtaken reply may still list applicants who have been answered since.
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

        // While the tab is open, it stays even after the last request has been answered.
        tabs[InfoType.Requests].Active = HasRequests || tabs[InfoType.Requests].IsOn;
        requestsCount.Count = HasRequests ? Clan.JoinRequests : 0;
    }
}

namespace Tarrowind.Clans.Screens.Landing;

/// <summary>
/// Where the window opens for a registered player. It asks the server where they stand, and shows their clan's chat or the ways
/// into a clan.
/// </summary>
public sealed partial class LandingClanPanel : ClanPanel, IUpdate
{
    /// <summary>The player sees the landing for a moment before the recommended clans come over it.</summary>
    private const float IntroductionDelay = 0.4f;

    private int lastValidation;
    private bool hasClanChanged;

    /// <summary>Asks the server again if something has shown that the state is out of date.</summary>
    public void CheckStateForValidity()
    {
        if (!State.Validated)
            RevalidateClan(showLoader: true).Forget();
    }

    /// <summary>A failure ends in the error, whose retry asks again. Of several calls only the latest counts.</summary>
    public async Task RevalidateClan(bool showLoader)
    {
        var number = ++lastValidation;
        Error.Hide();
        // This answer decides about the error, not that of an event.
        eventCards.BlockErrors();
        if (showLoader)
            Loader.Show(this);
        var reply = await Core.Validate();
        if (IsGone || number != lastValidation)
            return;

        Loader.Hide(this);
        if (Context.Failed(nameof(RevalidateClan), reply))
            Error.Show(Texts.ClansErrorCommonDescription, () => RevalidateClan(showLoader: true).Forget());
        else
            ShowClanActualState();
    }

    /// <summary>Withdraws the player's request to join.</summary>
    public async Task CancelClanRequest()
    {
        Loader.Show(this);
        var reply = await Core.LeaveClan();
        if (IsGone)
            return;

        Loader.Hide(this);
        if (!Context.Failed(nameof(CancelClanRequest), reply))
        {
            ShowClanActualState();
            return;
        }

        // Where the request was answered meanwhile, the landing soon shows it, and with it why this failed.
        if (State is { IsUserInClan: true, Role: ClanRole.None })
            Context.Warn(Texts.ClansNotifErrorClanExitFailed);
    }

    /// <summary>The one place that decides between the chat and the ways into a clan.</summary>
    public void ShowClanActualState()
    {
        // Until the server has answered, the state says "in a clan" of everybody.
        if (!State.Initialized || IsGone)
            return;
        hasClanChanged = false;
        gameSection?.UpdateInfo();
        cards.UpdateCards();
        eventCards.Refresh();
        if (!Error.IsShown)
            eventCards.UnblockErrors();
        ShowPlayerAndClan();
        CheckIntroduction();
        if (State.Role.IsClanMember())
        {
            feed.Show();
            noClan.Hide();
        }
        else
        {
            feed.Hide();
            feed.Clear();
            noClan.Show();
        }
    }

    public override void Refresh() => ShowClanActualState();

    /// <summary>
    /// Follows what others do, and what they have asked for: a join whose page was closed early, or the first load.
    /// </summary>
    void IUpdate.Update()
    {
        if (!IsInFront || Loader.IsShown)
            return;
        feed.KeepUp();
        if (!hasClanChanged)
            return;
        if (State.Validated)
            Error.Hide();
        ShowClanActualState();
    }

    protected override void OnCreated()
    {
        State.OnClanChanged += NoteClanChange;
        State.OnJoinRequestsCountChanged += ShowPlayerAndClan;
        State.OnUserPerformImportantAction += ShowPlayerAndClan;
        Fragments.FragmentsCountChanged += count =>
        {
            if (count == 0)
                ShowClanActualState();
        };
        ShowPlayerAndClan();
    }

    protected override void OnFirstFrame() => RevalidateClan(showLoader: true).Forget();

    protected override void OnDestroyed()
    {
        State.OnClanChanged -= NoteClanChange;
        State.OnJoinRequestsCountChanged -= ShowPlayerAndClan;
        State.OnUserPerformImportantAction -= ShowPlayerAndClan;
    }

    /// <summary>The core tells it in the middle of a change, when the rest of the state is not ready to be shown.</summary>
    private void NoteClanChange(Clan? clan) => hasClanChanged = true;

    private void ShowPlayerAndClan()
    {
        playerInfo.UpdateView();
        clanPlate.Validate();
        clanTag.Active = State.Role.IsClanMember();
        tagPlate.Amount = ValidateHelper.FormatClanTag(State.Clan?.Tag ?? "");
    }

    /// <summary>A player who has never been in a clan is shown the recommended ones, once.</summary>
    private void CheckIntroduction()
    {
        if (State is not { UserStatus: UserStatus.NoClan, ClansIntroduced: false })
            return;
        Body.Later(IntroductionDelay, () =>
        {
            // Not over what the player has chosen to do in the meantime.
            if (State.ClansIntroduced || !IsInFront)
                return;
            Core.IntroduceClans();
            Context.Open.ShowClanTop(TopType.Recommendations);
        }).InRealTime();
    }
}

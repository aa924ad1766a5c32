namespace Tarrowind.Clans.Screens.Landing;

/// <summary>
/// The landing page for registered players. Loads the player's state, and shows their clan's chat or the ways into a clan.
/// </summary>
public sealed partial class LandingClanPanel : ClanPanel, IUpdate
{
    /// <summary>Seconds for which newcomers see the landing page before the recommended clans cover it.</summary>
    private const float IntroductionDelay = 0.4f;

    private int lastValidation;
    private bool hasClanChanged;

    /// <summary>Reloads the player's state if it isn't up to date.</summary>
    public void CheckStateForValidity()
    {
        if (!State.Validated)
            RevalidateClan(showLoader: true).Forget();
    }

    /// <summary>Reloads the player's state. A failure shows an error with a retry. Only the latest call counts.</summary>
    public async Task RevalidateClan(bool showLoader)
    {
        var number = ++lastValidation;
        Error.Hide();
        // Until this load succeeds, an event card mustn't show errors of its own.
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

        // If a moderator has just answered the request, there's no need to warn: the landing page will show that.
        if (State is { IsUserInClan: true, Role: ClanRole.None })
            Context.Warn(Texts.ClansNotifErrorClanExitFailed);
    }

    /// <summary>Updates the page. Only this method switches between the chat and the ways into a clan.</summary>
    public void ShowClanActualState()
    {
        // Until the server has answered, the state says "in a clan" for everybody.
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
    /// Keeps up with the chat and with changes of the player's clan, such as a join that succeeds after its page was closed.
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

    /// <summary>Leaves the update to a later frame: the core reports the change before the rest of the state is ready.</summary>
    private void NoteClanChange(Clan? clan) => hasClanChanged = true;

    private void ShowPlayerAndClan()
    {
        playerInfo.UpdateView();
        clanPlate.Validate();
        clanTag.Active = State.Role.IsClanMember();
        tagPlate.Amount = ValidateHelper.FormatClanTag(State.Clan?.Tag ?? "");
    }

    /// <summary>Shows the recommended clans, once, to a player who has never been in one.</summary>
    private void CheckIntroduction()
    {
        if (State is not { UserStatus: UserStatus.NoClan, ClansIntroduced: false })
            return;
        Body.Later(IntroductionDelay, () =>
        {
            // Not if the player has opened something else in the meantime.
            if (State.ClansIntroduced || !IsInFront)
                return;
            Core.IntroduceClans();
            Context.Open.ShowClanTop(TopType.Recommendations);
        }).InRealTime();
    }
}

namespace Tarrowind.Clans.Screens.Profile;

/// <summary>A player's profile: score, country, badges and clan. Reloaded whenever the page comes to the front.</summary>
public sealed partial class ProfileFragment : ClanFragment
{
    /// <summary>Newer players are shown as this long in the game: less than a minute would read "just now".</summary>
    private const long LeastSecondsInGame = 61;

    private readonly string playerId;
    private readonly ClanUser? user;
    private readonly Clan? clan;
    private IPlayerProfile? profile;

    public override ClanFragmentKind Kind => ClanFragmentKind.Player;

    protected override void OnFirstFrame()
    {
        State.PlayerBadgesStorage?.OnBadgesUpdate += UpdateBadges;
        LoadPlayer();
    }

    protected override void OnFocus() => LoadPlayer();

    protected override void OnDestroyed() => State.PlayerBadgesStorage?.OnBadgesUpdate -= UpdateBadges;

    private void LoadPlayer() => Load("OnPlayerGetFailed", GetPlayer, UpdateProfile).Forget();

    private async Task<Reply<IPlayerProfile>> GetPlayer()
    {
        var reply = await State.ProfileCache.GetPlayerAsync(playerId);
        if (!reply.Succeeded && !IsGone)
            Context.Warn(Texts.ClansNotifErrorNetworkConnection);
        return reply;
    }

    private void UpdateProfile(IPlayerProfile loaded)
    {
        profile = loaded;
        nicknameText.Text = PlayerName.Of(loaded);
        playerIconView.Icon = loaded.Icon;
        score.Value = Wording.Plain(Math.Round(user?.Score ?? loaded.Score));

        // The server's record of when the player was last online may be out of date.
        var secondsAway = loaded.IsLocal ? 0 : Core.Now - (user?.OnlineDate ?? 0);
        weeklyScoreText.Text = user == null ? "" : Wording.WeeklyScore(loaded, secondsAway);
        onlineContainer.Active = user != null;
        onlineText.Text = Wording.Online(secondsAway);
        onlineDot.Active = Wording.IsOnline(secondsAway);

        var countries = Context.Configuration.Countries;
        country.Active = !string.IsNullOrEmpty(loaded.Country);
        country.Value = countries.NameOf(loaded.Country);
        country.Rename(countries.FlagOrDefault(loaded.Country).Picture, Texts.ClansUiCountry);
        inGame.Active = loaded.RegisterDate > 0;
        inGame.Value = Wording.Span(Math.Max(Core.Now - loaded.RegisterDate, LeastSecondsInGame));

        // Another player's clan comes from the caller. The local player's may have changed since the page opened.
        clanInfo.Clan = !loaded.IsLocal ? clan : State.Role.IsClanMember() ? State.Clan : null;
        pushRoot.Active = loaded.IsLocal && Core.PushToggleEnabled && State.IsUserClan(clan) && State.Role.IsClanMember();
        pushToggle.Refresh();

        submitControl.Hide(force: true);
        if (loaded.IsLocal && State.Registered)
            submitControl.Show();
        UpdateBadges();
    }

    private void UpdateBadges()
    {
        if (profile == null || IsGone)
            return;

        badgesController?.SetData(profile);
        badgeMark.Show(profile.IsLocal ? profile : null);
        badgePlaceholder.Active = profile.IsLocal && !badgeMark.Active && badgesController != null;
    }
}

namespace Tarrowind.Clans.Chat.Messages;

/// <summary>A player's portrait and name in a message. The message positions both.</summary>
public sealed class AuthorBlock
{
    private readonly ClansContext context;
    private readonly PredefinedIconView icon;
    private string playerId = "";

    public AuthorBlock(ClansContext context, float portraitSize, float letters, Action<string> openProfile)
    {
        this.context = context;
        icon = new PredefinedIconView(context.Core.ProfileIcons, portraitSize);
        Portrait = new Clickable(() => openProfile(playerId)) { Sound = Sounds.Tap, Children = [icon] };
        Name = new PlayerName(context, new TextStyle(letters, Weight.Black) { Color = Theme.Ink })
        {
            BadgeMark = { IsOutlined = true },
        };
    }

    public Clickable Portrait { get; }

    public PlayerName Name { get; }

    /// <summary>The flag of the player's country; null if the message shows none.</summary>
    public FlagView? Flag { get; init; }

    /// <summary>What the name's colour shows about the author, if anything.</summary>
    public NameColors Colors { get; set; }

    public void Show(string playerId)
    {
        this.playerId = playerId;
        if (ShowProfile().Nickname == "")
            LoadProfile(playerId).Forget();
    }

    private async Task LoadProfile(string wanted)
    {
        await context.State.ProfileCache.GetPlayerAsync(wanted);

        // The view may show another player by now.
        if (wanted == playerId && !Name.IsGone)
            ShowProfile();
    }

    private IPlayerProfile ShowProfile()
    {
        var profile = context.State.ProfileCache.GetCachedPlayer(playerId);
        var colors = context.Configuration.ChatRoleConfiguration;
        var role = Colors == NameColors.Roles ? context.State.Clan?.GetUserClanRole(playerId) ?? ClanRole.None : ClanRole.None;
        uint? color = role.IsAdministrator() ? colors.AdminNickColor
            : role.IsModerator() ? colors.ModeratorNickColor
            : profile.HasSubscription && Colors != NameColors.None ? colors.SubscriptionNickColor
            : null;
        Name.Show(profile, role);
        // Bright letters need a dark background.
        (Name.Nickname.Color, Name.Color, Name.Padding) = color is { } own
            ? (ColorUtils.FromHex(own), Theme.Outline, new Insets(6, 0, 5, 0))
            : (Theme.Ink, default, default);
        icon.Icon = profile.Nickname == "" ? PredefinedIcon.DefaultIcon : profile.Icon;
        Flag?.Country = profile.Country;
        return profile;
    }
}

public enum NameColors
{
    None,
    Subscription,

    /// <summary>Marks subscribers, and the leaders and moderators of the player's clan.</summary>
    Roles,
}

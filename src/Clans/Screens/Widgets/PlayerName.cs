namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A nickname, followed by the marks for role and badge. If space is short, the nickname is truncated.</summary>
public sealed class PlayerName : Pill
{
    private readonly ChatRoleParams roles;
    private readonly Picture roleMark;

    public PlayerName(ClansContext context, TextStyle style) : base(default)
    {
        roles = context.Configuration.ChatRoleConfiguration;
        Spacing = 2;
        Align = Align.Left;
        Children =
        [
            Nickname = new Label { Style = style, MaxLines = 1, MinWidth = 0 },
            roleMark = new Picture { Size = new Vector2(style.Size * 1.2f), KeepsAspect = true, Active = false },
            BadgeMark = new PlayerBadgeMarkController(context, style.Size * 1.36f),
        ];
    }

    public Label Nickname { get; }

    public PlayerBadgeMarkController BadgeMark { get; }

    /// <summary>The nickname, or a temporary one with the player's id while it is unknown.</summary>
    public static Phrase Of(IPlayerProfile profile) =>
        profile.Nickname.Length > 0 ? profile.Nickname : ValidateHelper.PlayerIdToTempNick(profile.Id);

    public void Show(IPlayerProfile profile, ClanRole role = ClanRole.None)
    {
        Nickname.Text = Of(profile);
        roleMark.Sprite = role.IsAdministrator() ? roles.RoleAdminSprite : roles.RoleModeratorSprite;
        roleMark.Active = role.IsModerator();
        BadgeMark.Show(profile);
    }
}

/// <summary>The badge that a player wears or, in a game without badges, the mark of their subscription.</summary>
public sealed class PlayerBadgeMarkController : Widget
{
    private readonly ClansContext context;
    private readonly LoadableSpriteView picture = new() { Anchor = Anchor.Fill, Floating = true };

    public PlayerBadgeMarkController(ClansContext context, float size)
    {
        this.context = context;
        Size = new Vector2(size);
        Active = false;
        Add(picture);
    }

    /// <summary>Whether a subscription's mark is the outlined one, as beside names in a chat.</summary>
    public bool IsOutlined { get; set; }

    public void Show(IPlayerProfile? profile) => Show(context.State.PlayerBadgesStorage is { } badges
        ? profile?.ActiveBadge is { Id: { } id } worn
            ? badges.BadgeDataContainer.GetSmallIcon(id, worn.Level, BadgeOffsetType.CurrentIcon)
            : null
        : context.Settings.subsSprites[profile?.SubscriptionId] is { } mark
            ? new DirectReferenceSprite(IsOutlined ? mark.outlinedSprite : mark.simpleSprite)
            : null);

    private void Show(LoadableSprite? badge)
    {
        picture.SetSprite(badge);
        Active = badge != null;
    }
}

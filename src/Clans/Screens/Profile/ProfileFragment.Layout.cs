/*
 * Builds the profile page: the portrait plate on the left, and the figures, badges, clan and mute
 * switch on the right. The constructor fixes the layout from what is known before loading, namely
 * whether the profile is the player's own and whether a clan was passed in. UpdateProfile later
 * fills the widgets created here and decides which of them are shown.
 */
using Tarrowind.Clans.Screens.Badges;

namespace Tarrowind.Clans.Screens.Profile;

public sealed partial class ProfileFragment
{
    private readonly PredefinedIconView playerIconView;
    private readonly PlayerBadgeMarkController badgeMark;
    /// <summary>
    /// Stands in the badge's place. UpdateBadges shows it only on the player's own profile, when
    /// badges exist in the game but the badge mark is inactive.
    /// </summary>
    private readonly Picture badgePlaceholder = new(Sprites.Kit.Medallion)
    {
        Active = false, Children = [new Picture(Sprites.Icons.Medallion) { Width = 22, IsGrey = true, Alpha = 0.45f }],
    };
    private readonly TextLine nicknameText = new(Theme.Bright(23)) { Align = Align.Center };
    private readonly Label onlineText = new() { Style = new TextStyle(11.5f, Weight.Black) };
    private readonly Pill onlineContainer, onlineDot = new(Color.Hex(0x7BF05A)) { Size = new Vector2(8) };
    private readonly Label weeklyScoreText = new()
    {
        Style = new TextStyle(11, Weight.Black) { Color = Theme.Gain },
        Floating = true, Anchor = Anchor.Right, Position = new Vector2(-8, -9),
    };

    private readonly StatTile score, country, inGame;
    /// <summary>
    /// Null when the state has no badge storage, so callers have to check it.
    /// </summary>
    private readonly ProfileBadgesController? badgesController;
    private readonly ClanInfo clanInfo;
    private readonly ClanMuteSwitch pushToggle;
    private readonly SettingRow pushRoot;
    private readonly SubmitControl submitControl;

    /// <param name="user">The player's record in the clan. If null, it's looked up in <paramref name="clan"/>.</param>
    /// <param name="clan">The player's clan, if the caller knows it.</param>
    public ProfileFragment(ClansContext context, string playerId, ClanUser? user, Clan? clan)
        : base(context, Texts.ClansProfileTitle)
    {
        this.playerId = playerId;
        // Stays null if neither the record nor the clan is given, or if the lookup finds nobody.
        // UpdateProfile then uses the loaded score and hides the online pill.
        this.user = user ?? clan?.GetUser(playerId);
        this.clan = clan;
        onlineContainer = new Pill(Theme.Plate)
        {
            Height = 22, Spacing = 5, Padding = new Insets(10, 0, 10, 0), Children = [onlineDot, onlineText],
        };

        // Only the player's own profile has an edit button. On others, the cloth takes its space.
        var isOwn = State.ProfileCache.IsLocalPlayer(playerId);
        // The plate starts at 53, so 240 ends it at 293, above the edit button at 303. A height of
        // 294 ends it at 347, about where the button would end.
        var height = isOwn ? 240 : 294;
        // Centres the portrait group in the taller plate: top is 18 for a height of 240, and 18 +
        // 27 = 45 for 294. The other positions are relative to it.
        var top = 18 + (height - 240) / 2;
        Body.Add(new ClothPlate(ClothPlate.Player)
        {
            RaysAt = new Vector2(99, top + 61),
            Children =
            [
                new Pill(Theme.Outline, radius: 28).FromTop(36.5f, top - 1.5f, 125, 125),
                new Pill(Color.Hex(0xFFC93C), radius: 27).FromTop(38, top, 122, 122),
                playerIconView = new PredefinedIconView(Core.ProfileIcons, 114).FromTop(42, top + 4, 114, 114),
                badgePlaceholder.FromTop(137, top + 95, 36, 36),
                badgeMark = new PlayerBadgeMarkController(context, 46).FromTop(132, top + 90, 46, 46),
                nicknameText.FromTop(12, top + 140, 174, 34),
                new Row { Children = [onlineContainer] }.FromTop(10, top + 181, 178, 22),
            ],
        }.FromTop(35, 53, 198, height));
        var edit = new Button(Texts.ClansProfileEdit, context.Open.ShowPlayerEdit) { Icon = Sprites.Icons.Pencil, Width = 200 };
        Body.Add(submitControl = new SubmitControl(edit).FromTop(34, 303, 200, 45));
        // Hidden until UpdateProfile has loaded a local, registered player. On other profiles it
        // stays hidden.
        submitControl.Hide(force: true);

        score = Figure(context.Settings.scoreIconPack.SmallIcon, Texts.ClansUiScore);
        score.Add(weeklyScoreText);
        // The flag isn't known yet; UpdateProfile sets it together with the name of the country.
        country = Figure(SpriteId.None, Texts.ClansUiCountry);
        inGame = Figure(Sprites.Icons.Clock, Texts.ClansProfileInGame);
        // Gives the country twice the flexible share of the other figures, as the names of
        // countries can be long.
        country.FlexibleWidth = 2;
        var record = Body.Add(new Column { Spacing = 7, Align = Align.Top, ExpandWidth = true }.FromTop(244, 54, 389, 294));

        // If no clan is shown, the figures are stacked and take its space.
        var figures =
            record.Add<Lineup>(isOwn || clan != null ? new Row { FlexibleHeight = 0.3f } : new Column { FlexibleHeight = 1 });
        figures.Spacing = 4;
        figures.AddAll([score, country, inGame]);
        if (State.PlayerBadgesStorage is { } badges)
            badgesController = record.Add(new ProfileBadgesController(context, badges) { FlexibleHeight = 0.4f });
        // Shown without a clan on the player's own profile, where it says that they have none.
        clanInfo = record.Add(new ClanInfo(context) { FlexibleHeight = 0.3f, Active = isOwn || clan != null });
        pushToggle = new ClanMuteSwitch(context);
        // Starts inactive because the role and the player's record are checked only after loading.
        pushRoot = record.Add(new SettingRow(Sprites.Icons.Bell, Texts.ClansClanMute, pushToggle)
        {
            Height = 44, Active = false,
        });

        static StatTile Figure(SpriteId picture, Phrase name) =>
            new(picture, name, isLying: true) { IsLarge = true, Height = 46, FlexibleWidth = 1, FlexibleHeight = 1 };
    }
}

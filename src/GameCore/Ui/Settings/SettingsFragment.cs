/*
 * Builds the whole page in the constructor: two columns, a row of other games if a feature
 * provides them, and a line with version and support address. Player, Support, MoreGames and
 * Reminders are iterators that yield no row when their data or feature is missing, so the columns
 * take just the rows that apply. Switches write straight to their features. The name and the
 * portrait are kept in fields, because OnFocus has to refresh them.
 */
using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.GameCore.Ui.Settings;

/// <summary>The settings page: switches, the player's name, and ways to get help.</summary>
public sealed class SettingsFragment : Fragment
{
    /// <summary>Makes both columns together as wide as three <see cref="GameButton"/>s.</summary>
    private const float ColumnWidth = 249;

    private readonly FragmentsSystem fragmentsSystem;
    private readonly CoreDefaultsFeature coreDefaults = KRGC.Features.CoreDefaults();
    /// <summary>
    /// This tile and the portrait share one place in the player's row. ShowPortrait makes exactly
    /// one of them active.
    /// </summary>
    private readonly Tile stranger = new(Sprites.Icons.Helmet, Tile.Blue, 48);
    private readonly Picture portrait = new() { Width = 48 };
    /// <summary>
    /// Set by Player, and null if there was no player when the page was built.
    /// </summary>
    private TextLine? playerName;

    public SettingsFragment(FragmentsSystem fragmentsSystem) : base(Texts.KrgcUiSettingsTitle)
    {
        // Must come before the rows are built, since Player runs during that and reads this field
        // through ShowPortrait.
        this.fragmentsSystem = fragmentsSystem;
        Frame.Padding = new Insets(26, 32, 26, 16);
        Frame.Spacing = Theme.Gap;
        // The handler for the coupon button is bound right here, not at the click, so the Screens
        // feature has to be on and started before this page is created.
        Frame.Add(new Row
        {
            Spacing = Theme.WideGap, ExpandHeight = true,
            Children =
            [
                Column(
                [
                    new SettingSwitch(Sprites.Icons.Music, Texts.KrgcUiSettingsMusic, UserSettingType.Music),
                    new SettingSwitch(Sprites.Icons.Sound, Texts.KrgcUiSettingsSfx, UserSettingType.Sfx),
                    new SettingSwitch(Sprites.Icons.Vibration, Texts.KrgcUiSettingsVibration, UserSettingType.Vibration)
                    {
                        Active = KRGC.Features.Vibration().IsPossible,
                    },
                    .. Reminders(KRGC.Features.LocalNotifications()),
                    new SettingRow(Sprites.Icons.Chest, Texts.KrgcUiSettingsCoupon,
                        new RoundButton(Sprites.Icons.Back, KRGC.Features.Screens()!.CoreScreensSystem!.OpenCouponPanel)
                        {
                            Look = ButtonLook.SmallRoundWood, IsMirrored = true,
                        }),
                    new SettingsSavePanelController(KRGC.Features.Save()),
                ]),
                Column([.. Player(), .. Support(), .. MoreGames()]),
            ],
        });
        // Only the first feature that provides games is used. The row is as wide as both columns
        // and the gap between them: 2 × 249 = 498, the same as three buttons of 166, plus the gap.
        if (KRGC.Features.AllFeatures.OfType<IOtherGames>().FirstOrDefault() is { } games)
            Frame.Add(new GameButtonSpawnController(games) { Width = ColumnWidth * 2 + Theme.WideGap });
        Frame.Add(new Row
        {
            Spacing = Theme.WideGap,
            Children = [new SettingsDevModeController(fragmentsSystem), new TextLine(Theme.Note, coreDefaults.SupportMail)],
        });
    }

    public override int FragmentId => FragmentKindUtils.GetFragmentId(CoreFragmentKind.Settings);

    /// <summary>Updates name and portrait, which the player may have changed on the page that has closed.</summary>
    protected internal override void OnFocus()
    {
        // Without a name line, the right side isn't evaluated. That is why GameAdapter can be used
        // with "!" here: the line exists only if there was a player.
        playerName?.Text = NameOf(coreDefaults.GameAdapter!);
        ShowPortrait();
    }

    /// <summary>
    /// Falls back in two steps. A player without a nickname but with the id 42 is shown as the
    /// default name followed by "#42"; without an id, only the default name is left.
    /// </summary>
    private static Phrase NameOf(IGameAdapter player) => !string.IsNullOrEmpty(player.Nickname) ? player.Nickname
        : !string.IsNullOrEmpty(player.PlayerId) ? Phrase.Words("{0}#{1}", Texts.ClansDefaultNick, player.PlayerId)
        : Texts.ClansDefaultNick;

    private static Column Column(SceneObject[] rows) =>
        new() { Width = ColumnWidth, Spacing = 3, ExpandWidth = true, Align = Align.Top, Children = rows };

    private static IEnumerable<Row> Reminders(LocalNotificationsFeature? notifications)
    {
        if (notifications == null)
            yield break;
        // Gets its value before the handler is attached, so showing the current state doesn't
        // write it back to the feature.
        var toggle = new Switch { IsOn = notifications.Available };
        toggle.Changed += isOn => notifications.Available = isOn;
        yield return new SettingRow(Sprites.Icons.Bell, Texts.KrgcUiSettingsNotifications, toggle);
    }

    private void ShowPortrait()
    {
        // A missing Clans feature counts as having no portrait, and the helmet is shown instead.
        portrait.Sprite = fragmentsSystem.Clans?.Portrait ?? SpriteId.None;
        portrait.Active = !portrait.Sprite.IsNone;
        stranger.Active = !portrait.Active;
    }

    /// <summary>Empty in a scene without a player.</summary>
    private IEnumerable<Row> Player()
    {
        if (coreDefaults.GameAdapter is not { } player)
            yield break;
        // Picks the helmet or the portrait before the row with both is shown. OnFocus repeats this
        // later.
        ShowPortrait();
        // A player has no id until a server has registered them.
        var hasId = !string.IsNullOrEmpty(player.PlayerId);
        // The line with the id and the pencil button are created in any case and only switched
        // inactive: the line if there is no id, the button unless Clans is there and the player is
        // registered with it.
        yield return new Row
        {
            Background = Sprites.Kit.CardSelected, FlexibleHeight = 1, Padding = new Insets(12, 2, 9, 5), Spacing = 10,
            Children =
            [
                stranger, portrait,
                new Column
                {
                    FlexibleWidth = 1, Align = Align.Left,
                    Children =
                    [
                        playerName = new TextLine(Theme.Name with { Case = LetterCase.Upper }, NameOf(player)),
                        new TextLine(Theme.Note, Texts.KrgcSettingsPlayerId(player.PlayerId)) { Active = hasId },
                    ],
                },
                new RoundButton(Sprites.Icons.Pencil, () => fragmentsSystem.ShowFragment(ClanFragmentKind.PlayerEdit))
                {
                    Look = ButtonLook.SmallRoundWood, Active = fragmentsSystem.Clans is { IsRegistered: true },
                },
            ],
        };
    }

    /// <summary>
    /// The row appears only if at least one way to get help has an address, so its label never
    /// stands without a button.
    /// </summary>
    private IEnumerable<Row> Support()
    {
        var ways = new Row { Spacing = 4 };
        // The version is looked up at the click, and is sent as an empty text in a scene without a
        // player.
        Add(Sprites.Icons.Mail, coreDefaults.SupportMail, mail => Stage.Platform.SendMailByUrl(
            coreDefaults.PlayerId, coreDefaults.GameAdapter?.ConfigVersion ?? "", mail, coreDefaults.SupportMailSubject));
        Add(Sprites.Icons.ShieldPeople, coreDefaults.FbSupportLink, link => Stage.Platform.Links.Open(link));
        Add(Sprites.Icons.Chat, coreDefaults.VkSupportLink, link => Stage.Platform.Links.Open(link));
        if (ways.Children.Count > 0)
            yield return new SettingRow(Sprites.Icons.Help, Texts.KrgcUiSettingsSupport, ways);

        // Skips an empty address. With only a mail address set, for example, the row has a single
        // button.
        void Add(SpriteId icon, string address, Action<string> open)
        {
            if (address.Length > 0)
                ways.Add(new RoundButton(icon, () => open(address)) { Look = ButtonLook.SmallRoundWood });
        }
    }

    /// <summary>
    /// An empty store id means there is no page to open, so the row is left out.
    /// </summary>
    private IEnumerable<Row> MoreGames()
    {
        if (coreDefaults.DevStoreId.Length > 0)
            yield return new SettingRow(Sprites.Icons.Gift, Texts.KrgcUiSettingsMoreGames,
                new RoundButton(Sprites.Icons.Back, () => Stage.Platform.OpenStore(coreDefaults.DevStoreId))
                {
                    Look = ButtonLook.SmallRoundWood, IsMirrored = true,
                });
    }
}

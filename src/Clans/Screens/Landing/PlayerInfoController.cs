/*
 * Lays out the player's portrait, nickname, badge and edit button in a row. The constructor leaves
 * the portrait, name and badge empty; UpdateView fills them from the cached local profile, and
 * runs again on each badge update while the card exists. PlayerBadgesStorage may be null, and then
 * the badge can't be pressed and its placeholder is hidden. ProfileIconView, the mark on the
 * portrait, animates itself in Update without any data.
 */
namespace Tarrowind.Clans.Screens.Landing;

/// <summary>The player's own card, with buttons that open their profile, their badges and the profile form.</summary>
public sealed class PlayerInfoController : Row
{
    private const float BadgeSize = 28;

    private readonly ClansContext context;
    private readonly PredefinedIconView profileIcon;
    private readonly Label nickname = new() { MaxLines = 1, MinWidth = 0 };
    private readonly PlayerBadgeMarkController badge;
    private readonly Picture badgePlaceholder = new(Sprites.Icons.Medallion) { Width = 24, Alpha = 0.45f };

    public PlayerInfoController(ClansContext context)
    {
        this.context = context;
        var state = context.State;
        var open = context.Open;
        Background = Sprites.Kit.Card;
        Padding = new Insets(4, 0, 5, 3);
        Spacing = 4;
        Children =
        [
            new Clickable(() => open.ShowPlayerInfo(state.ProfileCache.LocalPlayer.Id, state.User, state.Clan))
            {
                Sound = Sounds.Tap, Size = new Vector2(39),
                Children =
                [
                    profileIcon = new PredefinedIconView(context.Core.ProfileIcons, 39),
                    new ProfileIconView { Position = new Vector2(14, -13) },
                ],
            },
            new Row
            {
                FlexibleWidth = 1, Align = Align.Left, Padding = new Insets(2, 0, 0, 0), Spacing = 2,
                Children =
                [
                    nickname,
                    new Clickable(open.ShowPlayerBadges)
                    {
                        Sound = Sounds.Tap, Size = new Vector2(BadgeSize), IsHitTarget = state.PlayerBadgesStorage != null,
                        Children = [badgePlaceholder, badge = new PlayerBadgeMarkController(context, BadgeSize)],
                    },
                ],
            },
            new RoundButton(Sprites.Icons.Pencil, open.ShowPlayerEdit) { Look = ButtonLook.SmallRoundWood },
        ];
        profileIcon.AddComponent(new ClanDropItemReceiver(ClanDropItemType.SoftCurrency));
        profileIcon.AddComponent(new ClanDropItemReceiver(ClanDropItemType.HardCurrency));
    }

    /// <summary>
    /// Call it after the local profile changes, as only badge updates trigger it from here. The
    /// letter size comes from a whole-number division: 8 letters give 15, limited to 14; 10 give
    /// 12; 20 give 6, raised to 9. An empty name counts as one letter, which avoids a division by
    /// zero.
    /// </summary>
    public void UpdateView()
    {
        var profile = context.State.ProfileCache.LocalPlayer;
        nickname.Text = PlayerName.Of(profile);
        profileIcon.Icon = profile.Icon;
        // Longer names get smaller letters, down to a readable size, before they are truncated.
        nickname.Style = Theme.Name with { Size = Math.Clamp(125 / Math.Max(1, profile.Nickname.Length), 9, 14) };
        badge.Show(profile);
        // Depends on badge.Active, so the badge must be shown first. The placeholder fills the
        // spot only if badges exist but none is displayed.
        badgePlaceholder.Active = !badge.Active && context.State.PlayerBadgesStorage != null;
    }

    protected override void OnCreated() => context.State.PlayerBadgesStorage?.OnBadgesUpdate += UpdateView;

    /// <summary>
    /// Without this, the storage would keep a reference to the destroyed card and go on calling
    /// UpdateView.
    /// </summary>
    protected override void OnDestroyed() => context.State.PlayerBadgesStorage?.OnBadgesUpdate -= UpdateView;
}

/// <summary>The mark on the portrait that opens the profile. It alternates between a person and a turning gear.</summary>
public sealed class ProfileIconView : Widget, IUpdate
{
    private const float PauseTime = 2, GearTime = 0.4f, SwitchTime = 0.2f;

    private readonly Picture icon = new(Sprites.Clans.Icons.Person) { Width = 15 }, gear = new(Sprites.Icons.Gear) { Width = 15 };
    /// <summary>
    /// Starts just after the gear has faded out, so the person is seen first and the gear appears
    /// 1.8 seconds later.
    /// </summary>
    private float time = PauseTime + SwitchTime;

    public ProfileIconView() => Children = [icon, gear];

    /// <summary>Each cycle starts with the gear.</summary>
    public void Update()
    {
        // Wraps after 4 seconds, two for each picture, in real time.
        time = (time + Stage.Clock.RealDelta) % (2 * PauseTime);
        // The first term fades the gear in and the second fades it out: 0.5 at 0.1 s, 1 at 1 s,
        // 0.5 again at 2.1 s and 0 from 2.2 s on.
        gear.Alpha = Math.Clamp(time / SwitchTime, 0, 1) - Math.Clamp((time - PauseTime) / SwitchTime, 0, 1);
        icon.Alpha = 1 - gear.Alpha;
        // The quarter turn ends after 0.4 s and is then held. The jump back to 0 at the wrap can't
        // be seen, as the gear is transparent at that moment.
        gear.Rotation = -90 * Ease.OutBack.Apply(MathF.Min(1, time / GearTime));
    }
}

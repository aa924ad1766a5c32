/*
 * Shows a clan's members as a ranked list with the player's own row marked out. Assigning Users
 * filters and sorts the members, then refreshes the list, whose cells read the sorted members back
 * by index. Each cell draws one member from two sources: the member's record gives role, score and
 * dates, while the cached profile gives the icon, name and weekly figures. A click on a cell hands
 * its member and a screen position to the callback that was given to the list.
 */
namespace Tarrowind.Clans.Screens.ClanPage;

/// <summary>The members of a clan, sorted by role and then by score.</summary>
public sealed class UsersListController : Widget
{
    private readonly IState state;
    private readonly RankingList ranking;
    /// <summary>
    /// The cell callbacks read this by index, so the list's count has to be set again whenever the
    /// setter replaces it.
    /// </summary>
    private List<ClanUser> users = [];

    /// <param name="selected">Receives the member, and the screen position where their row was tapped.</param>
    public UsersListController(ClansContext context, Action<ClanUser, Vector2> selected)
    {
        state = context.State;
        // The second callback fills a cell and turns the index, which counts from 0, into a place
        // from 1. The third compares ids to tell whether a cell already shows the member at an
        // index. It reads the cell's User, so the cell must have been filled before.
        var cells = new ItemKind<UserCellController>(
            () => new UserCellController(context, selected), (cell, index) => cell.SetData(users[index], index + 1),
            (cell, index) => cell.User!.Id == users[index].Id);
        ranking = Add(new RankingList(cells, UserCellController.RowHeight, context.Core.ProfileIcons) { Anchor = Anchor.Fill });
    }

    /// <summary>Leaves out applicants.</summary>
    public IReadOnlyList<ClanUser> Users
    {
        get => users;
        set
        {
            // The score only decides between members of the same role: with 900 and 200 in the
            // higher role and 5000 in the lower one, the order is 900, 200, 5000. Members equal in
            // both keep their incoming order, as LINQ's sort is stable.
            users = [.. value.Where(static user => user.Role.IsClanMember())
                .OrderByDescending(static user => user.Role).ThenByDescending(static user => user.Score)];
            // The new members must already be in the field here, as the cells look them up there.
            // The refresh is needed even if the count stays the same, since the members or their
            // order may differ.
            ranking.List.Count = users.Count;
            ranking.List.Refresh();

            // The index is -1 if the player isn't among these members. The own row then gets place
            // 0 and index -1, whereas for the top member it gets 1 and 0.
            var index = users.FindIndex(state.IsCurrentUser);
            var player = state.ProfileCache.LocalPlayer;
            ranking.NameOwnRow(player.Icon, PlayerName.Of(player), index + 1);
            ranking.SetOwnRow(index);
        }
    }
}

/// <summary>
/// A member's row in the list. SetData can be called again with another member, so whatever depends
/// on the member must be set there both ways, shown and hidden.
/// </summary>
public sealed class UserCellController : CardButton
{
    public const float RowHeight = 42;

    private static readonly Color adminUnderlineColor = Color.Hex(0xEBD677), moderatorUnderlineColor = Color.Hex(0xE9BD88);

    private readonly ClansContext context;
    private readonly Row card;
    private readonly PredefinedIconView iconView;
    private readonly PlayerName playerName;
    private readonly Label placeText = new()
    {
        Style = Theme.Name with { Color = Theme.FaintInk }, Width = 20, Align = Align.Center,
    };
    private readonly TextLine onlineDateText = new(Theme.Note) { Width = 80 }, joinDateText = new(Theme.Note);
    private readonly TextLine weeklySpheresText = new(new TextStyle(10.5f, Weight.Black) { Color = Color.Hex(0x1A7F80) })
    {
        Width = 26,
    };
    private readonly TextLine scoreText = new(Theme.Name);
    private readonly TextLine weeklyScoreText = new(new TextStyle(9.5f, Weight.Black) { Color = Theme.Gain });
    private readonly Pill underline = new(default) { Floating = true, Anchor = Anchor.BottomLeft };
    /// <summary>
    /// Clicked passes no position, so the last press is remembered here for the click that follows
    /// it.
    /// </summary>
    private Vector2 pressedAt;

    public UserCellController(ClansContext context, Action<ClanUser, Vector2> selected) : base(RowHeight)
    {
        this.context = context;
        playerName = new PlayerName(context, Theme.Name with { Size = 12.5f });

        // Added behind the label: as the label's child, the line would be drawn over the letters.
        playerName.Add(underline).SiblingIndex = 0;
        // Whether the weekly spheres are visible is decided once, when the cell is built. SetData
        // only changes their number.
        card = Add(new Row
        {
            Anchor = Anchor.Fill, Padding = new Insets(5, 0, 5, 2), Spacing = 4,
            Children =
            [
                placeText,
                iconView = new PredefinedIconView(context.Core.ProfileIcons, 33),
                new Column
                {
                    FlexibleWidth = 1, Align = Align.Left, Spacing = 2, Padding = new Insets(2, 0, 0, 0),
                    Children = [playerName, new Row { Spacing = 2, Children = [onlineDateText, joinDateText] }],
                },
                new Row
                {
                    Active = context.State.ClanModules.IsPerksModuleActive, Spacing = 2,
                    Children =
                    [
                        new Picture(context.Configuration.PerksConfig.spherePack.SmallIcon) { Width = 16 },
                        weeklySpheresText,
                    ],
                },
                new ScorePlate(
                    new Picture(context.Settings.scoreIconPack.SmallIcon) { Width = 19 },
                    new Column { FlexibleWidth = 1, Align = Align.Right, Children = [scoreText, weeklyScoreText] })
                {
                    Size = new Vector2(70, 31),
                },
            ],
        });

        // A click by keyboard has no position.
        Clicked += () => selected(User!, State == ControlState.Selected ? ToScreen(Size / 2) : pressedAt);
    }

    /// <summary>
    /// Null until the first SetData, which must come before a click or a comparison by the list, as
    /// both rely on a member being set.
    /// </summary>
    public ClanUser? User { get; private set; }

    public void SetData(ClanUser user, int place)
    {
        User = user;
        // Takes what the cache holds now without waiting for a load. To show a profile that
        // arrives later, SetData has to run again.
        var profile = context.State.ProfileCache.GetCachedPlayer(user.Id);
        var now = context.Core.Now;
        var isPlayer = context.State.IsCurrentUser(user);

        // The server's record of when the player was last online may be out of date.
        var away = isPlayer ? 0 : now - user.OnlineDate;
        card.Background = isPlayer ? Sprites.Kit.CardSelected : Sprites.Kit.Card;
        placeText.Text = $"{place}";
        iconView.Icon = profile.Icon;
        scoreText.Text = Wording.Plain(user.Score);
        playerName.Show(profile, user.Role);
        underline.Active = user.Role.IsModerator();
        underline.Color = user.Role.IsAdministrator() ? adminUnderlineColor : moderatorUnderlineColor;

        weeklyScoreText.Text = Wording.WeeklyScore(profile, away);
        weeklySpheresText.Text = Wording.Signed(profile.WeeklySpheres);
        weeklyScoreText.Active = !weeklyScoreText.Text.IsEmpty;
        onlineDateText.Text = Wording.Online(away);
        onlineDateText.Color = Wording.IsOnline(away) ? Theme.Gain : Theme.FaintInk;
        // A stay shorter than a day counts as one day: someone who joined 3600 seconds ago is
        // shown with 86400. This also covers a join date ahead of the clock, where the difference
        // would be negative.
        joinDateText.Text =
            Phrase.Words("{0} {1}", Texts.ClansInClan, Wording.Span(Math.Max(now - user.JoinDate, DateUtils.SecondsInDay)));
    }

    public override void LateUpdate()
    {
        // The line's length follows the nickname's width, which depends on the name shown last, so
        // it is taken anew each frame instead of once in SetData.
        base.LateUpdate();
        if (underline.Active)
            underline.Size = new Vector2(playerName.Nickname.Width, 4.4f);
    }

    protected override void OnPressed(PointerEvent pointer) => pressedAt = pointer.Position;
}

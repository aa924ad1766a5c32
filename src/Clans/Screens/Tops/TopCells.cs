/*
 * Turns the entries of a ranking into tappable rows, one kind of cell for clans and one for
 * players. The list hands a cell its entry through SetData, which stores the row and passes it on
 * to the subclass's UpdateView. A tap opens the entry that the cell holds at that moment.
 */
namespace Tarrowind.Clans.Screens.Tops;

/// <summary>A row of a ranking. The list reuses it for other entries as it scrolls.</summary>
public abstract class TopCell<T> : CardButton
{
    private TopRow<T>? shown;

    /// <summary>
    /// Entry is read at the tap, not when the cell is made, so a reused cell opens what it shows
    /// now.
    /// </summary>
    protected TopCell(Action<T> open) : base(ClanBlockViewController.RowHeight) => Clicked += () => open(Entry);

    /// <summary>
    /// Needs an earlier SetData: until then shown is null and this throws.
    /// </summary>
    public T Entry => shown!.Entry;

    /// <summary>
    /// The argument is assigned before the call, so Entry already matches the row inside
    /// UpdateView.
    /// </summary>
    public void SetData(TopRow<T> row, int index) => UpdateView(shown = row, index);

    protected abstract void UpdateView(TopRow<T> row, int index);
}

public sealed class ClanCellController : TopCell<Clan>
{
    private readonly IState state;
    private readonly ClanBlockViewController viewController;

    public ClanCellController(ClansContext context) : base(clan => context.Open.ShowClanInfo(clan))
    {
        state = context.State;
        viewController = Add(new ClanBlockViewController(context) { Anchor = Anchor.Fill, SizeDelta = Vector2.Zero });
    }

    protected override void UpdateView(TopRow<Clan> row, int index)
    {
        var clan = row.Entry;
        // Joining must be possible at once: a clan with 50 of 50 members fails, while a
        // requirement equal to the player's score passes.
        var canJoinClan =
            !state.IsUserInClan && clan.IsPublic && clan.Amount < clan.Capacity && clan.JoinRequirement <= state.Game.Score;
        // Has to come before SetData, which shows the place at once and reads HasMedals for it.
        // Set later, a reused cell would show this place by the previous row's setting.
        viewController.HasMedals = row.IsRanked;
        viewController.SetData(clan, row.Place, row.Score);
        viewController.ClanBlockMarkController.SetData(row.IsOwn, canJoinClan);
    }
}

public sealed class TopUserCellController : TopCell<IPlayerProfile>
{
    private readonly Row card;
    private readonly PlaceMark place = new();
    private readonly PredefinedIconView iconView;
    private readonly PlayerName playerName;
    private readonly SlidingMark playerMark = SlidingMark.Own();
    private readonly TextLine scoreText = new(Theme.Name) { FlexibleWidth = 1, Align = Align.Right };

    public TopUserCellController(ClansContext context, Action<IPlayerProfile> open) : base(open) => card = Add(new Row
    {
        Anchor = Anchor.Fill, Padding = new Insets(3, 0, 5, 2), Spacing = 5,
        Children =
        [
            place,
            iconView = new PredefinedIconView(context.Core.ProfileIcons, 33),
            playerName = new PlayerName(context, Theme.Name) { FlexibleWidth = 1 },
            playerMark,
            new ScorePlate(new Picture(context.Settings.scoreIconPack.SmallIcon) { Width = 18 }, scoreText),
        ],
    });

    /// <summary>Numbers the players row by row, even if the server gives several of them the same rank.</summary>
    protected override void UpdateView(TopRow<IPlayerProfile> row, int index)
    {
        // Indexes 0 to 2 become 1 to 3 and so get the medals, whatever row.Place says.
        place.Show(index + 1, $"{index + 1}");
        playerName.Show(row.Entry);
        iconView.Icon = row.Entry.Icon;
        scoreText.Text = Wording.Plain(row.Score);
        // Set for other players' rows too, because the cell may have shown the player's own row
        // before.
        playerMark.Active = row.IsOwn;
        card.Background = row.IsOwn ? Sprites.Kit.CardSelected : Sprites.Kit.Card;
    }
}

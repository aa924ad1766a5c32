/*
 * Builds the battle page: a cloth panel with the clan's emblem, title, countdown and reward button
 * on the left, and on the right two rankings that share one place and are switched by tabs. The
 * rows are filled by index from the lists of clans and players that the page replaces at each
 * reload. A ticker calls OnTick to keep the countdown and the reward button current.
 */
using Tarrowind.Clans.Events.ClanBattle;
using Tarrowind.Clans.Screens.Tops;

namespace Tarrowind.Clans.Screens.Events;

public sealed partial class BattleEventFragment
{
    private readonly RankingList clansList, playersList;
    private readonly Label caption = new()
    {
        Style = new TextStyle(11.5f) { Color = Theme.Cream }, Align = Align.Center, MaxWidth = 146,
    };
    private readonly Label clock = new() { Style = Theme.Small with { Size = 17 } };
    private readonly Pill clockPlate;
    private readonly Button rewardButton;
    /// <summary>
    /// Takes up the same area as both rankings, and is shown while there are no standings to list.
    /// </summary>
    private readonly EmptyCap rules = new(Sprites.Icons.Trophy, Texts.ClansBattleRules);
    private readonly Particles sparkles = new(Effects.Sparkles) { Position = new Vector2(85, 200), Scale = new Vector2(1.6f) };

    public BattleEventFragment(ClansContext context, BattleEvent battleEvent) : base(context, Texts.ClansBattleTitle)
    {
        this.battleEvent = battleEvent;
        clockPlate = new Pill(Theme.Plate, radius: 11)
        {
            Size = new Vector2(120, 28), Spacing = 5, Children = [new Picture(Sprites.Icons.Clock) { Width = 21 }, clock],
        };
        rewardButton = new Button(Texts.ClansBattleReward, () => TakeRewards().Forget()) { Size = new Vector2(148, 38) };
        Body.Add(new ClothPlate(ClothPlate.Battle)
        {
            RaysAt = new Vector2(85, 95),
            Children =
            [
                new Picture(Sprites.Clans.Pages.CrossedSwords).FromTop(15, 27, 140, 136),
                new PlayerClanIconController(Core, 84).FromTop(43, 53, 84, 84),
                new TextLine(Theme.Bright(18), State.Clan?.Title ?? "") { Align = Align.Center }.FromTop(10, 172, 150, 28),
                new Column { Spacing = 2, Children = [caption, clockPlate, rewardButton] }.FromTop(10, 204, 150, 80),
                sparkles,
            ],
        }.FromTop(35, 53, 170, 294));

        // The callbacks read the clans field at each call. A copy taken here would go stale, as
        // every reload assigns a new list.
        var clanRows = new ItemKind<ClanCellController>(
            () => new(context), (cell, index) => cell.SetData(clans[index], index),
            (cell, index) => cell.Entry.Id == clans[index].Entry.Id);
        // A tap passes on just the id. OpenPlayerFragment looks the player up again, since the
        // ranking may have changed after the row was drawn.
        var playerRows = new ItemKind<TopUserCellController>(
            () => new(context, player => OpenPlayerFragment(player.Id).Forget()),
            (cell, index) => cell.SetData(players[index], index), (cell, index) => cell.Entry.Id == players[index].Entry.Id);
        clansList = new RankingList(clanRows, ClanBlockViewController.RowHeight, Core.ClanIcons)
            .FromTop(214, 77, 419, 272);
        playersList = new RankingList(playerRows, ClanBlockViewController.RowHeight, Core.ProfileIcons)
            .FromTop(214, 77, 419, 272);

        var tabs = new ToggleGroup();
        Body.Add(new Tab(Texts.ClansBattleTabClans) { Group = tabs, Page = clansList }.FromTop(222, 50, 96, 28));
        Body.Add(new Tab(Texts.ClansBattleTabPlayers) { Group = tabs, Page = playersList }.FromTop(322, 50, 96, 28));
        Body.Add(clansList);
        Body.Add(playersList);
        Body.Add(rules.FromTop(214, 77, 419, 272));
        // Index 0 is the clans' tab, the first one to join the group.
        tabs.Index = 0;
        AddComponent(new Ticker(OnTick));
    }
}

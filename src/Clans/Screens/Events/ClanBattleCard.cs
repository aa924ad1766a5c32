/*
 * Draws the clan battle's card on the landing page and puts the battle's state into words. The
 * base class follows the state by the clock and calls UpdateView, which sets the texts, the button
 * and the visibility of the rank. The rank's text comes separately, through OnClanLoaded.
 * BattleWords chooses the status and the time to count down to for both this card and the battle
 * page, so a change there shows in both.
 */
using Tarrowind.Clans.Events.ClanBattle;

namespace Tarrowind.Clans.Screens.Events;

/// <summary>The clan battle on the landing page: countdown or status, and the clan's rank. A tap opens the ranking.</summary>
public sealed class ClanBattleCard : BattleEventCard
{
    private static readonly TextStyle cream = new(9) { Color = Theme.Cream };

    private readonly Label caption = new() { Style = cream, Align = Align.Left, MaxLines = 2, MinWidth = 0 };
    private readonly Label clock = new() { Style = Theme.Small with { Size = 9.5f } };
    private readonly Label place = new() { Style = Theme.Bright(12.5f) with { Color = Theme.Gold } };
    private readonly Pill plate;
    private readonly RoundButton button;
    private readonly Picture swords = new(Sprites.Icons.Swords);

    public ClanBattleCard(ClansContext context, EventCardsContainer cardsContainer) : base(context, cardsContainer)
    {
        Sound = Sounds.Tap;
        // The card and its round button open the same page, so it doesn't matter which of them is
        // tapped.
        Clicked += context.Open.ShowBattleEvent;
        plate = new Pill(Theme.Plate) { MinHeight = 17, Spacing = 3, Children = [caption, clock] };
        Children =
        [
            new ClothPlate(ClothPlate.Battle) { Anchor = Anchor.Fill, RaysAt = new Vector2(27, 26) },
            swords.FromTop(9, 8, 35, 35),
            new Column
            {
                Align = Align.Left, Spacing = 1,
                Children =
                [
                    new Row { Spacing = 4, Children = [new TextLine(Theme.Bright(12.5f), Texts.ClansBattleTitle), place] },
                    plate,
                ],
            }.FromTop(50, 5, 100, 41),
            button = new RoundButton(Sprites.Icons.Trophy, context.Open.ShowBattleEvent)
            {
                Anchor = Anchor.Right, Position = new Vector2(-9, 0),
            },
        ];
    }

    protected override void UpdateView()
    {
        var (words, until) = BattleWords.Of(BattleEvent, Context);
        caption.Text = words;
        // This also decides the look of the plate below: without a countdown it loses its colour
        // and padding, and only the words remain.
        clock.Active = until != null;
        clock.Text = DateUtils.BuildHHMMSS((until ?? 0) - Context.Core.Now);
        (plate.Color, plate.Padding) = clock.Active ? (Theme.Plate, new Insets(6, 0, 6, 0)) : (default, default);

        // In games without prizes the trophy stays even in the EndBattle state, as there is no
        // gift to collect.
        var hasPrize = BattleState == CardState.EndBattle && Context.Configuration.HasBattlePrizes;
        (button.Icon, button.Look) = hasPrize
            ? (Sprites.Icons.Gift, ButtonLook.SmallRoundGo)
            : (Sprites.Icons.Trophy, ButtonLook.SmallRoundWood);
        // Has to be set before the rank's visibility, which reads it.
        button.Active = BattleEvent.Battle != null;
        // Shows the clan's rank during a battle, and afterwards until the next battle is near.
        place.Active = BattleState == CardState.InBattle || button.Active && !BattleEvent.IsNextBattleNear;
    }

    protected override void OnClanLoaded(int position, Clan clan, BattleClanData data)
    {
        // This is called for the other clans of the battle as well, but the card only shows the
        // rank of the player's own.
        if (Context.State.IsUserClan(clan))
            place.Text = ValidateHelper.PlaceToString(position);
    }

    protected override void ShowState(ControlState state) =>
        swords.Scale = new Vector2(state == ControlState.Pressed ? 0.92f : 1);
}

internal static class BattleWords
{
    /// <summary>
    /// Battles are only set up when they start. If the clan still has none this many seconds later, it isn't taking part.
    /// </summary>
    private const int DrawSeconds = 10;

    /// <summary>The battle's status, and the Unix time that it counts down to, if any.</summary>
    public static (Phrase Words, long? Until) Of(BattleEvent battleEvent, ClansContext context)
    {
        var now = context.Core.Now;
        var next = battleEvent.NextBattleTime;
        // The order of the cases matters. A running battle and an unfinished count come first.
        // After them, a near or missing battle outranks the last result, even if a reward is still
        // waiting. In that case, with the next battle at 1000, the countdown's words stay until
        // 1010, and from 1011 the waiting text appears. A negative NextBattleTime leads to the
        // waiting text too, as the difference is then large.
        return BattleEventCard.DetectNewState(battleEvent, now) switch
        {
            BattleEventCard.CardState.InBattle => (Texts.ClansBattleEnds, battleEvent.Battle!.EndDate),
            BattleEventCard.CardState.EndingBattle => (Texts.ClansBattleCounting, null),
            _ when battleEvent.IsNextBattleNear || battleEvent.Battle == null =>
                now - next > DrawSeconds ? (Texts.ClansBattleWait, null) : (Texts.ClansBattleStarts, next),
            BattleEventCard.CardState.EndBattle when context.Configuration.HasBattlePrizes => (Texts.ClansBattleReward, null),
            _ => (Texts.ClansBattleOver, null),
        };
    }
}

using static Tarrowind.Content.Sprites.Battle;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>What the player knows about a request sign: nothing, where to fetch the item, or also where to take it.</summary>
public enum Grasp
{
    None,
    Fetching,
    Whole,
}

/// <summary>
/// Decides what a player who has understood the game taps next. It only uses what is on the screen now, and remembers nothing.
/// </summary>
/// <param name="grasp">How much the player knows about each sign on the wall; null if everything.</param>
public sealed class Judgement(Eyes eyes, Func<SpriteId, Grasp>? grasp = null)
{
    /// <summary>The player orders no more help for defenders while the commandant's queue is this long.</summary>
    private const int MostErrands = 2;

    /// <summary>The player fears for the wall when its health bar is shorter than this.</summary>
    private const float WorryingWall = 60;

    /// <summary>The x coordinate at which the wall ends and the yard begins.</summary>
    private const float Yard = 430;

    /// <summary>Texts of the buttons that the player taps as soon as they appear.</summary>
    private static readonly Phrase[] waysOn =
    [
        Texts.BattleTasksClose, Texts.BattleBoosterUse,
        Texts.BattleRewardContinue, Texts.BattleRewardFreeBonus,
        Texts.KrgcUiAdTake, Texts.BattleRewardWatchAd, Texts.BattleRewardTake,
        Texts.AnnounceClose, Texts.KrgcUiRateLater, Texts.ClansBadgesNewBadgeButton,
        Texts.KrgcUiGdprSignUp, Texts.KrgcUiTrackingNotNow, Texts.OpeningPlay,
    ];

    /// <summary>The building that makes each item: players can tell by its looks.</summary>
    private static readonly Dictionary<SpriteId, SpriteId> workshops = new()
    {
        [Items.Arrows] = Buildings.Armory,
        [Items.Mana] = Buildings.Guild,
        [Items.Knives] = Buildings.Warehouse,
        [Items.FirstAid] = Buildings.Hospital,
        [Items.Water] = Buildings.Well,
        [Items.MagicHeal] = Buildings.Obelisk,
    };

    /// <returns>Where to tap; null when there is nothing to do.</returns>
    public Vector2? Decide() =>
        FollowLesson() ?? GoOn() ?? ManTower() ?? UseBooster() ?? FollowTask() ?? Help() ?? Repair() ?? Train() ?? TakeLoot();

    /// <summary>Taps where the tutorial's finger points, or the arrow that continues the steward's speech.</summary>
    private Vector2? FollowLesson() => Any(eyes.All(Sprites.Tutorial.TapRing, Sprites.Tutorial.GoOn));

    private Vector2? GoOn() => Any(eyes.All(waysOn));

    /// <summary>
    /// Sends a waiting defender to a tower: taps the arrow above him, then one of the arrows that now mark the free towers,
    /// preferably one with a star, which suits him best.
    /// </summary>
    private Vector2? ManTower() =>
        Any(eyes.All(Signs.Marker).OrderBy(tower => !eyes.All(Sprites.Icons.Star).Any(star => star.IsNear(tower, 30))))
        ?? Any(eyes.All(Signs.ToTower));

    /// <summary>Uses a booster if the wall is in danger and a button shows that one is left.</summary>
    private Vector2? UseBooster() =>
        eyes.All(Bars.LargeGold).Any(wall => wall.Place.Width < WorryingWall) ? Any(eyes.All(Hud.Count)) : null;

    /// <summary>
    /// Takes loot before helping defenders if a task in the corner of the screen asks for it, as loot soon vanishes.
    /// </summary>
    private Vector2? FollowTask() => eyes.See(Tasks.Coins) || eyes.See(Tasks.Trophies) ? TakeLoot() : null;

    private Vector2? TakeLoot() =>
        Any(eyes.All(Loot.Trophy, Loot.Gold).Where(loot => !eyes.All(Loot.Plate).Any(taken => taken.IsNear(loot, 30))));

    private Vector2? Help()
    {
        if (eyes.All(Signs.Order).Count() >= MostErrands)
            return null;
        foreach (var wish in Wishes().Where(wish => !IsQueued(wish)))
        {
            if (Spare(wish.Picture) <= 0)
                return Fetch(wish.Picture);
            if (grasp?.Invoke(wish.Picture) != Grasp.Fetching)
                return wish.Middle;
        }

        return null;
    }

    /// <summary>
    /// Taps the building that makes the item, once a hand is free. Fetches first aid before magic healing, which needs it.
    /// </summary>
    private Vector2? Fetch(SpriteId item) =>
        item == Items.MagicHeal && Spare(Items.FirstAid) <= 0 ? Fetch(Items.FirstAid)
        : item == Items.MagicHeal || eyes.See(Hud.HandEmpty) ? Any(eyes.All(workshops[item]))
        : ThrowAway();

    private Vector2? ThrowAway() =>
        eyes.See(Tasks.NoDrops) ? null : Any(ItemsOn(Hud.Hand).Where(item => Spare(item.Picture) > 0));

    /// <summary>Taps a broken tower, unless it is queued or being repaired already.</summary>
    private Vector2? Repair() =>
        Any(eyes.All(Signs.Ring).Where(IsUnderstood).Where(ruin =>
            !IsQueued(ruin) && !eyes.All(Towers.Hammer).Any(hammer => hammer.IsNear(ruin, 60))));

    private Vector2? Train() => Any(eyes.All(Signs.Plus));

    /// <summary>
    /// The defenders' requests, the most urgent first. Ignores the yard, where the same signs show what a workshop makes.
    /// </summary>
    private IEnumerable<Sight> Wishes() =>
        ItemsOn(Signs.BubbleRed).Concat(ItemsOn(Signs.BubbleYellow)).Concat(ItemsOn(Signs.Item))
            .Where(static item => item.Middle.X < Yard).Where(IsUnderstood);

    private bool IsUnderstood(Sight sign) => grasp?.Invoke(sign.Picture) != Grasp.None;

    /// <summary>
    /// How many of this item the commandant holds or is about to fetch, minus those already meant for a defender.
    /// </summary>
    private int Spare(SpriteId item) =>
        ItemsOn(Hud.Hand).Count(held => held.Picture == item)
        + eyes.All(workshops[item]).Count(workshop => IsQueued(workshop) || IsVisited(workshop))
        - Wishes().Count(wish => wish.Picture == item && IsQueued(wish));

    /// <summary>
    /// Whether a place is in the commandant's queue. It then has a number: beside its sign on the wall, to its left in the yard.
    /// </summary>
    private bool IsQueued(Sight place) => eyes.All(Signs.Order).Any(number => place.Middle.X < Yard
        ? number.IsNear(place, 30)
        : place.Middle.X - number.Middle.X is > 8 and < 40 && MathF.Abs(place.Middle.Y - number.Middle.Y) < 28);

    /// <summary>Whether the commandant waits at this workshop's door, with a clock above his head.</summary>
    private bool IsVisited(Sight workshop) => eyes.All(Sprites.Icons.Clock).Any(clock =>
        MathF.Abs(clock.Middle.X - workshop.Middle.X) < 30 && clock.IsNear(workshop, 110));

    private IEnumerable<Sight> ItemsOn(SpriteId plate) =>
        eyes.All(plate).SelectMany(under => eyes.All([.. workshops.Keys]).Where(item => item.IsNear(under, 8)));

    private static Vector2? Any(IEnumerable<Sight> choices)
    {
        foreach (var choice in choices)
            return choice.Middle;
        return null;
    }
}

using static Tarrowind.Content.Sprites.Battle;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>How much of the answer to a sign the player knows.</summary>
public enum Grasp
{
    None,
    Fetching,
    Whole,
}

/// <summary>
/// Decides like a player who has understood the game after a minute. It goes by what is on the screen now, and remembers nothing.
/// </summary>
/// <param name="grasp">How much the player knows of each sign on the wall; null if all of it.</param>
public sealed class Judgement(Eyes eyes, Func<SpriteId, Grasp>? grasp = null)
{
    /// <summary>The player can't keep more errands in mind at a time.</summary>
    private const int MostErrands = 2;

    /// <summary>The player fears for the wall when its health bar is shorter than this.</summary>
    private const float WorryingWall = 60;

    /// <summary>Where the wall ends and the yard begins.</summary>
    private const float Yard = 430;

    /// <summary>Texts of buttons that lead on, in the order in which the player would take them.</summary>
    private static readonly Phrase[] waysOn =
    [
        Texts.BattleTasksClose, Texts.BattleBoosterUse,
        Texts.BattleRewardContinue, Texts.BattleRewardFreeBonus,
        Texts.KrgcUiAdTake, Texts.BattleRewardWatchAd, Texts.BattleRewardTake,
        Texts.AnnounceClose, Texts.KrgcUiRateLater, Texts.ClansBadgesNewBadgeButton,
        Texts.KrgcUiGdprSignUp, Texts.KrgcUiTrackingNotNow, Texts.OpeningPlay,
    ];

    /// <summary>A workshop looks like what it makes.</summary>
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

    /// <summary>The ring at the tip of the finger, or the arrow behind the steward's words.</summary>
    private Vector2? FollowLesson() => Any(eyes.All(Sprites.Tutorial.TapRing, Sprites.Tutorial.GoOn));

    private Vector2? GoOn() => Any(eyes.All(waysOn));

    /// <summary>
    /// Taps the arrow over a waiting defender. Then an arrow marks each free tower, with a star if it is made for that defender.
    /// </summary>
    private Vector2? ManTower() =>
        Any(eyes.All(Signs.Marker).OrderBy(tower => !eyes.All(Sprites.Icons.Star).Any(star => star.IsNear(tower, 30))))
        ?? Any(eyes.All(Signs.ToTower));

    /// <summary>Uses a booster if the wall is in danger and a button shows that one is left.</summary>
    private Vector2? UseBooster() =>
        eyes.All(Bars.LargeGold).Any(wall => wall.Place.Width < WorryingWall) ? Any(eyes.All(Hud.Count)) : null;

    /// <summary>If a task in the corner of the screen asks for loot, that comes first, as it soon vanishes.</summary>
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

    /// <summary>The obelisk makes magic from first aid, as it has told the player, so that is fetched first.</summary>
    private Vector2? Fetch(SpriteId item) =>
        item == Items.MagicHeal && Spare(Items.FirstAid) <= 0 ? Fetch(Items.FirstAid)
        : item == Items.MagicHeal || eyes.See(Hud.HandEmpty) ? Any(eyes.All(workshops[item]))
        : ThrowAway();

    private Vector2? ThrowAway() =>
        eyes.See(Tasks.NoDrops) ? null : Any(ItemsOn(Hud.Hand).Where(item => Spare(item.Picture) > 0));

    /// <summary>Leaves out the towers that the commandant is repairing already.</summary>
    private Vector2? Repair() =>
        Any(eyes.All(Signs.Ring).Where(IsUnderstood).Where(ruin =>
            !IsQueued(ruin) && !eyes.All(Towers.Hammer).Any(hammer => hammer.IsNear(ruin, 60))));

    private Vector2? Train() => Any(eyes.All(Signs.Plus));

    /// <summary>What is asked for on the wall, the most urgent first. The same signs at a workshop are its wares.</summary>
    private IEnumerable<Sight> Wishes() =>
        ItemsOn(Signs.BubbleRed).Concat(ItemsOn(Signs.BubbleYellow)).Concat(ItemsOn(Signs.Item))
            .Where(static item => item.Middle.X < Yard).Where(IsUnderstood);

    private bool IsUnderstood(Sight sign) => grasp?.Invoke(sign.Picture) != Grasp.None;

    /// <summary>How many the commandant holds or is about to fetch, less those that defenders are about to get.</summary>
    private int Spare(SpriteId item) =>
        ItemsOn(Hud.Hand).Count(held => held.Picture == item)
        + eyes.All(workshops[item]).Count(workshop => IsQueued(workshop) || IsVisited(workshop))
        - Wishes().Count(wish => wish.Picture == item && IsQueued(wish));

    /// <summary>A place on the commandant's way has a number: on the wall beside its sign, in the yard at its left.</summary>
    private bool IsQueued(Sight place) => eyes.All(Signs.Order).Any(number => place.Middle.X < Yard
        ? number.IsNear(place, 30)
        : place.Middle.X - number.Middle.X is > 8 and < 40 && MathF.Abs(place.Middle.Y - number.Middle.Y) < 28);

    /// <summary>The commandant waits before the door, with a clock over his head.</summary>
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

using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Text;
using static Tarrowind.Content.Sprites.Battle;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>What a person has understood after a minute of play. It goes by what he sees now, and remembers nothing.</summary>
public sealed class Judgement(Eyes eyes)
{
    /// <summary>More of them at a time are too much to keep in mind.</summary>
    private const int MostErrands = 2;

    /// <summary>The length of the bar by which a player begins to fear for his wall.</summary>
    private const float WorryingWall = 60;

    /// <summary>On buttons, in the order in which he would take them.</summary>
    private static readonly Phrase[] waysOn =
    [
        Texts.BattleTasksClose, Texts.BattleBoosterUse,
        Texts.BattleRewardContinue, Texts.BattleRewardFreeBonus, Texts.BattleRewardTake,
        Texts.AnnounceClose, Texts.OpeningPlay,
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

    /// <returns>Null when there is nothing to do.</returns>
    public Gesture? Decide() =>
        GoOn() ?? Spend() ?? LeaveTown() ?? ManTower() ?? UseBooster() ?? FollowTask() ?? Help() ?? Repair() ?? Train() ?? TakeLoot();

    private Gesture? GoOn() => Any(eyes.All(waysOn));

    /// <summary>A number over a house calls him in. What he can pay there is green, and so is the way to more of it.</summary>
    private Gesture? Spend() =>
        Any(eyes.All(Sprites.Icons.Gold, Sprites.Icons.Skill).Where(price =>
            eyes.All(Sprites.Kit.ButtonGreen, Sprites.Kit.ButtonGreenHover).Any(button => price.IsNear(button, 40))))
        ?? Any(eyes.All(Sprites.Kit.RoundGreenSmall, Sprites.Kit.RoundGreenSmallHover))
        ?? (eyes.More is { } list ? new Gesture(list, Pull: 80) : null as Gesture?)
        ?? Any(eyes.All(Sprites.Icons.Close)) ?? Any(eyes.All(Sprites.Kit.BuildingBadgeUp));

    private Gesture? LeaveTown() => Any(eyes.All(Texts.CityToBattle));

    /// <summary>
    /// An arrow calls a defender who waits to the wall; then one hangs over each tower that he could have, and a star over his own.
    /// </summary>
    private Gesture? ManTower() =>
        Any(eyes.All(Signs.Marker).OrderBy(tower => !eyes.All(Sprites.Icons.Star).Any(star => star.IsNear(tower, 30))))
        ?? Any(eyes.All(Signs.ToTower));

    /// <summary>In need, if there is a number on one.</summary>
    private Gesture? UseBooster() =>
        eyes.All(Bars.LargeGold).Any(wall => wall.Place.Width < WorryingWall) ? Any(eyes.All(Hud.Count)) : null;

    /// <summary>What the wave asks for stands in a corner of the screen, and loot is soon gone.</summary>
    private Gesture? FollowTask() => eyes.See(Tasks.Coins) || eyes.See(Tasks.Trophies) ? TakeLoot() : null;

    private Gesture? TakeLoot() =>
        Any(eyes.All(Loot.Trophy, Loot.Gold).Where(loot => !eyes.All(Loot.Plate).Any(taken => taken.IsNear(loot, 30))));

    private Gesture? Help()
    {
        if (eyes.All(Signs.Order).Count() >= MostErrands)
            return null;
        foreach (var wish in Wishes().Where(wish => !IsQueued(wish)))
            return Spare(wish.Picture) > 0 ? new Gesture(wish.Middle) : Fetch(wish.Picture);
        return null;
    }

    /// <summary>The obelisk has told him that it works with first aid.</summary>
    private Gesture? Fetch(SpriteId item) =>
        item == Items.MagicHeal && Spare(Items.FirstAid) <= 0 ? Fetch(Items.FirstAid)
        : item == Items.MagicHeal || eyes.See(Hud.HandEmpty) ? Any(eyes.All(workshops[item]))
        : ThrowAway();

    private Gesture? ThrowAway() =>
        eyes.See(Tasks.NoDrops) ? null : Any(ItemsOn(Hud.Hand).Where(item => Spare(item.Picture) > 0));

    /// <summary>Where the commandant hammers already there is nothing to do.</summary>
    private Gesture? Repair() =>
        Any(eyes.All(Signs.Ring).Where(ruin => !IsQueued(ruin) && !eyes.All(Towers.Hammer).Any(hammer => hammer.IsNear(ruin, 60))));

    private Gesture? Train() => Any(eyes.All(Signs.Plus));

    /// <summary>What towers and those on them ask for, the most urgent first. The same signs at a workshop are its wares.</summary>
    private IEnumerable<Sight> Wishes() =>
        ItemsOn(Signs.BubbleRed).Concat(ItemsOn(Signs.BubbleYellow)).Concat(ItemsOn(Signs.Item))
            .Where(item => !eyes.All([.. workshops.Values]).Any(workshop => workshop.IsNear(item, 60)));

    /// <summary>What he holds of it, or is about to fetch, without what somebody is about to get.</summary>
    private int Spare(SpriteId item) =>
        ItemsOn(Hud.Hand).Count(held => held.Picture == item)
        + eyes.All(workshops[item]).Count(workshop => IsQueued(workshop) || IsVisited(workshop))
        - Wishes().Count(wish => wish.Picture == item && IsQueued(wish));

    /// <summary>A place on the commandant's way has a number at its left.</summary>
    private bool IsQueued(Sight place) => eyes.All(Signs.Order).Any(number =>
        place.Middle.X - number.Middle.X is > 8 and < 50 && MathF.Abs(place.Middle.Y - number.Middle.Y) < 28);

    /// <summary>The commandant waits before the door, with a clock over his head.</summary>
    private bool IsVisited(Sight workshop) => eyes.All(Sprites.Icons.Clock).Any(clock =>
        MathF.Abs(clock.Middle.X - workshop.Middle.X) < 30 && clock.IsNear(workshop, 110));

    private IEnumerable<Sight> ItemsOn(SpriteId plate) =>
        eyes.All(plate).SelectMany(under => eyes.All([.. workshops.Keys]).Where(item => item.IsNear(under, 8)));

    private static Gesture? Any(IEnumerable<Sight> choices)
    {
        foreach (var choice in choices)
            return new Gesture(choice.Middle);
        return null;
    }
}

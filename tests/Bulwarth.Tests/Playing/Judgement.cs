using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Text;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>What a person has understood after a minute of play. It goes by what is on the screen now, and remembers nothing.</summary>
public sealed class Judgement(IReadOnlyList<Sight> seen)
{
    /// <summary>A person keeps in mind where he has sent the commandant, and what for.</summary>
    private const int MostErrands = 2;

    /// <summary>The length of its bar.</summary>
    private const float WorryingWall = 60;

    /// <summary>A workshop looks like what it makes.</summary>
    private static readonly Dictionary<SpriteId, SpriteId> workshops = new()
    {
        [Sprites.Battle.Items.Arrows] = Sprites.Battle.Buildings.Armory,
        [Sprites.Battle.Items.Mana] = Sprites.Battle.Buildings.Guild,
        [Sprites.Battle.Items.Knives] = Sprites.Battle.Buildings.Warehouse,
        [Sprites.Battle.Items.FirstAid] = Sprites.Battle.Buildings.Hospital,
        [Sprites.Battle.Items.Water] = Sprites.Battle.Buildings.Well,
        [Sprites.Battle.Items.MagicHeal] = Sprites.Battle.Buildings.Obelisk,
    };

    private static readonly Phrase[] waysOn =
        [Texts.BattleTasksClose, Texts.BattleRewardContinue, Texts.BattleRewardFreeBonus, Texts.BattleRewardTake, Texts.BattleBoosterUse];

    /// <returns>Where to tap; null when there is nothing to do.</returns>
    public Vector2? Decide() =>
        GoOn() ?? ManTower() ?? UseBooster() ?? PickUp(Sprites.Battle.Loot.Trophy) ?? Help() ?? Repair() ?? Train()
        ?? PickUp(Sprites.Battle.Loot.Gold);

    private Vector2? GoOn()
    {
        foreach (var sight in seen)
            if (waysOn.Contains(sight.Words))
                return sight.Middle;
        return null;
    }

    /// <summary>An arrow over a defender who waits; then one over each tower that he could go to.</summary>
    private Vector2? ManTower() => Find(Sprites.Battle.Signs.Marker) ?? Find(Sprites.Battle.Signs.ToTower);

    /// <summary>In need, if there is a number on one.</summary>
    private Vector2? UseBooster() =>
        All(Sprites.Battle.Bars.LargeGold).Any(wall => wall.Size.X < WorryingWall) ? Find(Sprites.Battle.Hud.Count) : null;

    private Vector2? PickUp(SpriteId loot)
    {
        foreach (var heap in All(loot))
            if (!All(Sprites.Battle.Loot.Plate).Any(taken => taken.IsNear(heap, 30)))
                return heap.Middle;
        return null;
    }

    private Vector2? Help()
    {
        if (All(Sprites.Battle.Signs.Order).Count() >= MostErrands)
            return null;
        foreach (var wish in Wishes().Where(wish => !IsQueued(wish)))
        {
            if (Spare(wish.Picture) > 0)
                return wish.Middle;
            if (seen.FirstOrDefault(sight => sight.Picture == workshops[wish.Picture]) is { Picture.IsNone: false } workshop)
                return HasFreeHand() ? workshop.Middle : ThrowAway();
        }

        return null;
    }

    /// <summary>Where the commandant hammers already there is nothing to do.</summary>
    private Vector2? Repair()
    {
        foreach (var ring in All(Sprites.Battle.Signs.Ring))
            if (!IsQueued(ring) && !All(Sprites.Battle.Towers.Hammer).Any(hammer => hammer.IsNear(ring, 60)))
                return ring.Middle;
        return null;
    }

    private Vector2? Train() => Find(Sprites.Battle.Signs.Plus);

    /// <summary>What the people and towers on the wall ask for, the most urgent first.</summary>
    private IEnumerable<Sight> Wishes() =>
        On(Sprites.Battle.Signs.BubbleRed).Concat(On(Sprites.Battle.Signs.BubbleYellow))
            .Concat(On(Sprites.Battle.Signs.Item).Where(item => !IsWare(item)));

    private bool IsWare(Sight item) => seen.Any(sight => workshops.ContainsValue(sight.Picture) && sight.IsNear(item, 60));

    private int Spare(SpriteId item)
    {
        var held = On(Sprites.Battle.Hud.Hand).Count(sight => sight.Picture == item);
        var coming = All(workshops[item]).Count(workshop => IsQueued(workshop) || IsVisited(workshop));
        return held + coming - Wishes().Count(wish => wish.Picture == item && IsQueued(wish));
    }

    private bool HasFreeHand() => All(Sprites.Battle.Hud.HandEmpty).Any();

    private Vector2? ThrowAway()
    {
        foreach (var item in On(Sprites.Battle.Hud.Hand))
            if (Spare(item.Picture) > 0)
                return item.Middle;
        return null;
    }

    /// <summary>A place on the commandant's way has a number at its left.</summary>
    private bool IsQueued(Sight place) => All(Sprites.Battle.Signs.Order).Any(number =>
        place.Middle.X - number.Middle.X is > 8 and < 50 && MathF.Abs(place.Middle.Y - number.Middle.Y) < 20);

    /// <summary>The commandant stands there and waits.</summary>
    private bool IsVisited(Sight workshop) => All(Sprites.Icons.Clock).Any(clock => clock.IsNear(workshop, 75));

    private Vector2? Find(SpriteId picture)
    {
        foreach (var sight in All(picture))
            return sight.Middle;
        return null;
    }

    private IEnumerable<Sight> All(SpriteId picture) => seen.Where(sight => sight.Picture == picture);

    /// <summary>The items that are shown on signs or plates of a kind.</summary>
    private IEnumerable<Sight> On(SpriteId plate) => All(plate).SelectMany(under =>
        seen.Where(sight => workshops.ContainsKey(sight.Picture) && sight.IsNear(under, 8)));
}

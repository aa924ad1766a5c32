using Tarrowind.Bulwarth.Battle.Model.Components.Buildings;
using Tarrowind.Bulwarth.Battle.Model.Components.Inventory;
using Tarrowind.Bulwarth.Battle.Model.Components.Production;
using Tarrowind.Bulwarth.Battle.Model.Components.Sequencing;
using Tarrowind.Bulwarth.Battle.Model.Components.Spawn;
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;
using Tarrowind.Bulwarth.Battle.Model.Components.Units;
using Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

namespace Tarrowind.Balance;

/// <summary>
/// Simulates a player in battle, who knows what the screen shows, acts by tapping, and needs time for each tap.
/// </summary>
internal sealed class Player(BattleWorld world, Skill skill, Random random)
{
    private readonly Filter platforms = world.Filter<BattlePlatform>().Without<Deferred>(), free = world.FreePlatforms();
    private readonly Filter defenders = world.Filter<WallUnit>().Without<Dead>();
    private readonly Filter recruits =
        world.Filter<WallUnit>().Without<Dead>().Without<AssignedToPlatform>().Without<ComingBack>();
    private readonly Filter barracks = world.Filter<Barracks>().Without<UnitTraining>().Without<SpawnPositionTaken>();
    private readonly Filter buildings = world.Filter<Building>().With<EntrancePosition>();
    private readonly Filter queue = world.Filter<Queued>();
    private readonly Filter hands = world.Filter<InventorySlot>(), dontThrow = world.Filter<DontThrowTask>();
    private readonly Filter oneHand = world.Filter<OneHandTask>();
    private readonly Filter coinTask = world.Filter<TakeCoinsTask>(), trophyTask = world.Filter<TakeTrophyTask>();
    private readonly Filter gold = world.Filter<Gold>().Without<Dead>(), trophies = world.Filter<Trophy>().Without<Dead>();

    private readonly Queue<Entity> aims = new();
    private float secondsUntilHit;
    private int trained;

    /// <summary>Call this once per frame.</summary>
    public void Play(float seconds)
    {
        secondsUntilHit -= seconds;
        if (aims.Count == 0)
        {
            if (Decide())
                Aim();
            return;
        }

        if (secondsUntilHit > 0)
            return;
        if (aims.Dequeue() is { IsAlive: true } aim)
            world.Add<Clicked>(aim);
        Aim();
    }

    /// <returns>False when there is nothing to do.</returns>
    private bool Decide()
    {
        if (skill.Errands == 0)
            return ManTowers() || trained < platforms.Count && Train();
        var mustCollect = !coinTask.IsEmpty || !trophyTask.IsEmpty;
        return ManTowers() || mustCollect && PickUp() || Help() || Train() || PickUp() || StartHospital() || StockUp();
    }

    private void Aim() => secondsUntilHit = skill.SecondsPerTap * (0.75f + random.NextSingle() / 2);

    private bool Tap(params ReadOnlySpan<Entity> places)
    {
        foreach (var place in places)
            aims.Enqueue(place);
        return true;
    }

    /// <summary>Sends a new defender to a free tower.</summary>
    private bool ManTowers()
    {
        var defender = recruits.First;
        if (defender == Entity.None)
            return false;
        Entity? best = null;
        foreach (var platform in platforms)
        {
            if (!free.Contains(platform) || world.Has<Queued>(platform))
                continue;
            // Prefers a tower whose banner shows this kind of defender. Players who manage only one errand at a time don't.
            var isOwn = world.TryGet<SpecialPlatform>(platform, out var special) && world.TryGet<UnitType>(defender, out var unit)
                && special.unitType == unit.type;
            if (best == null || isOwn && skill.Errands > 1)
                best = platform;
        }

        return best is { } tower && (world.Has<Selected>(defender) ? Tap(tower) : Tap(defender, tower));
    }

    private bool Train()
    {
        var towers = 0;
        foreach (var platform in platforms)
            towers += IsBroken(platform) ? 0 : 1;
        if (barracks.IsEmpty || defenders.Count >= towers)
            return false;
        trained++;
        return Tap(barracks.First);
    }

    /// <summary>Brings a defender what they ask for, puts out a fire, or repairs a tower: whatever is most urgent.</summary>
    private bool Help()
    {
        Entity? worst = null;
        var leastTime = float.MaxValue;
        var helped = 0;
        foreach (var platform in platforms)
        {
            if (Need(platform) is not var (_, timeLeft))
                continue;
            if (world.Has<Queued>(platform))
                helped++;
            else if (timeLeft < leastTime)
            {
                worst = platform;
                leastTime = timeLeft;
            }
        }

        return worst is { } place && helped < skill.Errands && Bring(Need(place)!.Value.Item, place);
    }

    /// <summary>What a tower or its defender needs, and the share of the time that is left to help. Null for nothing.</summary>
    private (InventoryItemType Item, float TimeLeft)? Need(Entity platform)
    {
        // Callers also pass buildings, from the commandant's queue. These need nothing.
        if (!world.TryGet<BattlePlatform>(platform, out var tower))
            return null;
        if (world.Has<Fire>(platform))
            return (InventoryItemType.Water, 0.5f);
        if (world.Has<Destroying>(platform))
            return world.Has<PreparesDestroy>(platform) || world.Has<HasAssignedUnit>(platform) || world.Has<Heal>(platform)
                ? null
                : (InventoryItemType.None, 0.5f);
        foreach (var defender in defenders)
            if (world.TryGet<AssignedToPlatform>(defender, out var place) && !world.Has<MovesToPosition>(defender)
                && place.platformId == tower.platformId && world.HasOpenRequest(defender))
                return (world.WantedItem(defender), world.IsBusy(defender) ? world.PartLeft(defender) : 1);
        return null;
    }

    private bool Bring(InventoryItemType item, Entity platform)
    {
        if (item == InventoryItemType.None || Spare(item) > 0)
            return Tap(platform);
        if (Source(item) is not { } source)
            return false;
        if (item == InventoryItemType.MagicHeal && Spare(InventoryItemType.FirstAid) <= 0)
            return Bring(InventoryItemType.FirstAid, source) && Tap(platform);
        if (item != InventoryItemType.MagicHeal && FreeHands() <= 0)
            return ThrowAway();
        // An idle hospital needs two taps: one to start it, and one to fetch what it makes.
        return IsIdleHospital(source) ? Tap(source, source, platform) : Tap(source, platform);
    }

    private Entity? Source(InventoryItemType item)
    {
        foreach (var building in buildings)
            if (world.Has<Well>(building) ? item == InventoryItemType.Water
                : world.Has<Obelisk>(building) ? item == InventoryItemType.MagicHeal
                : world.TryGet<ItemProducer>(building, out var producer) && producer.producedType == item)
                return building;
        return null;
    }

    /// <summary>Items of this kind that the commandant carries or will fetch, minus those for the towers in his queue.</summary>
    private int Spare(InventoryItemType item)
    {
        var spare = 0;
        foreach (var hand in hands)
            spare += world.GetTypeInSlot(hand) == item ? 1 : 0;
        foreach (var place in queue)
            spare += Source(item) == place ? 1 : Need(place)?.Item == item ? -1 : 0;
        return spare;
    }

    /// <summary>Number of hands that the commandant will have free after his queue. A task may forbid him to use one.</summary>
    private int FreeHands()
    {
        var free = -oneHand.Count;
        foreach (var hand in hands)
            free += world.GetTypeInSlot(hand) == InventoryItemType.None ? 1 : 0;
        foreach (var place in queue)
            free += world.Has<Building>(place) ? -1 : Need(place) is { Item: not InventoryItemType.None } ? 1 : 0;
        return free;
    }

    private bool ThrowAway()
    {
        if (!dontThrow.IsEmpty || !queue.IsEmpty)
            return false;
        foreach (var hand in hands)
            if (Spare(world.GetTypeInSlot(hand)) > 0)
                return Tap(hand);
        return false;
    }

    private bool PickUp()
    {
        var loot = gold.IsEmpty || !trophyTask.IsEmpty && !trophies.IsEmpty ? trophies.First : gold.First;
        return loot != Entity.None && Tap(loot);
    }

    private bool StartHospital() =>
        Source(InventoryItemType.FirstAid) is { } hospital && IsIdleHospital(hospital) && Tap(hospital);

    /// <summary>Fetches a finished item in advance, as somebody will ask for it sooner or later.</summary>
    private bool StockUp()
    {
        if (skill.Errands < 3 || hands.Count < 2 || !queue.IsEmpty || FreeHands() < 2)
            return false;
        foreach (var building in buildings)
            if (world.TryGet<ProducedItem>(building, out var product) && Spare(product.item) == 0)
                return Tap(building);
        return false;
    }

    private bool IsIdleHospital(Entity building) => world.Has<Hospital>(building)
        && !world.Has<WaitsForPerformer>(building) && !world.Has<PerformsAction>(building) && !world.Has<ProducedItem>(building);

    private bool IsBroken(Entity platform) => world.Has<Destroying>(platform) || world.Has<Fire>(platform);
}

/*
 * Gives each new defender a pooled figure, and parts the two when he is Dead. A figure outlives
 * its defender and later serves another, so the handlers wired up in Create go through ViewEntity,
 * which Show sets anew each time. Through them, taps and the animation's shot event come back to
 * the battle world as Clicked and CreateShot.
 */
namespace Tarrowind.Bulwarth.Battle.View.Defenders;

/// <summary>Shows defenders when they appear, and removes those who have died or left.</summary>
public sealed class CreateUnitViewSystem(BattleWorld world, BattleField field) : ISystem
{
    public const string ShotEvent = "shot";

    private readonly Filter arriving = world.Filter<WallUnit>().Without<WallUnitView>();
    private readonly Filter leaving = world.Filter<WallUnitView>().With<Dead>();
    /// <summary>
    /// Help searches only these, so platforms with Queued are left out of its search.
    /// </summary>
    private readonly Filter platforms = world.Filter<BattlePlatform>().Without<Queued>();
    private readonly Dictionary<WallUnitType, Pool<WallUnitController>> pools = [];

    public void Run()
    {
        foreach (var unit in arriving)
            Show(unit);
        foreach (var unit in leaving)
            Remove(unit);
    }

    private void Show(Entity unit)
    {
        var type = world.Get<UnitType>(unit).type;
        // One pool per type, because the figure is chosen on creation and stays. The view gets its
        // pool so that it can return itself.
        if (!pools.TryGetValue(type, out var pool))
            pools[type] = pool = new Pool<WallUnitController>(own => Create(type, own));

        var view = pool.Take();
        view.ViewEntity = unit;
        view.MoveTo(world.Get<Position>(unit).position);
        view.Begin(world.Get<Castle>(unit).id);
        world.Set(unit, new WallUnitView { controller = view });
        // Defenders who are already assigned to a platform when they first appear make no sound.
        if (!world.Has<AssignedToPlatform>(unit))
            view.Stage.Sound.Play(Sounds.Recruit);
    }

    private WallUnitController Create(WallUnitType type, Pool<WallUnitController> pool)
    {
        var view = field.People.Add(new WallUnitController(field, FigureOf(type), pool, Select, Help));
        view.Figure.Event += what =>
        {
            // Remove destroys the entity while the figure may still be playing its death, so an
            // event can come with no defender behind it.
            if (what == ShotEvent && view.ViewEntity.IsAlive)
                world.Add<CreateShot>(view.ViewEntity);
        };
        return view;
    }

    private static FigureId FigureOf(WallUnitType type) => type switch
    {
        WallUnitType.Thrower => Figures.Thrower,
        WallUnitType.Magician => Figures.Magician,
        _ => Figures.Archer,
    };

    private void Select(WallUnitController view)
    {
        if (view.ViewEntity.IsAlive)
            world.Add<Clicked>(view.ViewEntity);
    }

    /// <summary>A tap on a defender's request counts as a tap on his platform.</summary>
    private void Help(WallUnitController view)
    {
        var platform = world.PlatformOf(view.ViewEntity, platforms);
        if (platform != Entity.None)
            world.Add<Clicked>(platform);
    }

    /// <summary>A defender who has reached the barracks goes in. All others fall where they are.</summary>
    private void Remove(Entity unit)
    {
        var view = world.Get<WallUnitView>(unit).controller;
        // Leave returns the view to its pool at once. Die keeps it on screen, and the controller
        // returns it when the death animation is complete.
        if (world.Has<AmmoEnded>(unit) && !world.Has<MovesToPosition>(unit))
            view.Leave();
        else
            view.Die();
        // The view no longer needs the entity in either case, and without it the leaving filter
        // won't find this defender again.
        world.Destroy(unit);
    }
}

/*
 * Gives each enemy that is Ready a pooled figure, and clears both away after its death. A fallen
 * enemy stays in the world while its death animation plays: Remove is called for it on each run,
 * and only when the animation is complete returns the view and destroys the entity. Enemy ids pick
 * both the pool and the entry in Looks.
 */
namespace Tarrowind.Bulwarth.Battle.View.Enemies;

/// <summary>Shows enemies when they enter the battle, and removes the fallen.</summary>
public sealed class CreateEnemyViewSystem(BattleWorld world, BattleField field, EnemiesData places) : ISystem
{
    /// <summary>
    /// Setting EnemyView in Show takes an enemy out of this filter, so it is shown only once.
    /// </summary>
    private readonly Filter arriving = world.Filter<Enemy>().With<Ready>().Without<EnemyView>();
    private readonly Filter fallen = world.Filter<EnemyView>().With<Dead>();
    private readonly Dictionary<int, Pool<EnemyUnitController>> pools = [];

    /// <summary>The figure of each enemy and its height, by enemy id.</summary>
    public static IReadOnlyDictionary<int, (FigureId Figure, float Height)> Looks { get; } =
        new Dictionary<int, (FigureId, float)>
        {
            [1] = (Figures.Grunt, 44),
            [2] = (Figures.Runner, 40),
            [3] = (Figures.Brute, 52),
            [4] = (Figures.Shooter, 46),
            [5] = (Figures.Boss, 84),
        };

    public void Run()
    {
        foreach (var enemy in arriving)
            Show(enemy);
        foreach (var enemy in fallen)
            Remove(enemy);
    }

    private void Show(Entity enemy)
    {
        var id = world.Get<Enemy>(enemy).id;
        // Figure and height are fixed on creation, hence one pool per id. The factory ignores the
        // pool it is handed, because Remove returns the views.
        if (!pools.TryGetValue(id, out var pool))
            pools[id] = pool = new Pool<EnemyUnitController>(_ => Create(id));

        var view = pool.Take();
        // The LetFly handler from Create reads ViewEntity when it fires, so this also points a
        // reused view's shots at the new enemy.
        view.ViewEntity = enemy;
        view.MoveTo(world.Get<Position>(enemy).position);
        view.Begin(world.Get<Castle>(enemy).id);
        world.Set(enemy, new EnemyView { controller = view });
        if (!world.Has<Boss>(enemy))
            return;
        view.Stage.Sound.Play(Sounds.Boss);
        field.Camera.Shake(3, 0.8f);
    }

    private EnemyUnitController Create(int id)
    {
        // Throws for an id that has no entry in Looks.
        var (figure, height) = Looks[id];
        var view = field.Enemies.Add(new EnemyUnitController(field, figure, height, places.FrontLine.X));
        // Lets the rules create the next shot, even if the last one is still in the air.
        view.LetFly += () => world.Del<HasShot>(view.ViewEntity);
        return view;
    }

    private void Remove(Entity enemy)
    {
        var view = world.Get<EnemyView>(enemy).controller;
        // Called again on each run until the animation is complete.
        view.SetDeath();
        if (!view.IsDieAnimationComplete)
            return;
        // The id is read from the entity, so this has to come before Destroy.
        pools[world.Get<Enemy>(enemy).id].Return(view);
        world.Destroy(enemy);
    }
}

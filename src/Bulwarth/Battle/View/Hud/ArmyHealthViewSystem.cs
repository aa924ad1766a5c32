/*
 * Copies the health of the enemy army and the wall from the world to the display on every Run, and
 * once in Initialize so that the bars are filled before the first tick.
 */
namespace Tarrowind.Bulwarth.Battle.View.Hud;

/// <summary>Shows the health of both sides, and warns when little is left of the wall.</summary>
public sealed class ArmyHealthViewSystem(BattleWorld world, HeadUpDisplay display) : ISystem
{
    private const double LowPart = 0.3;

    private readonly Filter enemies = world.Filter<Model.Components.Enemies.Enemies>().With<Health>();
    private readonly Filter walls = world.Filter<Wall>().With<Health>();
    private readonly Filter victory = world.Filter<BattleFinish>().With<BattleWon>();

    public void Initialize() => Run();

    public void Run()
    {
        foreach (var army in enemies)
            display.Enemies.Show(world.Get<Health>(army));
        foreach (var wall in walls)
        {
            ref readonly var health = ref world.Get<Health>(wall);
            display.Wall.Show(health);
            // A won battle ends the warning, however low the wall is: 29 of 100 warns only while
            // victory is empty.
            display.IsInDanger = victory.IsEmpty && health.currentAmount / health.startAmount < LowPart;
        }
    }
}

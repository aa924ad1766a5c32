/*
 * Looks for a LaunchHurricane on a wall, removes it so that one launch plays only once, and starts
 * the one Hurricane that it keeps among the field's shots.
 */
namespace Tarrowind.Bulwarth.Battle.View.Boosters;

/// <summary>Plays the hurricane when the rules have launched it.</summary>
public sealed class LaunchHurricaneViewSystem(BattleWorld world, BattleField field) : ISystem
{
    private readonly Filter walls = world.Filter<Wall>().With<LaunchHurricane>();
    private readonly Hurricane hurricane = field.Shots.Add(new Hurricane());

    public void Run()
    {
        if (walls.IsEmpty)
            return;
        world.DelFromAll<LaunchHurricane>(walls);
        hurricane.Play();
    }
}

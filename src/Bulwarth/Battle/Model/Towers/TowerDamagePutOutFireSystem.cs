namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tower;

/// <summary>Lets a tower smoke for a moment after its fire has been put out.</summary>
public sealed class TowerDamagePutOutFireSystem(BattleWorld world) : ISystem
{
    private const float SmokesFor = 1;

    private readonly Filter smoking = world.Filter<BattlePlatform>().With<PutsOnFire>();

    public void Run()
    {
        foreach (var tower in smoking)
        {
            if (world.HasFinishedAction(tower))
            {
                world.EndAction(tower);
                world.Del<PutsOnFire>(tower);
            }
            else if (!world.Has<PerformsAction>(tower))
            {
                world.StartAction(tower, SmokesFor);
            }
        }
    }
}

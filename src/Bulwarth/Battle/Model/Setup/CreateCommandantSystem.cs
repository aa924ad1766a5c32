/*
 * Creates the commandant at his castle's spawn point. This has to run before the systems that give
 * him hands and boosters, since they look him up by his component.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

public sealed class CreateCommandantSystem(
    BattleWorld world, GameConfiguration config, IBattleSaveState saveState, ArtifactManager artifacts) : ISystem
{
    public void Initialize()
    {
        var castle = config.Castle(saveState);
        // Artifacts add a fraction: 4 with a bonus of 0.25 becomes 5.
        var speed = config.data.commandantSpeed * (1 + artifacts.GetValueForStat(StatType.CommandantSpeed));

        var commandant = world.NewEntityWithId();
        world.Add<Commandant>(commandant);
        world.Add<Placement>(commandant);
        world.Add<Sequence>(commandant);
        world.Set(commandant, new Movable { moveSpeed = speed });
        world.Set(commandant, new Position { position = new Vector3(castle.commandantSpawnX, castle.commandantSpawnY, 0) });
    }
}

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Movements;

/// <summary>Sends the commandant home once he's free, if the home button or a failing tower asked for it.</summary>
public sealed class CommandantGoHomeSystem(BattleWorld world, GameConfiguration config, IBattleSaveState saveState) : ISystem
{
    private readonly Filter tappedButtons = world.Filter<GoHome>().With<Clicked>().Without<Commandant>();
    private readonly Filter commandants = world.Filter<Commandant>();
    private readonly Filter free = world.Filter<Commandant>().With<GoHome>().Without<ExecutesCommand>();
    private readonly Filter next = world.Filter<HasTurn>();

    /// <summary>Creates the entity that gets the taps on the home button.</summary>
    public void Initialize() => world.Add<GoHome>(world.NewEntityWithId());

    public void Run()
    {
        if (!tappedButtons.IsEmpty)
        {
            world.DelFromAll<Clicked>(tappedButtons);
            world.AddToAll<GoHome>(commandants);
        }

        if (!next.IsEmpty)
            return;
        foreach (var commandant in free)
        {
            var castle = config.Castle(saveState);
            world.Set(commandant, new Route { finishPoint = new Vector3(castle.commandantSpawnX, castle.commandantSpawnY, 0) });
            world.Del<StandOnPlatform>(commandant);
            world.Del<GoHome>(commandant);
        }
    }
}

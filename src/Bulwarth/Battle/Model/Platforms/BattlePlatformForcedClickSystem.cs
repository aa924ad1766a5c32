namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Treats a tap on a platform's queue number as an ordinary tap if the platform has just left the queue.</summary>
public sealed class BattlePlatformForcedClickSystem(BattleWorld world) : ISystem
{
    private readonly Filter platforms = world.Filter<BattlePlatform>().With<ForceClicked>().Without<Deferred>().Without<Queued>();

    public void Run() => world.AddToAll<Clicked>(platforms);
}

namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>A tap on the number of a platform that has none any more is an ordinary tap.</summary>
public sealed class BattlePlatformForcedClickSystem(BattleWorld world) : ISystem
{
    private readonly Filter platforms = world.Filter<BattlePlatform>().With<ForceClicked>().Without<Deferred>().Without<Queued>();

    public void Run() => world.AddToAll<Clicked>(platforms);
}

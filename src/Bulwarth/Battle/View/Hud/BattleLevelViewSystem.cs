namespace Tarrowind.Bulwarth.Battle.View.Hud;

/// <summary>Shows which wave of the castle this is.</summary>
public sealed class BattleLevelViewSystem(BattleWorld world, HeadUpDisplay display) : ISystem
{
    private readonly Filter waves = world.Filter<Level>();

    public void Initialize()
    {
        foreach (var wave in waves)
            display.Wave = world.Get<Level>(wave).value + 1;
    }
}

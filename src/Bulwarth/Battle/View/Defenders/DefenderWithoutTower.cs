namespace Tarrowind.Bulwarth.Battle.View.Defenders;

/// <summary>The defender awaiting a tower. Until one is selected, a tap on a free tower or the barracks selects him.</summary>
public sealed class DefenderWithoutTower(BattleWorld world)
{
    private readonly Filter selected = world.Filter<WallUnit>().With<Selected>();
    private readonly Filter waiting = world.Filter<WallUnit>().Without<AssignedToPlatform>().Without<MovesToPosition>();

    public bool IsMeant => selected.IsEmpty && !waiting.IsEmpty;

    public void Tap() => world.Add<Clicked>(waiting.First);
}

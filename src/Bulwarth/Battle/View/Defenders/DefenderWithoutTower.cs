namespace Tarrowind.Bulwarth.Battle.View.Defenders;

/// <summary>
/// The defender who waits for a tower. While none is selected, a tap on a free tower or on the barracks selects them.
/// </summary>
public sealed class DefenderWithoutTower(BattleWorld world)
{
    private readonly Filter selected = world.Filter<WallUnit>().With<Selected>();
    private readonly Filter waiting = world.Filter<WallUnit>().Without<AssignedToPlatform>().Without<MovesToPosition>();

    public bool TakesTap => selected.IsEmpty && !waiting.IsEmpty;

    public void Tap() => world.Add<Clicked>(waiting.First);
}

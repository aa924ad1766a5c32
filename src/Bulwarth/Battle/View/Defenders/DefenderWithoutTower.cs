namespace Tarrowind.Bulwarth.Battle.View.Defenders;

/// <summary>
/// The defenders who wait for a tower. While none is selected, a tap on the barracks or a free tower selects one. If only one
/// waits, the tap on the tower also sends him there.
/// </summary>
public sealed class DefenderWithoutTower(BattleWorld world)
{
    private readonly Filter selected = world.Filter<WallUnit>().With<Selected>();
    private readonly Filter waiting = world.Filter<WallUnit>().Without<AssignedToPlatform>().Without<MovesToPosition>();

    public bool TakesTap => selected.IsEmpty && !waiting.IsEmpty;

    public bool IsAlone => waiting.Count == 1;

    public void Tap() => world.Add<Clicked>(waiting.First);
}

namespace Tarrowind.Bulwarth.Battle.View.Defenders;

/// <summary>Waits to be sent to one. Who taps a free tower or the barracks before he has selected anybody means him.</summary>
public sealed class DefenderWithoutTower(BattleWorld world)
{
    private readonly Filter selected = world.Filter<WallUnit>().With<Selected>();
    private readonly Filter waiting = world.Filter<WallUnit>().Without<AssignedToPlatform>().Without<MovesToPosition>();

    public bool IsMeant => selected.IsEmpty && !waiting.IsEmpty;

    public void Tap() => world.Add<Clicked>(waiting.First);
}

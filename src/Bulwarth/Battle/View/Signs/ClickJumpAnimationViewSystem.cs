namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>Makes buildings and towers hop when the rules ask for it, for instance when a building begins to work.</summary>
public sealed class ClickJumpAnimationViewSystem(BattleWorld world) : ISystem
{
    private readonly Filter buildings = world.Filter<BuildingView>().With<JumpAnim>();
    private readonly Filter towers = world.Filter<TowerView>().With<JumpAnim>();

    public void Run()
    {
        foreach (var building in buildings)
        {
            world.Get<BuildingView>(building).controller.Jump();
            world.Del<JumpAnim>(building);
        }

        foreach (var tower in towers)
        {
            world.Get<TowerView>(tower).controller.Jump();
            world.Del<JumpAnim>(tower);
        }
    }
}

namespace Tarrowind.Bulwarth.Battle.View.Boosters;

/// <summary>Waves the magic wand when the rules have put everything right.</summary>
public sealed class LaunchMagicWandViewSystem(BattleWorld world, BattleField field) : ISystem
{
    private readonly Filter walls = world.Filter<Wall>().With<LaunchMagicWand>();
    private readonly MagicWand wand = field.Badges.Add(new MagicWand());

    public void Run()
    {
        if (walls.IsEmpty)
            return;
        world.DelFromAll<LaunchMagicWand>(walls);
        wand.Play();
    }
}

namespace Tarrowind.Bulwarth.Battle.View.Boosters;

/// <summary>Plays the magic wand when the rules have used it.</summary>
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

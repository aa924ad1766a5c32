/*
 * Fires two confetti sources on the first run that finds an entity with both BattleFinish and
 * BattleWon. isShown then stays set, as later runs may find the same entity and would start them
 * again.
 */
namespace Tarrowind.Bulwarth.Battle.View.Towers;

/// <summary>Throws confetti when the battle is won.</summary>
public sealed class CreateVictoryViewSystem(BattleWorld world, BattleField field) : ISystem
{
    private readonly Filter victory = world.Filter<BattleFinish>().With<BattleWon>();
    private readonly Particles
        fromLeft = field.Badges.Add(new Particles(Effects.Confetti) { Position = new Vector2(270, 40), Direction = 72 }),
        fromRight = field.Badges.Add(new Particles(Effects.Confetti) { Position = new Vector2(660, 40), Direction = 115 });

    private bool isShown;

    public void Run()
    {
        if (victory.IsEmpty || isShown)
            return;
        isShown = true;
        fromLeft.Play();
        fromRight.Play();
    }
}

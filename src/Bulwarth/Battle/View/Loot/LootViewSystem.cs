/*
 * Gives each gold heap or trophy a pooled view and drives it until the entity is destroyed. The
 * LootView component links the two, and its absence marks loot that still needs a view.
 */
namespace Tarrowind.Bulwarth.Battle.View.Loot;

/// <summary>Shows what enemies leave behind, until it is taken or vanishes.</summary>
public sealed class LootViewSystem(BattleWorld world, BattleField field) : ISystem
{
    private readonly Filter heaps = world.Filter<Gold>().Without<LootView>();
    private readonly Filter trophies = world.Filter<Trophy>().Without<LootView>();
    private readonly Filter shown = world.Filter<LootView>();
    /// <summary>
    /// The factory ignores the pool it receives, because this system returns the views itself.
    /// </summary>
    private readonly Pool<LootController> pool = new(_ => field.Loot.Add(new LootController(world)));

    public void Run()
    {
        foreach (var heap in heaps)
        {
            var amount = AmountUtils.ToPrettyString(world.Get<Gold>(heap).amount);
            Show(heap, Sprites.Battle.Loot.Gold, Sprites.Battle.Loot.Coin, $"+{amount}");
        }

        foreach (var trophy in trophies)
            Show(trophy, Sprites.Battle.Loot.Trophy, Sprites.Icons.Trophy, "+1");
        foreach (var loot in shown)
            Update(loot, world.Get<LootView>(loot).controller);
    }

    private void Show(Entity loot, SpriteId look, SpriteId badge, string amount)
    {
        var view = pool.Take();
        var place = world.Get<Position>(loot).position;
        view.Begin(loot, new Vector2(place.X, place.Y), look, badge, amount);
        // Takes the loot out of the filters for new loot, so it doesn't get a second view on the
        // next run.
        world.Set(loot, new LootView { controller = view });
    }

    private void Update(Entity loot, LootController view)
    {
        var isOver = world.Has<Dead>(loot);
        // Dead loot stays until its action finishes, which leaves time for the animation of Take.
        // Then the view goes back to the pool and the entity is destroyed.
        if (isOver && world.HasFinishedAction(loot))
        {
            pool.Return(view);
            world.Destroy(loot);
        }
        else if (isOver)
        {
            view.Take(isGold: world.Has<Gold>(loot));
        }
        else
        {
            view.PartLeft = world.PartLeft(loot);
        }
    }
}

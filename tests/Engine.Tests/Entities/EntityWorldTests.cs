/*
 * Exercises an entity world through two private components, one that holds a value and one that is
 * a bare mark. Each test has a world of its own, creates entities, adds or removes components and
 * then checks handles, stored values and filters. Lamp makes an entity with Oil, and List walks a
 * filter into a list so that its order can be compared.
 */
using Tarrowind.Engine.Entities;

namespace Tarrowind.Engine.Tests.Entities;

public sealed class EntityWorldTests
{
    private readonly EntityWorld world = new();

    [Fact]
    public void A_component_keeps_its_values_until_it_is_removed_and_comes_back_empty()
    {
        var entity = world.Create();

        // Add returns a reference into the store, so += changes the component itself. The second
        // Add finds Oil in place and has to leave its 3 alone.
        world.Add<Oil>(entity).Left += 3;
        world.Add<Oil>(entity);
        Assert.Equal(3, world.Get<Oil>(entity).Left);

        world.Del<Oil>(entity);
        world.Del<Oil>(entity);
        Assert.Equal(0, world.Add<Oil>(entity).Left);
    }

    [Fact]
    public void Asking_for_a_missing_component_names_it_and_adds_nothing()
    {
        var entity = world.Create();
        world.Add<GoneOut>(entity);

        var missing = Assert.Throws<InvalidOperationException>(() => world.Get<Oil>(entity).Left);

        Assert.Equal($"{entity} has no Oil, only: GoneOut.", missing.Message);
        Assert.False(world.TryGet<Oil>(entity, out _));
        Assert.False(world.Has<Oil>(entity));
    }

    [Fact]
    public void A_reference_stays_good_while_thousands_of_others_are_added()
    {
        var entity = world.Create();
        // If the store moved its values into a larger array as it grew, this reference would still
        // point into the old one, and Get would not see the 7 written through it.
        ref var oil = ref world.Add<Oil>(entity);
        for (var i = 0; i < 5000; i++)
            world.Add<Oil>(world.Create()).Left = i;

        oil.Left = 7;

        Assert.Equal(7, world.Get<Oil>(entity).Left);
    }

    [Fact]
    public void An_old_handle_never_means_the_entity_that_took_its_place()
    {
        var old = world.Create();
        world.Add<Oil>(old);
        world.Destroy(old);
        var next = world.Create();

        Assert.False(old.IsAlive);
        Assert.True(next.IsAlive);
        Assert.NotEqual(old, next);
        Assert.False(world.Has<Oil>(next));
        Assert.Throws<InvalidOperationException>(() => world.Get<Oil>(old).Left);
        Assert.Throws<InvalidOperationException>(() => world.Add<Oil>(old).Left);
        Assert.False(Entity.None.IsAlive);

        world.End();
        Assert.False(next.IsAlive);
    }

    [Fact]
    public void Filters_keep_the_order_in_which_entities_came_to_match()
    {
        Filter burning = world.Filter<Oil>().Without<GoneOut>();
        var a = Lamp();
        var b = Lamp();
        var c = Lamp();

        // Without a, the order has to be b, c, which rules out filling the gap with the last
        // entry. Once the mark is gone, a matches anew and goes to the end.
        world.Add<GoneOut>(a);
        Assert.Equal([b, c], List(burning));
        world.Del<GoneOut>(a);
        Assert.Equal([b, c, a], List(burning));
        world.Destroy(c);
        Assert.Equal([b, a], List(burning));
        Assert.Equal(b, burning.First);

        Filter known = world.Filter<Oil>().Without<GoneOut>();
        Assert.Same(burning, known);
    }

    [Fact]
    public void A_filter_stands_still_while_it_is_walked_and_others_follow_at_once()
    {
        Filter burning = world.Filter<Oil>().Without<GoneOut>();
        Filter dark = world.Filter<GoneOut>();
        var a = Lamp();
        var b = Lamp();
        var c = Lamp();
        var seen = new List<Entity>();
        var darkCounts = new List<int>();

        // While a is visited, b goes out, c is destroyed and a fourth lamp is made. Afterwards
        // burning holds a and the new lamp, hence the count of 2, whereas dark counts b within the
        // same step.
        foreach (var lamp in burning)
        {
            seen.Add(lamp);
            if (lamp == a)
            {
                world.Add<GoneOut>(b);
                world.Destroy(c);
                Lamp();
            }

            darkCounts.Add(dark.Count);
        }

        // The lamp that went out is still visited, the destroyed one isn't, and the new one waits for the next loop.
        Assert.Equal([a, b], seen);
        Assert.Equal([1, 1], darkCounts);
        Assert.Equal(2, burning.Count);
        Assert.DoesNotContain(b, List(burning));
    }

    private Entity Lamp()
    {
        var lamp = world.Create();
        world.Add<Oil>(lamp);
        return lamp;
    }

    private static List<Entity> List(Filter filter)
    {
        var all = new List<Entity>();
        foreach (var entity in filter)
            all.Add(entity);
        return all;
    }

    private struct Oil
    {
        public float Left;
    }

    private struct GoneOut;
}

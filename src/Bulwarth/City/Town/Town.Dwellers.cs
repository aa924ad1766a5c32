/*
 * Supplies the living part of the scenery, chosen by Castle: 2 and 3 have their own lists, and
 * every other value gets the last one. The constructor of Town sets Castle before it calls
 * Dwellers, and puts the result after the buildings and before the bushes. Positions are written
 * for one town each and don't follow the buildings when another castle is chosen. Whatever passes
 * through Creature answers a tap and also takes part in Welcome.
 */
using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.City;

internal sealed partial class Town
{
    /// <summary>People, animals and the smoke of their houses.</summary>
    private SceneObject[] Dwellers() => Castle switch
    {
        2 =>
        [
            Chimney(236, 218), Chimney(569, 190),
            Guard(91, 185), Guard(191, 185),
            Creature(Put(Sprites.City.People.Merchant, 222, 150, habit: new Strolling(40, 0, 7, 8)), Sounds.Greeting),
            Creature(Put(Sprites.City.People.Child, 172, 124, habit: new Strolling(-50, -6, 4, 0)), Sounds.Greeting),
            Creature(Put(Sprites.City.Scenery.Snowman, 88, 98), Sounds.Greeting),
            Creature(Put(Sprites.City.Scenery.Sheep, 534, 122, mirrored: true, habit: new Strolling(14, 2, 13, 4)), Sounds.Sheep),
            Creature(Put(Sprites.City.Scenery.Sheep, 514, 114, habit: new Strolling(-12, 3, 17, 5)), Sounds.Sheep),
            Creature(Put(Sprites.City.People.Archer, 338, 52, habit: new Swaying(2, 3)), Sounds.Greeting),
        ],
        3 =>
        [
            Chimney(241, 224),
            Guard(284, 202), Guard(384, 202),
            Creature(Put(Sprites.City.Scenery.Duck, 316, 142, habit: new Strolling(-34, -3, 11, 0)), Sounds.Duck),
            Creature(Put(Sprites.City.Scenery.Duck, 278, 134, 0.7f, mirrored: true, new Strolling(28, 4, 14, 0)), Sounds.Duck),
            Creature(Put(Sprites.City.People.Archer, 226, 168, habit: new Swaying(2, 3)), Sounds.Greeting),
            Creature(Put(Sprites.City.People.Merchant, 400, 148, habit: new Strolling(26, 2, 9, 5)), Sounds.Greeting),
            Creature(Put(Sprites.City.Scenery.Camel, 548, 118, habit: new Strolling(-22, 2, 15, 5)), Sounds.Sheep),
            Creature(Put(Sprites.City.Scenery.Camel, 318, 48, mirrored: true, habit: new Strolling(16, -1, 13, 4)), Sounds.Sheep),
            Creature(Put(Sprites.City.People.Child, 236, 62, habit: new Strolling(30, -9, 5, 8)), Sounds.Greeting),
        ],
        _ =>
        [
            Chimney(95, 204), Chimney(416, 221),
            Guard(456, 173), Guard(556, 173),
            Creature(Put(Sprites.City.People.Merchant, 244, 143, habit: new Strolling(50, 4, 7, 10)), Sounds.Greeting),
            Creature(Put(Sprites.City.Scenery.Duck, 516, 130, habit: new Strolling(-34, -3, 11, 0)), Sounds.Duck),
            Creature(Put(Sprites.City.Scenery.Duck, 478, 124, 0.7f, mirrored: true, new Strolling(28, 4, 14, 0)), Sounds.Duck),
            Creature(Put(Sprites.City.People.Archer, 460, 91, habit: new Swaying(2, 3)), Sounds.Greeting),
            Creature(Put(Sprites.City.Scenery.Sheep, 462, 63, mirrored: true, habit: new Strolling(12, -2, 13, 4)), Sounds.Sheep),
            Creature(Put(Sprites.City.Scenery.Sheep, 430, 54, habit: new Strolling(-14, -3, 17, 5)), Sounds.Sheep),
            Creature(Put(Sprites.City.People.Child, 346, 53, habit: new Strolling(30, -9, 5, 8)), Sounds.Greeting),
            Creature(Put(Sprites.City.Scenery.Sheep, 408, 40, habit: new Strolling(-10, 2, 15, 4)), Sounds.Sheep),
        ],
    };

    /// <summary>
    /// Smoke at 60% of its size. It doesn't pass through Creature, so it gets no voice and Welcome
    /// leaves it out.
    /// </summary>
    private static Smoke Chimney(float x, float y) => new() { Position = new Vector2(x, y), Scale = new Vector2(0.6f) };

    /// <summary>
    /// Guards sway on the spot. Each town has two of them, 100 apart at the same height, so a
    /// change to one position usually calls for the same change to the other.
    /// </summary>
    private static Picture Guard(float x, float y) =>
        Creature(Put(Sprites.City.People.Guard, x, y, habit: new Swaying(1.5f, 4)), Sounds.Greeting);

    /// <summary>
    /// Changes the given picture and returns that same object, so the call can stand right in the
    /// list of dwellers.
    /// </summary>
    private static Picture Creature(Picture creature, SoundId voice)
    {
        creature.IsHitTarget = true;
        creature.AddComponent(new Bouncing(0));
        // Welcome finds the creatures by this component, and by its sitting on a Picture. Without
        // it a creature would be silent and wouldn't jump when the player has won.
        creature.AddComponent(new Ticklish(voice));
        return creature;
    }
}

/*
 * Assembles the city from sprites at fixed positions, in the order in which they overlap: sky,
 * hills and ground, then buildings, people and the foreground. All of it stands still except the
 * wheel of fortune, which the only step turns.
 */
using Tarrowind.Content;

namespace Tarrowind.Gallery.World;

/// <summary>The city with all its buildings and people.</summary>
public sealed class TownScene : WorldScene
{
    public TownScene()
    {
        Stretch(Sprites.City.Scenery.Sky, 130);
        Put(Sprites.City.Scenery.Sun, 140, 359, 3);
        Put(Sprites.City.Scenery.Cloud, 212, 317);
        Put(Sprites.City.Scenery.Cloud, 545, 319);
        Put(Sprites.City.Scenery.Bird, 400, 321);
        // Follows the sun, clouds and bird, so the hills cover whatever of them reaches down
        // behind.
        Lay(Sprites.City.Scenery.Hills);
        Lay(Sprites.City.Scenery.TownWall);
        Lay(Sprites.City.Scenery.Ground);

        Put(Sprites.City.Buildings.TownHall, 250, 175);
        Fly(Sprites.City.Buildings.Flags.Red, 251, 327, 0.95f);
        // Both hands share one position, the middle of the clock, and must come after the town
        // hall to be seen on it.
        Put(Sprites.City.Buildings.ClockHands.Minute, 250, 265);
        Put(Sprites.City.Buildings.ClockHands.Hour, 250, 265);
        Put(Sprites.City.Buildings.Gate, 505, 183);
        Fly(Sprites.City.Buildings.Flags.Red, 462, 287, 0.72f);
        Fly(Sprites.City.Buildings.Flags.Red, 550, 287, 0.72f);
        Put(Sprites.City.Buildings.Barracks, 372, 113);
        Fly(Sprites.City.Buildings.Flags.Red, 359, 204, 0.85f);
        Put(Sprites.City.Buildings.Mine, 165, 101);
        Put(Sprites.City.Buildings.Trolley, 168, 91);
        Put(Sprites.City.Buildings.FortuneTent, 290, 57);
        Fly(Sprites.City.Buildings.Flags.Gold, 291, 136, 0.8f);
        // Kept for the step below. The pointer is a separate picture put after it, so it stays on
        // top and doesn't turn along.
        var wheel = Put(Sprites.City.Buildings.FortuneWheel, 290, 73);
        Put(Sprites.City.Buildings.FortunePointer, 290, 98);

        Put(Sprites.City.People.Guard, 456, 173);
        Put(Sprites.City.People.Guard, 556, 173);
        Put(Sprites.City.People.Archer, 460, 91);
        Put(Sprites.City.People.Merchant, 222, 143);
        Put(Sprites.City.People.Child, 346, 53);
        Put(Sprites.City.Scenery.Sheep, 430, 49);
        Put(Sprites.City.Scenery.Sheep, 462, 57, mirrored: true);
        Lay(Sprites.City.Scenery.Foreground);

        // Adds to the current rotation, so running it twice turns the wheel by 60 in all.
        Step("turn the wheel of fortune", () => wheel.Rotation += 30);
    }
}

/*
 * Assembles the battlefield from sprites at fixed positions, back to front, since what is shown
 * later lies over what came before. The constructor keeps the pictures of highlights and towers,
 * and its steps change only those: the first lights up the buildings, the others move each tower
 * on to another state.
 */
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;

namespace Tarrowind.Gallery.World;

/// <summary>The wall with its towers in all states, and the yard with its buildings.</summary>
public sealed class BattlefieldScene : WorldScene
{
    /// <summary>
    /// Runs from the highest place to the lowest, so that a tower further down is put later and
    /// overlaps the one above it.
    /// </summary>
    private static readonly (float X, float Y)[] towers = [(392, 254), (316, 242), (392, 166), (316, 154), (392, 78), (316, 66)];

    public BattlefieldScene()
    {
        Stretch(Sprites.Battle.Scenery.Sky, 90);
        Lay(Sprites.Battle.Scenery.Hills);
        Lay(Sprites.Battle.Scenery.Ground);
        Lay(Sprites.Battle.Scenery.Yard);
        Stretch(Sprites.Battle.Scenery.Vignette, 375);
        Lay(Sprites.Battle.Scenery.WallLower);
        Lay(Sprites.Battle.Scenery.WallRear);

        // Each highlight has the same position as its building but is put before it, so the
        // building covers its middle. When a building is moved, both places must change together.
        var highlights = new[]
        {
            Put(Sprites.Battle.Buildings.HospitalHighlight, 474, 252), Put(Sprites.Battle.Buildings.ArmoryHighlight, 551, 258),
            Put(Sprites.Battle.Buildings.GuildHighlight, 626, 252), Put(Sprites.Battle.Buildings.BarracksHighlight, 618, 150),
            Put(Sprites.Battle.Buildings.WarehouseHighlight, 617, 38), Put(Sprites.Battle.Buildings.WellHighlight, 476, 40),
            Put(Sprites.Battle.Buildings.ObeliskHighlight, 546, 34),
        };
        LightUp(false);

        Put(Sprites.Battle.Buildings.Armory, 551, 258);
        Put(Sprites.Battle.Buildings.Hospital, 474, 252);
        Put(Sprites.Battle.Buildings.Guild, 626, 252);
        Fly(Sprites.Battle.Buildings.Flag, 598, 221);
        Put(Sprites.Battle.Buildings.Barracks, 618, 150);
        Put(Sprites.Battle.Buildings.Well, 476, 40);
        Put(Sprites.Battle.Buildings.Warehouse, 617, 38);
        Put(Sprites.Battle.Buildings.VioletGlow, 546, 64);
        Put(Sprites.Battle.Buildings.Obelisk, 546, 34);
        Put(Sprites.Battle.Buildings.Crystal, 526, 61);
        Put(Sprites.Battle.Buildings.Crystal, 566, 73);
        // Comes after the buildings and before the towers, which therefore stand in front of it.
        Lay(Sprites.Battle.Scenery.WallBattlement);

        SpriteId[] states =
        [
            Sprites.Battle.Towers.Standing, Sprites.Battle.Towers.Burnt, Sprites.Battle.Towers.Repair,
            Sprites.Battle.Towers.Collapsing, Sprites.Battle.Towers.Site, Sprites.Battle.Towers.Ruin,
        ];
        // All towers begin with the first sprite only to have a picture to keep; SetAll(0) then
        // gives each its own. They stand 4 units above the listed place, so (392, 254) is put at
        // 258.
        var shown = Array.ConvertAll(towers, place => Put(states[0], place.X, place.Y + 4));
        SetAll(0);

        Step("light up the buildings", () => LightUp(true));
        for (var first = 1; first < states.Length; first++)
        {
            // A for loop has one variable for all its rounds, so a function capturing it would see
            // its final value, 6, when run after the loop. The copy gives each step its own
            // number.
            var next = first;
            Step($"towers change, {next}", () => SetAll(next));
        }

        void LightUp(bool on) => Array.ForEach(highlights, highlight => highlight.Active = on);

        void SetAll(int first)
        {
            // The remainder wraps round the list of states, so the six towers show all six at
            // once. With first = 2, tower 0 shows Repair and tower 5 shows state 7 % 6 = 1, Burnt.
            for (var i = 0; i < shown.Length; i++)
                shown[i].Sprite = states[(i + first) % states.Length];
        }
    }
}

/*
 * Plays the castle map in one continuous run, each step building on the state left by those before
 * it: the first castle is finished, the second entered, then the third gives up its gold.
 */
namespace Tarrowind.Gallery.City;

/// <summary>The map of the castles, and the town of the chosen one.</summary>
public sealed class MapScene : TownScene
{
    public MapScene() : base(wave: 20)
    {
        Step("a locked map, and a boss ahead", () => Click(City.MapButton));
        Step("win the last wave of the castle", () =>
        {
            Now = 5 * Hour;
            Player.Battles.CastleTakeMoneyTimes[2] = 3 * Hour;
            // (21 - 2) / 20 + 1 = 1, so the town is still the first castle's, now with all 20
            // waves won.
            ArriveBefore(21);
        });
        Step("the map", () => Click(City.MapButton));
        Step("go to the second castle", () => Click(Texts.MapBeatOff));
        Check("the player is there", () => Player.Battles.Castle == 2);
        Step("all castles are open", () =>
        {
            Player.Battles.Level = 40;
            Player.Battles.CastleWave = 20;
            Click(City.MapButton);
        });
        Step("take the gold of the third", () => Click(Screens.Map.Castles[2].MoneyController.TakeButton));
        Check("its mine is open", () => Screens.GoldMine is { IsShown: true, Castle: 3 });
    }
}

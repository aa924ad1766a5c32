/*
 * Moves the clock by hand to fill the mine, then empties, enlarges and completes it. The gold
 * depends on the time since it was last taken, so the steps must keep their order.
 */
using Tarrowind.GameCore.Services;

namespace Tarrowind.Gallery.City;

/// <summary>The gold mine, from the town that has none yet to a fully built one.</summary>
public sealed class GoldMineScene : TownScene
{
    public GoldMineScene() : base(wave: 3)
    {
        Step("come back a wave later", () =>
        {
            // The gold was last taken at hour 1, so two hours have passed here and four at hour 5,
            // when the mine is full and yields the 1000 checked below.
            Now = 3 * Hour;
            Player.Battles.CastleTakeMoneyTimes[1] = Hour;
            ArriveBefore(5);
        });
        Step("a half full mine, with notifications off", () =>
        {
            Player.Ads.Connect(KRGC.Features.Ads());
            KRGC.Features.LocalNotifications()!.Available = false;
            Screens.ShowGoldMineScreen();
        });
        Step("ask to be told", () => Click(Texts.MinePush));
        Check("notifications are on", static () => KRGC.Features.LocalNotifications()!.Available);
        Step("a full one", () =>
        {
            Now = 5 * Hour;
            Screens.ShowGoldMineScreen();
        });
        Step("take the gold", () => Click(Texts.MineTake));
        Check("it is in the purse", () => Player.Shopping.State.Money == 1000);
        Step("make the mine larger", () => Click(Screens.GoldMine.CapacityUpgrade.GoldButton));
        Check("it holds more", () => Player.Mines.Waiting(1).Capacity > 1000);
        Step("a mine that is fully built", () =>
        {
            // Writes the upgrade levels straight into the state instead of buying them one by one.
            var built = Player.Upgrades.State.GetStorageByKey(1);
            built.GoldMineCapacity = 5;
            built.GoldMineSecondToFill = 4;
            Now = 9 * Hour;
            Screens.ShowGoldMineScreen();
        });
        Step("the same from outside", () => Screens.GoldMine.Hide());
    }
}

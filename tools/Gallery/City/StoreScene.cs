/*
 * Runs the store through one chain of purchases on a single world, so gold, crystals and stock
 * carry over from step to step. The currency tab comes first, then a subscription that stays
 * pending until a later step answers it, then the boosters. After that the store is opened again
 * as if a price could not be met, and last it gives way to the developers' page.
 */
using Tarrowind.Bulwarth.City.UI.Controllers;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Bulwarth.City.UI.Controllers.Store;
using Tarrowind.Engine.Platform;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore.Backend.Purchases;
using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.GameCore.Ui.Screens;
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.Gallery.City;

/// <summary>Every tab of the store, and the store as it opens for a player who is short of gold or crystals.</summary>
public sealed class StoreScene : GalleryScene
{
    public StoreScene()
    {
        var world = new WorldManagers(ConfigurationFiles.LoadBuiltIn()) { Battles = { Level = 11, CastleWave = 11 } };
        world.Shopping.AddMoney(1240);
        world.Shopping.AddCrystals(29);
        var screens = new CityScreenSystem(world);
        // The sandbox store hands out this task as its answer, so the purchase hangs until a step
        // completes it. A null result means no fault, and so a paid subscription.
        var answer = new TaskCompletionSource<PurchaseFault?>();
        ShowGame(new Canvas { Children = [screens] });

        Step("gold and crystals", screens.ShowStoreScreen);
        Step("buy a purse of gold", () => Click(All<StoreItemController>().First().BuyButton));
        // Compares with the 29 crystals given above, not with a price, so the two numbers have to
        // change together.
        Check("it has cost crystals", () => world.Shopping.State.Crystals < 29);
        Step("the subscription", () => Click(Texts.StoreTabSub));
        Step("subscribe, and wait for the platform", () =>
        {
            world.Shopping.PostInit(ShopServices.From(KRGC.Features, Stage.Platform));
            ((SandboxStore)Stage.Platform.Store).Ask = _ => answer.Task;
            this.Later(0.2f, () => Click(Texts.StoreSubscribe));
        });
        Step("it is paid", () => answer.TrySetResult(null));
        Check("the player has subscribed", () => world.Shopping.State.IsHaveSubscription);
        Step("the boosters", () => Click(Texts.StoreTabBoosters));
        Step("ask about one", () => Click(screens.Store.Boosters[3].All<RoundButton>().Single()));
        Step("enough said", () => Click(All<Panel>().Single().All<RoundButton>().Single()));
        Step("buy one", () => Click(screens.Store.Boosters[0].BuyButton));
        Step("it flies back", static () => { });
        Step("and is in stock", static () => { });
        // Relies on the purchases before it: the crystals left must not cover this booster, since
        // the check expects a switch to the currency tab.
        Step("one that is too dear", () => Click(screens.Store.Boosters[2].BuyButton));
        Check("it leads to the crystals", () => screens.Store.ShownTab == TabType.Currency);
        Step("short of gold", () => screens.ShowStoreScreen(40, CurrencyType.Gold, null));
        Step("short of crystals", () => screens.ShowStoreScreen(3, CurrencyType.Crystals, null));
        Step("the page for developers", () =>
        {
            screens.Store.Hide();
            Stage.Application.IsForDeveloper = true;
            // The factory is set before the fragment opens, so the panel is there when the page is
            // built.
            KRGC.Features.Settings().DevModePanel = () => new DebugScreen(world);
            KRGC.Features.Screens()!.CoreScreensSystem!.OpenFragment(CoreFragmentKind.DevMode);
        });
    }
}

/*
 * Buys upgrades in the barracks and on the wall with a fixed purse, then moves the same world to
 * the second castle to show that upgrade levels belong to a castle. The steps share that world and
 * one screen system, and each screen is hidden before the next is shown.
 */
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Bulwarth.World.Upgrading;

namespace Tarrowind.Gallery.City;

/// <summary>What gold and skill points buy in the city.</summary>
public sealed class UpgradesScene : GalleryScene
{
    private readonly WorldManagers world = new(ConfigurationFiles.LoadBuiltIn()) { Battles = { Level = 7, CastleWave = 7 } };
    private readonly CityScreenSystem screens;

    public UpgradesScene()
    {
        world.Shopping.AddMoney(400);
        world.Shopping.AddCrystals(3);
        world.Upgrades.State.SkillPoints = 2;
        screens = new CityScreenSystem(world);
        ShowGame(new Canvas { Children = [screens] });

        Step("the barracks", screens.ShowBarracksScreen);
        // Finds the button by the price written on it. The check then expects 400 - 80 = 320 gold.
        Step("train an archer", () => Click("80"));
        Check("the archer is better, and paid for", () => Level(UpgradeType.Archer) == 1 && world.Shopping.State.Money == 320);
        Step("look at the critical hits", () => Click(screens.Barracks.All<UpgradeRow>().First().All<RoundButton>().Single()));
        Step("close the barracks", screens.Barracks.Hide);
        Step("the wall", screens.ShowWallScreen);
        Step("strengthen it", () => Click("100"));
        Step("close the wall", screens.Wall.Hide);
        Step("the town hall", screens.ShowTownhallScreen);
        Step("close the town hall", screens.TownHall.Hide);
        Step("defend the second castle", () =>
        {
            world.Battles.Level = 20;
            world.Battles.Castle = 2;
        });
        Step("its barracks", screens.ShowBarracksScreen);
        Check("everybody has to learn anew", () => Level(UpgradeType.Archer) == 0);
        Step("what all have learned", () =>
        {
            // Writes straight into the second castle's storage, past the shop, so the open screen
            // has to be told to update its rows.
            world.Upgrades.State.GetStorageByKey(2).ArcherLevel = world.UpgradeShop.GetMaximalLevel(UpgradeType.Archer);
            screens.Barracks.UpdateViews();
        });
    }

    /// <summary>
    /// Takes no castle, so the answer follows the current one: 1 after the training, 0 after the
    /// move.
    /// </summary>
    private int Level(UpgradeType upgrade) => world.UpgradeShop.GetUpgradeLevel(upgrade);
}

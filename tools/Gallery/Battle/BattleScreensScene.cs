using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;
using Tarrowind.Bulwarth.Configuration;
using Tarrowind.Bulwarth.Saving;
using Tarrowind.Bulwarth.Shell;
using Tarrowind.Bulwarth.World.Upgrading;
using Tarrowind.Content;
using Tarrowind.GameCore;

namespace Tarrowind.Gallery.Battle;

/// <summary>How battles end, and what they ask in between.</summary>
public sealed class BattleScreensScene : GalleryScene
{
    private readonly BattleSession battle;

    public BattleScreensScene()
    {
        AddComponent(new GCBehaviour(new GCConfig(), FeatureStorageBuilder.Build));
        var config = new GameConfiguration();
        config.Init(
            ConfigurationFiles.BuiltIn(GameConfiguration.MainFile),
            ConfigurationFiles.BuiltIn(GameConfiguration.WavesFile),
            ConfigurationFiles.BuiltIn(GameConfiguration.OffersFile));
        battle = new BattleSession(config, new BattleSaveState { Level = 11, CastleWave = 11 }, new UpgradingState(), seed: 1);
        battle.State.battleReward = new BattleReward
        {
            money = 240, tokens = 1, moneyFromField = 36, boosterType = BoosterType.SuperSpeed, boosterAmount = 1,
            bonusMoney = 1480, crystals = 3,
        };
        battle.State.failedTasks[TaskType.TakeCoins] = 3;
        battle.State.failedTasks[TaskType.AvoidRed] = 0;
        var screens = Show(new BattleScreenSystem(battle));

        Step("a victory", screens.ShowWinScreen);
        Step("look at it", () => { });
        Step("continue", () => Click(Texts.BattleRewardContinue));
        Step("take the bonus", () => Click(Texts.BattleRewardFreeBonus));
        Step("look at the whole reward", () => { });
        Check("it is paid", () => (double)battle.Shopping.State.Money == 240 + 36 + 1480 && battle.Shopping.State.Crystals == 3);
        Step("take it", () => Click(Texts.BattleRewardTake));
        Step("away with it", screens.DestroyChildren);
        Step("a defeat", screens.ShowDefeatScreen);
        Step("see what has failed", () => { });
    }
}

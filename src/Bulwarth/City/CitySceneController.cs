using Tarrowind.Bulwarth.City.Model;
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Bulwarth.City;

/// <summary>Where the player is between two battles.</summary>
public sealed class CitySceneController(SceneLoader scenes, WorldManagers world, CitySceneLoadParameters arrival)
    : SceneController, IBattleLauncher
{
    private bool CanFight => world.Lives.IsImmortal() || world.Lives.State.Hearts > 0;

    public override void ActivateScene()
    {
        var hearts = world.Config.data.hearts;
        world.Lives.Init(hearts.heartsCount, hearts.timeToRepairHeart);
        var view = Add(new CityView(world, TryLaunchBattle));
        if (arrival.IsAfterVictory)
            view.Town.Welcome();
    }

    public void TryLaunchBattle()
    {
        if (CanFight)
            StartBattle(new BattleSceneLoadParameters());
        else
            TellWhenToComeBack();
    }

    public void StartBattle(BattleSceneLoadParameters parameters)
    {
        if (!CanFight)
            return;
        KRGC.Features.Vibration().HighVibrate();
        Stage.Sound.Play(Sounds.WaveHorn);
        scenes.Sequence.UnloadScene(SceneType.City).LoadScene(parameters).Start();
    }

    private void TellWhenToComeBack()
    {
        var wait = world.Lives.State.NextHeartAvailTime - KRGC.Features.Chronometer().TotalTime;
        KRGC.Features.Alerts().AddAlert(new NoticeAlert(Sprites.Icons.HeartBroken, Texts.NoLivesTitle,
            Texts.NoLivesWait(DateUtils.SecondsToTimedMessage(wait, withSeconds: true).ToPhrase()), Texts.KrgcUiOk));
    }
}

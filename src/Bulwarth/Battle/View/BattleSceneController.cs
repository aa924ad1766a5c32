using Tarrowind.Bulwarth.Battle.View;

namespace Tarrowind.Bulwarth.Battle;

/// <summary>Plays one wave, from the first enemy until the return to the city.</summary>
public sealed class BattleSceneController(SceneLoader scenes, WorldManagers world, IEnumerable<BoosterType> boosters)
    : SceneController
{
    protected override void ProcessSceneActivation()
    {
        var battle = new BattleSession(world, [.. boosters]);
        Add(new BattleScene(battle));
        // Before GoHome, whose save must include the count of attempts.
        AddComponent(new WaveReport(battle.State, world));
        Bind(battle.State.BattleEnded.Where(static ended => ended), _ => GoHome(battle.State.BattleWon.CurrentValue));
        // A bonus code can replace the wave. The battle then ends, as its result would count for the wrong wave.
        world.Battles.WaveReplaced += End;
        Own(Disposable.Create(() => world.Battles.WaveReplaced -= End));

        void End()
        {
            // A decided battle is already paid, and its result pages lead home.
            if (battle.State.BattleWon.CurrentValue || battle.State.BattleDefeated.CurrentValue)
                return;
            foreach (var booster in battle.State.usedBoosters)
                world.Battles.IncrementBooster(booster, 1);
            battle.State.battleEnded.Value = true;
        }
    }

    protected override void OnDestroyed() => world.Tutorial.Reset();

    private void GoHome(bool hasWon)
    {
        world.Saves.Save(SavePriority.Default);
        scenes.Sequence.UnloadScene(SceneType.Battle).LoadScene(new CitySceneLoadParameters(hasWon)).Start().Forget();
    }
}

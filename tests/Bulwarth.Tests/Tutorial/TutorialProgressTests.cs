using Tarrowind.Bulwarth.World.Randomizers;
using Tarrowind.Bulwarth.World.Tutorial;

namespace Tarrowind.Bulwarth.Tests.Tutorial;

public class TutorialProgressTests
{
    private const int Past = int.MaxValue;

    [Theory]
    [InlineData("a new player", 0, null, 0)]
    [InlineData("waves won before there were lessons", 7, null, Past)]
    [InlineData("in the middle", 3, """[{"tutorial_id":"MAIN","step_id":19,"is_complete":false}]""", 19)]
    [InlineData("completed", 0, """[{"tutorial_id":"MAIN","step_id":3,"is_complete":true}]""", Past)]
    [InlineData("a step beyond the script", 3, """[{"tutorial_id":"MAIN","step_id":900}]""", Past)]
    [InlineData("a step before the script", 0, """[{"tutorial_id":"MAIN","step_id":-4}]""", 0)]
    [InlineData("only a tutorial that is gone", 0, """[{"tutorial_id":"gone","step_id":5}]""", 0)]
    public void A_save_goes_on_where_it_makes_sense(string situation, int level, string? saved, int step)
    {
        var tutorial = Load(level, saved?.Replace("MAIN", TutorialManager.MainTutorialId));

        Assert.True(step == tutorial.CurrentStepInMain(), $"{situation}: step {tutorial.CurrentStepInMain()}");
        Assert.Equal(TutorialConfig.LoadBuiltIn().Tutorials.Count, tutorial.ToSaveData().Data.Count);
    }

    [Fact]
    public void A_tutorial_that_is_switched_off_closes_no_gate()
    {
        var tutorial = Load(level: 0, saved: null, isOn: false);

        Assert.True(tutorial.IsCommandantMovePermitted());
        Assert.Empty(tutorial.State.GetActiveTutorials());
    }

    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 0)]
    public void Only_a_won_battle_keeps_its_steps(bool isWon, int step)
    {
        var tutorial = Load(level: 0, saved: null);
        tutorial.CompleteStep(tutorial.Main!);
        tutorial.CompleteStep(tutorial.Main!);

        if (isWon)
            tutorial.Save();
        tutorial.Reset();

        Assert.Equal((step, step), (tutorial.CurrentStepInMain(), tutorial.ToSaveData().Data[0]["step_id"].AsInt()));
    }

    /// <summary>A building stays closed in its first wave until its lesson, so no earlier step may wait then.</summary>
    [Theory]
    [InlineData(3, "ThrowerPanel")]
    [InlineData(5, "MagicianPanel")]
    [InlineData(8, "NeedFirstAidPanel")]
    [InlineData(11, "TowerDamagePanel")]
    [InlineData(16, "BoosterMagicPanel")]
    public void Missed_steps_never_hold_up_the_lesson_of_a_later_battle(int wave, string anchor)
    {
        var pupil = new Pupil();
        pupil.World.Battles.Level = pupil.World.Battles.CastleWave = wave - 1;

        pupil.Host.Show(new BattleScene(new BattleSession(pupil.World)));

        Assert.Equal(anchor, pupil.World.Tutorial.Main!.GetLastStep()!.TargetCanvas);
    }

    [Fact]
    public void The_first_moments_of_a_step_take_no_tap_and_the_battle_waits_for_the_one_that_counts()
    {
        var pupil = new Pupil();
        var battle = pupil.Host.Stage.Root.All<BattleScene>().Single().Battle;
        pupil.Host.Run(0.2f);
        var time = battle.World.BattleTime;

        pupil.Host.Tap(300, 200);
        Assert.Equal(0, pupil.World.Tutorial.CurrentStepInMain());

        pupil.Host.Run(3);
        Assert.Equal(time, battle.World.BattleTime);

        pupil.Host.Tap(300, 200);
        pupil.Host.Tap(614, 190);
        Assert.Equal(1, pupil.World.Tutorial.CurrentStepInMain());
    }

    [Fact]
    public void Neither_a_shown_step_nor_the_waiting_ones_leave_anything_to_the_garbage_collector()
    {
        var pupil = new Pupil();
        pupil.Host.Run(2);
        Assert.Equal(0, Heap.LeftBy(pupil.Host.NextFrame));

        pupil.Host.SkipLessons(except: ["thirst", "trophy", "red bar", "special tower", "second hand", "magic healing"]);
        pupil.Host.Run(1);
        Assert.Equal(0, Heap.LeftBy(pupil.Host.NextFrame));
    }

    [Fact]
    public void The_script_names_only_anchors_actions_and_texts_that_exist()
    {
        var pupil = new Pupil();
        var panels = pupil.Lessons!.Panels.ToDictionary();
        pupil.World.Battles.Level = 1;
        pupil.World.Shopping.Save();
        pupil.KillAndRestart();
        foreach (var (name, panel) in pupil.Lessons!.Panels)
            panels.Add(name, panel);

        var texts = File.ReadLines(Path.Combine(Library.Folder, "texts", "english.tsv"))
            .Select(static line => line.Split('\t')[0]);
        var faults = Faults(TutorialConfig.LoadBuiltIn(), panels, [.. texts]).ToList();

        Assert.True(faults.Count == 0, string.Join('\n', faults.Select(static fault => $"{TutorialConfig.File}: {fault}")));
    }

    private static IEnumerable<string> Faults(TutorialConfig script, Dictionary<string, BasePanel> panels, HashSet<string> texts)
    {
        foreach (var tutorial in script.Tutorials)
        {
            if (!ReferenceEquals(script.GetById(tutorial.EntityId), tutorial))
                yield return $"{tutorial.TutorialName} repeats the id {tutorial.EntityId}";

            foreach (var (order, step) in tutorial.Steps.Index())
            {
                var place = $"{tutorial.TutorialName}, step {order}";
                if (step.OrderId != order)
                    yield return $"{place} has the order {step.OrderId}";
                if (!texts.Contains(step.LocalizationKey))
                    yield return $"{place}: there is no text {step.LocalizationKey}";
                if (!panels.TryGetValue(step.TargetCanvas, out var panel))
                    yield return $"{place}: there is no anchor {step.TargetCanvas}";
                foreach (var action in step.TargetCompleteMethods.Where(action => panel?.Actions.ContainsKey(action) == false))
                    yield return $"{place}: {step.TargetCanvas} has no action {action}";
            }
        }
    }

    private static TutorialManager Load(int level, string? saved, bool isOn = true)
    {
        var saves = new SavesInMemory(saved == null ? [] : [new SaveData("tutorial", JSONNode.Parse(saved))]);
        var world = new WorldManagers(
            TestConfiguration.Load(), new BattleSaveState { Level = level }, saves, static () => 0, new Randomizer(seed: 1))
        {
            Lessons = new([.. TutorialConfig.LoadBuiltIn().Tutorials.Select(tutorial => tutorial with { IsOn = isOn })]),
        };
        world.Initialize();
        return world.Tutorial;
    }
}

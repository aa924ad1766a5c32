using Tarrowind.Bulwarth.Tests.Battle;

namespace Tarrowind.Bulwarth.Tests.Tutorial;

/// <summary>
/// The whole script, played by a newcomer who sees only the screen. Each course has a window of another shape, and looks at every
/// step that it meets. With the variable LESSON_PICTURES set to a folder, the first one leaves a picture of each there.
/// </summary>
public class LessonsTests
{
    /// <summary>Shown once for a colour, or only after a mishap.</summary>
    private static readonly string[] byChance =
        ["yellow bar", "yellow bar, first aid", "red bar", "red bar, first aid", "first loss", "full hand"];

    /// <summary>A battle may be won before these come, and a restart ends the afterword in the mine.</summary>
    private static readonly string[] mayPassUnseen =
        ["TUTOR_MAIN_18", "TUTOR_MAIN_21", "TUTOR_MAIN_24", "TUTOR_MAIN_35", "TUTOR_MAIN_36"];

    [Fact]
    public void Following_the_finger_leads_through_every_lesson()
    {
        var pupil = Enrol(1334, 750);
        if (Environment.GetEnvironmentVariable("LESSON_PICTURES") is { } folder)
            pupil.Taught += _ => pupil.Host.SavePicture(Path.Combine(folder, $"{pupil.Seen.Count:00}-{pupil.Seen[^1]}.png"));

        pupil.PlayUntil(() => Open(pupil).SequenceEqual(["magic healing"]) || pupil.World.Tutorial.Wave > 30);

        // The last one belongs to the third castle, whose way is spared here.
        (pupil.World.Battles.Level, pupil.World.Battles.Castle) = (40, 3);
        pupil.World.Shopping.AddMoney(1e6);
        pupil.World.Shopping.Save();
        pupil.KillAndRestart();

        // Left alone, the newcomer would order kit and magic in one go, and pass the obelisk's step unseen.
        pupil.Fighting += battle =>
        {
            var hands = battle.World.Get<Inventory>(battle.World.Only<Inventory>());
            if (pupil.Seen[^1] == "TUTOR_MAGIC_1" && battle.World.HasEmptySlots(hands))
                battle.World.AddItem<FirstAidItem>(hands);
        };
        pupil.PlayUntil(() => !Open(pupil).Any() || pupil.World.Tutorial.Wave > 44);

        Assert.Empty(Open(pupil));
        Assert.Equal(MainTexts(pupil), pupil.Seen.Intersect(MainTexts(pupil)));
    }

    [Fact]
    public void A_lost_wave_repeats_its_lessons_and_the_course_goes_on()
    {
        var pupil = Enrol(1000, 750);
        HashSet<int> taught = [], lost = [];
        var ambushes = new HashSet<BattleSession>();
        pupil.Fighting += battle =>
        {
            var wave = pupil.World.Tutorial.Wave;
            if (pupil.Lessons!.Shown is { } shown)
            {
                taught.Add(wave);
                if (shown.Step.TargetCanvas == "BoosterHurricanePanel")
                    ambushes.Add(battle);
            }

            var army = battle.World.Get<Health>(battle.World.Only<Enemies>());
            if (taught.Contains(wave) && army.currentAmount < army.startAmount * 0.6f && lost.Add(wave))
                battle.World.Get<Health>(battle.World.Only<Wall>()).currentAmount = 0;
        };

        FinishMainTutorial(pupil);

        Assert.Superset(new HashSet<int> { 1, 2, 3, 5, 8, 11, 16 }, lost);
        Assert.True(ambushes.Count > 1, "The second try of the ambush came without its boosters.");
        Assert.Contains("TUTOR_DEATH", pupil.Seen);
    }

    [Fact]
    public void Stray_taps_the_back_key_and_a_restart_at_every_step_leave_nobody_stuck()
    {
        var pupil = Enrol(1334, 572);
        pupil.Taught += lessons =>
        {
            var (host, shown) = (pupil.Host, lessons.Shown!);
            var screens = host.Stage.Root.All<ScreenSystem>().Single();
            var front = screens.Current;
            host.PressKey(Key.Escape);
            if (shown is ScreenPointerTutorialPanel)
                foreach (var place in (Vector2[])[new(645, 354), new(30, 28), new(576, 46), new(333, 187), new(418, 170)])
                    if (!shown.Holes.Any(hole => hole.Grow(1).Contains(place)))
                        host.Tap(place.X, place.Y);

            Assert.Same(shown, lessons.Shown);
            Assert.Same(front, screens.Current);
            pupil.KillAndRestart();
        };

        FinishMainTutorial(pupil);
    }

    [Fact]
    public void A_hand_that_is_full_of_the_wrong_thing_is_emptied_by_its_lesson()
    {
        var pupil = Enrol(1334, 750);
        pupil.PlayUntil(() => pupil.Seen.Contains("TUTOR_MAIN_16") && pupil.Lessons!.Shown == null);
        var battle = pupil.Host.Stage.Root.All<BattleScene>().Single().Battle.World;
        var hands = battle.Get<Inventory>(battle.Only<Inventory>());
        battle.AddItem<ArrowsItem>(hands);

        // Side lessons keep a few seconds from the last one.
        pupil.Host.Run(4);
        battle.Add<Clicked>(battle.Only<Warehouse>());
        pupil.Host.Run(8);

        Assert.Equal("TUTOR_FULL_HAND", pupil.Lessons!.Shown?.Step.LocalizationKey);
        pupil.PlayUntil(() => pupil.Lessons!.Shown == null);
        pupil.Host.Run(1);
        Assert.True(battle.HasEmptySlots(hands));
    }

    private static Pupil Enrol(int width, int height)
    {
        var pupil = new Pupil(width, height);
        pupil.Taught += Inspect;
        return pupil;
    }

    private static void FinishMainTutorial(Pupil pupil)
    {
        pupil.PlayUntil(() => pupil.World.Tutorial.Main!.Completed);

        Assert.Equal(2, pupil.World.Battles.Castle);
        Assert.Empty(MainTexts(pupil).Except(pupil.Seen));
    }

    private static IEnumerable<string> MainTexts(Pupil pupil) =>
        pupil.World.Tutorial.Main!.TutorialData.Steps.Select(static step => step.LocalizationKey)
            .Except(mayPassUnseen);

    private static IEnumerable<string> Open(Pupil pupil) =>
        pupil.World.Tutorial.State.GetActiveTutorials()
            .Select(static tutorial => tutorial.TutorialData.TutorialName).Except(byChance);

    /// <summary>Each finger stands on what it presses, nothing lies over that, and the words keep off all that is lit.</summary>
    private static void Inspect(TutorialController lessons)
    {
        var shown = lessons.Shown!;
        var (step, root) = (shown.Step, shown.Stage.Root);
        foreach (var (name, finger) in step.TargetCompleteMethods.Zip(shown.All<Finger>()))
        {
            var target = (Widget)lessons.Panels[step.TargetCanvas].Actions[name].Find()!.Value.Owner;
            var tip = finger.ToScreen(Vector2.Zero);
            shown.IsHittable = false;
            var under = HitTest.At(root, tip);
            shown.IsHittable = true;

            Assert.True(shown.Area.Contains(finger.Position) && target.Area.Grow(8).Contains(target.FromScreen(tip)),
                $"{step.LocalizationKey}: the finger misses {target}.");
            Assert.True(under != null && under.GetUpwards<Screen>() == target.GetUpwards<Screen>(),
                $"{step.LocalizationKey}: the finger is on {under}, not on {target}.");
        }

        var speech = shown.All<Widget>().Where(static piece => piece is SpeechPlate
            || piece is Picture { Sprite: var sprite }
            && (sprite == Sprites.Tutorial.Bubble || sprite == Sprites.Tutorial.Steward));
        Assert.NotEmpty(speech);
        foreach (var piece in speech)
        {
            var area = new TargetFingerPointTutorial(piece, piece.Area).SeenFrom(shown);
            Assert.False(shown.Holes.Select(static hole => hole.Grow(-8)).Any(hole =>
                    hole.X < area.Right && area.X < hole.Right && hole.Y < area.Top && area.Y < hole.Top),
                $"{step.LocalizationKey}: the speech covers its subject.");
        }
    }
}

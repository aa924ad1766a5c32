using Tarrowind.Bulwarth.Battle.UI.Views;
using Tarrowind.Bulwarth.Tests.Battle;
using Tarrowind.Bulwarth.World.Tutorial;
using static Tarrowind.Content.Sprites.Battle;

namespace Tarrowind.Bulwarth.Tests.Tutorial;

/// <summary>
/// Plays the whole tutorial as a newcomer who sees only the screen. Each class below does so in its own way and window size, and
/// checks every step. If the environment variable LESSON_PICTURES names a folder, a picture of each step is saved there.
/// </summary>
public abstract class LessonsTests(int width, int height, bool inRussian = false)
{
    /// <summary>
    /// Lessons that not every playthrough shows in full: they need a mishap or a later castle, or the player may do their steps
    /// unasked.
    /// </summary>
    private static readonly Occasion[] occasions =
    [
        // The yellow and the red bar have two lessons each, for ammunition and first aid. A player gets only the one that comes
        // first. Wave 9 begins with a request for arrows and one for first aid.
        new("yellow bar", Wave: 9, Items.Arrows) { Twin = "yellow bar, first aid" },
        new("yellow bar, first aid", Wave: 9, Items.FirstAid) { Twin = "yellow bar" },
        new("red bar", Wave: 9, Items.Arrows) { Twin = "red bar, first aid" },
        new("red bar, first aid", Wave: 9, Items.FirstAid) { Twin = "red bar" },
        new("full hand", Wave: 3) { Mishap = FetchKnivesWithArrowsInHand },
        new("second hand", Wave: 9) { Mishap = FillBothHands },
        new("errand called off", Wave: 6) { Mishap = OrderArrowsThatNobodyWants },
        new("first loss", Wave: 4) { Mishap = Lose },
        new("thirst", Wave: 22) { Castle = 2 },
        new("fire", Wave: 23, Items.Water) { Castle = 2, Mishap = SetTowerOnFire },
        new("trophy", Wave: 28) { Castle = 2 },
        new("tasks", Wave: 33) { Castle = 2, IsHard = true },
        new("third castle", Wave: 41) { Castle = 2 },
        new("magic healing", Wave: 41, Items.FirstAid) { Castle = 3 },
    ];

    public static TheoryData<string> Occasions => [.. occasions.Select(static occasion => occasion.Lesson)];

    [Fact]
    public void From_the_first_start_every_step_is_shown_in_its_order()
    {
        var pupil = Enrol("course");
        var script = TutorialConfig.LoadBuiltIn();
        var certain = script.Tutorials.ExceptBy(occasions.Select(static occasion => occasion.Lesson), NameOf).ToArray();
        string[] onTheWay = [.. certain.Select(NameOf), "thirst", "fire"];

        pupil.PlayUntil(() => onTheWay.All(name => Progress(pupil, name).Completed) || pupil.World.Tutorial.Wave > 30);

        Assert.Equal(2, pupil.World.Battles.Castle);
        Assert.DoesNotContain(onTheWay, name => !Progress(pupil, name).Completed);
        Assert.All(certain, lesson => AssertSeen(pupil, lesson));
        Assert.Contains((ScreenType.Announce, typeof(Button)), pupil.WaysOn);
        CheckCourse();
    }

    [Theory]
    [MemberData(nameof(Occasions))]
    public void On_its_occasion_a_side_lesson_is_shown_whole_and_the_wave_can_be_won(string lesson)
    {
        var occasion = occasions.Single(occasion => occasion.Lesson == lesson);
        var pupil = Enrol(lesson);
        Transfer(pupil, occasion.Wave, occasion.Castle, lesson, occasion.Twin);

        HashSet<BattleSession> begun = [];
        pupil.Neglects = sign => sign == occasion.Neglected && !Progress(pupil, lesson).Completed;
        pupil.Fighting += battle =>
        {
            if (battle.World.BattleTime > 1 && !Progress(pupil, lesson).Completed && begun.Add(battle))
                occasion.Mishap?.Invoke(battle.World);
        };
        pupil.PlayUntil(() => Progress(pupil, lesson).Completed || pupil.World.Tutorial.Wave > occasion.Wave + 4);

        AssertSeen(pupil, Progress(pupil, lesson).TutorialData);
        Assert.True(Progress(pupil, lesson).Completed);
        var wave = pupil.World.Tutorial.Wave;
        if (!occasion.IsHard)
            pupil.PlayUntil(() => pupil.World.Tutorial.Wave > wave);
    }

    [Theory]
    [InlineData(25, 2)]
    [InlineData(45, 3)]
    public void In_the_later_towns_too_the_fingers_find_the_buildings(int wave, int castle)
    {
        string[] ofTheTown = ["town hall", "wall"];
        var pupil = Enrol($"castle {castle}");
        pupil.World.Upgrades.State.SkillPoints += 5;
        Transfer(pupil, wave, castle, ofTheTown);

        pupil.PlayUntil(() => ofTheTown.All(lesson => Progress(pupil, lesson).Completed) || pupil.World.Tutorial.Wave > wave + 2);

        Assert.All(ofTheTown, lesson => AssertSeen(pupil, Progress(pupil, lesson).TutorialData));
    }

    /// <summary>Moves the pupil to the town before this wave, with only these lessons left.</summary>
    private static void Transfer(Pupil pupil, int wave, int castle, params string[] lessons)
    {
        const int WavesPerCastle = 20;

        pupil.Host.SkipLessons(except: lessons);
        var battles = pupil.World.Battles;
        battles.Level = wave - 1;
        battles.Castle = castle;
        for (var seen = 1; seen <= castle; seen++)
            battles.CastleWaves[seen] = Math.Min(WavesPerCastle, battles.Level - (seen - 1) * WavesPerCastle);
        pupil.World.Shopping.AddMoney(1000 * Math.Pow(8, (wave - 1) / WavesPerCastle + 1));
        pupil.World.Shopping.Save();
        pupil.KillAndRestart();
    }

    private static void Lose(BattleWorld battle) => battle.Get<Health>(battle.Only<Wall>()).currentAmount = 0;

    /// <summary>Sets how the pupil plays in this class.</summary>
    private protected virtual void Prepare(Pupil pupil) { }

    /// <summary>Called after the playthrough from the first start, to check that it included what this class is about.</summary>
    private protected virtual void CheckCourse() { }

    private protected Pupil Enrol(string name)
    {
        var pupil = new Pupil(width, height, inRussian);
        if (Environment.GetEnvironmentVariable("LESSON_PICTURES") is { } pictures)
        {
            var folder = Directory.CreateDirectory(Path.Combine(pictures, GetType().Name)).FullName;
            var count = 0;
            pupil.Taught += _ => Save(pupil.Seen[^1]);
            pupil.Led += _ => Save("way on");

            void Save(string step) => pupil.Host.SavePicture(Path.Combine(folder, $"{name} {++count:00} {step}.png"));
        }

        pupil.Taught += Inspect;
        pupil.Led += static hint => Assert.Same(hint.Button, Under(hint.All<Finger>().Single())?.GetUpwards<Clickable>());
        Prepare(pupil);
        return pupil;
    }

    private static string NameOf(TutorialData lesson) => lesson.TutorialName;

    private static TutorialInfo Progress(Pupil pupil, string lesson) =>
        pupil.World.Tutorial.State.Tutorials.Single(tutorial => NameOf(tutorial.TutorialData) == lesson);

    private static void AssertSeen(Pupil pupil, TutorialData lesson)
    {
        var texts = lesson.Steps.Select(static step => step.LocalizationKey).ToArray();
        Assert.Empty(texts.Except(pupil.Seen));
        Assert.Equal(texts, pupil.Seen.Intersect(texts));
    }

    private static void FetchKnivesWithArrowsInHand(BattleWorld battle)
    {
        battle.AddItem<ArrowsItem>(battle.Get<Inventory>(battle.Only<Inventory>()));
        battle.Add<Clicked>(battle.Only<Warehouse>());
    }

    private static void FillBothHands(BattleWorld battle)
    {
        var hands = battle.Get<Inventory>(battle.Only<Inventory>());
        battle.AddItem<ArrowsItem>(hands);
        battle.AddItem<ArrowsItem>(hands);
    }

    private static void OrderArrowsThatNobodyWants(BattleWorld battle)
    {
        battle.Add<Clicked>(battle.Only<Warehouse>());
        battle.After(0.1f, () => battle.Add<Clicked>(battle.Only<Armory>()));
    }

    private static void SetTowerOnFire(BattleWorld battle)
    {
        Filter free = battle.FreePlatforms();
        battle.Add<Fire>(free.First);
    }

    private static SceneObject? Under(Finger finger) => HitTest.At(finger.Stage.Root, finger.ToScreen(Vector2.Zero));

    /// <summary>
    /// Checks that each finger points at what it presses, that nothing covers it, and that the speech covers nothing that is lit.
    /// </summary>
    private static void Inspect(TutorialController lessons)
    {
        var shown = lessons.Shown!;
        var step = shown.Step;
        foreach (var (name, finger) in step.TargetCompleteMethods.Zip(shown.All<Finger>()))
        {
            var target = (Widget)lessons.Panels[step.TargetCanvas].Actions[name].Find()!.Value.Owner;
            var tip = finger.ToScreen(Vector2.Zero);
            shown.IsHitTestVisible = false;
            var under = Under(finger);
            shown.IsHitTestVisible = true;

            Assert.True(shown.Area.Contains(finger.Position), $"{step.LocalizationKey}: the finger is out of sight.");
            Assert.True(target.Area.Grow(8).Contains(target.FromScreen(tip)),
                $"{step.LocalizationKey}: the finger misses {target}.");
            Assert.NotNull(under);
            Assert.True(under.GetUpwards<Screen>() == target.GetUpwards<Screen>(),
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

        var words = shown.All<Label>().Single();
        var paper = (Widget)words.Parent!;
        var written = new TargetFingerPointTutorial(words, words.Area).SeenFrom(words.Parent!);
        Assert.True(written.Y >= 0, $"{step.LocalizationKey}: the words reach out below.");
        Assert.True(written.Top <= paper.Height, $"{step.LocalizationKey}: the words reach out above.");
    }

    /// <param name="Neglected">A request that the pupil leaves unanswered until the lesson is over.</param>
    private sealed record Occasion(string Lesson, int Wave, SpriteId Neglected = default)
    {
        public int Castle { get; init; } = 1;

        /// <summary>The wave has tasks that are too much for a newcomer.</summary>
        public bool IsHard { get; init; }

        /// <summary>
        /// The other lesson of a pair. A player gets only the one that comes first, and only if neither is completed.
        /// </summary>
        public string Twin { get; init; } = "";

        /// <summary>
        /// Creates the situation that the lesson explains. Called early in each battle until the lesson is over.
        /// </summary>
        public Action<BattleWorld>? Mishap { get; init; }
    }

    /// <summary>Plays at 16:9 and makes no mistakes on purpose.</summary>
    public sealed class FollowingTheFinger() : LessonsTests(1334, 750)
    {
        [Fact]
        public void A_player_who_leaves_the_mine_at_once_hears_the_rest_in_the_town()
        {
            var pupil = Enrol("hasty");
            pupil.PlayUntil(() => pupil.Seen.Contains("TUTOR_MAIN_20"));

            pupil.Host.Tap(pupil.Lessons!.Shown!.All<Finger>().Single());
            pupil.Host.PressKey(Key.Escape);
            Assert.Null(pupil.Host.Stage.Root.All<ScreenSystem>().Single().Current);
            pupil.PlayUntil(() => pupil.Seen[^1] != "TUTOR_MAIN_20");

            Assert.Equal("TUTOR_MAIN_21", pupil.Seen[^1]);
        }

        [Fact]
        public void A_player_who_is_sent_to_battle_with_gold_to_spend_is_reminded_of_it()
        {
            var pupil = Enrol("thrifty");
            pupil.PlayUntil(() => pupil.Seen.Contains("TUTOR_MAIN_14"));
            pupil.World.Shopping.AddMoney(1000);
            pupil.Host.Run(1);

            pupil.Host.Tap(pupil.Lessons!.Shown!.All<Finger>().Single());

            Assert.Equal(ScreenType.AlertBeforeIntoBattle, pupil.Host.Stage.Root.All<ScreenSystem>().Single().Current?.Type);
        }

        [Fact]
        public void Later_lessons_send_a_player_to_battle_only_when_nothing_is_left_to_buy()
        {
            var pupil = Enrol("rich");
            pupil.PlayUntil(() => pupil.Seen.Contains("TUTOR_MAIN_28"));
            pupil.World.Shopping.AddMoney(1000);

            pupil.PlayUntil(() => pupil.Seen.Contains("TUTOR_MAIN_29"));

            var buildings = pupil.Host.Stage.Root.All<BuildingWithCounter>();
            Assert.DoesNotContain(buildings, static building => building.UpgradesCount > 0);
        }
    }

    /// <summary>Plays at 4:3 in Russian, whose texts are longer. Loses each wave once if it has a lesson in battle.</summary>
    public sealed class LosingEachWave() : LessonsTests(1000, 750, inRussian: true)
    {
        private readonly HashSet<int> taught = [], lost = [];
        private readonly HashSet<BattleSession> ambushes = [];

        private protected override void Prepare(Pupil pupil) => pupil.Fighting += battle =>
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
                Lose(battle.World);
        };

        private protected override void CheckCourse()
        {
            Assert.Superset(new HashSet<int> { 1, 2, 3, 5, 8, 9, 11, 16 }, lost);
            Assert.Contains(lost, static wave => wave > 20);
            Assert.True(ambushes.Count > 1, "The second try of the ambush came without its boosters.");
        }
    }

    /// <summary>
    /// Plays at 21:9. At each new step, the pupil presses the back key, taps beside the finger, and restarts the game.
    /// </summary>
    public sealed class StrayingAndRestarting() : LessonsTests(1334, 572)
    {
        private protected override void Prepare(Pupil pupil) => pupil.Taught += lessons =>
        {
            var host = pupil.Host;
            var shown = lessons.Shown!;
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
    }
}

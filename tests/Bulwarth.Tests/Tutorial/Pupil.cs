using Tarrowind.Bulwarth.SceneManagment;
using Tarrowind.Bulwarth.Tests.Playing;
using Tarrowind.Bulwarth.World.Randomizers;
using static Tarrowind.Content.Sprites.Battle;

namespace Tarrowind.Bulwarth.Tests.Tutorial;

/// <summary>
/// A newcomer in a game with lessons, fixed random seeds, and a save that survives restarts. They ignore a sign while the
/// lesson about it is still ahead. After a lesson on a screen, they wait there for a finger that shows the way on.
/// </summary>
internal sealed class Pupil
{
    private const float SecondsBetweenLooks = 0.2f, LongestWave = 1500;

    /// <summary>
    /// After a tap that a finger asked for, the pupil waits this long for the next finger before playing on alone.
    /// </summary>
    private const float PatientSeconds = 6;

    /// <summary>
    /// After a lesson on a screen, the next finger must appear within this many seconds. A spin of the wheel takes less.
    /// </summary>
    private const float LongestWithoutFinger = 12;

    /// <summary>The lesson steps that show where to fetch what a sign asks for, and where to take it.</summary>
    private static readonly Dictionary<SpriteId, (string Fetching, string Whole)> explainedBy = new()
    {
        [Items.Arrows] = ("TUTOR_MAIN_09", "TUTOR_MAIN_10"),
        [Items.Knives] = ("TUTOR_MAIN_17", "TUTOR_MAIN_18"),
        [Items.Mana] = ("TUTOR_MAIN_23", "TUTOR_MAIN_24"),
        [Items.FirstAid] = ("TUTOR_MAIN_33", "TUTOR_MAIN_34"),
        [Items.Water] = ("TUTOR_WATER_2", "TUTOR_WATER_3"),
        [Items.MagicHeal] = ("TUTOR_MAGIC_2", "TUTOR_MAGIC_3"),
        [Signs.Ring] = ("TUTOR_MAIN_35", "TUTOR_MAIN_35"),
    };

    private static readonly Library english = Speaking("en"), russian = Speaking("ru");

    private readonly GameConfiguration config = TestConfiguration.Load();
    private readonly SavesInMemory saves = new();
    private readonly (int Width, int Height) window;
    private readonly Library library;
    private Newcomer newcomer = null!;
    private long now = 100_000;
    private int starts;
    private Screen? front, classroom;
    private double frontSince;

    public Pupil(int width = 1334, int height = 750, bool readsRussian = false)
    {
        window = (width, height);
        library = readsRussian ? russian : english;
        Load();
        Start();
    }

    /// <summary>Raised when a step is on the screen for the first time, and has come to rest.</summary>
    public event Action<TutorialController>? Taught;

    /// <summary>
    /// Raised when the finger shown between two steps points at a kind of button for the first time on that screen.
    /// </summary>
    public event Action<WayOnFinger>? Led;

    /// <summary>Raised before each look at a battle.</summary>
    public event Action<BattleSession>? Fighting;

    public HeadlessHost Host { get; private set; } = null!;

    public WorldManagers World { get; private set; } = null!;

    /// <summary>The text keys of all steps that were shown, in the order of their first appearance.</summary>
    public List<string> Seen { get; } = [];

    /// <summary>The screens on which the finger between two steps was seen, each with the kind of its button.</summary>
    public HashSet<(ScreenType Screen, Type Button)> WaysOn { get; } = [];

    /// <summary>Signs that the pupil ignores even if a lesson has explained them.</summary>
    public Predicate<SpriteId> Neglects { get; set; } = static _ => false;

    public TutorialController? Lessons => Host.Stage.Root.All<TutorialController>().SingleOrDefault();

    private string? NewStep => Lessons?.Shown?.Step.LocalizationKey is { } key && !Seen.Contains(key) ? key : null;

    public void PlayUntil(Func<bool> isOver)
    {
        var wave = 0;
        var seconds = 0f;
        var patience = 0f;
        while (!isOver())
        {
            seconds = wave == World.Tutorial.Wave ? seconds + SecondsBetweenLooks : 0;
            wave = World.Tutorial.Wave;
            if (seconds > LongestWave)
                Assert.Fail($"Wave {wave}, after {Seen.LastOrDefault()}. {newcomer.Stuck().Message}");

            // Takes a break until the lives are back.
            if (World.Lives.State.Hearts is 0 or 1)
                now += 24 * 60 * 60;

            if (NewStep is { } key)
            {
                Seen.Add(key);
                Host.Run(1);
                Taught?.Invoke(Lessons!);
                continue;
            }

            var scene = Host.Stage.Root.All<BattleScene>().FirstOrDefault();
            if (scene != null)
                Fighting?.Invoke(scene.Battle);

            var shown = Lessons?.Shown;
            patience = shown is ScreenPointerTutorialPanel ? PatientSeconds : patience - SecondsBetweenLooks;
            if (scene == null ? IsReadyInCity() : shown != null || patience <= 0)
                newcomer.Act();
            Host.Run(SecondsBetweenLooks);
        }
    }

    /// <summary>Restarts the game as after a crash: whatever was not saved is lost.</summary>
    public void KillAndRestart()
    {
        // Loads the save before closing the old game, as closing saves once more.
        Load();
        Host.Close();
        Start();
    }

    /// <summary>Whether the pupil may act. On a screen, they give a finger time to appear first.</summary>
    private bool IsReadyInCity()
    {
        var root = Host.Stage.Root;
        var time = Host.Stage.Clock.Now;
        var current = root.All<ScreenSystem>().SingleOrDefault()?.Current;
        if (current != front)
        {
            front = current;
            classroom = null;
            frontSince = time;
        }
        if (front == null)
            return true;

        if (Lessons!.Shown != null)
        {
            classroom = front;
            frontSince = time;
            return true;
        }

        var hint = root.All<WayOnFinger>().Single();
        if (hint.All<Finger>().Any(static finger => finger.Alpha == 1))
        {
            if (WaysOn.Add((front.Type, hint.Button!.GetType())))
                Led?.Invoke(hint);
            frontSince = time;
            return true;
        }

        Assert.False(front == classroom && time - frontSince > LongestWithoutFinger, $"Nothing leads on from {front.Type}.");
        return front != classroom && time - frontSince > WayOnFinger.Patience + 1;
    }

    private Grasp GraspOf(SpriteId sign) =>
        Neglects(sign) || IsAhead(explainedBy[sign].Fetching) ? Grasp.None
        : IsAhead(explainedBy[sign].Whole) ? Grasp.Fetching
        : Grasp.Whole;

    /// <summary>Whether this lesson step is still to come. If it was missed, the pupil plays as if they had seen it.</summary>
    private bool IsAhead(string key) => !Seen.Contains(key) && World.Tutorial.State.GetActiveTutorials()
        .Any(lesson => lesson.TutorialData.Steps.Skip(lesson.CurrentStepId).Any(step => step.LocalizationKey == key));

    private static Library Speaking(string language)
    {
        var library = new Library(Library.Folder, DeviceScreen.SmallestStep);
        library.Terms.Speak(language);
        return library;
    }

    private void Load() =>
        World = new WorldManagers(config, saves, () => now, new Randomizer(seed: ++starts), TutorialConfig.LoadBuiltIn());

    private void Start()
    {
        Host = new HeadlessHost(library, window);
        Host.Stage.Screen.FitInto(window.Width, window.Height);
        Host.Show(new Game(Scenes.Loader(new WorldSceneLoadParameters(World, World.IsNew))));
        newcomer = new Newcomer(Host, holdsBack: () => NewStep != null, grasp: GraspOf);
    }
}

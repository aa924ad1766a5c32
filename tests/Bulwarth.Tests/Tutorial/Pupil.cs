using Tarrowind.Bulwarth.SceneManagment;
using Tarrowind.Bulwarth.Tests.Playing;
using Tarrowind.Bulwarth.World.Randomizers;

namespace Tarrowind.Bulwarth.Tests.Tutorial;

/// <summary>A newcomer in a game with lessons, with seeded chance and a save that outlives the program.</summary>
internal sealed class Pupil
{
    private const float SecondsBetweenLooks = 0.2f, LongestWave = 1500;

    /// <summary>After a tap that a finger asked for, the pupil waits so long for the next one before playing on alone.</summary>
    private const float PatientSeconds = 6;

    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly GameConfiguration config = TestConfiguration.Load();
    private readonly SavesInMemory saves = new();
    private readonly (int Width, int Height) window;
    private Newcomer newcomer = null!;
    private long now = 100_000;
    private int starts;

    public Pupil(int width = 1334, int height = 750)
    {
        window = (width, height);
        Start();
    }

    /// <summary>A step is on the screen for the first time, and has come to rest.</summary>
    public event Action<TutorialController>? Taught;

    /// <summary>Before each look at a battle.</summary>
    public event Action<BattleSession>? Fighting;

    public HeadlessHost Host { get; private set; } = null!;

    public WorldManagers World { get; private set; } = null!;

    /// <summary>The texts of all steps that were shown, in the order of their first appearance.</summary>
    public List<string> Seen { get; } = [];

    public TutorialController? Lessons => Host.Stage.Root.All<TutorialController>().SingleOrDefault();

    private string? NewStep => Lessons?.Shown?.Step.LocalizationKey is { } key && !Seen.Contains(key) ? key : null;

    public void PlayUntil(Func<bool> isOver)
    {
        var (wave, seconds) = (0, 0f);
        var patience = 0f;
        while (!isOver())
        {
            (wave, seconds) = (World.Tutorial.Wave, wave == World.Tutorial.Wave ? seconds + SecondsBetweenLooks : 0);
            Assert.True(seconds < LongestWave, $"The pupil is stuck in wave {wave}, after {Seen.LastOrDefault()}.");

            // A break, until the lives are back.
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
            if (shown != null || scene == null || patience <= 0)
                newcomer.Act();
            Host.Run(SecondsBetweenLooks);
        }
    }

    /// <summary>Nothing is saved on the way out.</summary>
    public void KillAndRestart()
    {
        saves.SetSaveables(null);
        Host.Close();
        Start();
    }

    private void Start()
    {
        var battles = new BattleSaveState();
        new BattleSaveManager(battles, config, saves, () => now).Initialize();
        World = new WorldManagers(config, battles, saves, () => now, new Randomizer(seed: ++starts))
        {
            Lessons = TutorialConfig.LoadBuiltIn(),
        };
        World.Initialize();
        Host = new HeadlessHost(library, window);
        Host.Stage.Screen.FitInto(window.Width, window.Height);
        Host.Show(new Game(Scenes.Loader(new WorldSceneLoadParameters(World, World.IsNew))));
        newcomer = new Newcomer(Host, holdsBack: () => NewStep != null);
    }
}

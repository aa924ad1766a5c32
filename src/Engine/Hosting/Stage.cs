using Tarrowind.Common.ResourceManagment;
using Tarrowind.Engine.Text;

namespace Tarrowind.Engine.Hosting;

/// <summary>
/// The running game: everything in it is below its root. A host, with a window or without, plays it frame by frame.
/// </summary>
public sealed class Stage
{
    /// <summary>Fills what the game leaves empty when the window has another shape than its screen.</summary>
    private static readonly SKColor surroundings = new(0x2B, 0x24, 0x36);

    private readonly MainLoop loop;
    private int termsVersion;

    public Stage(DeviceScreen screen, Library library, IWindow window, ISpeaker speaker, PlatformServices platform)
    {
        Screen = screen;
        Library = library;
        Window = window;
        Platform = platform;
        loop = new MainLoop(error => Report(error, "a task or stream"));
        loop.Take();
        Callbacks = new Callbacks(this);
        Waits = new Waits(Clock);
        Tweens = new Tweens(this);
        Input = new PlayerInput(this);
        Sound = new SoundPlayer(library.Sounds, speaker);
        Unloading = new ResourceUnloadManager(() => library.Art.RequestSweep());
        Application = new Application(Report);
        Application.Listen(int.MinValue, paused: () => Sound.IsPaused = true, resumed: () => Sound.IsPaused = false);
        Root = new SceneObject { Name = "Root" };
        Root.Enter(this);
        Root.SetRunning(true);
    }

    public DeviceScreen Screen { get; }

    public FrameClock Clock { get; } = new();

    /// <summary>The random numbers of this run. Always the same without a window, so that a scripted game repeats.</summary>
    public Random Chance { get; init; } = new();

    public PlayerInput Input { get; }

    public Application Application { get; }

    public Library Library { get; }

    public IWindow Window { get; }

    /// <summary>
    /// The services of the system. A program that shows several games in turn replaces them in between, so that each game has
    /// files of its own.
    /// </summary>
    public PlatformServices Platform { get; set; }

    public SoundPlayer Sound { get; }

    public ResourceUnloadManager Unloading { get; }

    /// <summary>Scenes are its children; so is whatever outlives them.</summary>
    public SceneObject Root { get; }

    /// <summary>The last frame was shown without some of its pictures, which weren't ready yet.</summary>
    public bool LacksPictures { get; internal set; }

    /// <summary>Raised when code of the game, such as a callback or task, has thrown an exception.</summary>
    public event Action<Exception>? Failed;

    internal Callbacks Callbacks { get; }

    internal Waits Waits { get; }

    internal Tweens Tweens { get; }

    /// <summary>Plays one frame: all that happens between two pictures.</summary>
    public void Frame(float seconds)
    {
        loop.Take();
        Clock.Advance(seconds);
        Platform.Update();
        Input.Update();
        Callbacks.Update();
        Waits.Update(endOfFrame: false);
        loop.Run();
        Tweens.Update();
        Callbacks.LateUpdate();
        Sound.Update(Clock.RealDelta);
        FollowLanguage();
        Root.Place(Matrix3x2.Identity, force: false);
    }

    /// <summary>Paints the frame that was played. Hosts may skip this for frames that are not shown.</summary>
    /// <param name="spent">How long the frame has taken so far, its input included.</param>
    public void Draw(Painter painter, SKCanvas target, in Matrix3x2 deviceToTarget, TimeSpan spent = default)
    {
        Library.Art.BeginFrame(painter.Card);
        target.Clear(surroundings);
        painter.Begin(target, deviceToTarget, spent);
        painter.Paint(Root);
        painter.End();
        LacksPictures = painter.IsIncomplete;
    }

    /// <summary>Call after drawing: runs the last steps of the frame, then removes what was destroyed in it.</summary>
    public void EndFrame()
    {
        Waits.Update(endOfFrame: true);
        Callbacks.EndDestroyed();
        Library.Problems.Tell();
    }

    /// <summary>Call after the last frame: runs the quit listeners and waits for all pending writes.</summary>
    public void End()
    {
        loop.Take();
        Application.End(loop);
        Platform.Folder.Finish();
        Platform.End();
        loop.GiveBack();
    }

    /// <summary>Completes after this much scaled time, on the main loop, even if the object that asked is destroyed.</summary>
    public Task Delay(float seconds) => Root.WaitFor(Wait.Seconds(seconds));

    /// <summary>Like <see cref="Delay"/>, but in real time.</summary>
    public Task DelayReal(float seconds) => Root.WaitFor(Wait.RealSeconds(seconds));

    internal void Guard(Behaviour culprit, Action<Behaviour> call)
    {
        try
        {
            call(culprit);
        }
        catch (Exception error)
        {
            Report(error, culprit);
        }
    }

    internal void Report(Exception error, object culprit)
    {
        Log.Error($"{culprit}: {error}");
        Failed?.Invoke(error);
    }

    private void FollowLanguage()
    {
        if (termsVersion == Library.Terms.Version)
            return;
        termsVersion = Library.Terms.Version;
        foreach (var label in Root.All<Label>(inactiveToo: true))
            label.Reword();
    }
}

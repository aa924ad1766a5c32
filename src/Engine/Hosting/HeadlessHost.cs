namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Plays the real game without a window: time passes only on request, pointers and keys follow a script, and the processor draws
/// the pictures. Positions are in units of the screen, y up.
/// </summary>
public sealed class HeadlessHost : IWindow
{
    private const float FrameSeconds = 1 / 60f;

    private readonly Painter painter = new();
    private readonly List<Exception> errors = [];
    private readonly HeadlessClock clock;
    private readonly int width, height;

    /// <param name="library">Can be shared between hosts, as loading it takes time; null for a new one.</param>
    /// <param name="size">Size of the pictures, in pixels.</param>
    /// <param name="data">The player's files; null for an empty folder that is deleted afterwards.</param>
    /// <param name="clock">Shared with a server, or with the hosts before and after this one; null for one of its own.</param>
    /// <param name="link">The link that opened the game.</param>
    /// <param name="scales">Chooses how fine the pictures are; null for the coarsest scale.</param>
    public HeadlessHost(
        Library? library = null, (int Width, int Height)? size = null, DataFolder? data = null, HeadlessClock? clock = null,
        Uri? link = null, IScaleSelector? scales = null)
    {
        this.clock = clock ?? new HeadlessClock();
        (width, height) = size ?? (1334, 750);
        var platform = new PlatformServices(data ?? DataFolder.Temporary(), this, link) { Date = this.clock };
        // Hides the machine's country from scripted games: in some countries, the game begins with the privacy question.
        platform.Device = platform.Device with { Country = "" };
        var screen = new DeviceScreen((int)(scales?.DetectScale(platform.Device, new Vector2(width, height)) ?? Scale.x2));
        Stage = new Stage(screen, library ?? new Library(Library.Folder, screen.Step), this, Speaker, platform)
        {
            Chance = new Random(1),
        };
        Stage.Clock.LetFinish = this.clock.LetFinish;
        Stage.Failed += errors.Add;
    }

    public Stage Stage { get; }

    public Silence Speaker { get; } = new();

    /// <summary>Whether the game goes on after an error in a callback, as in a window. Otherwise the frame throws it.</summary>
    public bool IsForgiving { get; init; }

    public string Clipboard { get; set; } = "";

    public float DotsPerInch => 0;

    /// <summary>Addresses that would have been opened.</summary>
    public List<Uri> Opened { get; } = [];

    /// <summary>False simulates a machine without a browser and mail program.</summary>
    public bool OpensLinks { get; set; } = true;

    /// <summary>The message that asks for the player's attention, if any.</summary>
    public string? Call { get; private set; }

    /// <summary>The caret of the text that is being edited, if any.</summary>
    public Rect? Caret { get; private set; }

    void IWindow.BeginTyping(Rect caret) => Caret = caret;

    void IWindow.EndTyping() => Caret = null;

    bool IWindow.Open(Uri address)
    {
        Opened.Add(address);
        return OpensLinks;
    }

    void IWindow.CallPlayer(string? message, string details) => Call = message;

    /// <summary>Puts an object on the stage and plays its first frame.</summary>
    public T Show<T>(T shown) where T : SceneObject
    {
        Stage.Root.Add(shown);
        NextFrame();
        return shown;
    }

    /// <summary>Plays as many frames as fit into this time, at least one.</summary>
    public void Run(float seconds)
    {
        for (var left = Math.Max(1, (int)MathF.Round(seconds / FrameSeconds)); left > 0; left--)
            NextFrame();
    }

    /// <summary>Like <see cref="Run"/>, but as in a window that is still waiting for pictures all that time.</summary>
    public void RunWithoutPictures(float seconds)
    {
        Stage.LacksPictures = true;
        Run(seconds);
        Stage.LacksPictures = false;
    }

    public void NextFrame()
    {
        LetPass(FrameSeconds);
        Stage.Frame(FrameSeconds);
        // Waits for pending writes, which take no time on the fake clock.
        Stage.Platform.Folder.Finish();
        Stage.EndFrame();
        if (errors.Count == 0 || IsForgiving)
            return;
        var thrown = new AggregateException(errors);
        errors.Clear();
        throw thrown;
    }

    /// <summary>Plays frames until the task is over.</summary>
    /// <exception cref="TimeoutException">It has taken more than two minutes of real time.</exception>
    public T Await<T>(Task<T> task)
    {
        Await((Task)task);
        return task.GetAwaiter().GetResult();
    }

    /// <inheritdoc cref="Await{T}"/>
    public void Await(Task task)
    {
        var limited = task.WaitAsync(TimeSpan.FromMinutes(2));
        while (!task.IsCompleted && !limited.IsCompleted)
        {
            NextFrame();
            // Other threads may be working on it.
            ((IAsyncResult)task).AsyncWaitHandle.WaitOne(1);
        }

        limited.GetAwaiter().GetResult();
    }

    /// <summary>Minimises the window for some time.</summary>
    public void Pause(float seconds)
    {
        Stage.Application.Pause();
        LetPass(seconds);
        Stage.Platform.Update();
        Stage.Application.Resume();
    }

    /// <summary>Closes the window. The stage plays no more frames after this.</summary>
    public void Close() => Stage.End();

    public void Tap(float x, float y)
    {
        Press(x, y);
        NextFrame();
        Release(x, y);
        NextFrame();
    }

    public void Tap(SceneObject target) => Tap(MiddleOf(target).X, MiddleOf(target).Y);

    /// <summary>Drags a pointer from one position to the other in this time.</summary>
    public void Drag(Vector2 from, Vector2 to, float seconds = 0.2f)
    {
        Press(from.X, from.Y);
        var steps = Math.Max(1, (int)MathF.Round(seconds / FrameSeconds));
        for (var step = 1; step <= steps; step++)
        {
            var at = Vector2.Lerp(from, to, step / (float)steps);
            MoveTo(at.X, at.Y);
            NextFrame();
        }

        Release(to.X, to.Y);
        NextFrame();
    }

    public void Press(float x, float y, int pointer = 0) => Stage.Input.Press(pointer, ToPixels(x, y));

    public void MoveTo(float x, float y, int pointer = 0) => Stage.Input.MoveTo(pointer, ToPixels(x, y));

    public void Release(float x, float y, int pointer = 0) => Stage.Input.Release(pointer, ToPixels(x, y));

    public void PressKey(Key key, bool shift = false, bool control = false)
    {
        Stage.Input.PressKey(new KeyPress(key, shift, control));
        NextFrame();
    }

    public void Type(string text)
    {
        Stage.Input.Type(text);
        NextFrame();
    }

    /// <summary>Draws the stage as the last frame left it. The caller disposes the picture.</summary>
    public SKBitmap Picture()
    {
        var picture = new SKBitmap(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        using var canvas = new SKCanvas(picture);
        Stage.Draw(painter, canvas, Stage.Screen.FitInto(width, height));
        return picture;
    }

    public void SavePicture(string path)
    {
        using var picture = Picture();
        Pictures.Save(picture, path);
    }

    /// <summary>The middle of an object, in the units that taps and drags use.</summary>
    public Vector2 MiddleOf(SceneObject target) => target.ToScreen(target.Extent / 2) / Stage.Screen.Step;

    private void LetPass(float seconds)
    {
        Stage.Clock.Uptime += seconds;
        clock.Advance(TimeSpan.FromSeconds(seconds));
    }

    private Vector2 ToPixels(float x, float y) => new Vector2(x, y) * Stage.Screen.Step;
}

using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Tarrowind.Engine.Hosting;

/// <summary>Plays the game in a desktop window.</summary>
public sealed unsafe partial class WindowHost : IWindow, IDisposable
{
    /// <summary>If no frame was played for this many seconds, the machine has slept.</summary>
    private const double LongestStall = 10;

    private const int MinimisedWaitMilliseconds = 500;

    private readonly string title;
    private readonly bool isSizeGiven;
    private readonly IScaleSelector? scales;
    private readonly SDL_Window* window;
    private readonly WindowCanvas canvas;
    private readonly SdlSpeaker speaker;
    private readonly Painter painter;
    private readonly FramePace pace = new();
    private readonly DataFolder data;
    private readonly Stopwatch frameTime = new();
    private readonly GCHandle self;
    private readonly LoggingOff? loggingOff;
    private WindowSize shape;
    private Matrix3x2 toWindow, toDevice;
    private ulong lastFrame;
    private bool isPlaying, hasEnded;

    /// <param name="title">The title of the window.</param>
    /// <param name="size">In the desktop's own units; null for the last size, or one that suits the display.</param>
    /// <param name="data">The player's files.</param>
    /// <param name="link">The link that opened the game.</param>
    /// <param name="scales">Chooses how fine the pictures are; null for the coarsest scale.</param>
    /// <param name="first">The art folders and figures that the program shows first.</param>
    public WindowHost(
        string title, (int Width, int Height)? size, DataFolder data, Uri? link, IScaleSelector? scales = null,
        Func<Preferences, string[]>? first = null)
    {
        this.title = title;
        this.data = data;
        isSizeGiven = size != null;
        this.scales = scales;
        Heaps.StaySmall();
        // Another thread reads the content while the window opens. How fine its pictures have to be is only known afterwards.
        var platform = new PlatformServices(data, this, link);
        var library = Task.Run(() =>
            new Library(Library.Folder, DeviceScreen.SmallestStep, first?.Invoke(platform.Preferences) ?? []));

        // The text field itself draws what an input method is composing.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_APP_ID, title);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        // Pens already arrive as mouse events. If they came as touches too, one tap could buy twice.
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        // With XInput2 a quick click arrives twice under window managers that grab the button to raise the window.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2"u8, "0"u8);
        // The click that brings the window to the front counts in the game too: it may be meant for "Pause".
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new StartException($"{title} needs a display: {SDL_GetError()}");

        shape = size is { } given ? new WindowSize(given.Width, given.Height) : SizeForDisplay(WindowSize.Read(data));
        // Nothing that is painted needs a depth buffer, which would be as large as the picture.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        window = SDL_CreateWindow(title, shape.Width, shape.Height, SDL_WindowFlags.SDL_WINDOW_OPENGL
            | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | (shape.IsFullScreen ? SDL_WindowFlags.SDL_WINDOW_FULLSCREEN : 0)
            | (shape.IsMaximised ? SDL_WindowFlags.SDL_WINDOW_MAXIMIZED : 0));
        if (window == null)
            throw new StartException($"{title} needs a display with OpenGL: {SDL_GetError()}");
        SDL_SetWindowMinimumSize(window, DeviceScreen.UnitsWide, DeviceScreen.UnitsHigh);
        canvas = new WindowCanvas(window);
        painter = new Painter(canvas.Card);
        speaker = new SdlSpeaker();
        Stage = new Stage(new DeviceScreen(StepOn(platform)), library.GetAwaiter().GetResult(), this, speaker, platform);
        // The first scene is made before the first frame, and may already ask for the time.
        Stage.Clock.Uptime = MachineTime.Now;
        Fit();

        self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(self));
        if (OperatingSystem.IsWindows())
            loggingOff = new LoggingOff(
                SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0), End);
    }

    public Stage Stage { get; }

    /// <summary>Pixels to keep free at the window's edges, instead of what the system reports.</summary>
    public Insets? Notch
    {
        get;
        init
        {
            field = value;
            Fit();
        }
    }

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    /// <summary>Systems report a scale, where 1 stands for 96 dots per inch.</summary>
    public float DotsPerInch => SDL_GetWindowDisplayScale(window) * 96;

    /// <summary>Shows in a system message box why the game cannot start. Does nothing without a display.</summary>
    /// <remarks>The box does not wrap its text, so each sentence and each reason gets a line.</remarks>
    public static void ShowRefusal(string title, string message) =>
        SDL_ShowSimpleMessageBox(
            SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, message.Replace(". ", ".\n").Replace(": ", ":\n"), null);

    /// <summary>Shows in a system message box what the player asked for, such as the help.</summary>
    public static void ShowAnswer(string title, string lines) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, lines, null);

    public void BeginTyping(Rect caret)
    {
        var corner = ToWindowUnits(new Vector2(caret.X, caret.Top));
        var opposite = ToWindowUnits(new Vector2(caret.Right, caret.Y));
        var area = new SDL_Rect
        {
            x = (int)corner.X, y = (int)corner.Y, w = (int)(opposite.X - corner.X) + 1, h = (int)(opposite.Y - corner.Y) + 1,
        };
        SDL_SetTextInputArea(window, &area, 0);
        SDL_StartTextInput(window);
    }

    public void EndTyping() => SDL_StopTextInput(window);

    public bool Open(Uri address) => SDL_OpenURL(address.AbsoluteUri);

    public void CallPlayer(string? message, string details = "")
    {
        // Only a minimised game needs to call the player.
        if (message != null && !Stage.Application.IsPaused)
            return;
        if (message != null)
            DesktopNotifier.Show(title, message, details);
        // If the desktop shows no notification, the taskbar at least has the text.
        SDL_SetWindowTitle(window, message == null ? title : $"{message} {details} - {title}");
        SDL_FlashWindow(
            window, message == null ? SDL_FlashOperation.SDL_FLASH_CANCEL : SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    /// <summary>Plays until the player or the game quits.</summary>
    /// <param name="frames">Number of frames after which the game ends by itself; null for no limit.</param>
    public void Run(int? frames = null)
    {
        lastFrame = SDL_GetTicksNS();
        Stage.Clock.Uptime = MachineTime.Now;

        // The first picture comes before everything that can wait.
        PlayFrame();
        speaker.IsPaused = false;
        // Windows uses the icon in the program's own file, which has a version for small sizes.
        if (!OperatingSystem.IsWindows())
            WindowIcon.Set(window, Library.Folder);
        while (!Stage.Application.IsEnding && !(Stage.Clock.Frame >= frames))
        {
            frameTime.Restart();
            ReadEvents();
            // The display stays awake while the player is in the game. SDL tells the system only about changes.
            _ = Stage.Application.IsTurnedAway ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
            NoticeSleep();
            if (Stage.Application.IsPaused)
            {
                Stage.Platform.Update();
                SDL_WaitEventTimeout(null, MinimisedWaitMilliseconds);
                continue;
            }

            PlayFrame();
            pace.Wait(Rate());
        }

        End();
    }

    public void SavePicture(string path)
    {
        Stage.Draw(painter, canvas.Canvas, toWindow);
        using var picture = canvas.Copy();
        Pictures.Save(picture, path);
    }

    public void Dispose()
    {
        loggingOff?.Dispose();
        SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(self));
        self.Free();
        speaker.Dispose();
        Stage.Library.Art.Dispose();
        painter.Dispose();
        canvas.Dispose();
        SDL_DestroyWindow(window);
        SDL_Quit();
    }

    /// <summary>The window's last size. If there is none or it's too large for the display, one that fits.</summary>
    private static WindowSize SizeForDisplay(WindowSize? left)
    {
        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &room))
            return left ?? new WindowSize(DeviceScreen.UnitsWide * 2, DeviceScreen.UnitsHigh * 2);
        if (left is { } fits && fits.Width <= room.w && fits.Height <= room.h)
            return fits;
        // Four fifths of the display, so that the desktop stays in reach.
        var scale = Math.Max(1, Math.Min(room.w * 0.8f / DeviceScreen.UnitsWide, room.h * 0.8f / DeviceScreen.UnitsHigh));
        return left.GetValueOrDefault() with
        {
            Width = (int)(DeviceScreen.UnitsWide * scale),
            Height = (int)(DeviceScreen.UnitsHigh * scale),
        };
    }

    private void PlayFrame()
    {
        // Resize events ask for frames too, even in the middle of one.
        if (isPlaying)
            return;
        isPlaying = true;
        var now = SDL_GetTicksNS();
        Stage.Frame((now - lastFrame) / 1e9f);
        lastFrame = now;
        Stage.Draw(painter, canvas.Canvas, toWindow, frameTime.Elapsed);
        canvas.Show();
        Stage.EndFrame();
        isPlaying = false;
    }

    /// <summary>Saves and does all else that is due at the end. Runs only once.</summary>
    private void End()
    {
        if (hasEnded)
            return;
        hasEnded = true;
        Stage.Application.Quit();
        if (!isSizeGiven)
            shape.Keep(data);
        Stage.End();
    }

    private void NoticeSleep()
    {
        var now = MachineTime.Now;
        var hasSlept = now - Stage.Clock.Uptime > LongestStall && !Stage.Application.IsPaused;
        // Listeners measure the pause by the uptime, so it has to change between the two calls.
        if (hasSlept)
            Stage.Application.Pause();
        Stage.Clock.Uptime = now;
        if (hasSlept)
            Stage.Application.Resume();
    }

    private double Rate()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        var rate = mode != null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;
        // A little faster than the display if vsync works, so that only vsync makes frames wait.
        return canvas.HasVsync ? rate * 1.05 : rate;
    }

    private void Fit()
    {
        canvas.Resize();
        RememberShape();
        Stage.Screen.Notch = Notch ?? FindNotch();
        toWindow = Stage.Screen.FitInto(canvas.Width, canvas.Height);
        Matrix3x2.Invert(toWindow, out toDevice);
        Stage.Library.Art.Step = StepOn(Stage.Platform);
    }

    private Insets FindNotch()
    {
        int width, height;
        SDL_Rect free;
        if (!SDL_GetWindowSize(window, &width, &height) || !SDL_GetWindowSafeArea(window, &free))
            return default;
        var density = SDL_GetWindowPixelDensity(window);
        return new Insets(
            free.x * density, free.y * density, (width - free.x - free.w) * density, (height - free.y - free.h) * density);
    }

    private int StepOn(PlatformServices platform) =>
        (int)(scales?.DetectScale(platform.Device, new Vector2(canvas.Width, canvas.Height)) ?? Scale.x2);

    private void RememberShape()
    {
        var flags = SDL_GetWindowFlags(window);
        var isFull = (flags & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        var isMaximised = (flags & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        int width = shape.Width, height = shape.Height;
        if (!isFull && !isMaximised)
            SDL_GetWindowSize(window, &width, &height);
        shape = new WindowSize(width, height, isFull, isMaximised);
    }

    private Vector2 ToWindowUnits(Vector2 device) => Vector2.Transform(device, toWindow) / SDL_GetWindowPixelDensity(window);

    private Vector2 ToDevice(float x, float y) =>
        Vector2.Transform(new Vector2(x, y) * SDL_GetWindowPixelDensity(window), toDevice);

    /// <summary>
    /// While the player drags the window's title or edge, some systems block the event loop and only call this.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(IntPtr host, SDL_Event* happened)
    {
        const int LiveResize = 1;
        if (happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && happened->window.data1 == LiveResize)
        {
            var self = (WindowHost)GCHandle.FromIntPtr(host).Target!;
            self.Fit();
            self.NoticeSleep();
            self.PlayFrame();
        }

        return true;
    }
}

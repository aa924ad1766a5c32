using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Hosting;

/// <summary>A Windows notification. It needs an icon beside the clock, which is only there as long as the notification.</summary>
internal static unsafe partial class TrayBalloon
{
    /// <summary>HWND_MESSAGE, GWLP_WNDPROC and IDI_APPLICATION.</summary>
    private const int OnlyForMessages = -3, Receiver = -4, ProgramIcon = 32512;

    private const int LongestMilliseconds = 3_600_000;

    /// <summary>NIM_ADD and NIM_DELETE.</summary>
    private const int Add = 0, Delete = 2;

    /// <summary>NIF_MESSAGE, NIF_ICON and NIF_INFO.</summary>
    private const int Parts = 0x01 | 0x02 | 0x10;

    /// <summary>WM_TIMER, and WM_APP with NIN_BALLOONHIDE, NIN_BALLOONTIMEOUT or NIN_BALLOONUSERCLICK.</summary>
    private const int Timer = 0x113, News = 0x8000, Hidden = 0x403, TimedOut = 0x404, Clicked = 0x405;

    /// <summary>
    /// Shows a notification and waits until it closes, at most an hour. Windows keeps it while the player is away.
    /// </summary>
    /// <returns>Whether the player clicked it.</returns>
    public static bool Ask(string title, string text)
    {
        var window = CreateWindow(0, "STATIC", "", 0, 0, 0, 0, 0, OnlyForMessages, 0, 0, 0);
        SetWindow(window, Receiver, (nint)(delegate* unmanaged<nint, int, nint, nint, nint>)&Receive);
        var icon = new TrayIcon
        {
            Size = sizeof(TrayIcon), Window = window, Parts = Parts, Message = News, Picture = LoadIcon(0, ProgramIcon),
        };
        Write(title, new Span<char>(icon.Title, 64));
        Write(text, new Span<char>(icon.Text, 256));
        var message = default(WindowMessage);
        if (Change(Add, icon))
        {
            // Limits the wait: if notifications are switched off, no message may ever come.
            SetTimer(window, 0, LongestMilliseconds, 0);
            while (GetMessage(out message, 0, 0, 0) > 0)
                Dispatch(message);
            Change(Delete, icon);
        }

        DestroyWindow(window);
        return message.Value == Clicked;
    }

    /// <summary>Ends the wait when the notification closes. The quit message's value says how it closed.</summary>
    [UnmanagedCallersOnly]
    private static nint Receive(nint window, int message, nint value, nint details)
    {
        var news = message == News ? (int)details & 0xFFFF : message == Timer ? TimedOut : 0;
        if (news is Hidden or TimedOut or Clicked)
            Quit(news);
        return HandleAsUsual(window, message, value, details);
    }

    /// <summary>Copies the text, cut to fit. The last character stays zero.</summary>
    private static void Write(string text, Span<char> room) =>
        text.AsSpan(0, Math.Min(text.Length, room.Length - 1)).CopyTo(room);

    [LibraryImport("user32", EntryPoint = "CreateWindowExW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial nint CreateWindow(
        int extendedStyle, string kind, string name, int style, int x, int y, int width, int height,
        nint parent, nint menu, nint program, nint data);

    [LibraryImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindow(nint window, int property, nint value);

    [LibraryImport("user32")]
    private static partial int DestroyWindow(nint window);

    [LibraryImport("user32", EntryPoint = "LoadIconW")]
    private static partial nint LoadIcon(nint program, nint name);

    [LibraryImport("user32")]
    private static partial nint SetTimer(nint window, nint id, int milliseconds, nint callback);

    [LibraryImport("user32", EntryPoint = "GetMessageW")]
    private static partial int GetMessage(out WindowMessage message, nint window, int first, int last);

    [LibraryImport("user32", EntryPoint = "DispatchMessageW")]
    private static partial nint Dispatch(in WindowMessage message);

    [LibraryImport("user32", EntryPoint = "DefWindowProcW")]
    private static partial nint HandleAsUsual(nint window, int message, nint value, nint details);

    [LibraryImport("user32", EntryPoint = "PostQuitMessage")]
    private static partial void Quit(int value);

    [LibraryImport("shell32", EntryPoint = "Shell_NotifyIconW")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool Change(int change, in TrayIcon icon);

    /// <summary>MSG.</summary>
    private struct WindowMessage
    {
        public nint Window;
        public int Number;
        public nint Value, Details;
        public int Time, X, Y;
    }

    /// <summary>NOTIFYICONDATAW.</summary>
    private struct TrayIcon
    {
        public int Size;
        public nint Window;
        public int Id, Parts, Message;
        public nint Picture;
        public fixed char Tip[128];
        public int State, StateMask;
        public fixed char Text[256];
        public int Version;
        public fixed char Title[64];
        public int Look;
        public Guid Guid;
        public nint BalloonPicture;
    }
}

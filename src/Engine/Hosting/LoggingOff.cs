using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Ends the game when the player logs off or shuts Windows down. Windows announces it by a message straight to the window, past
/// the event queue, and may kill the program as soon as the window has answered.
/// </summary>
internal sealed partial class LoggingOff : IDisposable
{
    private const int ProcedureOfWindow = -4;
    private const uint EndOfSession = 0x16;

    private readonly nint window, former;
    private readonly Action ending;

    /// <summary>Held here so that it isn't garbage-collected: Windows only has its address.</summary>
    private readonly Procedure procedure;

    /// <param name="window">The window's native handle.</param>
    /// <param name="ending">Called before the program ends. Must finish everything before it returns.</param>
    public LoggingOff(nint window, Action ending)
    {
        this.window = window;
        this.ending = ending;
        procedure = Answer;
        former = SetWindow(window, ProcedureOfWindow, Marshal.GetFunctionPointerForDelegate(procedure));
    }

    private delegate nint Procedure(nint window, uint message, nint first, nint second);

    public void Dispose() => SetWindow(window, ProcedureOfWindow, former);

    private nint Answer(nint window, uint message, nint first, nint second)
    {
        // The first argument is zero if another program has objected and the session goes on.
        if (message == EndOfSession && first != 0)
            ending();
        return Call(former, window, message, first, second);
    }

    [LibraryImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindow(nint window, int what, nint value);

    [LibraryImport("user32", EntryPoint = "CallWindowProcW")]
    private static partial nint Call(nint procedure, nint window, uint message, nint first, nint second);
}

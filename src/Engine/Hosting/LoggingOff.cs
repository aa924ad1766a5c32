using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Windows sends no signal to a program with a window when the player logs off or shuts down. It tells the window itself, past
/// the queue of events, and may end the program as soon as it has its answer.
/// </summary>
internal sealed partial class LoggingOff : IDisposable
{
    private const int ProcedureOfWindow = -4;
    private const uint EndOfSession = 0x16;

    private readonly nint window, former;
    private readonly Action ending;

    /// <summary>Windows keeps only its address.</summary>
    private readonly Procedure procedure;

    /// <param name="window">The system's own handle.</param>
    /// <param name="ending">Does all that must be done before the end.</param>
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
        // Zero when another program has objected, so that the session goes on.
        if (message == EndOfSession && first != 0)
            ending();
        return Call(former, window, message, first, second);
    }

    [LibraryImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindow(nint window, int what, nint value);

    [LibraryImport("user32", EntryPoint = "CallWindowProcW")]
    private static partial nint Call(nint procedure, nint window, uint message, nint first, nint second);
}

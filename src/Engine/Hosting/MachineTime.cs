/*
 * Takes the tick count on Windows and libc's clock_gettime elsewhere, and turns either into
 * fractional seconds.
 */
using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Hosting;

/// <summary>Seconds since the machine started, sleep included, which .NET's clocks do not promise.</summary>
internal static partial class MachineTime
{
    private const int LinuxBootTime = 7, MacContinuousTime = 6;

    public static double Now
    {
        get
        {
            if (OperatingSystem.IsWindows())
                return Environment.TickCount64 / 1e3;
            _ = ReadClock(OperatingSystem.IsMacOS() ? MacContinuousTime : LinuxBootTime, out var time);
            // 5 seconds and 250,000,000 nanoseconds give 5.25.
            return time.Seconds + time.Nanoseconds / 1e9;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out Time time);

    /// <summary>
    /// Filled by native code as a C timespec, so the order and native width of the fields must
    /// stay.
    /// </summary>
    private struct Time
    {
        public nint Seconds, Nanoseconds;
    }
}

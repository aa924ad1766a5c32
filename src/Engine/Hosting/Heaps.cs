using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Makes the heaps give back what is no longer used: that of .NET, and that of the C library, in which Skia, SQLite and the
/// graphics driver keep their data. Only the C library of Linux needs telling.
/// </summary>
public static partial class Heaps
{
    /// <summary>M_MMAP_THRESHOLD.</summary>
    private const int LargeBlockOption = -3;

    private const int LargeBlockBytes = 256 << 10;

    /// <summary>From now on. Otherwise every texture that was ever made leaves a hole in the heap.</summary>
    public static void ReturnLargeBlocks()
    {
        if (OperatingSystem.IsLinux())
            _ = SetOption(LargeBlockOption, LargeBlockBytes);
    }

    /// <summary>
    /// After work that left much garbage: steady frames allocate nothing, so the collector would never come for it. All
    /// threads stand still for about a frame.
    /// </summary>
    internal static void Shrink() => ThreadPool.QueueUserWorkItem(static state =>
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // Skia's objects are freed by their finalisers.
        GC.WaitForPendingFinalizers();
        if (OperatingSystem.IsLinux())
            _ = Trim(0);
    });

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint spareBytes);
}

using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Makes the heaps give back what is no longer used: that of .NET, and that of the C library, in which Skia, SQLite and the
/// graphics driver keep their data. Only the C library of Linux needs telling.
/// </summary>
public static partial class Heaps
{
    /// <summary>M_TRIM_THRESHOLD, M_MMAP_THRESHOLD and M_ARENA_MAX.</summary>
    private const int SpareOption = -1, LargeBlockOption = -3, HeapsOption = -8;

    private const int LargeBlockBytes = 256 << 10;

    /// <summary>Software OpenGL takes and frees megabytes in every frame: fresh memory each time would be slow.</summary>
    private const int SpareBytes = 16 << 20;

    /// <summary>
    /// From now on. Otherwise every texture that was ever made leaves a hole in the heap, and every further thread gets a heap of
    /// its own, which hardly shrinks again.
    /// </summary>
    public static void StaySmall()
    {
        if (!OperatingSystem.IsLinux())
            return;
        _ = SetOption(HeapsOption, 1);
        _ = SetOption(LargeBlockOption, LargeBlockBytes);
        _ = SetOption(SpareOption, SpareBytes);
    }

    /// <summary>
    /// After work that left much garbage: steady frames allocate nothing, so the collector would never come for it. All
    /// threads stand still for about a frame.
    /// </summary>
    internal static void Collect() => ThreadPool.QueueUserWorkItem(static _ =>
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // Skia's objects are freed by their finalisers.
        GC.WaitForPendingFinalizers();
        ReturnHoles();
    });

    /// <summary>Gives back, on another thread, the free space that drawing and compiling leave between used blocks.</summary>
    internal static void ReturnHoles()
    {
        if (OperatingSystem.IsLinux())
            ThreadPool.QueueUserWorkItem(static _ => Trim(0));
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint spareBytes);
}

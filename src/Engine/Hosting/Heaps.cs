using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Returns unused memory to the system: .NET's and, on Linux, that of the C library, which Skia, SQLite and the graphics driver
/// use.
/// </summary>
public static partial class Heaps
{
    /// <summary>M_TRIM_THRESHOLD, M_MMAP_THRESHOLD and M_ARENA_MAX.</summary>
    private const int SpareOption = -1, LargeBlockOption = -3, HeapsOption = -8;

    private const int LargeBlockBytes = 256 << 10;

    /// <summary>Free memory to keep: software OpenGL takes and frees megabytes every frame, and fresh memory is slow.</summary>
    private const int SpareBytes = 16 << 20;

    /// <summary>
    /// Keeps the C library's heap small from now on. Otherwise every texture ever made leaves a hole in it, and every further
    /// thread gets a heap of its own, which hardly shrinks again.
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
    /// Collects all garbage, on another thread. For use after work that left much of it: steady frames allocate nothing, so the
    /// collector would not run by itself. All threads stop for about a frame.
    /// </summary>
    internal static void Collect() => ThreadPool.QueueUserWorkItem(static _ =>
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // Skia's objects are freed by their finalisers.
        GC.WaitForPendingFinalizers();
        ReturnHoles();
    });

    /// <summary>
    /// Returns the free space between used blocks to the system, on another thread. Drawing and compiling leave much of it.
    /// </summary>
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

using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Hosting;

/// <summary>The heap of the C library, in which Skia, SQLite and the graphics driver keep their data.</summary>
public static partial class NativeHeap
{
    /// <summary>M_MMAP_THRESHOLD.</summary>
    private const int LargeBlockOption = -3;

    private const int LargeBlockBytes = 256 << 10;

    /// <summary>
    /// Has large blocks go back to the system when they are freed. Left alone, the GNU C library stops doing so after the
    /// first one, and every texture that was ever made leaves a hole in the heap. Other systems need no telling.
    /// </summary>
    public static void ReturnLargeBlocks()
    {
        if (OperatingSystem.IsLinux())
            _ = SetOption(LargeBlockOption, LargeBlockBytes);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}

using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Drawing;

/// <summary>
/// Loads Skia's native library. The usual build needs fontconfig. A Linux without fontconfig gets another build, which can't use
/// the system's fonts.
/// </summary>
internal static class DrawingLibrary
{
    private const string Name = "libSkiaSharp";

    /// <summary>Runs when the engine is loaded, as any of its classes may be the first to draw.</summary>
    [ModuleInitializer, SuppressMessage("Usage", "CA2255")]
    internal static void ChooseOnLinux()
    {
        if (!OperatingSystem.IsLinux())
            return;
        NativeLibrary.SetDllImportResolver(typeof(SKObject).Assembly, Find);
        NativeLibrary.SetDllImportResolver(typeof(DrawingLibrary).Assembly, Find);
    }

    /// <returns>0 leaves the search to the runtime.</returns>
    private static nint Find(string name, Assembly caller, DllImportSearchPath? path) =>
        name == Name && (NativeLibrary.TryLoad(name, caller, path, out var library)
            || NativeLibrary.TryLoad(Path.Combine(AppContext.BaseDirectory, "without-fontconfig", $"{Name}.so"), out library))
            ? library
            : 0;
}

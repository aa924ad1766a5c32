using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Drawing;

/// <summary>
/// The native library that draws. The usual one needs fontconfig, which a bare Linux lacks. Another one takes its place there,
/// and only letters that the system's fonts would give are missing.
/// </summary>
internal static class DrawingLibrary
{
    private const string Name = "libSkiaSharp";

    /// <summary>Any class of the engine may be the first to draw, so no program has to think of this.</summary>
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

using System.Globalization;
using System.Text;

namespace Tarrowind.Engine.Hosting;

/// <summary>
/// The window's size and state as the player left it, in the desktop's own units. The next start restores them.
/// </summary>
internal readonly record struct WindowSize(int Width, int Height, bool IsFullScreen = false, bool IsMaximised = false)
{
    private const string File = "window";
    private const int Largest = 16_384;

    public static WindowSize? Read(DataFolder data) =>
        data.TryRead(File) is { } kept && Encoding.UTF8.GetString(kept).Split(' ') is [var width, var height, var state]
        && int.TryParse(width, CultureInfo.InvariantCulture, out var wide)
        && int.TryParse(height, CultureInfo.InvariantCulture, out var high)
        && wide is >= DeviceScreen.UnitsWide and <= Largest && high is >= DeviceScreen.UnitsHigh and <= Largest
            ? new WindowSize(wide, high, state == "full", state == "maximised")
            : null;

    public void Keep(DataFolder data) => data.Write(File, Encoding.UTF8.GetBytes(
        FormattableString.Invariant($"{Width} {Height} {(IsFullScreen ? "full" : IsMaximised ? "maximised" : "window")}")));
}

using Tarrowind.Engine.Hosting;

namespace Tarrowind.Vavodazev.Scaling;

/// <summary>Lets one of two other selectors decide, depending on the machine's memory.</summary>
/// <param name="minMemoryMB">A machine needs more than this for <paramref name="moreMemorySelector"/>.</param>
public sealed class MemoryBasedSelector(
    int minMemoryMB, IScaleSelector lessMemorySelector, IScaleSelector moreMemorySelector) : IScaleSelector
{
    public Scale DetectScale(Device device, Vector2 window) =>
        (device.MemoryMegabytes > minMemoryMB ? moreMemorySelector : lessMemorySelector).DetectScale(device, window);
}

using Tarrowind.Engine.Hosting;

namespace Tarrowind.Vavodazev.Scaling;

/// <summary>Leaves the decision to one of two others, by the memory of the machine.</summary>
/// <param name="minMemoryMB">A machine has to have more than this for <paramref name="moreMemorySelector"/>.</param>
public sealed class MemoryBasedSelector(
    int minMemoryMB, IScaleSelector lessMemorySelector, IScaleSelector moreMemorySelector) : IScaleSelector
{
    public Scale DetectScale(Device device, Vector2 window) =>
        (device.MemoryMegabytes > minMemoryMB ? moreMemorySelector : lessMemorySelector).DetectScale(device, window);
}

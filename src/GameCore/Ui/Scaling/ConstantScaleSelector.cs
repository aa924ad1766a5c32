/*
 * Ends a chain of selectors: its answer ignores device and window.
 */
using Tarrowind.Engine.Hosting;

namespace Tarrowind.Vavodazev.Scaling;

public sealed class ConstantScaleSelector(Scale scale) : IScaleSelector
{
    public Scale DetectScale(Device device, Vector2 window) => scale;
}

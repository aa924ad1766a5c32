using Tarrowind.Engine.Hosting;

namespace Tarrowind.Engine.Sound;

/// <summary>All sounds by name, rendered from their recipes.</summary>
public sealed class Sounds
{
    public Sounds(string folder, Problems problems)
    {
    }
}

using Tarrowind.Engine.Hosting;

namespace Tarrowind.Engine.Figures;

/// <summary>All puppets by name, with their clips.</summary>
public sealed class Puppets
{
    public Puppets(string folder, Problems problems)
    {
    }
}

using Tarrowind.Engine.Hosting;

namespace Tarrowind.Engine.Text;

/// <summary>The table of texts in the player's language.</summary>
public sealed class Terms
{
    public Terms(string folder, Problems problems)
    {
    }
}

namespace Tarrowind.Engine.Text;

/// <summary>The emoji of the player's system, for texts that have no pictures of their own.</summary>
public static class SystemEmoji
{
    /// <summary>False on small systems, which draw a box for each.</summary>
    public static bool AreThere => Fonts.HasEmoji;
}

namespace Tarrowind.Engine.Text;

/// <summary>The emoji of the player's system, for those that the game has no pictures of.</summary>
public static class SystemEmoji
{
    /// <summary>False on small systems, where each emoji would be a box.</summary>
    public static bool AreThere => Fonts.HasEmoji;
}

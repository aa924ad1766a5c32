namespace Tarrowind.Engine.Text;

/// <summary>The emoji font of the player's system, for emoji that the game has no pictures of.</summary>
public static class SystemEmoji
{
    /// <summary>False on systems without an emoji font, where most emoji would be boxes.</summary>
    public static bool AreThere => Fonts.HasEmoji;
}

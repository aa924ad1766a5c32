namespace Tarrowind;

/// <summary>The value of notifications and replies that carry none.</summary>
public sealed class Null
{
    public static readonly Null Value = new();
}

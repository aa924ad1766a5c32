namespace Tarrowind;

/// <summary>The value of replies and events that have none.</summary>
public sealed class Null
{
    public static readonly Null Value = new();
}

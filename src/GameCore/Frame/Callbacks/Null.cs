namespace Tarrowind;

/// <summary>Used as the value of replies and events that carry none.</summary>
public sealed class Null
{
    public static readonly Null Value = new();
}

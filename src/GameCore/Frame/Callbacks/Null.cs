namespace Tarrowind;

/// <summary>The value of notifications that carry none.</summary>
public sealed class Null;

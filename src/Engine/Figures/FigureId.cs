namespace Tarrowind.Engine.Figures;

/// <summary>The name of a puppet below <c>content/figures</c>, without its extension.</summary>
public readonly record struct FigureId(string Name);

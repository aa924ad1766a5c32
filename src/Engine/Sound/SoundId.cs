namespace Tarrowind.Engine.Sound;

/// <summary>The name of a recipe below <c>content/sounds</c>, without its extension.</summary>
public readonly record struct SoundId(string Name);

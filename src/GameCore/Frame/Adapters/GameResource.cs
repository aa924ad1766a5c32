namespace Tarrowind.GameCore.Adapters.Resources;

/// <summary>A resource of the game that clan mates can give each other.</summary>
public sealed record GameResource(int type, long id, SpriteId icon, string nameKey);

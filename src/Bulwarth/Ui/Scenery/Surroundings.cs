namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>What tall windows show above and below a painted castle or town.</summary>
public sealed class Surroundings(int castle)
{
    public readonly Color Above = Color.Hex(castle switch { 2 => 0x8FB8DE, 3 => 0xF7B184, _ => 0x9FD9EE });

    /// <summary>The plain ground. Must match the ground in the picture of the bushes.</summary>
    public readonly Color Below = Color.Hex(castle switch { 2 => 0x9DB6CF, 3 => 0xA9683F, _ => 0x376F49 });

    /// <summary>The bushes below the painting.</summary>
    public readonly SpriteId Bushes = new($"land-{castle}/bushes");
}

namespace Tarrowind.Bulwarth.Configuration.View;

/// <summary>An artifact on its rarity's colour, with a star per level of rarity. Always 54 units wide: scale it to fit.</summary>
public sealed class ArtifactTile : Widget
{
    private const float StarWidth = 15, StarPitch = 12;

    public ArtifactTile(ArtifactBase artifact)
    {
        Size = new Vector2(54);
        Add(new Picture(ArtifactViewConfig.Backdrop(artifact.rarity)));
        Add(new Picture(ArtifactViewConfig.Sprite(artifact)!.Value) { Width = 44, Position = new Vector2(0, 1.5f) });
        for (var star = 0; star < artifact.rarity; star++)
        {
            var x = (star - (artifact.rarity - 1) / 2f) * StarPitch;
            Add(new Picture(Sprites.Icons.Star) { Width = StarWidth, Position = new Vector2(x, -25) });
        }
    }
}

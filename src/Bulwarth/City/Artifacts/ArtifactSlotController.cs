/*
 * Draws one slot from the state of the ArtifactManager and reports taps through the select action.
 * UpdateView refreshes frame and badge on each call, but replaces the tile only when the worn
 * artifact differs from currentArtifact, the one drawn last.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>A slot of the commandant's equipment, with what he wears there. A tap lists the artifacts that fit it.</summary>
public sealed class ArtifactSlotController : Clickable
{
    private readonly Picture frame = new();
    private readonly Widget worn = new();
    private readonly Badge counter = new() { Position = new Vector2(26) };
    private readonly Particles sparkles = new(Effects.Sparkles) { Position = new Vector2(30) };
    private ArtifactBase? currentArtifact;

    public ArtifactSlotController(ArtifactSlotType slotType, SpriteId emptyIcon, Action<ArtifactSlotType> select)
        : base(() => select(slotType))
    {
        SlotType = slotType;
        Size = new Vector2(60);
        Sound = Sounds.Tap;
        Children = [frame, new Picture(emptyIcon) { Width = 40, Alpha = 0.3f }, worn, counter, sparkles];
    }

    public ArtifactSlotType SlotType { get; }

    public void UpdateView(ArtifactManager artifacts, bool isCurrent)
    {
        frame.Sprite = isCurrent ? Sprites.Wardrobe.SlotChosen : Sprites.Wardrobe.Slot;
        counter.Count = artifacts.GetSlotByType(SlotType).NewArtifactsCount;
        // UpdateView runs for each slot on every selection, so without this check the tile would
        // be rebuilt and its animation replayed at each tap. Frame and badge are set above it, as
        // they can change while the artifact stays the same.
        if (artifacts.WornIn(SlotType) == currentArtifact)
            return;
        currentArtifact = artifacts.WornIn(SlotType);
        worn.DestroyChildren();
        if (currentArtifact == null)
            return;
        var tile = worn.Add(new ArtifactTile(currentArtifact));
        // A slot that isn't running just gets its tile, without the pop and sparkles.
        if (!IsRunning)
            return;
        tile.Scale = new Vector2(1.5f);
        tile.ScaleTo(1, 0.3f).With(Ease.OutBack);
        sparkles.Play();
    }

    protected override void ShowState(ControlState state) => Scale = new Vector2(state switch
    {
        ControlState.Pressed => 0.95f,
        ControlState.Hovered or ControlState.Selected => 1.05f,
        _ => 1,
    });
}

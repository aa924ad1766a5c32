namespace Tarrowind.GameCore.Features.DropItemSystem;

/// <summary>One flying item.</summary>
public sealed class DropItemView : Widget
{
    private readonly Picture picture = new();

    public DropItemView()
    {
        Anchor = Anchor.BottomLeft.Astride;
        Children = [picture];
    }

    /// <summary>Where the item flies to; null for the middle of its parent.</summary>
    internal DropItemReceiver? Receiver { get; set; }

    public SpriteId Sprite
    {
        get => picture.Sprite;
        set => picture.Sprite = value;
    }
}

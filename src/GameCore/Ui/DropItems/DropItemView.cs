namespace Tarrowind.GameCore.Features.DropItemSystem;

/// <summary>One flying item.</summary>
public sealed class DropItemView : Widget
{
    private readonly Picture picture = new();

    public DropItemView() => (Anchor, Children) = (Anchor.BottomLeft.Astride, [picture]);

    /// <summary>Where it flies to.</summary>
    internal DropItemReceiver? Receiver { get; set; }

    public SpriteId Sprite
    {
        get => picture.Sprite;
        set => picture.Sprite = value;
    }
}

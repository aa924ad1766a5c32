namespace Tarrowind.Bulwarth.Battle.View.Buildings;

/// <summary>The signs of a building: its progress, its product, and what it needs.</summary>
public sealed class BuildingSigns : SceneObject
{
    private const float SecondsToRead = 1.5f;

    private readonly SceneObject doormat;
    private readonly ItemSign product = new() { Active = false, Position = new Vector2(-23, 1), Components = [new Pop()] };
    private readonly Picture plus = new(Sprites.Battle.Signs.Plus)
    {
        StandsOnOrigin = true, Active = false, Position = new Vector2(33, 58), Components = [new Pop()],
    };
    private readonly WrongItemController missing = new() { Position = new Vector2(0, 14) };

    /// <param name="doorstep">
    /// The y at which the commandant stands to fetch something, relative to the house. Product and progress bar lie behind him.
    /// </param>
    /// <param name="tapped">Called on taps on the product or the plus.</param>
    public BuildingSigns(SceneObject house, float doorstep, Action tapped)
    {
        doormat = house.Add(new SceneObject { Position = new Vector2(0, doorstep - 6), Children = [Work, product] });
        product.Add(new TapArea(14, tapped));
        plus.Add(new TapArea(16, tapped) { Anchor = Anchor.Center });
        Add(plus);
        Add(missing);
    }

    public WorkBar Work { get; } = new();

    /// <summary>The item that waits to be fetched; None hides it.</summary>
    public InventoryItemType Product
    {
        get => product.Item;
        set
        {
            product.Active = value != InventoryItemType.None;
            product.Item = value;
        }
    }

    /// <summary>
    /// The item that the commandant needs here but doesn't have. None hides the sign after a moment, so that it can be read.
    /// </summary>
    public InventoryItemType Missing
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            missing.KillTweens();
            if (value == InventoryItemType.None)
                missing.Later(SecondsToRead, () => missing.Active = false);
            else
                missing.Show(value);
        }
    }

    /// <summary>Shows that another defender can be trained.</summary>
    public bool Plus
    {
        set => plus.Active = value;
    }

    protected override void OnEnabled() => doormat.Active = true;

    protected override void OnDisabled() => doormat.Active = false;
}

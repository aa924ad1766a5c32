using Tarrowind.Bulwarth.Battle.View.Towers;

namespace Tarrowind.Bulwarth.Battle.View.Defenders;

/// <summary>
/// Shows what a defender asks for, above a bar of the time left. The item is first on a sign, later in a bubble that says how
/// much weaker the defender has become.
/// </summary>
public sealed class UsingItemController : SceneObject, IUpdate
{
    private const float SecondsToGiveWay = 0.18f, TailToTheSide = -62;

    private static readonly TextStyle loss = new(9, Weight.Black) { Color = Theme.Outline };
    private static readonly Vector2 lossPlace = new(11, 17);

    /// <summary>Where the sign goes, relative to the feet of the defender, who stands left of the tower's middle.</summary>
    private static readonly Vector2 usualPlace = TowerSigns.Request + new Vector2(20, 0), placeOverHead = new(4, 58);

    private readonly ItemSign sign = new();
    private readonly LightIndicatorController patience = new() { Position = new Vector2(4, -16), Width = 30 };
    private readonly SceneObject calm = new() { Components = [new Pop()] }, urgent = new();

    // Its tail points at the defender.
    private readonly Picture bubble = new() { StandsOnOrigin = true, Rotation = TailToTheSide };
    private readonly Picture face = new(Sprites.Battle.Signs.Face);
    private readonly Picture item = new() { Scale = new Vector2(0.62f) };
    private readonly Picture tag = new() { Width = 26, Position = lossPlace };
    private readonly Label amount = new() { Style = loss, Position = lossPlace };
    private float aside;

    /// <summary>Also grows while the battle is paused, perhaps for days.</summary>
    private double age;

    /// <summary>Null at first, so that the first colour is shown as well.</summary>
    private PatienceColor? color;

    public UsingItemController(Action tapped)
    {
        calm.Add(sign);
        urgent.Add(bubble);
        urgent.Add(face);
        urgent.Add(item);
        urgent.Add(tag);
        urgent.Add(amount);
        Children = [calm, urgent, patience, new TapArea(17, tapped)];
        Active = false;
        Position = usualPlace;
    }

    /// <summary>Moves the sign aside while the commandant is on this tower, where it would cover his face.</summary>
    public bool GivesWay { get; set; }

    /// <summary>What the defender asks for; None hides the sign.</summary>
    public InventoryItemType Item
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Active = value != InventoryItemType.None;
            if (!Active)
                return;
            sign.Item = value;
            item.Sprite = ItemViewConfig.Sprite(value);
            face.Tint = ItemViewConfig.Hue(value);
            age = 0;
            aside = GivesWay ? 1 : 0;
            Stage.Sound.Play(Sounds.Request);
        }
    }

    /// <param name="strength">The fraction of his damage that the defender still deals.</param>
    public void Show(Patience left, float strength)
    {
        patience.Patience = left;
        if (color == left.Color)
            return;
        color = left.Color;
        age = 0;
        var isCalm = color == PatienceColor.Green;
        calm.Active = isCalm;
        urgent.Active = !isCalm;
        if (isCalm)
            return;
        var isRed = color == PatienceColor.Red;
        bubble.Sprite = isRed ? Sprites.Battle.Signs.BubbleRed : Sprites.Battle.Signs.BubbleYellow;
        tag.Sprite = isRed ? Sprites.Battle.Signs.TagRed : Sprites.Battle.Signs.TagYellow;
        amount.Text = $"{(strength - 1) * 100:0}";
        amount.Color = isRed ? Color.White : Theme.Outline;
        Stage.Sound.Play(isRed ? Sounds.RequestUrgent : Sounds.RequestLate);
    }

    public void Update()
    {
        age += Stage.Clock.Delta;
        aside = Math.Clamp(aside + (GivesWay ? 1 : -1) * Stage.Clock.Delta / SecondsToGiveWay, 0, 1);
        Position = Vector2.Lerp(usualPlace, placeOverHead, Ease.InOutSine.Apply(aside));
        bubble.Rotation = float.Lerp(TailToTheSide, 0, aside);
        var pop = (float)Math.Min(age / 0.25, 1);
        Scale = new Vector2(1 + 0.35f * MathF.Sin(pop * MathF.PI));
        // A red request shakes.
        Rotation = color == PatienceColor.Red ? (float)(7 * Math.Sin(age * 9) * Math.Max(0, Math.Sin(age * 2.2))) : 0;
    }
}

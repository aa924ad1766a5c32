namespace Tarrowind.Engine.Drawing;

/// <summary>
/// Shows a sprite, in the drawing's own size unless one is given. If only the width is given, the height stays in proportion,
/// except for pictures with borders.
/// </summary>
public class Picture(SpriteId sprite = default) : Widget
{
    private SpriteId sprite = sprite;
    private Sprite? image;
    private bool standsOnOrigin;

    /// <summary><see cref="SpriteId.None"/> draws nothing, unless <see cref="Image"/> is set.</summary>
    public SpriteId Sprite
    {
        get => sprite;
        set
        {
            sprite = value;
            Image = null;
        }
    }

    /// <summary>What is shown: the picture of <see cref="Sprite"/>, or an image that was set, such as a download.</summary>
    public Sprite? Image
    {
        get => image ??= StageOrNone?.Library.Art.Find(sprite);
        set
        {
            image = value;
            Stand();
            ContentChanged();
        }
    }

    /// <summary>Multiplied with the picture's own colours.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Shown pale and without colours, even the tint's.</summary>
    public bool IsGrey { get; set; }

    /// <summary>Fits into its rectangle instead of being stretched over it.</summary>
    public bool KeepsAspect { get; set; }

    /// <summary>Rounds the corners, for images that weren't drawn for the game.</summary>
    public float Radius { get; set; }

    /// <summary>Swaps left and right.</summary>
    public bool Mirrored { get; set; }

    /// <summary>
    /// Uses the drawing's origin as the pivot, as things in a world are placed by the point on which they stand.
    /// </summary>
    public bool StandsOnOrigin
    {
        get => standsOnOrigin;
        set
        {
            standsOnOrigin = value;
            Stand();
        }
    }

    protected override void OnCreated() => Stand();

    protected internal override float MeasureWidth() => Image?.Size.X ?? 0;

    protected internal override float MeasureHeight(float width) => Image switch
    {
        null => 0,
        { Borders: null, Size: var size } => size.Y * width / size.X,
        { Size: var size } => size.Y,
    };

    protected internal override float MeasureLeastWidth() => MeasureWidth();

    protected internal override float MeasureLeastHeight(float width) => MeasureHeight(width);

    protected internal override void Draw(Painter painter)
    {
        if (Image is not { } shown)
            return;

        var area = Area;
        if (KeepsAspect)
        {
            var fitting = shown.Size * MathF.Min(area.Width / shown.Size.X, area.Height / shown.Size.Y);
            area = new Rect((area.Width - fitting.X) / 2, (area.Height - fitting.Y) / 2, fitting.X, fitting.Y);
        }

        if (Mirrored)
            painter.World = Matrix3x2.CreateScale(-1, 1, area.Center) * painter.World;
        if (Radius > 0)
            painter.BeginRoundClip(area, Radius);
        painter.Sprite(shown, area, Tint, IsGrey);
        if (Radius > 0)
            painter.EndClip();
    }

    private void Stand()
    {
        if (!standsOnOrigin || Image is not { } shown)
            return;
        var pivot = shown.Pivot / shown.Size;
        Pivot = Mirrored ? pivot with { X = 1 - pivot.X } : pivot;
    }
}

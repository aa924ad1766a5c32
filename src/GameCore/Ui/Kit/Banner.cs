namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A short message that comes down from the top edge of the screen and disappears by itself.</summary>
public sealed class Banner : Row
{
    /// <summary>Wide enough to hide the title of a page behind the banner.</summary>
    private const float LeastWidth = 224;

    private Banner(SpriteId background, SpriteId icon, Color shadow, Phrase text)
    {
        Background = background;
        Padding = new Insets(10, 0, 14, 0);
        Spacing = 14;
        MinWidth = LeastWidth;
        IsHitTarget = true;
        Add(new Picture(icon) { Width = 22 });
        Add(new TextLine(new TextStyle(13, Weight.Black) { Outline = shadow, OutlineWidth = 1 }, text)
        {
            Align = Align.Center, FlexibleWidth = 1,
        });
    }

    public static Banner Success(Phrase text) =>
        new(Sprites.Kit.BannerSuccess, Sprites.Icons.TickWhite, Color.Hex(0x35A154), text);

    public static Banner Error(Phrase text) => new(Sprites.Kit.BannerError, Sprites.Icons.Close, Color.Hex(0xAE2C22), text);

    public static Banner Info(Phrase text) => new(Sprites.Kit.BannerInfo, Sprites.Icons.Bell, Color.Hex(0x1568AE), text);
}

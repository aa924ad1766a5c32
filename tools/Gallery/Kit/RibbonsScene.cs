/*
 * Builds a still page of ribbons: Titles makes one Row for each height, and the constructor stacks
 * three such rows above a single wider ribbon.
 */
namespace Tarrowind.Gallery.Kit;

/// <summary>Ribbons with titles, in every colour and height.</summary>
public sealed class RibbonsScene : KitScene
{
    public RibbonsScene() => Show(new Column
    {
        Anchor = Anchor.Fill,
        Spacing = 40,
        Children =
        [
            Titles("WAVE 7",
                Sprites.Kit.RibbonRedSmall, Sprites.Kit.RibbonGoldSmall,
                Sprites.Kit.RibbonGreenSmall, Sprites.Kit.RibbonGreySmall),
            Titles("PAUSE",
                Sprites.Kit.RibbonRed, Sprites.Kit.RibbonGold, Sprites.Kit.RibbonGreen, Sprites.Kit.RibbonGrey),
            Titles("WON!",
                Sprites.Kit.RibbonRedLarge, Sprites.Kit.RibbonGoldLarge,
                Sprites.Kit.RibbonGreenLarge, Sprites.Kit.RibbonGreyLarge),
            new Ribbon("VICTORY!") { Background = Sprites.Kit.RibbonRedLarge, Width = 286 },
        ],
    });

    /// <summary>
    /// Makes one ribbon for each cloth, in the order of the arguments and all with the same title.
    /// Four cloths give 4 × 110 + 3 × 46 = 578 units of ribbons and gaps.
    /// </summary>
    private static Row Titles(Phrase title, params SpriteId[] cloths) => new()
    {
        Spacing = 46, Children = [.. cloths.Select(cloth => new Ribbon(title) { Background = cloth, Width = 110 })],
    };
}

using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>What a person does with his gold. All that he can have is green, and he looks into every building now and then.</summary>
public sealed class Shopper(Eyes eyes, Random chance)
{
    private static readonly SpriteId[] prices = [Sprites.Kit.ButtonGreen, Sprites.Kit.ButtonGreenHover];

    /// <returns>Where to tap; null when there is nothing left to buy.</returns>
    public Vector2? Decide()
    {
        if (eyes.Read(Texts.CityToBattle))
            return Any(Sprites.Kit.BuildingBadgeUp);
        var hasEnough = chance.Next(2) == 0;
        return (hasEnough ? null : Any(prices) ?? Any(Sprites.Kit.RoundGreenSmall)) ?? Any(Sprites.Icons.Close);
    }

    private Vector2? Any(params SpriteId[] pictures)
    {
        var choice = eyes.All(pictures).ToArray();
        return choice.Length > 0 ? choice[chance.Next(choice.Length)].Middle : null;
    }
}

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>
/// What a person does between two battles: a number over a house calls him in, and whatever he can pay there is green, or
/// purple for crystals. They take every booster along.
/// </summary>
public sealed class Shopper(Eyes eyes, Random chance)
{
    /// <returns>Where to tap; null when he is not in town.</returns>
    public Vector2? Decide() =>
        Any(eyes.All(Sprites.Icons.Gold, Sprites.Icons.Skill, Sprites.Icons.Crystal).Where(IsPayable))
        ?? Any(eyes.All(Texts.SelectBoostersTake))
        ?? Any(eyes.All(Texts.SelectBoostersBattle))
        ?? Any(eyes.All(Sprites.Kit.BadgeGreen).Where(IsOnSwitch))
        ?? Any(eyes.All(Sprites.Icons.Close))
        ?? Any(eyes.All(Sprites.Kit.BuildingBadgeUp))
        ?? Any(eyes.All(Texts.CityToBattle));

    private bool IsPayable(Sight currency) => eyes
        .All(Sprites.Kit.ButtonGreen, Sprites.Kit.ButtonGreenHover, Sprites.Kit.ButtonPurple, Sprites.Kit.ButtonPurpleHover)
        .Any(button => button.IsNear(currency, 40));

    private bool IsOnSwitch(Sight mark) => eyes.All(Sprites.Icons.Refresh).Any(arrows => arrows.IsNear(mark, 40));

    private Vector2? Any(IEnumerable<Sight> choices)
    {
        var places = choices.Select(static choice => choice.Middle).ToArray();
        return places.Length > 0 ? places[chance.Next(places.Length)] : null;
    }
}

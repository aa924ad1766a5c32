namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>
/// Decides what a player taps between two battles. They enter each house with a number above it, and buy what they can afford:
/// its button is green, or purple for crystals. They take every booster along, empty a full mine, spin the wheel, wear the
/// artifacts that it gives, and move to a new castle when it is announced.
/// </summary>
public sealed class Shopper(Eyes eyes, Random chance)
{
    private static readonly Phrase[] counts = [.. Enumerable.Range(1, 9).Select(static count => (Phrase)$"{count}")];

    /// <summary>True from the announcement of a new castle until the town shows its wave 1.</summary>
    private bool wantsToMove;

    /// <returns>Where to tap; null if there is nothing to do.</returns>
    public Vector2? Decide() =>
        GoToNewCastle()
        ?? Any(eyes.All(Sprites.Icons.Gold, Sprites.Icons.Skill, Sprites.Icons.Crystal).Where(IsPayable))
        ?? Any(eyes.All(Texts.SelectBoostersTake))
        ?? Any(eyes.All(Texts.SelectBoostersBattle))
        ?? Any(eyes.All(Sprites.Kit.BadgeGreen).Where(IsOnSwitch))
        ?? Any(eyes.All(Texts.FortuneTake, Texts.FortuneFreeSpin))
        ?? Dress()
        ?? Close()
        ?? FullMine()
        ?? Counted(Sprites.City.Buildings.FortunePointer, Sprites.Icons.Helmet)
        ?? Any(eyes.All(Sprites.Kit.BuildingBadgeUp))
        ?? Any(eyes.All(Texts.CityToBattle));

    /// <summary>Notices when a new castle is announced. Call this at every look, even if something else is tapped.</summary>
    public void ReadTheNews() => wantsToMove = eyes.Read(Texts.AnnounceItemReady8) || eyes.Read(Texts.AnnounceItemReady9)
        || wantsToMove && !eyes.All("1").Any(number => eyes.All(Sprites.Icons.Flag).Any(flag => IsWaveOfTown(flag, number)));

    private static bool IsWaveOfTown(Sight flag, Sight number) => flag.Middle.Y > 330 && flag.IsNear(number, 50);

    private Vector2? GoToNewCastle()
    {
        if (!wantsToMove)
            return null;
        if (!eyes.Read(Texts.MapTitle))
            return Any(eyes.All(Sprites.Icons.Map).Where(static icon => icon.Middle.Y > DeviceScreen.UnitsHigh / 2f));

        // The new castle's button is to the right of the current one's. Until it is in view, taps only the title.
        var here = eyes.All(Texts.MapAttack).Select(static button => button.Middle.X).DefaultIfEmpty(float.MaxValue).First();
        var there = Any(eyes.All(Texts.MapBeatOff).Where(button => button.Middle.X > here));
        return there ?? Any(eyes.All(Texts.MapTitle));
    }

    /// <summary>Closes whatever is open, except an ad: if closed before its end, it would pay no reward.</summary>
    private Vector2? Close() => eyes.Read(Texts.KrgcUiAdTitle) ? null : Any(eyes.All(Sprites.Icons.Close));

    /// <summary>Taps the mine if it is full: the bar below it is then green.</summary>
    private Vector2? FullMine() =>
        eyes.Read(Texts.CityToBattle) ? Any(eyes.All(Sprites.Kit.BarGreen)) + new Vector2(0, 40) : null;

    /// <summary>Wears an artifact if the open slot is empty, or opens a slot that has something new.</summary>
    private Vector2? Dress() => (eyes.Read(Texts.ArtifactTakeOff) ? null : Any(eyes.All(Texts.ArtifactWear).Take(1)))
        ?? (eyes.Read(Texts.CityArtifacts) ? Counted(Sprites.Wardrobe.Slot) : null);

    /// <summary>
    /// Taps one of these pictures if it has a number at its upper right, which means that something new is there.
    /// </summary>
    private Vector2? Counted(params SpriteId[] places) => Any(eyes.All(places).Where(place =>
        eyes.All(counts).Any(count => count.IsNear(place, 42) && count.Middle.X > place.Middle.X + 15)));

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

/*
 * Identifies a screen through Screen.Type; the values are written out, so reordering the members
 * doesn't change them, while inserting one needs an unused number.
 */
namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>The screens of the city and of the battle.</summary>
public enum ScreenType
{
    Townhall = 0,
    Wall = 1,
    Barracks = 2,
    NoLives = 3,
    Map = 4,
    SelectBooster = 5,
    Store = 6,
    FortuneWheel = 7,
    GoldMine = 8,
    Offer = 9,
    Artifact = 10,
    Defeat = 11,
    Victory = 12,
    Pause = 13,
    Exit = 14,
    BoosterInfo = 15,
    ConfirmBooster = 16,
    Announce = 17,
    Task = 18,
    AlertBeforeIntoBattle = 19,
}

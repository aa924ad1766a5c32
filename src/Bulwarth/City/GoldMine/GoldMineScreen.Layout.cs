/*
 * Builds the widgets of the mine screen and puts them at fixed places in a room. The constructor
 * calls Board for each upgrade and then Layout, while the update methods later fill in the texts,
 * bars and colours held in these fields.
 */
using Tarrowind.Bulwarth.City.UI.Controllers.GoldMine;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

public sealed partial class GoldMineScreen
{
    private static readonly Vector2 buttonSize = new(143, 46);

    private readonly MineShaft shaft = new();
    private readonly Picture plate = new(Sprites.Mine.Plate);
    private readonly Label level = new() { Style = Theme.Small with { Size = 11 } };
    private readonly Label actualCapacityText = new() { Style = Theme.Bright(21) with { OutlineWidth = 1.6f, Drop = 1.2f } };
    private readonly Label actualSpeedText = new() { Style = new TextStyle(9.6f, Weight.Black) { Case = LetterCase.Upper } };
    private readonly Bar progress = new(BarLook.Normal) { Width = 262 };
    /// <summary>
    /// Can't be pressed: it shares its place with TakeX2Button and shows the time left while the
    /// double is not on offer.
    /// </summary>
    private readonly Button waitX2Button = new(default) { Size = buttonSize, Interactable = false };

    /// <summary>
    /// Needs both take buttons and both upgrade boards to exist already, as it sizes the buttons
    /// and places all four.
    /// </summary>
    private Room Layout(IShoppingState purse)
    {
        var gold = new Plate(Sprites.Icons.Gold) { Width = 88 };
        TakeButton.Size = buttonSize;
        TakeX2Button.Btn.Size = buttonSize;
        TakeX2Button.Btn.Look = ButtonLook.Neutral;
        AddComponent(new CurrencyController(gold, null, purse));
        return new Room(Texts.MineTitle, Hide,
        [
            Room.Layer(Sprites.Mine.Cave),
            shaft,
            plate.At(201, 108),
            new Row { Spacing = 6, Children = [new Picture(Sprites.Icons.Gold) { Width = 26 }, actualCapacityText] }.At(201, 121),
            actualSpeedText.At(201, 104.5f),
            progress.At(201, 91.5f),
            TakeButton.At(125.5f, 51),
            TakeX2Button.At(276.5f, 51),
            waitX2Button.At(276.5f, 51),
            CapacityUpgrade,
            SecondToFillUpgrade,
            new MineBell().At(489, 50),
            new Pill(Theme.Outline) { Height = 18, Padding = new Insets(10, 0, 10, 0), Children = [level] }.At(333.5f, 313),
            gold.At(104, 319),
        ]);
    }

    /// <summary>
    /// Passes mines on to the board, so the constructor must assign that field first. The boards
    /// share x = 489 and differ in height.
    /// </summary>
    private GoldMineUpgradeController Board(UpgradeType upgrade, Action buy, float y) =>
        new GoldMineUpgradeController(mines, upgrade, buy, price => this.GoToStore(price, CurrencyType.Gold)).At(489, y);
}

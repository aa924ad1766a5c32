/*
 * Composes two whole panels, the barracks and the pause, over one shade, and switches between them
 * with a single step. Both panels are built and shown by the constructor; from then on only their
 * Active flags decide which one is seen. Barracks and Pause each return a finished panel, and Gold
 * and Crystals make the price buttons for the rows of the barracks.
 */
namespace Tarrowind.Gallery.Kit;

/// <summary>Whole screens, to see the widgets together.</summary>
public sealed class ScreensScene : KitScene
{
    public ScreensScene()
    {
        // Both panels are kept in locals because the step's function captures them and changes
        // them when it runs.
        var barracks = Barracks();
        var pause = Pause();
        // Must happen before the first picture, or the pause would lie over the barracks from the
        // start.
        pause.Active = false;
        // The shade is shown before both panels so that it lies beneath them. It belongs to
        // neither, so it stays when the step swaps them.
        Show(new Shade());
        Show(barracks);
        Show(pause);
        // Sets both flags to fixed values instead of toggling them, so running it again changes
        // nothing, and it offers no way back to the barracks.
        Step("the pause", () =>
        {
            barracks.Active = false;
            pause.Active = true;
        });
    }

    /// <summary>
    /// The four rows each show another state of an upgrade: affordable, too dear, locked and done.
    /// </summary>
    private static Panel Barracks()
    {
        // Built apart from the panel, which takes it as its last child. FlexibleHeight lets the
        // list take the height that the row of plates above it leaves, and the content scrolls
        // within that.
        var rows = new ScrollView
        {
            FlexibleHeight = 1,
            Content = new Column
            {
                Spacing = Theme.Gap, ExpandWidth = true, Padding = new Insets(6, 6, 18, 6),
                Children =
                [
                    new UpgradeRow(new Tile(Sprites.Icons.Bow, Tile.Green, 56) { Level = "Lvl 3" })
                    {
                        Title = "Archer: damage", Next = () => { }, Change = ("12", "15"),
                        Prices = [Gold("240", 3), Crystals("15")],
                    },
                    new UpgradeRow(new Tile(Sprites.Icons.Knives, Tile.Orange, 56) { Level = "Lvl 2" })
                    {
                        // Only the gold price is marked as too dear; the crystal button of the
                        // same row keeps its usual state. The 7 becomes Steps = (7, 10).
                        Title = "Thrower: critical chance", Next = () => { }, Change = ("5%", "7%"),
                        Prices = [Gold("18k", 7, isTooDear: true), Crystals("40")],
                    },
                    new UpgradeRow(new Tile(Sprites.Icons.Staff, Tile.Blue, 56) { Level = "Lvl 1" })
                    {
                        // The row keeps its prices and its Next handler although it is locked, so
                        // the lock is shown through LockedUntil alone.
                        Title = "Magician: damage", Next = () => { }, Change = ("20", "26"),
                        Prices = [Gold("900", 0), Crystals("25")],
                        LockedUntil = Texts.LockedUntil(8),
                    },
                    new UpgradeRow(new Tile(Sprites.Icons.Swords, Tile.Red, 56) { Level = "Lvl 9" })
                    {
                        // A finished row has neither Next nor Prices, and its Change carries the
                        // same value on both sides.
                        Title = "Whole troop", Change = ("27%", "27%"), IsDone = true,
                    },
                ],
            },
            Children = [new ScrollRail { Position = new Vector2(-4, 0), SizeDelta = new Vector2(6, -12) }],
        };
        return new Panel(Texts.CityBarracks)
        {
            OnClose = () => { }, Size = new Vector2(600, 330),
            Padding = new Insets(14, 14, 14, 16), Spacing = 4, ExpandWidth = true,
            Children =
            [
                new Row
                {
                    // The bare Widget between the plates and the button draws nothing of its own.
                    // It takes the spare width and so pushes the shop button to the far end of the
                    // row.
                    Spacing = 16, Padding = new Insets(10, 0, 40, 0),
                    Children =
                    [
                        new Plate(Sprites.Icons.Gold) { Amount = "12.4k", Width = 84 },
                        new Plate(Sprites.Icons.Crystal) { Amount = "86", Width = 66 },
                        new Widget { FlexibleWidth = 1 },
                        new Button(Texts.BarracksShop)
                        {
                            Look = ButtonLook.Neutral, Height = Theme.SmallButton, Icon = Sprites.Icons.Cart,
                        },
                    ],
                },
                rows,
            ],
        };
    }

    private static Panel Pause() => new(Texts.BattlePauseTitle)
    {
        Size = new Vector2(401, 250), Padding = new Insets(30, 27, 30, 24), Spacing = 3, ExpandWidth = true,
        Children =
        [
            new Row
            {
                Children =
                [
                    new Pill(Theme.Sand)
                    {
                        Height = 26, Spacing = 2, Padding = new Insets(6, 0, 14, 0),
                        Children =
                        [
                            new Picture(Sprites.Icons.Flag) { Width = 29 }, new Label("Wave 7 of 20") { Style = Theme.Name },
                        ],
                    },
                ],
            },
            new SettingRow(Sprites.Icons.Music, Texts.BattlePauseMusic, new Switch { IsOn = true }),
            new SettingRow(Sprites.Icons.Sound, Texts.BattlePauseSound, new Switch { IsOn = true }),
            new SettingRow(Sprites.Icons.Vibration, "Vibration", new Switch()),
            new Row
            {
                Spacing = 12, Padding = new Insets(0, 10, 0, 0),
                Children =
                [
                    new Button(Texts.BattlePauseLeave)
                    {
                        // The flexible widths of 1 and 2 share out the row's free width, so
                        // resuming gets twice the share of leaving.
                        Look = ButtonLook.Danger, Height = 50, Icon = Sprites.Icons.Door, FlexibleWidth = 1,
                    },
                    new Button(Texts.BattlePauseResume) { Height = 50, Icon = Sprites.Icons.Play, FlexibleWidth = 2 },
                ],
            },
        ],
    };

    /// <summary>
    /// The price is ready-made text that isn't compared with any balance, so the caller has to say
    /// whether it is too dear. The total of steps is fixed at 10: Gold("240", 3) gives Steps = (3,
    /// 10). The range of bought isn't checked here.
    /// </summary>
    private static PriceButton Gold(Phrase price, int bought, bool isTooDear = false) =>
        new(Sprites.Icons.Gold, ButtonLook.Go) { Price = price, Steps = (bought, 10), IsTooDear = isTooDear };

    /// <summary>
    /// Sets neither Steps nor IsTooDear, so both keep the button's defaults.
    /// </summary>
    private static PriceButton Crystals(Phrase price) => new(Sprites.Icons.Crystal, ButtonLook.BuyWithCrystals) { Price = price };
}

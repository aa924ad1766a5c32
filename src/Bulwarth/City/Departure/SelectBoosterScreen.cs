/*
 * Prepares the player for the coming wave and hands the chosen boosters on to the battle. The room
 * and its figures are built once in the constructor, while whatever depends on progress is filled
 * in by Show, each time before the screen appears. The booster cards keep the player's choice
 * themselves; StartBattle only reads it from them and passes it to the depart callback.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>The commandant's tent: the coming wave, its tasks, and the boosters to take along.</summary>
public sealed class SelectBoosterScreen : Screen
{
    private readonly WorldManagers world;
    private readonly Action<BattleSceneLoadParameters> depart;
    private readonly TextLine currentWaveLevel =
        new(Theme.Bright(31) with { OutlineWidth = 1.8f, Drop = 1.4f }) { MaxWidth = 62 };
    private readonly Picture outlook = Room.Layer(SpriteId.None);
    /// <summary>
    /// These two share the place at x 508 and are never active together: Show picks the giant for a
    /// boss wave and the brute for others. Both are also in the list of enemies, so they get their
    /// skins with the rest.
    /// </summary>
    private readonly Figure brute = Marching(Figures.Brute, 508, 163, 0.9f), giant = Marching(Figures.Boss, 508, 150, 0.9f);
    private readonly Figure[] enemies;

    /// <param name="depart">Called when the player is ready for battle, with the chosen boosters.</param>
    /// <param name="openStore">Shows the boosters of the store over this screen.</param>
    public SelectBoosterScreen(WorldManagers world, Action<BattleSceneLoadParameters> depart, Action openStore)
    {
        this.world = world;
        this.depart = depart;
        enemies =
        [
            Marching(Figures.Shooter, 546, 175, 0.62f),
            brute,
            giant,
            Marching(Figures.Runner, 462, 145, 0.92f),
            Marching(Figures.Grunt, 552, 139, 1),
            Marching(Figures.Grunt, 504, 129, 1.08f),
        ];
        // The cards stand 120 apart, starting at 115: the first at 115, the second at 235, the
        // third at 355. Their order is that of BoosterShop.Permanent.
        Boosters =
        [
            .. BoosterShop.Permanent.Select((booster, place) =>
                new BoosterItemController(booster, world.Boosters, openStore).At(115 + place * 120, 98)),
        ];
        BattleButton = new Button(Texts.SelectBoostersBattle, StartBattle)
        {
            Icon = Sprites.Icons.Swords, Size = new Vector2(166, 58),
        };
        var caption = Theme.Bright(12) with { Color = Theme.Gold, Drop = 0, Case = LetterCase.Upper };
        Content = new Room(Texts.SelectBoostersTitle, Hide,
        [
            outlook,
            Room.Layer(Sprites.GetReady.Tent),
            .. enemies,
            new Picture(Sprites.GetReady.Banner) { StandsOnOrigin = true }.At(504, 314),
            new TextLine(caption, Texts.CityWave) { MaxWidth = 62 }.At(504, 295),
            currentWaveLevel.At(504, 270),
            .. Boosters,
            new Picture(Sprites.GetReady.BattleFrame) { StandsOnOrigin = true }.At(522, 65),
            BattleButton.At(522, 65),
            Tasks.At(263, 240),
        ]);
    }

    public override ScreenType Type => ScreenType.SelectBooster;

    public IReadOnlyList<BoosterItemController> Boosters { get; }

    public TasksPreviewController Tasks { get; } = new();

    public Button BattleButton { get; }

    /// <summary>
    /// Reads the progress anew, as a battle may have been won since the last visit. All of it
    /// happens before base.Show, so the old wave is not seen first.
    /// </summary>
    public override void Show()
    {
        currentWaveLevel.Text = $"{world.Battles.NextWaveIn(world.Battles.Castle, world.Config)}";
        outlook.Sprite = new TownLook(world.Battles.Castle).Outlook;
        // Skins are named by the castle's number, so castle 2 asks for the skin "2". Each enemy
        // figure needs one for every castle that can be reached.
        foreach (var enemy in enemies)
            enemy.Skin = $"{world.Battles.Castle}";
        giant.Active = world.Config.IsBossWave(world.Battles.NextWave(world.Config));
        brute.Active = !giant.Active;
        Tasks.Check(world.Battles, world.Config);
        // Checkout lets go of a chosen booster that has run out or is not open, so StartBattle can
        // trust Selected.
        foreach (var booster in Boosters)
            booster.Checkout();
        base.Show();
    }

    /// <summary>
    /// Collects the choice into new parameters and leaves the stock alone. The cards are not reset,
    /// so the choice lasts until the next Checkout looks at it.
    /// </summary>
    public void StartBattle()
    {
        var parameters = new BattleSceneLoadParameters();
        parameters.PermanentBoosters.AddRange(Boosters.Where(static slot => slot.Selected).Select(static slot => slot.Booster));
        depart(parameters);
    }

    /// <summary>
    /// The pace is 0.6 plus 0.04 for each unit of the remainder of x by 7. At x 508 the remainder
    /// is 4 and the pace 0.76; at 546 it is 0 and the pace 0.6. Moving a figure sideways therefore
    /// changes its speed too.
    /// </summary>
    private static Figure Marching(FigureId enemy, float x, float y, float scale)
    {
        // The pace depends on the position, so that they don't all march in step.
        var figure = new Figure(enemy)
        {
            Position = new Vector2(x, y), Scale = new Vector2(scale), FacesLeft = true, TimeScale = 0.6f + x % 7 * 0.04f,
        };
        figure.Play("run", loop: true);
        return figure;
    }
}

/*
 * Keeps two signs of the mine up to date on each Update: the upgrade counter of the base class and
 * a bar with the gold mined in the current castle. Clicks that reach TryOpenScreen run the action
 * given to the constructor.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers.GoldMine;

/// <summary>The mine's signs in the town: a badge for its upgrades and a bar for its gold. Hidden until the mine opens.</summary>
public sealed class GoldMineBuildingController : BuildingWithCounter, IUpdate
{
    private readonly GoldMines mines;
    private readonly BattleSaveState battles;
    private readonly Action open;
    private readonly Bar bar = new(BarLook.Normal) { Width = 88, Position = new Vector2(-36, -74), IsHitTarget = false };
    private readonly Label amount = new() { Style = Theme.Bright(10) with { OutlineWidth = 1, Drop = 0 }, Floating = true };
    /// <summary>
    /// No mined amount of 0 or more equals -1, so the first update draws the bar.
    /// </summary>
    private (double Mined, double Capacity) shown = (-1, 0);

    public GoldMineBuildingController(WorldManagers world, Action open)
        : base(world.Mines.IsOpen, firstPulse: (int)BuildingUpgradesCounterController.BuildingType.Mine)
    {
        mines = world.Mines;
        battles = world.Battles;
        this.open = open;
        Active = IsUnlocked;
        bar.Add(amount);
        bar.Add(new Picture(Sprites.Icons.Gold) { Floating = true, Width = 21, Anchor = Anchor.Left.Astride });
        Add(bar);
    }

    public void Update() => UpdateProgress();

    public void UpdateProgress()
    {
        var total = 0;
        var available = 0;
        foreach (var upgrade in GoldMines.Upgrades)
        {
            // The total counts upgrades that have a next level, and available those that can be
            // bought now. With one at its last level and the other affordable, both are 1.
            total += mines.Next(battles.Castle, upgrade) != null ? 1 : 0;
            available += mines.CanBuy(battles.Castle, upgrade) ? 1 : 0;
        }

        ShowCount(total, available);
        var fill = mines.Fill(battles.Castle);
        // Compares whole gold, so going from 12.3 to 12.9 redraws nothing and reaching 13 does.
        // This spares setting the texts on every update.
        if ((Math.Floor(fill.Mined), fill.Capacity) == shown)
            return;
        shown = (Math.Floor(fill.Mined), fill.Capacity);
        bar.Part = fill.Part;
        bar.Band = fill.IsFull ? Band.High : Band.Middle;
        amount.Text = fill.IsFull ? Phrase.Words("{0} {1}", Texts.MineFull, fill.CapacityText) : fill.Text;
    }

    public override SpriteId SpriteIn(TownLook look) => look.Mine;

    protected override void TryOpenScreen() => open();
}

/*
 * Fills a horizontal strip with one cell per configured perk, using whatever cell type the given
 * factory makes. SetData pairs cells with perk data by position, so the strip keeps the
 * configuration's order, and it reuses cells between calls.
 */
using Tarrowind.GameCore.Adapters.Perks;

namespace Tarrowind.Clans.Screens.Perks;

/// <summary>A strip of perks in the game's order. A tap on one opens its sheet.</summary>
public sealed class PerkSpawnController : ScrollView
{
    private readonly Func<PerkBaseController> makeCell;
    private readonly PerksScreenController screenController;
    private readonly Row root = new() { Spacing = 4.3f, Padding = new Insets(0, 0, 0, 2) };
    private readonly List<PerkBaseController> cellPool = [];

    public PerkSpawnController(Func<PerkBaseController> makeCell, PerksScreenController screenController)
    {
        this.makeCell = makeCell;
        this.screenController = screenController;
        Horizontal = true;
        Vertical = false;
        Content = root;
    }

    public bool OnlyNoZeroPerks { get; init; }

    public bool IsEmpty => !cellPool.Exists(static cell => cell.Active);

    public void SetData(IReadOnlyList<GamePerk> gamePerks, IReadOnlyList<PerkData> perksData)
    {
        while (cellPool.Count < perksData.Count)
            cellPool.Add(CreateCell());

        foreach (var (cell, perkData) in cellPool.Zip(perksData))
        {
            // A perk that the clan has no record of is shown at level 0, so OnlyNoZeroPerks hides
            // its cell.
            cell.SetData(gamePerks.FirstOrDefault(perk => perk.id == perkData.Id) ?? new GamePerk(perkData.Id, 0), perkData);
            cell.Active = !OnlyNoZeroPerks || cell.GamePerk.level > 0;
        }
    }

    private PerkBaseController CreateCell()
    {
        var cell = root.Add(makeCell());
        // The cell's data is read at the tap, not here, because SetData can give the same cell
        // another perk or level later.
        cell.Clicked += () => screenController.Show(cell.PerkData, cell.GamePerk);
        return cell;
    }
}

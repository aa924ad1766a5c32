/*
 * Shows the clan's perk points and its progress to the next one in a single row. The constructor
 * builds the row once with the icons from the perks configuration, and SetData then changes only
 * the texts and the bar, so it can be called again whenever the numbers change.
 */
namespace Tarrowind.Clans.Screens.Perks;

/// <summary>The points that the clan can spend on perks, and the spheres gathered for the next point.</summary>
public sealed class PerkMarkController : Row
{
    private static readonly TextStyle note = Theme.Note with { Size = 10 };

    private readonly TextLine pointText = new(new TextStyle(18, Weight.Black) { Color = Theme.Ink });
    private readonly TextLine pointName = new(note) { FlexibleWidth = 1 };
    private readonly Bar spheres;

    public PerkMarkController(PerksConfig perksConfig)
    {
        Background = Sprites.Kit.Card;
        Spacing = 4;
        Padding = new Insets(7, 0, 10, 2);
        Children =
        [
            new Picture(perksConfig.pointPack.SmallIcon) { Width = 25 },
            pointText,
            pointName,
            new TextLine(note, Texts.ClansPerksSpheres),
            new Widget { Width = 12 },
            spheres = new Bar(BarLook.Large) { Width = 200, Icon = perksConfig.spherePack.SmallIcon },
        ];
    }

    public void SetData(long pointsCount, long sphereCount, long maxSphereCount)
    {
        pointText.Text = $"{pointsCount}";
        pointName.Text = Texts.ClansPerksPoints.For(pointsCount);
        // The cast makes this a fractional division: 30 of 120 gives 0.25, where whole numbers
        // would give 0. A maximum of 0 shows an empty bar.
        spheres.Part = maxSphereCount > 0 ? (float)sphereCount / maxSphereCount : 0;
        spheres.Text = $"{sphereCount} / {maxSphereCount}";
    }
}

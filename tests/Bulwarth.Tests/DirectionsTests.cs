/*
 * Guards the layering of the source folders. SourceReferences lists which file refers to which,
 * and both tests filter that one list, which is computed on first use. The first test looks up the
 * row of mayUse for the referring file and reports a reference whose target lies in none of the
 * row's paths. The second reports files that read KRGC.Features outside a constructor, unless they
 * lie in a folder that puts things together.
 */
namespace Tarrowind.Bulwarth.Tests;

/// <summary>
/// Checks which folders use which, whatever their namespaces. References are found as the compiler resolves them.
/// </summary>
public class DirectionsTests
{
    /// <summary>Paths that may be used by saves, the game's state and the battle rules.</summary>
    private static readonly string[] basics =
    [
        "Engine/Entities", "Engine/Paths", "Engine/Platform", "Engine/Time", "Engine/Drawing/Rect.cs",
        "Engine/Hosting/Log.cs", "Engine/Hosting/Library.cs",
        "GameCore/Frame", "GameCore/Save", "GameCore/Backend", "GameCore/Services",
    ];

    private static readonly string[] framework = ["Engine", "Content", "GameCore"];

    /// <summary>
    /// Static fields are initialised in the order in which they are written. Since this list
    /// spreads basics, it has to stand below it, and the same holds for ui and mayUse with the
    /// lists they use.
    /// </summary>
    private static readonly string[] world = [.. basics, "Bulwarth/Configuration", "Bulwarth/World"];

    /// <summary>
    /// Neither the town nor the battle's view is listed, so these two can't use each other although
    /// both have this row.
    /// </summary>
    private static readonly string[] ui = [.. framework, .. world, "Bulwarth/Battle/Model", "Bulwarth/Ui"];

    /// <summary>Paths for the clans' rules: pictures and texts only as data, scene objects only to load stickers.</summary>
    private static readonly string[] clans =
    [
        .. basics, "Content", "Engine/Drawing/Sprite.cs", "Engine/Text/Phrase.cs", "Engine/Objects", "Clans/Core",
    ];

    /// <summary>
    /// The paths that each path may use, besides itself. For a file, the longest path that contains it counts.
    /// </summary>
    private static readonly Dictionary<string, string[]> mayUse = new()
    {
        ["Engine"] = [],
        ["LocalServer"] = [],

        ["GameCore"] = framework,
        ["GameCore/Save"] = basics,
        ["GameCore/Save/SaveFeatureConfig.cs"] = [.. basics, "Engine/Text/Phrase.cs"],

        ["Clans/Core"] = clans,
        ["Clans/Modules"] = [.. clans, "GameCore/Ui/Bundles", "GameCore/Ui/Resources/LoadableSprite.cs"],
        ["Clans/ClansFeature.cs"] = [.. framework, "Clans"],
        ["Clans/Screens"] = [.. framework, "Clans"],
        ["Clans/Chat"] = [.. framework, "Clans"],

        ["Bulwarth/Configuration"] = basics,
        ["Bulwarth/World"] = world,
        ["Bulwarth/Battle/Model"] = world,
        ["Bulwarth/Ui"] = ui,
        ["Bulwarth/City"] = ui,
        ["Bulwarth/City/Hud/ClansButtonController.cs"] = [.. ui, "Bulwarth/City", "Clans"],
        ["Bulwarth/Battle/View"] = ui,
        ["Bulwarth/Start"] = [.. framework, "Clans", "LocalServer", "Bulwarth"],
        ["Bulwarth/Program.cs"] = ["Engine", "GameCore/Ui/Scaling", "Bulwarth/Start"],
    };

    /// <summary>
    /// Lazy keeps the search for references to one run for both tests.
    /// </summary>
    private static readonly Lazy<Reference[]> references =
        new(static () => SourceReferences.Of("Engine", "GameCore", "Clans", "LocalServer", "Bulwarth"));

    [Fact]
    public void Every_folder_uses_only_those_below_it()
    {
        // A file may refer to the same type many times, and Distinct reduces that to one message.
        var wrong = references.Value.Where(static reference => !IsAllowed(reference))
            .Select(static reference => $"{reference.From} uses {reference.Type} of {reference.To}").Distinct().ToList();

        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Fact]
    public void Features_are_looked_up_only_where_things_are_put_together()
    {
        string[] installers =
            ["GameCore/Frame/KRGC.cs", "GameCore/Frame/AppController.cs", "GameCore/Frame/Features", "Bulwarth/Start"];

        // Reading the features in a constructor is let through everywhere. Elsewhere it counts as
        // a violation outside the installers.
        var wrong = references.Value
            .Where(static reference => reference is { Type: "KRGC", Name: "Features", IsInConstructor: false })
            .Where(reference => !installers.Any(folder => LiesIn(reference.From, folder)))
            .Select(static reference => reference.From).Distinct().ToList();

        Assert.True(wrong.Count == 0, $"Hand these what they need:\n{string.Join('\n', wrong)}");
    }

    /// <summary>
    /// Rows don't inherit from shorter ones: SaveFeatureConfig.cs lies in three rows, and only its
    /// own, the longest, counts. Append adds nothing but the row's own path, which is why the row
    /// of ClansButtonController.cs has to name Bulwarth/City. A file without a row gets null from
    /// MaxBy, so none of its references is allowed.
    /// </summary>
    private static bool IsAllowed(Reference reference) =>
        mayUse.Keys.Where(folder => LiesIn(reference.From, folder)).MaxBy(static folder => folder.Length) is { } row
        && mayUse[row].Append(row).Any(folder => LiesIn(reference.To, folder));

    /// <summary>
    /// The added slash keeps "Bulwarth/City" from matching a folder such as "Bulwarth/CityMap".
    /// Paths must therefore use forward slashes and have none at the end.
    /// </summary>
    private static bool LiesIn(string file, string folder) => file == folder || file.StartsWith(folder + '/');
}

/*
 * Loads the puppets of a folder on first need and serves figures with puppets, clips and skins.
 * Load reads each drawing with PuppetReader, lets FigureReader add what the JSON says, and merges
 * in the clips of other views. A lookup that fails reports a problem and stores a substitute under
 * the requested name, so that later lookups find it without another report.
 */
namespace Tarrowind.Engine.Figures;

/// <summary>All puppets by name, with their clips.</summary>
public sealed class Puppets
{
    /// <summary>
    /// Goes through PuppetReader like any drawing, but outside the try block: a mistake in it would
    /// make loading itself fail.
    /// </summary>
    private const string StandIn = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="-16 -40 32 42">
          <g id="shadow" data-pivot="0,0"><ellipse rx="11" ry="2.4" fill="#2B1B2E" opacity="0.22"/></g>
          <g id="body" data-pivot="0,0">
            <path d="M-9-1Q-12-18-6-22A9 9 0 1 1 6-22Q12-18 9-1Z" fill="#FF00C8" stroke="#2B1B2E" stroke-width="1.6"/>
            <path d="M-3-33L3-27M3-33L-3-27M-4-13H4" stroke="#FFF" stroke-width="2" stroke-linecap="round"/>
          </g>
        </svg>
        """;

    private readonly Problems problems;
    private readonly Lazy<Dictionary<string, Puppet>> all;
    private readonly List<Puppet> read = [];

    public Puppets(string folder, Problems problems)
    {
        this.problems = problems;
        all = new Lazy<Dictionary<string, Puppet>>(() => Load(folder));
    }

    /// <summary>The sources of the sprites of all parts. The files are read on first enumeration.</summary>
    internal IEnumerable<SvgSource> Drawings => Everybody().SelectMany(puppet => puppet.Drawings);

    public IEnumerable<string> ClipsOf(FigureId id) => Find(id).Clips.Keys;

    public IEnumerable<string> SkinsOf(FigureId id) => Find(id).Skins.Keys;

    /// <summary>A missing puppet is reported and shown as a conspicuous placeholder.</summary>
    internal Puppet Find(FigureId id)
    {
        if (all.Value.TryGetValue(id.Name, out var puppet))
            return puppet;
        problems.Add($"figures/{id.Name}.svg", "is missing");
        // All missing names share this one puppet, so a clip or skin added to it for one of them
        // is there for the others too.
        return all.Value[id.Name] = all.Value[""];
    }

    /// <summary>A missing clip is reported, and the figure stands still instead.</summary>
    internal Clip Find(Puppet puppet, string clip)
    {
        if (puppet.Clips.TryGetValue(clip, out var found))
            return found;
        if (puppet.Name != "")
            problems.Add($"figures/{puppet.Name}.json", $"has no clip {clip}");
        return puppet.Clips[clip] = new Sway(puppet, 1, [puppet.Stance]);
    }

    /// <summary>Reports a bone's part that is missing from all of the puppet's views.</summary>
    internal void Expect(string part, Puppet puppet)
    {
        // A part may exist in just one view, so the puppets that the clips show are searched as
        // well.
        if (puppet.IndexOf(part) < 0 && puppet.Clips.Values.All(clip => clip.Puppet.IndexOf(part) < 0))
            problems.Add($"figures/{puppet.Name}.svg", $"has no part {part}");
    }

    /// <summary>The sprites of a skin. A missing skin is reported, and the first one is used instead.</summary>
    internal Sprite?[] Dress(Puppet puppet, string skin, Art art)
    {
        if (!puppet.Skins.ContainsKey(skin))
        {
            problems.Add($"figures/{puppet.Name}.json", $"has no skin {skin}");
            // Sharing the array means that no part counts as changed, so the skin uses the first
            // one's sprites. It must be stored before Dress looks it up.
            puppet.Skins[skin] = puppet.Skins[Puppet.FirstSkin];
        }

        return puppet.Dress(skin, art);
    }

    private IEnumerable<Puppet> Everybody()
    {
        // Load fills the list, so it must have run before the loop.
        _ = all.Value;
        foreach (var puppet in read)
            yield return puppet;
    }

    private Dictionary<string, Puppet> Load(string folder)
    {
        var standIn = PuppetReader.Read("", StandIn);
        read.Add(standIn);
        var loaded = new Dictionary<string, Puppet> { [""] = standIn };
        if (!Directory.Exists(folder))
            return loaded;

        var figures = new FigureReader(folder, problems);
        // Sorted because the order of GetFiles isn't guaranteed; this keeps loading and reports in
        // a fixed order.
        foreach (var file in Directory.GetFiles(folder, "*.svg").Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            loaded[name] = Read(name);
        }

        // Has to wait for the last puppet, as a part unknown to one may belong to another that
        // uses the same file.
        figures.ReportUnknownParts();
        return loaded;

        Puppet Read(string name)
        {
            try
            {
                var puppet = PuppetReader.Read(name, File.ReadAllText(Path.Combine(folder, name + ".svg")));
                read.Add(puppet);
                // The puppet's own clips win over a view's, and earlier views over later ones. A
                // borrowed clip still refers to the view's puppet, which is how a figure turns
                // when it plays one.
                foreach (var view in figures.Read(puppet))
                    foreach (var (clip, movement) in Read(view).Clips)
                        puppet.Clips.TryAdd(clip, movement);
                return puppet;
            }
            catch (Exception error) when (error is FormatException or IOException)
            {
                problems.Add($"figures/{name}.svg", error.Message);
                return standIn;
            }
        }
    }
}

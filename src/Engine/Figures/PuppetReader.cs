/*
 * Turns the text of an SVG drawing into a Puppet, or into just the drawings of its parts. Read and
 * ReadDrawings both split the text with Groups. Read then puts a root without a drawing ahead of
 * the groups, lets ReadPart turn the names in their data attributes into indices, and has Order
 * sort the parts by what they depend on. Groups, ReadPart and Order throw FormatException for a
 * drawing they can't use, and Puppets catches it to report the file.
 */
using System.Xml;
using System.Xml.Linq;

namespace Tarrowind.Engine.Figures;

/// <summary>Takes a puppet's SVG file apart: each group directly below its root is a part.</summary>
internal static class PuppetReader
{
    /// <summary>Drawn twice as fine as usual, as figures are also shown enlarged, and their parts turn.</summary>
    private const int Detail = 2;

    private static readonly XNamespace svg = "http://www.w3.org/2000/svg";

    /// <exception cref="FormatException">The text is no puppet; the message says why.</exception>
    public static Puppet Read(string name, string text)
    {
        var groups = Groups(text);
        var box = Numbers(groups[0].Parent!, "viewBox", 4) ?? throw new FormatException("the root element has no viewBox");
        // ReadPart looks up indices in this list, so it must line up with the array of parts: root
        // is 0 and the first group is 1. A group with the id "root" therefore counts as a
        // duplicate.
        var names = groups.Select(group => (string)group.Attribute("id")!).Prepend("root").ToList();
        if (names.GroupBy(part => part).FirstOrDefault(same => same.Count() > 1) is { } twice)
            throw new FormatException($"has two parts named {twice.Key}");

        Part[] parts = [new Part("root", Vector2.Zero, -1), .. groups.Select(group => ReadPart(group, names))];
        // SVG's y points down, so the lower edge is the negated end of the box: "-16 -40 32 42"
        // gives 40 - 42 = -2, and the room spans y from -2 to 40.
        return new Puppet(name, new Rect(box[0], -box[1] - box[3], box[2], box[3]), parts, Order(parts));
    }

    /// <summary>Reads only the drawings of the parts, by their names.</summary>
    public static Dictionary<string, string?> ReadDrawings(string text) =>
        Groups(text).ToDictionary(group => (string)group.Attribute("id")!, Drawing);

    private static List<XElement> Groups(string text)
    {
        try
        {
            // Only direct children count, so a group nested in another stays part of that one's
            // picture.
            var groups = XDocument.Parse(text, LoadOptions.PreserveWhitespace).Root!.Elements(svg + "g").ToList();
            if (groups.Count == 0)
                throw new FormatException("has no parts: groups directly below the root");
            if (groups.Exists(static group => group.Attribute("id") == null))
                throw new FormatException("has a group without an id");
            return groups;
        }
        catch (XmlException error)
        {
            throw new FormatException(error.Message);
        }
    }

    private static Part ReadPart(XElement group, List<string> names)
    {
        var name = (string)group.Attribute("id")!;
        var pivot = Point(group, "data-pivot") ?? throw new FormatException($"{name} has no data-pivot");
        return new Part(name, pivot, Other("data-parent") ?? Puppet.Root)
        {
            Reaches = Other("data-reaches") ?? -1,
            Tip = Point(group, "data-tip"),
            Shown = (string?)group.Attribute("visibility") != "hidden",
            Drawing = Drawing(group),
        };

        int? Other(string attribute)
        {
            // An absent attribute leaves the default to the caller: the root as parent, or nothing
            // to reach.
            if ((string?)group.Attribute(attribute) is not { } other)
                return null;
            var index = names.IndexOf(other);
            return index >= 0 ? index : throw new FormatException($"{attribute} of {name} is {other}, which does not exist");
        }
    }

    private static Vector2? Point(XElement element, string attribute) =>
        Numbers(element, attribute, 2) is { } point ? new Vector2(point[0], -point[1]) : null;

    private static float[]? Numbers(XElement element, string attribute, int count) => SvgNumbers.Parse(
        (string?)element.Attribute(attribute), count, $"{attribute} of {element.Attribute("id")?.Value ?? "the root"}");

    /// <summary>
    /// Goes depth first, adding a part only after its parent and the part it reaches. If part 1
    /// reaches part 2 and both hang on the root, the order is 0, 2, 1.
    /// </summary>
    private static int[] Order(Part[] parts)
    {
        var order = new List<int>();
        for (var i = 0; i < parts.Length; i++)
            Add(i, parts.Length);
        return [.. order];

        void Add(int part, int depth)
        {
            if (part < 0 || order.Contains(part))
                return;
            // A chain without repeats has at most as many links as there are parts, so its last
            // one still has depth 1. Whoever gets to 0 is in a circle.
            if (depth == 0)
                throw new FormatException($"{parts[part].Name} hangs on itself");
            Add(parts[part].Parent, depth - 1);
            Add(parts[part].Reaches, depth - 1);
            order.Add(part);
        }
    }

    /// <summary>The part as an SVG of its own, on a larger canvas, as weapons reach beyond the figure's.</summary>
    private static string? Drawing(XElement group)
    {
        if (!group.HasElements)
            return null;
        // Works on a copy, so that the group keeps its attribute. A hidden part needs a visible
        // picture too, for clips that show it.
        var shown = new XElement(group);
        shown.Attribute("visibility")?.Remove();
        var drawing = new XElement(svg + "svg", new XAttribute("viewBox", "-150 -150 300 300"),
            new XAttribute("data-detail", Detail), shown);
        return drawing.ToString(SaveOptions.DisableFormatting);
    }
}

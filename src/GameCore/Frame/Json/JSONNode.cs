using System.Collections;
using System.Globalization;

namespace Tarrowind.GameCore.Frame.Json;

public enum JSONKind
{
    /// <summary>A placeholder for a missing member or element. It is safe to read on from it.</summary>
    None,
    Null,
    Object,
    Array,
    String,
    Number,
    Boolean,
}

/// <summary>
/// A JSON value that is safe to read even if it is missing: you then get an empty text, 0, false or no elements. Members keep
/// their order.
/// </summary>
public sealed partial class JSONNode : IEnumerable<JSONNode>
{
    private static readonly JSONNode missing = new(JSONKind.None, null);

    // Numbers are kept as text, so that neither 64-bit integers nor fractions lose a digit.
    private readonly string? text;
    private readonly List<string>? names;
    private readonly List<JSONNode>? items;

    private JSONNode(JSONKind kind, string? text)
    {
        Kind = kind;
        this.text = text;
        if (kind is JSONKind.Object or JSONKind.Array)
            items = [];
        if (kind == JSONKind.Object)
            names = [];
    }

    public JSONKind Kind { get; }

    public bool IsObject => Kind == JSONKind.Object;

    public bool IsArray => Kind == JSONKind.Array;

    /// <summary>The number of members or elements; 0 for other kinds.</summary>
    public int Count => items?.Count ?? 0;

    /// <summary>The member names, in order.</summary>
    public IReadOnlyList<string> Names => names ?? [];

    /// <summary>
    /// The value as text: "True" or "False" for a boolean, "null" for a JSON null, empty for objects, arrays and placeholders.
    /// Null only for a string node created from null.
    /// </summary>
    public string? Text => Kind switch
    {
        JSONKind.None or JSONKind.Object or JSONKind.Array => "",
        JSONKind.Null => "null",
        _ => text,
    };

    /// <summary>The member, or a placeholder if missing. Setting it replaces the value, or adds it at the end.</summary>
    public JSONNode this[string name]
    {
        get => Find(name) is >= 0 and var index ? items![index] : missing;
        set
        {
            if (names == null)
                throw new InvalidOperationException($"A JSON {Kind} has no member \"{name}\" to write.");
            var index = Find(name);
            if (index >= 0)
                items![index] = value ?? Null();
            else
            {
                names.Add(name);
                items!.Add(value ?? Null());
            }
        }
    }

    /// <summary>The element or member at this index. Setting one at or past the end of an array appends it.</summary>
    public JSONNode this[int index]
    {
        get => items != null && (uint)index < (uint)items.Count ? items[index] : missing;
        set
        {
            if (items == null || names != null && index >= items.Count)
                throw new InvalidOperationException($"A JSON {Kind} has no element {index} to write.");
            if (index >= items.Count)
                items.Add(value ?? Null());
            else
                items[index] = value ?? Null();
        }
    }

    public static JSONNode Object() => new(JSONKind.Object, null);

    /// <summary>An object with these members, in this order.</summary>
    public static JSONNode Of(params IEnumerable<(string Name, JSONNode Value)> members)
    {
        var node = Object();
        foreach (var (name, value) in members)
            node[name] = value;
        return node;
    }

    public static JSONNode Array(params IEnumerable<JSONNode> elements)
    {
        var array = new JSONNode(JSONKind.Array, null);
        foreach (var element in elements)
            array.Add(element);
        return array;
    }

    public static JSONNode Null() => new(JSONKind.Null, null);

    /// <summary>Null becomes a string node, not a JSON null.</summary>
    public static implicit operator JSONNode(string? value) => new(JSONKind.String, value);

    public static implicit operator JSONNode(bool value) => new(JSONKind.Boolean, value ? "True" : "False");

    public static implicit operator JSONNode(int value) => (long)value;

    public static implicit operator JSONNode(long value) => new(JSONKind.Number, value.ToString(CultureInfo.InvariantCulture));

    public static implicit operator JSONNode(float value) => new(JSONKind.Number, value.ToString(CultureInfo.InvariantCulture));

    public static implicit operator JSONNode(double value) => new(JSONKind.Number, value.ToString(CultureInfo.InvariantCulture));

    /// <summary>Kept for other games: <c>node == null</c> is the same as <see cref="JSONNodeExtension.IsAbsent"/>.</summary>
    public static bool operator ==(JSONNode? left, JSONNode? right) =>
        ReferenceEquals(left, right) || left.IsAbsent() && right.IsAbsent();

    public static bool operator !=(JSONNode? left, JSONNode? right) => !(left == right);

    /// <summary>Appends to an array.</summary>
    public void Add(JSONNode element) => this[IsArray ? Count : -1] = element;

    public bool Has(string name) => Find(name) >= 0;

    /// <returns>What was removed, or null.</returns>
    public JSONNode? Remove(string name) => Remove(Find(name));

    public JSONNode? Remove(int index)
    {
        if (items == null || (uint)index >= (uint)items.Count)
            return null;
        var removed = items[index];
        items.RemoveAt(index);
        names?.RemoveAt(index);
        return removed;
    }

    /// <summary>Adds the members of another object that this one lacks.</summary>
    public void AddMissing(JSONNode other)
    {
        foreach (var name in other.Names.Where(name => !Has(name)))
            this[name] = other[name];
    }

    public JSONNode Clone()
    {
        var copy = new JSONNode(Kind, text);
        for (var i = 0; i < Count; i++)
        {
            copy.names?.Add(names![i]);
            copy.items!.Add(items![i].Clone());
        }

        return copy;
    }

    public int AsInt() => unchecked((int)AsLong());

    /// <summary>Reads numbers and numeric strings, and cuts off fractions. Anything else is 0.</summary>
    public long AsLong() =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var whole) ? whole : (long)AsDouble();

    public float AsFloat() => (float)AsDouble();

    public double AsDouble() => Kind is JSONKind.Number or JSONKind.String
        && double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : 0;

    public bool AsBool() => string.Equals(text, "true", StringComparison.OrdinalIgnoreCase);

    /// <summary>The elements or members; empty for other kinds.</summary>
    public IEnumerator<JSONNode> GetEnumerator() => (items ?? []).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override bool Equals(object? other) => other is JSONNode node && this == node;

    public override int GetHashCode() => this.IsAbsent() ? 0 : base.GetHashCode();

    private int Find(string name) => names?.IndexOf(name) ?? -1;
}

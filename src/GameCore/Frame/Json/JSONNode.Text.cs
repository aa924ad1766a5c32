using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Tarrowind.GameCore.Frame.Json;

/// <summary>Parsing and writing. The parser also allows a comma after the last item.</summary>
public sealed partial class JSONNode
{
    /// <summary>Deeper documents are refused, as they could overflow the stack.</summary>
    private static readonly JsonReaderOptions reading = new() { MaxDepth = 256, AllowTrailingCommas = true };

    private static readonly char[] blanks = [' ', '\t', '\r', '\n', '\uFEFF'];

    /// <summary>
    /// Parses the first object, array or string, and ignores what follows it. Any other text is read as one number, boolean, null
    /// or string.
    /// </summary>
    /// <exception cref="FormatException">An object, array or string is incomplete or malformed.</exception>
    public static JSONNode Parse(string json)
    {
        json = json.Trim(blanks);
        if (json is not ['{' or '[' or '"', ..])
            return Word(json);
        try
        {
            var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(json), reading);
            reader.Read();
            return Read(ref reader);
        }
        catch (JsonException error)
        {
            throw new FormatException(error.Message, error);
        }
    }

    /// <summary>Like <see cref="Parse"/>, but returns false and a placeholder instead of throwing.</summary>
    public static bool TryParse(string json, out JSONNode node)
    {
        try
        {
            node = Parse(json);
            return true;
        }
        catch (FormatException)
        {
            node = missing;
            return false;
        }
    }

    /// <summary>The JSON text, without whitespace.</summary>
    public override string ToString()
    {
        var json = new StringBuilder();
        Write(json);
        return json.ToString();
    }

    private static JSONNode Read(ref Utf8JsonReader reader)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                var node = Object();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    var name = TextOf(reader.ValueSpan);
                    reader.Read();
                    node[name] = Read(ref reader);
                }

                return node;
            case JsonTokenType.StartArray:
                var array = Array();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    array.Add(Read(ref reader));
                return array;
            case JsonTokenType.String:
                return TextOf(reader.ValueSpan);
            default:
                return Word(Encoding.UTF8.GetString(reader.ValueSpan));
        }
    }

    /// <summary>
    /// Unescapes a string. The reader's own conversion throws on half an emoji, as at the end of a text that was cut off.
    /// <see cref="Regex.Unescape"/> handles all of JSON's escapes.
    /// </summary>
    private static string TextOf(ReadOnlySpan<byte> json) => Regex.Unescape(Encoding.UTF8.GetString(json));

    /// <summary>A number, boolean or null if the word is one, otherwise a string.</summary>
    private static JSONNode Word(string word) => word switch
    {
        "true" => true,
        "false" => false,
        "null" => Null(),
        _ => JsonNumber().IsMatch(word) ? new JSONNode(JSONKind.Number, word) : word,
    };

    /// <summary>Numbers are written back as they were read, so <c>012</c> and <c>2.e3</c> must count as strings.</summary>
    [GeneratedRegex(@"^-?(0|[1-9][0-9]*)(\.[0-9]+)?([eE][-+]?[0-9]+)?$")]
    private static partial Regex JsonNumber();

    private void Write(StringBuilder json)
    {
        switch (Kind)
        {
            case JSONKind.Object:
                json.Append('{');
                for (var i = 0; i < Count; i++)
                {
                    if (i > 0)
                        json.Append(',');
                    WriteText(json, names![i]);
                    json.Append(':');
                    items![i].Write(json);
                }

                json.Append('}');
                break;
            case JSONKind.Array:
                json.Append('[');
                for (var i = 0; i < Count; i++)
                {
                    if (i > 0)
                        json.Append(',');
                    items![i].Write(json);
                }

                json.Append(']');
                break;
            case JSONKind.String:
                WriteText(json, text ?? "");
                break;
            case JSONKind.Boolean:
                json.Append(AsBool() ? "true" : "false");
                break;
            // JSON has no "NaN" or infinity: they become null.
            case JSONKind.Number when char.IsAsciiDigit(text![^1]):
                json.Append(text);
                break;
            default:
                json.Append("null");
                break;
        }
    }

    private static void WriteText(StringBuilder json, string text)
    {
        json.Append('"');
        foreach (var letter in text)
        {
            switch (letter)
            {
                case '"' or '\\':
                    json.Append('\\').Append(letter);
                    break;
                case '\n':
                    json.Append("\\n");
                    break;
                case '\r':
                    json.Append("\\r");
                    break;
                case '\t':
                    json.Append("\\t");
                    break;
                case < ' ':
                    json.Append("\\u").Append(((int)letter).ToString("x4", CultureInfo.InvariantCulture));
                    break;
                default:
                    json.Append(letter);
                    break;
            }
        }

        json.Append('"');
    }
}

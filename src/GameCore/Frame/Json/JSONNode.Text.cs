using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Tarrowind.GameCore.Frame.Json;

/// <summary>Parsing and writing. The parser is lenient: it accepts bare words and extra commas.</summary>
public sealed partial class JSONNode
{
    /// <summary>Deeper documents are refused, as they could overflow the stack.</summary>
    private const int DeepestNesting = 256;

    /// <summary>
    /// The first value of the text. Whatever follows it is ignored; a text that begins with no value at all is taken as a string.
    /// </summary>
    /// <exception cref="FormatException">An object, array or string is broken off or malformed.</exception>
    public static JSONNode Parse(string json)
    {
        var reader = new Reader(json);
        return reader.ReadRoot();
    }

    /// <summary>False, with a placeholder, where <see cref="Parse"/> would throw.</summary>
    public static bool TryParse(string json, out JSONNode node)
    {
        try
        {
            node = Parse(json);
            return true;
        }
        catch (FormatException)
        {
            node = Missing;
            return false;
        }
    }

    /// <summary>The shortest JSON text.</summary>
    public override string ToString()
    {
        var json = new StringBuilder();
        Write(json);
        return json.ToString();
    }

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
            // "NaN" and infinities have no place in JSON.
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

    private ref struct Reader(string json)
    {
        private readonly string json = json;
        private int at;
        private int depth;

        public JSONNode ReadRoot()
        {
            SkipBlanks();
            if (at < json.Length && json[at] is '{' or '[' or '"')
                return ReadValue();
            return ReadWord() is { Kind: not JSONKind.String } word ? word : json;
        }

        private JSONNode ReadValue()
        {
            SkipBlanks();
            return Peek() switch
            {
                '{' => ReadObject(),
                '[' => ReadArray(),
                '"' => ReadText(),
                _ => ReadWord(),
            };
        }

        private JSONNode ReadObject()
        {
            var node = Object();
            Enter();
            while (!Ends('}'))
            {
                var name = ReadText();
                SkipBlanks();
                Expect(':');
                node[name] = ReadValue();
            }

            depth--;
            return node;
        }

        private JSONNode ReadArray()
        {
            var node = Array();
            Enter();
            while (!Ends(']'))
                node.Add(ReadValue());
            depth--;
            return node;
        }

        private void Enter()
        {
            at++;
            if (++depth > DeepestNesting)
                throw Fault("nested too deeply");
        }

        /// <summary>Skips commas, so that one too many does no harm.</summary>
        private bool Ends(char closing)
        {
            SkipBlanks();
            while (Peek() == ',')
            {
                at++;
                SkipBlanks();
            }

            if (Peek() != closing)
                return false;
            at++;
            return true;
        }

        private string ReadText()
        {
            Expect('"');
            var start = at;
            while (Peek() is not ('"' or '\\'))
                at++;
            if (json[at] == '"')
                return json[start..at++];

            var text = new StringBuilder(json, start, at - start, Math.Max(16, at - start + 16));
            while (true)
            {
                var letter = Peek();
                at++;
                if (letter == '"')
                    return text.ToString();
                text.Append(letter == '\\' ? ReadEscape() : letter);
            }
        }

        private char ReadEscape()
        {
            var letter = Peek();
            at++;
            if (letter != 'u')
                return letter switch { 'n' => '\n', 'r' => '\r', 't' => '\t', 'b' => '\b', 'f' => '\f', _ => letter };
            if (at + 4 > json.Length
                || !ushort.TryParse(json.AsSpan(at, 4), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var code))
                throw Fault("a broken \\u");
            at += 4;
            return (char)code;
        }

        /// <summary>A number, true, false, null, or a bare word that is taken as text.</summary>
        private JSONNode ReadWord()
        {
            var start = at;
            while (at < json.Length && json[at] is not (',' or '}' or ']' or ':' or '"' or '\0') && !char.IsWhiteSpace(json[at]))
                at++;
            var word = json[start..at];
            if (word.Length == 0 && depth > 0)
                throw Fault("no value");
            return word switch
            {
                "true" => true,
                "false" => false,
                "null" => Null(),
                _ => IsNumber(word) ? new JSONNode(JSONKind.Number, word) : word,
            };
        }

        private static bool IsNumber(string word) => JsonNumber().IsMatch(word);

        private void SkipBlanks()
        {
            while (at < json.Length && (char.IsWhiteSpace(json[at]) || json[at] == '\uFEFF'))
                at++;
        }

        private void Expect(char letter)
        {
            if (Peek() != letter)
                throw Fault($"'{letter}' expected");
            at++;
        }

        private readonly char Peek() => at < json.Length ? json[at] : throw Fault("broken off");

        private readonly FormatException Fault(string reason) => new($"Not JSON at character {at}: {reason}.");
    }

    /// <summary>Numbers are written back as they were read, so <c>012</c> and <c>2.e3</c> must count as texts.</summary>
    [GeneratedRegex(@"^-?(0|[1-9][0-9]*)(\.[0-9]+)?([eE][-+]?[0-9]+)?$")]
    private static partial Regex JsonNumber();
}

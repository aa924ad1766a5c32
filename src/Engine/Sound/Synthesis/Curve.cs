using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>
/// A value that may change while a note sounds. <c>12 > 0 in 0.1</c> goes from 12 to 0 in a tenth of a second and stays there;
/// more steps may follow.
/// </summary>
[JsonConverter(typeof(CurveJson))]
internal sealed class Curve
{
    private readonly List<(float Time, float Value)> points = [];

    private Curve()
    {
    }

    public static Curve Parse(string text)
    {
        var curve = new Curve();
        foreach (var step in text.Split('>'))
        {
            var parts = step.Split(" in ");
            var seconds = parts.Length > 1 ? Number(parts[1]) : 0;
            var before = curve.points.Count > 0 ? curve.points[^1].Time : 0;
            if (parts.Length > 2 || parts.Length > 1 != curve.points.Count > 0 || seconds < 0)
                throw new FormatException($"\"{text}\" is no curve like \"12 > 0 in 0.1\"");
            curve.points.Add((before + seconds, Number(parts[0])));
        }

        return curve;

        float Number(string number) => float.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out var value)
            ? value : throw new FormatException($"\"{number.Trim()}\" in \"{text}\" is no number");
    }

    public float At(float seconds)
    {
        for (var i = 1; i < points.Count; i++)
        {
            var from = points[i - 1];
            var to = points[i];
            if (seconds < to.Time)
                return float.Lerp(from.Value, to.Value, (seconds - from.Time) / (to.Time - from.Time));
        }

        return points[^1].Value;
    }
}

/// <summary>Reads a curve from its text, or from a plain number if it never changes.</summary>
internal sealed class CurveJson : JsonConverter<Curve>
{
    public override Curve Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        try
        {
            return Curve.Parse(reader.TokenType == JsonTokenType.Number
                ? reader.GetSingle().ToString(CultureInfo.InvariantCulture) : reader.GetString()!);
        }
        catch (FormatException error)
        {
            throw new JsonException(error.Message);
        }
    }

    public override void Write(Utf8JsonWriter writer, Curve value, JsonSerializerOptions options) =>
        throw new NotSupportedException();
}

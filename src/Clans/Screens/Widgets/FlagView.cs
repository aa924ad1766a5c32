/*
 * Holds one picture and swaps its sprite whenever Country is assigned; the container picks the
 * fallback flag, so null needs no special case here.
 */
namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A country's flag, or the "unknown" one if it has none.</summary>
public sealed class FlagView : Widget
{
    private readonly CountriesContainer countries;
    private readonly Picture image;

    public FlagView(CountriesContainer countries, float width)
    {
        this.countries = countries;
        image = Add(new Picture(countries.FlagOrDefault(null).Picture) { Width = width });
    }

    public string? Country
    {
        get;
        set
        {
            field = value;
            image.Sprite = countries.FlagOrDefault(value).Picture;
        }
    }

    /// <summary>
    /// Forwards to the picture, so the widget's own Alpha stays independent of it.
    /// </summary>
    public float Opacity
    {
        get => image.Alpha;
        set => image.Alpha = value;
    }
}

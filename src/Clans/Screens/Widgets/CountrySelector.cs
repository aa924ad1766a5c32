namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>
/// Selects a country on a strip of flags, with its name below. Responds to drags, the wheel, taps on a flag and the arrow keys.
/// </summary>
public abstract class BaseCountrySelector : Widget
{
    private const float Pitch = 42, StripHeight = 36;

    private readonly CountryFlag[] flags;
    private readonly Pager paginator = new() { RunsOn = true };
    private readonly TextLine countryText = new(Theme.Name with { Size = 11 }) { Align = Align.Center };

    /// <param name="context">Provides the flags and their names.</param>
    /// <param name="needAnyCountry">Whether the strip starts with "any country".</param>
    /// <param name="importantCountries">Come before the rest, which are sorted by name.</param>
    protected BaseCountrySelector(ClansContext context, bool needAnyCountry, IEnumerable<string?> importantCountries)
    {
        flags = context.Configuration.Countries.GetCountriesSorted(needAnyCountry, importantCountries, context.Core.Services.Say);
        Size = new Vector2(190, 55);
        countryText.Anchor = Anchor.FillBottom;
        countryText.Height = 18;
        Children =
        [
            new Row { Background = Sprites.Kit.Well, Anchor = Anchor.FillTop, Height = StripHeight },
            new Widget
            {
                Anchor = Anchor.FillTop, SizeDelta = new Vector2(-4, StripHeight), Clips = true,
                Children =
                [
                    new Pill(Color.Hex(0xF0A91E), radius: 8) { Size = new Vector2(46, 35) },
                    new Pill(Color.Hex(0xFFE9A6), radius: 6.2f) { Size = new Vector2(42.4f, 31.4f) },

                    // One flag wide, so that each page is one flag. The others stick out at its sides.
                    new ScrollView
                    {
                        Size = new Vector2(Pitch, StripHeight), Horizontal = true, Vertical = false, Clips = false,
                        HitShape = static _ => true, Components = [paginator], Content = new Flags(this),
                    },
                ],
            },
            countryText,
        ];

        paginator.Changed += OnCountrySelected;
        OnCountrySelected(0);
    }

    public event Action<string>? OnCountryChange;

    /// <summary>The country's code.</summary>
    public string Selected { get; private set; } = "";

    /// <summary>Jumps to the country's flag, or to the first one if it has none.</summary>
    public void Select(string? code)
    {
        var index = Math.Max(0, CountriesContainer.GetCountryIndex(flags, code));
        paginator.GoTo(index, smoothly: false);
        OnCountrySelected(index);
    }

    private void OnCountrySelected(int index)
    {
        if (Selected == flags[index].Name)
            return;

        Selected = flags[index].Name;
        countryText.Text = Phrase.Of(Selected);
        OnCountryChange?.Invoke(Selected);
    }

    /// <summary>Draws only the visible flags, and the one in the middle larger.</summary>
    private sealed class Flags : Control
    {
        private const float SmallWidth = 27, LargeWidth = 33, PrecedingItemOpacity = 0.5f;

        private readonly BaseCountrySelector owner;
        private int pressed;

        public Flags(BaseCountrySelector owner)
        {
            this.owner = owner;
            Width = owner.flags.Length * Pitch;
        }

        protected override void Draw(Painter painter)
        {
            var middle = -Position.X / Pitch;
            var reach = owner.Width / Pitch / 2 + 1;
            for (var i = Math.Max(0, (int)(middle - reach)); i < Math.Min(owner.flags.Length, middle + reach); i++)
            {
                if (Stage.Library.Art.Find(owner.flags[i].Picture) is not { } flag)
                    continue;

                var width = float.Lerp(LargeWidth, SmallWidth, MathF.Min(1, MathF.Abs(i - middle)));
                var height = width * flag.Size.Y / flag.Size.X;
                var opacity = float.Lerp(1, PrecedingItemOpacity, Math.Clamp(middle - i, 0, 1));
                var area = new Rect((i + 0.5f) * Pitch - width / 2, (StripHeight - height) / 2, width, height);
                painter.Sprite(flag, area, Color.White.WithAlpha(opacity));
            }
        }

        protected override void OnPressed(PointerEvent pointer) => pressed = (int)(FromScreen(pointer.Position).X / Pitch);

        protected override void OnClicked() => GoTo(pressed);

        protected override bool OnKey(KeyPress press)
        {
            if (press.Key is not (Key.Left or Key.Right))
                return false;

            GoTo(owner.paginator.Page + (press.Key == Key.Left ? -1 : 1));
            return true;
        }

        private void GoTo(int index)
        {
            Stage.Sound.Play(Sounds.Tap);
            owner.paginator.GoTo(index);
        }
    }
}

/// <summary>Chooses the country of a player or a clan.</summary>
public sealed class CountrySelector(ClansContext context) : BaseCountrySelector(context, needAnyCountry: false, []);

/// <summary>
/// Chooses where to search: anywhere, or in one country. The countries of the player and their clan come first.
/// </summary>
public sealed class SearchCountrySelector(ClansContext context)
    : BaseCountrySelector(context, needAnyCountry: true, [context.State.Game.Country, context.State.Clan?.Country]);

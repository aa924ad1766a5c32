/*
 * Holds the parts that describe a clan and fills them with its data. The protected constructor
 * creates the parts without placing them, the public one arranges them as a card of its own, and a
 * subclass can arrange them differently. Both layouts are filled by SetData, which ends with the
 * virtual ShowPlace, because the place is shown differently in each.
 */
namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A clan on a card: emblem and title, and below them its country, rank, members and score.</summary>
public class ClanBlockView : Row
{
    private static readonly TextStyle figures = new(11, Weight.Black) { Color = Theme.FaintInk };

    private readonly Label titleText = new() { Style = Theme.Name, MaxLines = 1, MinWidth = 0 };
    private readonly Picture privacyMarker = new(Sprites.Icons.Lock) { Width = 13, Active = false };
    private readonly Label countryText = new() { Style = Theme.Note with { Size = 9.5f }, MaxLines = 1, MinWidth = 0 };
    private readonly Label userAmountText = new() { Style = figures };
    /// <summary>
    /// Only the public constructor puts this on the card. A subclass that uses the other one has to
    /// override ShowPlace, or the place stays invisible.
    /// </summary>
    private readonly Label placeText = new() { Style = Theme.Note with { Size = 9.5f } };
    private readonly CountriesContainer countries;
    private readonly FlagView flag;

    public ClanBlockView(ClansContext context) : this(context, emblemSize: 42)
    {
        Background = Sprites.Kit.CardSelected;
        Height = 52;
        Padding = new Insets(6, 0, 7, 2);
        // The line already holds the flag and the country's name, so the place comes after them.
        CountryLine.Add(placeText);
        ScoreText.Style = figures;
        // Truncates a long country name before the score shrinks.
        ScoreText.MinWidth = 34;
        var details = new Row { Spacing = 8, Children = [CountryLine, MembersLine, ScoreLine] };
        Children = [Emblem, new Column { FlexibleWidth = 1, Align = Align.Left, Spacing = 2, Children = [TitleLine, details] }];
    }

    /// <summary>Creates the parts, which the subclass then arranges.</summary>
    protected ClanBlockView(ClansContext context, float emblemSize)
    {
        Spacing = 6;
        Emblem = new PredefinedIconView(context.Core.ClanIcons, emblemSize);
        countries = context.Configuration.Countries;
        flag = new FlagView(countries, 14);
        TitleLine = new Row { Spacing = 3, Children = [titleText, privacyMarker] };
        CountryLine = new Row { Spacing = 4, Children = [flag, countryText] };
        MembersLine = new Row
        {
            Spacing = 3, Children = [new Picture(Sprites.Clans.Icons.People) { Width = 18 }, userAmountText],
        };
        ScoreLine = new Row
        {
            Spacing = 2, Children = [new Picture(context.Settings.scoreIconPack.SmallIcon) { Width = 18 }, ScoreText],
        };
    }

    protected PredefinedIconView Emblem { get; }
    protected Row TitleLine { get; }
    protected Row CountryLine { get; }
    protected Row MembersLine { get; }
    protected Row ScoreLine { get; }
    /// <summary>
    /// Created by an initializer, which runs before the constructor's body, so it is ready when
    /// ScoreLine takes it in.
    /// </summary>
    protected TextLine ScoreText { get; } = new(Theme.Name);

    /// <summary>Takes the clan's rank and score from the caller: they depend on the ranking that is shown.</summary>
    public void SetData(Clan clan, long place, double score) =>
        SetData(clan.Icon, clan.Title, clan.Country, place, score, clan.Amount, clan.Capacity, clan.IsPublic);

    /// <summary>Hides the score and the capacity if they are null.</summary>
    public void SetData(Icon? icon, string title, string? country, long place, double? score, long members, int? capacity,
        bool isPublic)
    {
        // Each part is set on every call, even with null or a hidden line, so that nothing of the
        // previous clan remains when a view is reused.
        Emblem.Icon = icon;
        titleText.Text = title;
        // The lock appears on clans that are not public.
        privacyMarker.Active = !isPublic;
        flag.Country = country;
        countryText.Text = countries.NameOf(country);
        // 12 members with a capacity of 50 give "12/50", and without a capacity just "12".
        userAmountText.Text = capacity == null ? $"{members}" : $"{members}/{capacity}";
        ScoreLine.Active = score != null;
        // The 0 for a missing score is never seen, since the line was hidden just above.
        ScoreText.Text = Wording.Plain(score ?? 0);
        // Runs the subclass's override if there is one, so whatever that reads must be set before
        // SetData is called.
        ShowPlace(place);
    }

    protected virtual void ShowPlace(long place) => placeText.Text = ValidateHelper.PlaceToString(place);
}

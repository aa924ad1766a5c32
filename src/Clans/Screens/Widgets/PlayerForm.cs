/*
 * Lays out the three inputs and merges their change events into Changed, so an owner can listen in
 * one place and then read the values. The properties keep no copies but forward to the child
 * controls. Only the nickname is validated here: its error appears when input ends and disappears
 * at the next change.
 */
namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>Nickname, portrait and country: what a player chooses when they register, and when they edit their profile.</summary>
public sealed class PlayerForm : Widget
{
    private readonly IconEditController iconEdit;
    private readonly CountrySelector countrySelector;

    public PlayerForm(ClansContext context)
    {
        Size = new Vector2(380, 216);
        var title = new Caption(Texts.ClansRegNick);
        Children =
        [
            title.FromTop(0, 0, 380, 16),
            NameInput = new Field { Title = title.Line, Limit = ValidateHelper.NicknameMaxLength, CountedLetters = 2 }
                .FromTop(0, 20, 380, 36),
            new Widget
            {
                Children =
                [
                    new Caption(Texts.ClansRegIcon).FromTop(0, 0, 184, 16),
                    iconEdit = new IconEditController(context.Core.ProfileIcons) { LeavesFocus = true }.FromTop(0, 26, 184, 116),
                    new Caption(Texts.ClansUiCountry).FromTop(200, 0, 180, 16),
                    countrySelector = new CountrySelector(context).FromTop(200, 58, 180, 55),
                ],
            }.FromTop(0, 74, 380, 142),
        ];
        // Runs before the handlers below are attached, so choosing the starting country doesn't
        // raise Changed.
        Country = context.Locale;

        NameInput.Changed += _ => OnNameChanged();
        NameInput.Ended += _ => NameInput.Fault = NameError ?? default;
        iconEdit.OnIconChange += () => Changed?.Invoke();
        countrySelector.OnCountryChange += _ => Changed?.Invoke();
    }

    public event Action? Changed;

    public Field NameInput { get; }

    /// <summary>Trimmed when read, as a name of spaces alone would be invisible.</summary>
    public string Nickname
    {
        get => NameInput.Text.Trim();
        set => NameInput.Text = value;
    }

    public Icon Icon
    {
        get => iconEdit.Icon;
        // The picker ignores an icon that it doesn't offer, so the getter may afterwards return a
        // different one.
        set => iconEdit.SetIcon(value);
    }

    public string Country
    {
        get => countrySelector.Selected;
        set => countrySelector.Select(value);
    }

    /// <summary>
    /// Recomputed from the trimmed nickname at each read, so it can be false while the field shows
    /// no fault yet.
    /// </summary>
    public bool IsValid => NameError == null;

    private Phrase? NameError => ValidateHelper.GetPlayerNameValidationError(Nickname);

    private void OnNameChanged()
    {
        // The fault described the earlier text; the new text is judged for display when input
        // ends.
        NameInput.Fault = default;
        Changed?.Invoke();
    }
}

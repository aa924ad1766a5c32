namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>Nickname, portrait and country: what a player chooses when they register, and when they edit their profile.</summary>
public sealed class PlayerForm : Widget
{
    /// <summary>The length is counted from so many characters before the limit.</summary>
    private const int CountedFrom = 2;

    private readonly IconEditController iconEdit;
    private readonly CountrySelector countrySelector;
    private readonly Label counter = new() { Style = Theme.Note, Align = Align.Right };

    public PlayerForm(ClansContext context)
    {
        Size = new Vector2(380, 216);
        Children =
        [
            new Caption(Texts.ClansRegNick).FromTop(0, 0, 380, 16),
            NameInput = new Field { Limit = ValidateHelper.NicknameMaxLength }.FromTop(0, 20, 380, 36),
            counter.FromTop(320, 58, 56, 12),
            new Caption(Texts.ClansRegIcon).FromTop(0, 74, 184, 16),
            iconEdit = new IconEditController(context.Core.ProfileIcons).FromTop(0, 100, 184, 116),
            new Caption(Texts.ClansUiCountry).FromTop(200, 74, 180, 16),
            countrySelector = new CountrySelector(context).FromTop(200, 132, 180, 55),
        ];
        Country = context.Locale;

        NameInput.Changed += OnNameChanged;
        NameInput.Ended += _ => NameInput.Fault = NameError ?? default;
        iconEdit.OnIconChange += () => Changed.SafeInvoke();
        countrySelector.OnCountryChange += _ => Changed.SafeInvoke();
    }

    public event Block? Changed;

    public Field NameInput { get; }

    /// <summary>Without blanks at its ends, which would let a name be unseen.</summary>
    public string Nickname
    {
        get => NameInput.Text.Trim();
        set => NameInput.Text = value;
    }

    public Icon Icon
    {
        get => iconEdit.Icon;
        set => iconEdit.SetIcon(value);
    }

    public string Country
    {
        get => countrySelector.Selected;
        set => countrySelector.Select(value);
    }

    public bool IsValid => NameError == null;

    private Phrase? NameError => ValidateHelper.GetPlayerNameValidationError(Nickname);

    private void OnNameChanged(string text)
    {
        const int Limit = ValidateHelper.NicknameMaxLength;
        (NameInput.Fault, counter.Text) = (default, text.Length >= Limit - CountedFrom ? $"{text.Length}/{Limit}" : "");
        Changed.SafeInvoke();
    }
}

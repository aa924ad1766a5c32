/*
 * Builds the sections of the form and links their inputs to the shared edit object. AddSections
 * picks them by role: a moderator gets only the icon and entry sections, a member none, and other
 * roles all six. Each section method gives its input a starting value, then subscribes to it and
 * passes later changes through Change. For a new clan, the icon, country and entry sections also
 * write their starting value to edit.
 */
namespace Tarrowind.Clans.Screens.ClanForm;

// The sections of the form. Each stores the player's changes in the edit that will be sent.
public sealed partial class ClanEditFragment
{
    private readonly Field nameInput = new() { Limit = ValidateHelper.ClanNameMaxLength, CountedLetters = 10 };
    private readonly ClanEditSubmitControl submitControl;

    private void AddSections()
    {
        if (role == ClanRole.Moderator)
        {
            Body.Add(IconSection().FromTop(110, 100, 190, 136));
            Body.Add(EntrySection().FromTop(378, 100, 179, 136));
            return;
        }

        if (role == ClanRole.Member)
            return;

        Body.Add(IconSection().FromTop(34, 54, 190, 140));
        Body.Add(CountrySection().FromTop(34, 202, 190, 77));
        Body.Add(NameSection().FromTop(244, 54, 389, 51));
        Body.Add(DescriptionSection().FromTop(244, 118, 389, 78));
        Body.Add(PrivacySection().FromTop(244, 208, 190, 76));
        Body.Add(EntrySection().FromTop(454, 208, 179, 72));
        // Each role except Moderator and Member gets this far, so the button to disband needs a
        // check of its own.
        if (role.IsAdministrator())
            submitControl.Middle.Add(new Button(Texts.ClansFormDisband, OnDisbandClick) { Height = 32 }).Look = ButtonLook.Danger;
    }

    private static Column Section(Phrase caption, Widget content)
    {
        // Kept in a variable because a Field also needs the title's line. For other content, the
        // cast gives null and the assignment is skipped.
        var title = new Caption(caption) { Height = 16 };
        (content as Field)?.Title = title.Line;
        return new Column
        {
            Spacing = 3,
            Children = [title, new Row { FlexibleWidth = 1, FlexibleHeight = 1, Children = [content] }],
        };
    }

    private Column IconSection()
    {
        var iconEdit = new IconEditController(Core.ClanIcons);
        // A new clan takes the icon that the editor starts with, so edit has one even if the
        // player doesn't touch it. For an existing clan, the icon goes the other way.
        if (IsCreating)
            edit.Icon = iconEdit.Icon;
        else
            iconEdit.SetIcon(edit.Icon);
        // Attached only after the starting icon is set, so that filling in the form doesn't pass
        // through Change.
        iconEdit.OnIconChange += () => Change(() => edit.Icon = iconEdit.Icon);
        return Section(Texts.ClansFormIcon, iconEdit);
    }

    private Column CountrySection()
    {
        var countrySelector = new CountrySelector(Context);
        countrySelector.Select(IsCreating ? State.Game.Country : edit.Country);
        // Reads the selector back, so that edit matches what it has selected even if that isn't
        // the country passed to Select.
        if (IsCreating)
            edit.Country = countrySelector.Selected;
        countrySelector.OnCountryChange += country => Change(() => edit.Country = country);
        return Section(Texts.ClansUiCountry, countrySelector);
    }

    private Column NameSection()
    {
        nameInput.Text = edit.Title;
        nameInput.Size = new Vector2(389, 32);
        // Typing stores the trimmed name and clears an old fault, and the check waits until the
        // input ends. For a name typed with a space at each end, edit gets it without them, and
        // that trimmed form is what is checked.
        nameInput.Changed += text =>
        {
            Change(() => edit.Title = text.Trim());
            nameInput.Fault = default;
        };
        nameInput.Ended += _ => nameInput.Fault = ValidateHelper.GetClanNameValidationError(edit.Title) ?? default;
        return Section(Texts.ClansFormName, nameInput);
    }

    private Column DescriptionSection()
    {
        var descInput = new Field
        {
            IsMultiline = true, Limit = ValidateHelper.ClanDescMaxLength, CountedLetters = 10, Text = edit.Description,
            Size = new Vector2(389, 59),
            Style = new TextStyle(12) { Color = Theme.TypedInk }, Align = Align.TopLeft, Padding = new Insets(12, 7, 12, 7),
        };
        descInput.Changed += text => Change(() => edit.Description = text);
        return Section(Texts.ClansFormDesc, descInput);
    }

    private Column PrivacySection()
    {
        var privacy = new ToggleGroup();
        var clanPublicToggle = new CheckBox(Texts.ClansFormPublic) { Group = privacy, IsOn = edit.IsPublic };
        var clanPrivateToggle = new CheckBox(Texts.ClansFormPrivate) { Group = privacy, IsOn = !edit.IsPublic };
        // Reading the public box is enough: the two boxes share a group and start as opposites.
        privacy.Changed += _ => Change(() => edit.IsPublic = clanPublicToggle.IsOn);
        return Section(Texts.ClansFormAccess, new Column
        {
            FlexibleWidth = 1, Align = Align.Left, Spacing = 3,
            Children =
            [
                clanPublicToggle,
                new Row { Spacing = 6, Children = [clanPrivateToggle, new Picture(Sprites.Icons.Lock) { Width = 15 }] },
            ],
        });
    }

    private Column EntrySection()
    {
        var scoreEdit = new ScoreRequirementEditController(Context, edit.JoinRequirement);
        // Stores the editor's starting score, so that a section left untouched still gives the new
        // clan the requirement it displays.
        if (IsCreating)
            edit.JoinRequirement = scoreEdit.Score;
        scoreEdit.OnScoreChanged += score => Change(() => edit.JoinRequirement = score);
        return Section(Texts.ClansClanRequirement, scoreEdit);
    }
}

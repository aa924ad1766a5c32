/*
 * Sets out three cards: samples of scripts, a range of styles and button plates, and long text
 * with markup and two text fields. The steps then work on the fields as a user would, with taps,
 * typed text, keys and composed input. Each step builds on the focus, text and selection that the
 * previous one left, so their order matters.
 */
namespace Tarrowind.Gallery.Basics;

/// <summary>Text in many scripts, sizes and colours, and two text fields.</summary>
public sealed class TextScene : GalleryScene
{
    /// <summary>
    /// Shown twice, in full and cut to two lines, so that the two can be compared.
    /// </summary>
    private const string Story = "The commandant runs from the well to the towers and carries two items, one in each hand.";

    /// <summary>
    /// The base for ordinary text on the cards; Sample takes it over with a larger size.
    /// </summary>
    private static readonly TextStyle paper = new(12) { Color = Theme.Ink };

    public TextScene()
    {
        var name = new TextField
        {
            Hint = "Your name",
            HintColor = Theme.Hint,
            Style = Theme.Text with { Size = 13 },
            Padding = new(12, 0, 12, 0),
            Height = 36,
            Limit = 20,
        };
        // Unlike the name field it has no fixed height, so it can grow with its lines.
        var letter = new TextField
        {
            Text = "Shift and Enter begin\na new line",
            Style = name.Style,
            Padding = new(12, 8, 12, 8),
            IsMultiline = true,
        };
        // Captured by the step that waits for a day, which raises it before use: the label starts
        // with the text for 1 day and then shows the one for 2.
        var wave = 1;
        var changing = new Label(Texts.PluralDays(wave)) { Style = paper };

        // The cards take 190 + 190 + 251, with two gaps of 8 and a padding of 10 on both sides 667
        // in all, so a wider card needs a narrower neighbour. The Arabic and Hebrew samples
        // contain a number, which runs left to right within text that runs right to left, and some
        // emoji consist of several code points that form one picture. Only the label that sets
        // ReadsMarkup has its tags interpreted.
        Show(new Row
        {
            Anchor = Anchor.Fill,
            Padding = new(10, 10, 10, 10),
            Spacing = 8,
            ExpandHeight = true,
            Children =
            [
                Card(190,
                    Sample("Latin", "Trzymać mur! Giữ thành! Öl für Çelik"),
                    Sample("Cyrillic", "Держите стену, друзья!"),
                    Sample("Greek", "Κρατήστε το τείχος!"),
                    Sample("Arabic", "اصمدوا على السور 12 يومًا!"),
                    Sample("Hebrew", "החזיקו בחומה 12 ימים!"),
                    Sample("Chinese and Japanese", "守住城墙! 城壁を守れ!"),
                    Sample("Emoji", "🏰 🏹 🔥 💧 ❤️ ⚔️ 👨‍👩‍👧 👍🏽")),
                Card(190,
                    Plate(Sprites.Kit.ButtonGreen, "To battle"),
                    Plate(Sprites.Kit.ButtonPurple, Phrase.Words("{0} 15", Sprites.Icons.Crystal)),
                    Plate(Sprites.Kit.ButtonAmber, "Far too long for a button"),
                    new Label("8.6 is the smallest") { Style = Theme.Note },
                    new Label("Medium 16") { Style = new(16, Weight.Medium) { Color = Theme.Ink } },
                    new Label("Bold 20") { Style = new(20) { Color = Theme.Ink } },
                    new Label("Black 26") { Style = new(26, Weight.Black) { Color = Theme.Ink } },
                    new Label("Ribbon title") { Style = Theme.Bright(20) },
                    new Label("In capitals") { Style = Theme.Note with { Size = 12, Case = LetterCase.Upper } },
                    changing),
                Card(251,
                    new Label(Story) { Style = paper, Align = Align.Center },
                    new Label(Story) { Style = paper, MaxLines = 2 },
                    new Label("Damage <color=#12930A>+15</color>, price <color=#8D2109>240</color> [<quad width=2 height=1>]")
                    {
                        Style = paper,
                        ReadsMarkup = true,
                    },
                    new Label("Eve <color=#FF0000>writes this</color>") { Style = Theme.Note },
                    Frame(name),
                    Frame(letter)),
            ],
        });

        // Starts the editing; without it the typed text would have no field to go to.
        Step("tap the field", () => Click(name));
        Step("write a name", () => Stage.Input.Type("Bramble 🏰"));
        Check("it stands there", () => name.Text == "Bramble 🏰");
        // The castle takes two UTF-16 units but counts as one character, so a single press has to
        // select it whole.
        Step("select the castle", () => Stage.Input.PressKey(new KeyPress(Key.Left, Shift: true)));
        // The selection from the previous step is what the composed character goes over.
        Step("compose over it", () => Stage.Input.Compose("城"));
        // Enter ends the editing of a field with one line, which the next check confirms.
        Step("submit", () => Stage.Input.PressKey(new KeyPress(Key.Enter)));
        Check("the field is left", () => !name.IsEdited);
        // Sets the text directly instead of typing it. With 45 characters it is longer than the
        // field can show, so the next step starts editing to bring its end into view.
        Step("put a long name", () => name.Text = "Bramble of the seven towers, lord of the well");
        Step("read its end", () => name.Edit());
        Step("wait for a day", () => changing.Text = Texts.PluralDays(++wave));
        Step("write a letter", () =>
        {
            // Typing goes to the field that is being edited, so this has to come first.
            letter.Edit();
            Stage.Input.Type(". The field grows with what is written in it.");
            // Extends the selection upwards from the cursor, across a line break or wrap.
            Stage.Input.PressKey(new KeyPress(Key.Up, Shift: true));
        });
    }

    /// <summary>
    /// The width is fixed and the content is stretched to it, so long labels wrap within the card.
    /// </summary>
    private static Column Card(float width, params Widget[] content) => new()
    {
        Background = Sprites.Kit.Card,
        Width = width,
        Padding = new(12, 10, 12, 10),
        Spacing = 5,
        Align = Align.Top,
        ExpandWidth = true,
        Children = content,
    };

    private static Column Sample(string script, string text) => new()
    {
        Align = Align.Left,
        ExpandWidth = true,
        Children = [new Label(script) { Style = Theme.Note }, new Label(text) { Style = paper with { Size = 15 } }],
    };

    /// <summary>
    /// The height is fixed and the label is held to one line that shrinks, so a text too long for
    /// the plate gets smaller and neither wraps nor widens it.
    /// </summary>
    private static Row Plate(SpriteId face, Phrase text) => new()
    {
        Background = face,
        Height = 40,
        Padding = new(12, 0, 12, 4),
        ExpandWidth = true,
        ExpandHeight = true,
        Children = [new Label(text) { Style = Theme.Bright(18), Align = Align.Center, MaxLines = 1, Shrinks = true }],
    };

    /// <summary>
    /// Sets no height, so the background follows the field, also while that grows.
    /// </summary>
    private static Row Frame(TextField field) => new()
    {
        Background = Sprites.Kit.Field,
        ExpandWidth = true,
        Children = [field],
    };
}

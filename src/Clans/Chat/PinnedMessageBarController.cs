/*
 * Keeps a pinned text in a bar that slides in at the top and shows one short line until it is
 * rolled down. Show measures each new text at full length to set CanRolldown, then puts the short
 * form in place. RollDown puts the whole text in before the roll starts, while RollUp leaves it
 * there until OnRollEnds calls ShowText, so the text isn't cut while it moves.
 */
using System.Globalization;
using Tarrowind.GameCore.Ui.BackPress;

namespace Tarrowind.Clans.Chat;

/// <summary>
/// The pinned message at the top of the clan's chat: its first line, which rolls down to the whole text. This widget is as tall
/// as the bar can get.
/// </summary>
public sealed class PinnedMessageBarController : Widget, IBackPressListener
{
    private const int MaxSymbols = 60;
    private const float LineHeight = 15;

    private readonly ClanChatCommands commands;
    private readonly EdgeAnchoredMark edgeMark;
    private readonly SimpleContentRolldown contentRolldown;
    private readonly EmojiText messageLabel;
    private readonly Picture menuIcon = new(Sprites.Clans.Icons.Dots) { Width = 16 };
    private string messageText = "";

    public PinnedMessageBarController(ClanChatCommands commands)
    {
        this.commands = commands;
        Clips = true;
        messageLabel = new EmojiText(commands.Context.Core.EmojiSpritesConfig, Theme.Text with { Color = Theme.Ink })
        {
            MinHeight = LineHeight,
        };
        contentRolldown = new SimpleContentRolldown(messageLabel, LineHeight) { Width = 308 };
        contentRolldown.OnRollEnds += ShowText;
        var barShadow = new Picture(Sprites.Clans.Window.Shadow)
        {
            Floating = true, Anchor = Anchor.FillBottom, SizeDelta = new Vector2(-10, 6), Position = new Vector2(0, -6),
        };
        Add(edgeMark = new EdgeAnchoredMark(isTop: true)
        {
            Background = Sprites.Kit.EdgeMark, Padding = new Insets(5, 4, 4, 6), Spacing = 5, Align = Align.TopLeft,
            Children = [new Picture(Sprites.Icons.Pin) { Width = 16 }, contentRolldown, menuIcon, barShadow],
            Components = [new ButtonWithEventData(OnClicked)],
        });
        edgeMark.OnObjectToggle += _ =>
        {
            // A bar that is hidden while rolled down comes back rolled up.
            if (IsRolledDown)
                contentRolldown.ToggleRoll(force: true);
        };
        AddComponent(new BackPressListening(this));
    }

    /// <summary>
    /// False until Show has measured a text, and RollDown does nothing while it is.
    /// </summary>
    public bool CanRolldown { get; private set; }

    public bool IsRolledDown => contentRolldown.Opened;

    /// <summary>Slides in, unless the bar is already showing this text.</summary>
    public void Show(string text)
    {
        if (text != messageText)
        {
            messageText = text;
            // The bar is hidden during the measuring, and the new text slides in with the last
            // call below, even if the bar was visible.
            edgeMark.Hide(force: true);
            ShowText(isWhole: true);
            // Must stand between the two ShowText calls, as it needs the height of the whole text.
            // The limit is 22.5, so one line of 15 passes as short and two lines don't. The second
            // test finds texts that are low enough but get shortened.
            CanRolldown = messageLabel.Height > LineHeight * 1.5f || BuildMessage(restricted: true) != text;
            ShowText(isWhole: false);
        }

        edgeMark.Show();
    }

    public void Hide() => edgeMark.Hide();

    /// <summary>
    /// True only if the press has rolled the text up.
    /// </summary>
    bool IBackPressListener.OnBackPress() => edgeMark.Showed && RollUp();

    /// <summary>
    /// A text of 61 elements becomes its first 57 and three dots, 60 in all. Counting text elements
    /// instead of chars keeps the cut from splitting an emoji.
    /// </summary>
    private string BuildMessage(bool restricted) =>
        restricted && new StringInfo(messageText) is { LengthInTextElements: > MaxSymbols } text
            ? text.SubstringByTextElements(0, MaxSymbols - 3) + "..."
            : messageText;

    private void ShowText(bool isWhole)
    {
        messageLabel.SetText(BuildMessage(restricted: !isWhole));
        messageLabel.MaxLines = isWhole ? 0 : 1;
        menuIcon.Sprite = isWhole ? Sprites.Icons.Up : Sprites.Clans.Icons.Dots;
    }

    private void OnClicked(Vector2 at)
    {
        // An open bar only rolls up. On a closed one the menu goes first, with RollDown as an
        // action to offer, and the text rolls down directly if no menu was shown.
        if (!RollUp() && !commands.TryShowPinnedMessageContextMenu(at, CanRolldown, RollDown))
            RollDown();
    }

    private void RollDown()
    {
        // ToggleRoll flips the state, so without this check a second call would roll the text up.
        if (!CanRolldown || IsRolledDown)
            return;

        ShowText(isWhole: true);
        contentRolldown.ToggleRoll(force: false);
    }

    /// <returns>Whether the text was rolled down.</returns>
    private bool RollUp()
    {
        if (!IsRolledDown)
            return false;

        contentRolldown.ToggleRoll(force: false);
        return true;
    }
}

/*
 * Takes a bonus code or a link from the field, checks its form on the device, and sends only what
 * passes to the backend. Text gets into the field by typing, by the paste button, or from the
 * clipboard on the first frame. The apply button and submitting the field both lead to Apply,
 * which sorts code from link and hands the bare code to Redeem. That closes the panel on success;
 * failures of either step end in ShowFailure.
 */
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.GameCore.Ui.Screens;
using Tarrowind.Vorn;
using static Tarrowind.Vorn.Modules.Codes.CodeValidateHelper;

namespace Tarrowind.GameCore.Ui.Settings;

/// <summary>Redeems a bonus code, or a link with one. The backend client then shows what the bonus contains.</summary>
public sealed class CouponPanel : CorePanel
{
    /// <summary>Enough for a link.</summary>
    private const int MaxLength = 300;

    /// <summary>
    /// Null if the feature is missing. KindOf then finds no text valid, so Apply can't reach the
    /// places that use vorn with "!".
    /// </summary>
    private readonly VornFeature? vorn = KRGC.Features.Vorn();
    private readonly Field inputField;
    private readonly Button pasteButton, applyButton;

    public CouponPanel() : this(new Widget { Anchor = Anchor.Fill }) { }

    /// <summary>
    /// Takes the widget as a parameter so that the same instance can go to the base class and be
    /// filled here.
    /// </summary>
    private CouponPanel(Widget content) : base(content)
    {
        Add(new Shade()).SiblingIndex = 0;
        content.Add(new Panel(Texts.KrgcUiCouponTitle)
        {
            // Leaves the title of the settings behind it visible.
            Position = new Vector2(0, -24),
            Width = 340, Padding = new Insets(28, 36, 28, 22), Spacing = Theme.Gap, OnClose = () => CloseRequest(),
            Children =
            [
                new Row
                {
                    Spacing = Theme.WideGap,
                    Children =
                    [
                        new Picture(Sprites.Icons.Gift) { Width = 48 },
                        new Label(Texts.KrgcUiCouponAbout) { Style = Theme.Text with { Color = Theme.Ink }, MaxWidth = 180 },
                    ],
                },
                new Row
                {
                    // Leaves room for the error message below the field.
                    Spacing = Theme.Gap, Padding = new Insets(0, 0, 0, 10),
                    Children =
                    [
                        inputField = new Field(Texts.KrgcUiCouponHint) { Width = 204, Limit = MaxLength },
                        pasteButton = new Button(Texts.KrgcUiCouponPaste, Paste)
                        {
                            Look = ButtonLook.Neutral, Height = Theme.SmallButton,
                        },
                    ],
                },
                applyButton = new Button(Texts.KrgcUiCouponApply, Apply) { Width = 140 },
            ],
        });

        // An error message belongs to the text it was shown for, so any change of the text removes
        // it.
        inputField.Changed += _ => inputField.Fault = default;
        // Editing can end in other ways than by submitting, and those must not send the code.
        inputField.Ended += end =>
        {
            if (end == EndOfEdit.Submitted)
                Apply();
        };
    }

    /// <summary>
    /// Kept in the apply button's busy flag alone, so the state and its display can't differ.
    /// Setting it also locks the field and the paste button until the reply is there.
    /// </summary>
    private bool IsRedeeming
    {
        get => applyButton.IsBusy;
        set
        {
            applyButton.IsBusy = value;
            inputField.Interactable = !value;
            pasteButton.Interactable = !value;
        }
    }

    /// <summary>The text in the field. Converted to capitals, unless it is already a valid code or link.</summary>
    private string Entry => inputField.Text.Trim() is var text && KindOf(text) == DataValidationType.None
        ? text.ToUpperInvariant()
        : text;

    protected override void OnFirstFrame()
    {
        Stage.Sound.Play(Sounds.PanelOpen);
        // Checked as copied, without the capitals that Entry would try, so unrelated clipboard
        // text isn't put into the field.
        var copied = Stage.Window.Clipboard.Trim();
        if (KindOf(copied) != DataValidationType.None)
            inputField.Text = copied;
        inputField.Edit();
    }

    private DataValidationType KindOf(string text) =>
        vorn?.GetCodeValidateHelper()?.ValidateCodeOrLink(text) ?? DataValidationType.None;

    private void Paste()
    {
        // Set before the check, because Entry reads the field, and because a change of the text
        // clears the error message.
        inputField.Text = Stage.Window.Clipboard.Trim();
        if (KindOf(Entry) == DataValidationType.None)
            ShowFailure(FailCode.UnknownCode);
    }

    private void Apply()
    {
        // Submitting the field comes here without going through the button, so a running request
        // has to be ruled out here.
        if (IsRedeeming)
            return;
        var text = Entry;
        var kind = KindOf(text);
        if (kind == DataValidationType.None)
            ShowFailure(FailCode.UnknownCode);
        else
            Redeem(kind == DataValidationType.Link ? vorn!.GetCodeValidateHelper()!.ParseCodeFromLink(text) : text).Forget();
    }

    private async Task Redeem(string? code)
    {
        IsRedeeming = true;
        var reply = await vorn!.RequestCode(code);
        // The panel may have been closed during the request, and its controls must not be touched
        // then.
        if (IsGone)
            return;
        if (reply.Succeeded)
        {
            Close();
            return;
        }

        // Unlocks the field before ShowFailure starts editing in it again.
        IsRedeeming = false;
        ShowFailure((FailCode)reply.Code);
    }

    /// <summary>
    /// The order of the cases matters: used and expired codes have their own texts, other refusals
    /// share one, and what remains is reported as unsent. The reason may be a reply code without a
    /// name in FailCode, as the cast in Redeem doesn't check it.
    /// </summary>
    private void ShowFailure(FailCode reason)
    {
        inputField.Fault = reason switch
        {
            FailCode.CodeUsed => Texts.KrgcUiCouponUsed,
            FailCode.CodeExpired => Texts.KrgcUiCouponExpired,
            _ when new Failure((long)reason).IsRefusal => Texts.KrgcUiCouponError,
            _ => Texts.KrgcUiCouponUnsent,
        };
        inputField.Edit();
        Stage.Sound.Play(Sounds.Denied);
    }
}

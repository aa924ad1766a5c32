using System.Globalization;

namespace Tarrowind.Clans.Chat.Input;

/// <summary>
/// The line under a chat in which the player writes. It lies over the whole chat, as its sheets slide up there.
/// </summary>
public abstract class ChatingControl : Widget
{
    /// <summary>The server takes no longer messages.</summary>
    public const int MaxMessageLength = 300;

    /// <summary>What stood in the field when the last key came.</summary>
    private string typed = "";

    protected ChatingControl(ClansContext context)
    {
        (Context, Anchor) = (context, Anchor.Fill);
        var hint = context.Core.Services.Say(Texts.KrgcWriteMessage);
        Field = new Field(LetterCase.FirstUpper.Apply(hint, CultureInfo.InvariantCulture))
        {
            Limit = MaxMessageLength, CountedLetters = 50, Height = Theme.SmallButton, MinWidth = 60, FlexibleWidth = 1,
        };
        Field.Changed += text => typed = Field.IsEdited ? text : typed;
        Field.Ended += end =>
        {
            // Escape leaves the field like a tap elsewhere: a half-written message is not thrown away.
            if (end == EndOfEdit.Cancelled)
                Field.Text = typed;
            OnInputFieldLostFocus(end);
        };
        Add(Line);
    }

    public Field Field { get; }

    protected ClansContext Context { get; }

    /// <summary>For the field and the buttons beside it.</summary>
    protected Row Line { get; } = new() { Anchor = Anchor.FillBottom, Height = Theme.SmallButton, Spacing = 5 };

    /// <summary>A message is on its way, and no second one is sent.</summary>
    protected bool IsSending { get; private set; }

    /// <summary>The chat that is written to, among the <see cref="ClansContext.Drafts"/>.</summary>
    protected abstract string Place { get; }

    protected override void OnCreated()
    {
        if (Context.Drafts.Remove(Place, out var draft))
            SetText(draft);
    }

    protected override void OnDestroyed() => Context.Drafts[Place] = IsSending ? "" : Field.Text;

    protected virtual void OnInputFieldLostFocus(EndOfEdit end) { }

    protected void SetText(string text) => Field.Text = typed = text;

    /// <summary>
    /// Sends what is written. It stays in the field until it has arrived, and what was added meanwhile stays on.
    /// </summary>
    protected async Task<bool> Send(Func<string, Task<bool>> send)
    {
        var text = Field.Text;
        if (IsSending || !ValidateHelper.IsVisible(text))
            return false;

        IsSending = true;
        var hasArrived = await send(text.Trim());
        IsSending = false;
        if (IsGone && !hasArrived)
            Context.Drafts[Place] = text;
        else if (hasArrived && Field.Text.StartsWith(text, StringComparison.Ordinal))
            SetText(Field.Text[text.Length..]);
        return hasArrived;
    }
}

using System.Globalization;

namespace Tarrowind.Clans.Chat.Input;

/// <summary>
/// The line under a chat in which the player writes. It lies over the whole chat, as its sheets slide up there.
/// </summary>
public abstract class ChatingControl : Widget, IUpdate
{
    /// <summary>The server takes no longer messages.</summary>
    public const int MaxMessageLength = 300;

    private readonly string hint;

    protected ChatingControl(ClansContext context)
    {
        (Context, Anchor) = (context, Anchor.Fill);
        hint = LetterCase.FirstUpper.Apply(context.Core.Services.Say(Texts.KrgcWriteMessage), CultureInfo.InvariantCulture);
        Field = new Field(hint)
        {
            Limit = MaxMessageLength, CountedLetters = 50, Height = Theme.SmallButton, MinWidth = 60, FlexibleWidth = 1,
            KeepsText = true,
        };
        Field.Changed += text => Draft.Text = text;
        Field.Ended += OnInputFieldLostFocus;
        Add(Line);
    }

    public Field Field { get; }

    protected ClansContext Context { get; }

    /// <summary>For the field and the buttons beside it.</summary>
    protected Row Line { get; } = new() { Anchor = Anchor.FillBottom, Height = Theme.SmallButton, Spacing = 5 };

    protected Draft Draft => Context.Drafts.GetValueOrDefault(Place) ?? (Context.Drafts[Place] = new Draft());

    /// <summary>The chat that is written to, among the <see cref="ClansContext.Drafts"/>.</summary>
    protected abstract string Place { get; }

    public virtual void Update()
    {
        var draft = Draft;
        // Not as soon as the message has failed: a key that comes before the field shows it would write over it.
        if (draft is { IsSending: false, Sent: not "" })
            (draft.Text, draft.Sent) = (draft.Text == "" ? draft.Sent : $"{draft.Sent} {draft.Text}", "");
        ShowDraft();

        // A message on its way stands there in grey, and gives way to the next one.
        Field.Hint = draft.IsSending ? draft.Sent : hint;
    }

    /// <summary>That of the chat which is written to now.</summary>
    public void ShowDraft() => Field.Text = Draft.Text;

    protected virtual void OnInputFieldLostFocus(EndOfEdit end) { }

    /// <summary>Sends what is written. If it does not arrive, it is back in the field, even if that is one of the next window.</summary>
    protected async Task<bool> Send(Func<string, Task<bool>> send)
    {
        var draft = Draft;
        if (draft.IsSending || !ValidateHelper.IsVisible(draft.Text))
            return false;

        (draft.Sent, draft.IsSending) = (draft.Text.Trim(), true);
        Field.Text = "";
        var hasArrived = await send(draft.Sent);
        draft.IsSending = false;
        if (hasArrived)
            draft.Sent = "";
        return hasArrived;
    }
}

using System.Globalization;

namespace Tarrowind.Clans.Chat.Input;

/// <summary>The input line below a chat. This widget is as large as the chat, so that panels can slide up over it.</summary>
public abstract class ChatingControl : Widget, IUpdate
{
    /// <summary>The server rejects messages longer than this.</summary>
    public const int MaxMessageLength = 300;

    private readonly string hint;

    protected ChatingControl(ClansContext context)
    {
        Context = context;
        Anchor = Anchor.Fill;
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

    /// <summary>Holds the field and the buttons beside it.</summary>
    protected Row Line { get; } = new() { Anchor = Anchor.FillBottom, Height = Theme.SmallButton, Spacing = 5 };

    protected Draft Draft => Context.Drafts.GetValueOrDefault(Place) ?? (Context.Drafts[Place] = new Draft());

    /// <summary>The current chat's key in <see cref="ClansContext.Drafts"/>.</summary>
    protected abstract string Place { get; }

    public virtual void Update()
    {
        var draft = Draft;
        // Restores a failed message here, not in Send: a key pressed before the next ShowDraft would overwrite the message.
        if (draft is { IsSending: false, Sent: not "" })
        {
            draft.Text = draft.Text == "" ? draft.Sent : $"{draft.Sent} {draft.Text}";
            draft.Sent = "";
        }

        ShowDraft();

        // A message being sent stays visible as the grey hint until the player types.
        Field.Hint = draft.IsSending ? draft.Sent : hint;
    }

    /// <summary>Shows the current chat's draft in the field.</summary>
    public void ShowDraft() => Field.Text = Draft.Text;

    protected virtual void OnInputFieldLostFocus(EndOfEdit end) { }

    /// <summary>Sends the draft. If that fails, the text returns to the field, even in a reopened window.</summary>
    protected async Task<bool> Send(Func<string, Task<bool>> send)
    {
        var draft = Draft;
        if (draft.IsSending || !ValidateHelper.IsVisible(draft.Text))
            return false;

        draft.Sent = draft.Text.Trim();
        draft.IsSending = true;
        Field.Text = "";
        var hasArrived = await send(draft.Sent);
        draft.IsSending = false;
        if (hasArrived)
            draft.Sent = "";
        return hasArrived;
    }
}

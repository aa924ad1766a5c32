namespace Tarrowind.Clans.Chat.Input;

/// <summary>The input of the clan's chat. Enter sends. While the player writes, the field takes up the buttons' space.</summary>
public sealed class ClanChatChatingControl : ChatingControl
{
    /// <summary>A comma up to this index is taken as a sign that the text already begins with a player's name.</summary>
    private const int LastPlaceOfMention = 16;

    private readonly LandingFeedController feed;
    private readonly Row actions;
    private readonly RoundButton? openStickerPanelButton;
    private readonly StickerPanelController? stickerPanel;

    /// <summary>The field has kept the focus after a message was sent, and nothing has been typed since.</summary>
    private bool isResting;

    /// <param name="feed">Sends and shows the messages.</param>
    /// <param name="buttons">Shown before the field.</param>
    public ClanChatChatingControl(ClansContext context, LandingFeedController feed, params Widget[] buttons) : base(context)
    {
        this.feed = feed;
        actions = Line.Add(new Row { Spacing = 4, Children = buttons });
        Line.Add(Field);
        if (context.State.StickersStorage is not { } stickers)
            return;

        stickerPanel = Add(new StickerPanelController(context, stickers, feed.SendSticker));
        openStickerPanelButton = Line.Add(new RoundButton(Sprites.Clans.Icons.Smile, () => stickerPanel.OpenPanel())
        {
            Size = new Vector2(Theme.SmallButton),
        });
    }

    protected override string Place => Context.State.Clan?.Id ?? "";

    public void AnswerToPlayer(MentionedPlayer player)
    {
        var answer = $"{player.Nickname}, {Field.Text}";
        if (Field.Text.IndexOf(',') is < 0 or > LastPlaceOfMention && answer.Length <= MaxMessageLength)
        {
            Draft.MentionedPlayer = player;
            Field.Text = answer;
        }

        stickerPanel?.ClosePanel();
        Field.Edit();
    }

    public override void Update()
    {
        base.Update();
        isResting &= Field is { IsEdited: true, Text: "" };
        var isWriting = Field.IsEdited && !isResting;
        actions.Active = !isWriting && HasActions();
        openStickerPanelButton?.Active = !isWriting;
    }

    protected override void OnInputFieldLostFocus(EndOfEdit end)
    {
        // In an empty field, Enter ends the editing, unless a message has just been sent: the player may have hit Enter twice.
        if (end != EndOfEdit.Submitted || !ValidateHelper.IsVisible(Field.Text) && !isResting)
            return;

        Field.Edit();
        SendMessage().Forget();
    }

    private bool HasActions()
    {
        for (var i = 0; i < actions.Children.Count; i++)
            if (actions.Children[i].Active)
                return true;
        return false;
    }

    private async Task SendMessage()
    {
        var draft = Draft;
        var player = Draft.MentionedPlayer;
        draft.MentionedPlayer = null;
        isResting = true;
        var hasArrived = await Send(text => feed.SendMessageRequest(new ChatMessage(text)
        {
            MentionedPlayerId = player != null && text.Contains(player.Nickname, StringComparison.Ordinal) ? player.Id : null,
        }));
        if (!hasArrived)
            draft.MentionedPlayer ??= player;
    }
}

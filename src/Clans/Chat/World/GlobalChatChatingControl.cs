/*
 * Runs the input line of the global chat, with its send button, countdown, clan advert and sheet
 * for buying messages. OnCreated subscribes to the message count, the waiting time and the clan,
 * and calls each handler once for the starting state; OnDestroyed removes the same handlers.
 * Update polls the rest: the emoji overlay, the subscription, the sending state and a running
 * countdown. A press on the send button goes through the checks in TrySend, which opens a panel,
 * returns the player to the field or sends. GlobalChatBuyController handles the purchases and
 * closes after a successful one.
 */
using Tarrowind.Clans.Chat.Input;
using Tarrowind.GameCore.Ui.BackPress;
using Rations = Tarrowind.Clans.GlobalChat.GlobalChat;

namespace Tarrowind.Clans.Chat.World;

/// <summary>
/// The input of the global chat. Enter doesn't send, as the number of messages is limited: the player has to press the button.
/// The button also counts down to the next message, and offers more for sale when none are left.
/// </summary>
public sealed class GlobalChatChatingControl : ChatingControl, IBackPressListener
{
    private readonly GlobalChatFeedController feed;
    private readonly Rations chat;
    private readonly RoundButton clanSendToggle;
    private readonly ClanBlockView clanSendView;
    private readonly Column clanSendContainer;
    private readonly EmojiText messageText;
    /// <summary>
    /// The field's own style and a copy with a clear color, which hides its text while messageText
    /// is drawn over it.
    /// </summary>
    private readonly TextStyle typing, hidden;
    private readonly Plate messagesCount = new(Sprites.Icons.Chat) { Width = 64, Icon = { Width = 26 } };
    private readonly Button submitButton, timerButton;
    private readonly GlobalChatBuyController buyController;
    /// <summary>
    /// Starts at 0, which matches the first look of the buttons: no timer. The first check
    /// therefore changes nothing unless there is a wait.
    /// </summary>
    private long secondsShown;

    public GlobalChatChatingControl(ClansContext context, GlobalChatFeedController feed, Rations chat) : base(context)
    {
        this.feed = feed;
        this.chat = chat;
        typing = Field.Style;
        hidden = Field.Style with { Color = Color.Clear };
        messageText = Field.Add(new EmojiText(context.Core.EmojiSpritesConfig, typing)
        {
            Floating = true, Anchor = Anchor.Fill, MaxLines = 1,
        });
        Line.Spacing = Theme.Gap;
        Line.Add(clanSendToggle = new RoundButton(Sprites.Icons.ShieldPeople, () => SendsClan = !SendsClan)
        {
            Size = new Vector2(Theme.SmallButton),
        });
        Line.Add(Field);
        Line.Add(messagesCount);
        Line.Add(submitButton = new Button(default, () => TrySend().Forget())
        {
            Icon = Sprites.Icons.Send, Height = Theme.SmallButton,
        });
        Line.Add(timerButton = new Button(default)
        {
            Size = new Vector2(76, Theme.SmallButton), Interactable = false, Active = false,
        });
        Add(clanSendContainer = new Column
        {
            Active = false, IsHitTarget = true, Background = Sprites.Kit.DropdownList, Padding = new Insets(7, 6, 7, 7),
            Spacing = 4,
            Align = Align.Left, Anchor = Anchor.BottomLeft, Position = new Vector2(0, Theme.SmallButton + 7),
            Children =
            [
                new Label(Texts.ClansGchatSendClan) { Style = Theme.Name with { Size = 11 } },
                clanSendView = new ClanBlockView(context) { Width = 310 },
            ],
        });
        AddComponent(new BackPressListening(this));
        buyController = Add(new GlobalChatBuyController(context, chat));
    }

    protected override string Place => "world";

    /// <summary>Whether the next message will be an advert for the player's clan.</summary>
    private bool SendsClan
    {
        // The open preview is itself the flag, so there is no second value to keep in step.
        get => clanSendContainer.Active;
        set
        {
            clanSendContainer.Active = value;
            clanSendToggle.Look = value ? ButtonLook.RoundGo : ButtonLook.RoundWood;
            // Refilled at each opening, so that the place and score are those of the moment.
            if (value && Context.State.Clan is { } clan)
                clanSendView.SetData(clan, clan.LocalPlace, clan.Score);
        }
    }

    public override void Update()
    {
        base.Update();

        // The field can't show emoji pictures. While it isn't being edited, this shows the text as others will see it.
        messageText.Active = !Field.IsEdited && Field.Text != "";
        // Compared first, so that the style isn't assigned again on each frame.
        if (Field.Style != (messageText.Active ? hidden : typing))
            Field.Style = messageText.Active ? hidden : typing;
        if (messageText.Active)
        {
            messageText.SetText(Field.Text);
            // The overlay fills the field, so it needs the field's padding for its text to lie
            // where the typed text does.
            messageText.Margins = Field.Padding;
        }

        // No event reports when a subscription starts or ends.
        messagesCount.Active = !chat.HasSubscription;
        submitButton.IsBusy = Draft.IsSending;
        // Polls only during a countdown. OnNextMessageTimeChanged starts one, and the check that
        // reaches 0 hides the timer, which ends the polling.
        if (timerButton.Active)
            CheckTimerToNextMessage();
    }

    bool IBackPressListener.OnBackPress()
    {
        // Read before closing, as the result says whether this press closed the preview.
        var wasOpen = SendsClan;
        SendsClan = false;
        return wasOpen;
    }

    protected override void OnCreated()
    {
        chat.OnMessagesCountChanged += UpdateMessagesCount;
        chat.OnNextMessageTimeChanged += CheckTimerToNextMessage;
        Context.State.OnClanChanged += CheckClan;
        UpdateMessagesCount(chat.MessagesCount);
        CheckTimerToNextMessage();
        CheckClan(Context.State.Clan);
    }

    protected override void OnDestroyed()
    {
        chat.OnMessagesCountChanged -= UpdateMessagesCount;
        chat.OnNextMessageTimeChanged -= CheckTimerToNextMessage;
        Context.State.OnClanChanged -= CheckClan;
    }

    private void UpdateMessagesCount(long count) => messagesCount.Amount = $"{count}";

    private void CheckTimerToNextMessage()
    {
        // A moment that has already passed gives a negative time, which counts as no wait.
        var seconds = Math.Max(0, chat.TimeTillNextMessage);
        // Runs on each frame of a countdown, so the buttons and the text are touched only when the
        // number of seconds changes.
        if (seconds == secondsShown)
            return;

        secondsShown = seconds;
        // The two buttons take turns: with 5 seconds left the timer is shown, and at 0 the send
        // button is back.
        submitButton.Active = seconds == 0;
        timerButton.Active = seconds > 0;
        timerButton.Text = DateUtils.SecondsToHHMMSS(seconds);
    }

    private void CheckClan(Clan? clan)
    {
        clanSendToggle.Active = Context.State.Role.IsClanMember();
        // Can close the preview but not open it. Losing the membership turns true into false. If
        // the preview is open and the player is still a member, the setter runs with true again
        // and so refills it with the new clan.
        SendsClan &= clanSendToggle.Active;
    }

    /// <summary>
    /// Only the first check that fails acts. A text with nothing visible puts the player back into
    /// the field, and this holds for an advert too, as the check comes before the choice of
    /// request. After a successful sending the advert is switched off, so the next message is a
    /// plain one; after a failure it stays on for another try.
    /// </summary>
    private async Task TrySend()
    {
        // Agreeing to the rules gives free messages, so the player isn't sold any before that.
        if (!chat.Introduced)
            Context.Open.ShowGlobalChatIntroduce();
        else if (!chat.HasMessages)
            buyController.OpenPanel();
        else if (!ValidateHelper.IsVisible(Field.Text))
            Field.Edit();
        else if (await Send(SendsClan ? feed.SendClanRequest : text => feed.SendMessageRequest(new ChatMessage(text))))
            SendsClan = false;
    }
}

/// <summary>Offers messages for crystals and, where the game sells one, the subscription.</summary>
public sealed class GlobalChatBuyController : BottomPanelController
{
    private readonly ClansContext context;

    public GlobalChatBuyController(ClansContext context, Rations chat) : base(new Column
    {
        Anchor = Anchor.FillBottom, Background = Sprites.Clans.Chat.Sheet, Padding = new Insets(0, 12, 0, 14), Spacing = 8,
    }, dims: true)
    {
        this.context = context;
        Content.Add(new Label(Texts.ClansGchatBuyT) { Style = Theme.Heading });
        Content.Add(new Row
        {
            Spacing = Theme.WideGap,
            Children =
            [
                new Picture(Sprites.Icons.Chat) { Width = 44 },
                new Label(Texts.ClansUnitMessages(chat.Config.buyMessagesCount.Value))
                {
                    Style = Theme.Heading with { Size = 18 },
                },
                new PriceButton(context.Settings.hardCurPack.SmallIcon, ButtonLook.BuyWithCrystals, () => BuyMessages(chat))
                {
                    Price = $"{chat.Config.buyMessagesPrice.Value}",
                },
            ],
        });
        Content.Add(new Button(Texts.ClansGchatBuySubscribe, () => Subscribe().Forget())
        {
            Look = ButtonLook.Neutral, Icon = Sprites.Icons.Crown, Height = 36, Active = context.Configuration.SellsSubscription,
        });
    }

    public override void OpenPanel(Block? onClose = null)
    {
        base.OpenPanel(onClose);
        context.State.Analytics.OnSubscriptionAlertOpen();
    }

    /// <summary>
    /// The purchase starts inside the callback, so TryBuyMessages isn't called before IfAffordable
    /// has looked at the price.
    /// </summary>
    private void BuyMessages(Rations chat) =>
        context.IfAffordable(chat.Config.buyMessagesPrice, () => Buy(chat.TryBuyMessages()).Forget());

    private async Task Subscribe()
    {
        // Reports a subscription only when Buy returns true, so failed purchases aren't counted.
        if (await Buy(context.State.Game.PurchaseSubscription()))
            context.State.Analytics.OnSubscribedFromAlert();
    }

    /// <summary>
    /// Takes a purchase that has already been started and handles its reply, for messages and the
    /// subscription alike.
    /// </summary>
    private async Task<bool> Buy(Task<Reply<Null>> purchase)
    {
        var reply = await purchase;
        // Only an expired payment gets its own text. For other codes the default is passed on.
        var text = reply.Code == FailureCodes.PaymentExpired ? Texts.ClansNotifErrorDonationExpired : default;
        // A failure leaves the panel open, so the player can try again from there.
        if (context.Failed("OnBuyFail", reply, text))
            return false;

        ClosePanel();
        return true;
    }
}

namespace Tarrowind.Clans.GlobalChat;

public sealed class GlobalChatConfig(JSONNode json)
{
    /// <summary>Seconds.</summary>
    public readonly PInt sendMessageInterval = json["send_message_interval"].AsInt();

    public readonly PInt introduceFreeMessages = json["introduce_free_messages"].AsInt();
    public readonly PInt buyMessagesCount = json["buy_messages_count"].AsInt();
    public readonly PInt buyMessagesPrice = json["buy_messages_price"].AsInt();
}

/// <summary>
/// Limits posts to the global chat. Everybody has to wait between two posts. Without a subscription, their number is limited too.
/// </summary>
public sealed class GlobalChat(ClanCore core, GlobalChatConfig config) : ClanModule
{
    private const string CountKey = "msg_cnt", NextTimeKey = "nxt_msg_time", IntroducedKey = "intrdc";

    public event Block<long>? OnMessagesCountChanged;

    public event Block? OnNextMessageTimeChanged;

    public override string SaveKey => "glbcht";

    public GlobalChatConfig Config => config;

    public bool Introduced { get; private set; }

    public long MessagesCount { get; private set; }

    /// <summary>Trusted time.</summary>
    public long NextMessageTime { get; private set; }

    /// <summary>Seconds; a message may be sent when it is 0 or less.</summary>
    public long TimeTillNextMessage => NextMessageTime - core.Now;

    public bool HasSubscription => core.State.Game.HasSubscription;

    public bool HasMessages => HasSubscription || MessagesCount > 0;

    /// <summary>Shortens a wait that is too long: the save may have been made while the clock was far ahead.</summary>
    public override void OnGameConnected() =>
        NextMessageTime = Math.Min(NextMessageTime, core.Now + config.sendMessageInterval.Value);

    /// <summary>Gives the player their free messages, once.</summary>
    public void SetIntroduced()
    {
        if (Introduced)
            return;
        Introduced = true;
        AddMessages(config.introduceFreeMessages);
    }

    public Task<Reply<Null>> TryBuyMessages() => core.Pay(config.buyMessagesPrice, PlaceOfSpendResources.BuyGlobalMessages, () =>
    {
        core.State.Analytics.OnBoughtMessagesForChat(core.State.Game.CurrencyAmount);
        AddMessages(config.buyMessagesCount);
    });

    public void DecreaseMessagesCount()
    {
        AddMessages(HasSubscription ? 0 : -1);
        var next = core.Now + config.sendMessageInterval.Value;
        if (next == NextMessageTime)
            return;
        NextMessageTime = next;
        OnNextMessageTimeChanged.SafeInvoke();
    }

    public override JSONNode ToJson() =>
        JSONNode.Of((CountKey, MessagesCount), (NextTimeKey, NextMessageTime), (IntroducedKey, Introduced));

    public override void FromJson(JSONNode data)
    {
        MessagesCount = data[CountKey].AsInt();
        NextMessageTime = data[NextTimeKey].AsLong();
        Introduced = data[IntroducedKey].AsBool();
    }

    protected internal override void OnGlobalPostAccepted() => DecreaseMessagesCount();

    private void AddMessages(int count)
    {
        if (count != 0)
            OnMessagesCountChanged.SafeInvoke(MessagesCount += count);
    }
}

using R3;
using Tarrowind.Clans.Events;

namespace Tarrowind.Clans.Screens.Events;

/// <summary>Shows the one event that wants the player's attention. It keeps up with events even while hidden.</summary>
public sealed class EventCardsContainer : Widget
{
    private readonly ClansContext context;
    private readonly ErrorController errorController;
    private EventCard? card;
    private bool isErrorsBlocked, showsError;

    /// <param name="errorController">The panel's error view, in which the card's failures are shown.</param>
    public EventCardsContainer(ClansContext context, ErrorController errorController)
    {
        this.context = context;
        this.errorController = errorController;
        Size = new Vector2(188, 52);
        if (context.State.EventsCore is not { } events)
            return;

        events.OnEventStateChanged += OnEventStateChanged;
        Own(Disposable.Create(() => events.OnEventStateChanged -= OnEventStateChanged));
    }

    /// <summary>Raised when a card has been added or removed.</summary>
    public event Action? CardChanged;

    public bool HasCard => card != null;

    /// <summary>Updates the card. The panel calls this too, as no event reports that a countdown has begun.</summary>
    public void Refresh()
    {
        var shown = context.State.EventsCore?.GetEventWithCard();
        if (card?.UpdateCardWithEvent(shown) == true)
            return;

        DestroyCurrentCard();
        if (shown?.EventType != EventType.Battle)
            return;

        card = Add(new ClanBattleCard(context, this) { Floating = true, Anchor = Anchor.Fill });
        card.OnError += OnError;
        card.UpdateCardWithEvent(shown);
        CardChanged?.Invoke();
    }

    public bool IsCurrentCard(EventCard other) => other == card;

    public void DestroyCurrentCard()
    {
        if (card == null)
            return;

        card.Destroy();
        card = null;
        HideError();
        CardChanged?.Invoke();
    }

    /// <summary>Ignores the card's errors until <see cref="UnblockErrors"/>, so that the panel can show its own.</summary>
    public void BlockErrors()
    {
        isErrorsBlocked = true;
        showsError = false;
    }

    public void UnblockErrors()
    {
        if (!isErrorsBlocked)
            return;

        isErrorsBlocked = false;
        card?.ExternalCheck();
    }

    /// <summary>Hides the card's error, if shown. It may be outdated because a page has loaded the battle meanwhile.</summary>
    internal void HideError()
    {
        if (showsError)
            errorController.Hide();
        showsError = false;
    }

    private void OnEventStateChanged(EventType eventType) => Refresh();

    private void OnError(Block repeatBlock)
    {
        if (isErrorsBlocked)
            return;

        showsError = true;
        errorController.Show(Texts.ClansErrorCommonDescription, () =>
        {
            HideError();
            repeatBlock();
        });
    }
}

/// <summary>An event's card on the landing page.</summary>
public abstract class EventCard(ClansContext context, EventCardsContainer cardsContainer) : Clickable
{
    /// <summary>Raised when something has failed. Passes the callback that retries it.</summary>
    public event Block<Block>? OnError;

    protected ClansContext Context => context;

    /// <summary>Repeats the last load if it failed. Called when errors can be shown again.</summary>
    public abstract void ExternalCheck();

    /// <returns>Whether this card can show the event.</returns>
    public abstract bool UpdateCardWithEvent(ClanEvent? clanEvent);

    protected void DestroyCard()
    {
        if (cardsContainer.IsCurrentCard(this))
            cardsContainer.DestroyCurrentCard();
        else
            Destroy();
    }

    protected void ShowError(Block repeatBlock) => OnError.SafeInvoke(repeatBlock);

    protected void HideError() => cardsContainer.HideError();
}

using R3;
using Tarrowind.Clans.Events;

namespace Tarrowind.Clans.Screens.Events;

/// <summary>
/// The place of the one event that wants the player's attention. It follows the events also while it is hidden.
/// </summary>
public sealed class EventCardsContainer : Widget
{
    private readonly ClansContext context;
    private readonly ErrorController errorController;
    private EventCard? card;
    private bool isErrorsBlocked, showsError;

    /// <param name="errorController">That of the panel, which shows the failures of the card.</param>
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

    /// <summary>A card has come or gone.</summary>
    public event Action? CardChanged;

    public bool HasCard => card != null;

    /// <summary>
    /// For the panel to call when it shows itself: a countdown begins with time alone, which no event tells of.
    /// </summary>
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

    /// <summary>While the panel needs its error view for itself.</summary>
    public void BlockErrors() => (isErrorsBlocked, showsError) = (true, false);

    public void UnblockErrors()
    {
        if (!isErrorsBlocked)
            return;

        isErrorsBlocked = false;
        card?.ExternalCheck();
    }

    /// <summary>What the card complained of is over: a page above the panel may have had more luck.</summary>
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

/// <summary>Stands for an event on the landing.</summary>
public abstract class EventCard(ClansContext context, EventCardsContainer cardsContainer) : Clickable
{
    /// <summary>Gives the callback that retries.</summary>
    public event Block<Block>? OnError;

    protected ClansContext Context => context;

    /// <summary>Errors can be shown again: one that was held back is to be told now.</summary>
    public abstract void ExternalCheck();

    /// <returns>Whether this card can show it.</returns>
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

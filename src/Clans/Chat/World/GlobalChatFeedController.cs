/*
 * Fills a message list from the timeline of the world or of the player's country, and posts
 * messages and clan adverts through the core. The flag button picks the timeline: it is read at
 * each page load, and toggling it reloads the feed. Posts carry the player's country whichever
 * timeline is shown. A failed load is passed on as an event, which the panel answers with an error
 * and a retry.
 */
using Tarrowind.Clans.Chat.Messages;

namespace Tarrowind.Clans.Chat.World;

/// <summary>The chat of the whole world, or of the player's country.</summary>
public sealed class GlobalChatFeedController : FeedController<GlobalChatFeedItemType>
{
    private readonly CountryButtonController countryButton;

    public GlobalChatFeedController(ClansContext context, LoaderController loader, CountryButtonController countryButton)
        : base(context, loader, MessageBuilder.GlobalChatMessages)
    {
        this.countryButton = countryButton;
        countryButton.Changed += _ => ReloadFeed(updateLastFeedId: true, showLoader: true);
        List.Anchor = Anchor.Fill;
        List.Margins = new Insets(2, 2, 2, 1);
        Add(List);
    }

    public event Block? FeedLoadFailed;

    protected override Phrase EmptyText => Texts.ClansGchatEmpty;

    /// <summary>
    /// Evaluated on each use, so a country changed in the profile cache applies from the next
    /// request.
    /// </summary>
    private string Country => ValidateHelper.ValidateCountry(State.ProfileCache.LocalPlayer.Country);

    public override Task<bool> SendMessageRequest(ChatMessage message) =>
        Post("Send Global Message Fail", () => Context.Core.SendGlobalChatMessage(Country, message));

    /// <summary>Advertises the player's clan with this text.</summary>
    public Task<bool> SendClanRequest(string text) => Post("Send Clan Fail", () => Context.Core.SendClan(Country, text));

    protected override async Task<Reply<IReadOnlyList<FeedItem<GlobalChatFeedItemType>>>> LoadPage(int page) =>
        (await (countryButton.IsOn ? Context.Core.GetRegionTimeline(page, Country) : Context.Core.GetGlobalTimeline(page)))
        .Select(static timeline => timeline.FeedItems);

    protected override void CheckStateForValidity() => Context.Core.Validate().Forget();

    protected override void OnLoadFeedFailed() => FeedLoadFailed?.Invoke();

    /// <summary>
    /// The cast holds because LoadPage gets its items from GlobalChatFeed, which builds each one as
    /// a GlobalChatFeedItem.
    /// </summary>
    protected override bool IsShown(FeedItem<GlobalChatFeedItemType> item) => !((GlobalChatFeedItem)item).ClanDeleted;
}

/*
 * Turns clan events into named analytics posts and user profile counters. The methods extend a
 * nullable adapter, so callers needn't check whether the game has analytics: without an adapter
 * nothing is sent. Events go through one private Post, and those about a clan share the same two
 * data fields. The counters bypass Post and call the adapter directly.
 */
namespace Tarrowind.Clans.Analytics;

/// <summary>The clans' analytics events. Names match the dashboards, misspellings included.</summary>
public static class AnalyticsExtension
{
    extension(IAnalyticsAdapter? adapter)
    {
        public void OnClanCreated(Clan clan) => adapter.Post("krgc_clans_clan_created", CreateClanData(clan));

        public void OnClanUpdated(Clan clan) => adapter.Post("krgc_clans_clan_updated", CreateClanData(clan));

        public void OnJoinToClan(Clan clan) => adapter.Post("krgc_clans_join_clan", CreateClanData(clan));

        public void OnDisbandClan(Clan clan) => adapter.Post("krgc_clans_disband_clan", CreateClanData(clan));

        public void OnLeaveClan(Clan clan) => adapter.Post("krgc_clans_leave_clan", CreateClanData(clan));

        // The amount is sent as the text it is given, without parsing or formatting.
        public void OnBoughtMessagesForChat(string currentCurrencyAmount) =>
            adapter.Post("buy_messages_for_chat", new() { ["current_crystals"] = currentCurrencyAmount });

        public void OnSubscriptionAlertOpen() => adapter.Post("open_alert_with_sub_about_new_messages", null);

        public void OnSubscribedFromAlert() => adapter.Post("subscribe_from_alert_about_new_messages", null);

        // The score is sent under the key "wave". This is the one event here that asks for
        // additional properties: the day and the current session, but not the country.
        public void OnBuySticker(double score, string currentCurrencyAmount) => adapter.Post(
            "buy_stickers", new() { ["current_crystals"] = currentCurrencyAmount, ["wave"] = score },
            new AdditionalProps(day: true, currentSession: true, country: false));

        public void OnBuyStickerError(long error) => adapter.Post("error_buy_stickers", new() { ["error"] = error });

        // The text is the counter's identifier, not a label to translate: another spelling would
        // count separately.
        public void AddClansMessageToUserProfile() => adapter?.AddUserProfileCounter("Сообщений в клане", 1);

        public void AddClanResourceRequestToUserProfile() => adapter?.AddUserProfileCounter("Запросы ресурсов", 1);

        public void AddGlobalMessageToUserProfile() => adapter?.AddUserProfileCounter("Глобальных сообщений", 1);

        public void AddGlobalClanMessageToUserProfile() => adapter?.AddUserProfileCounter("Отправленых кланов", 1);

        public void AddStickerMessageToUserProfile() => adapter?.AddUserProfileCounter("Отправленных стикеров", 1);

        // Only the sending is skipped for a null adapter. The arguments are evaluated before the
        // call, so CreateClanData still needs a real clan.
        private void Post(string name, Dictionary<string, object?>? data, AdditionalProps props = default) =>
            adapter?.PostEvent(name, data, props);
    }

    private static Dictionary<string, object?> CreateClanData(Clan clan) =>
        new() { ["clan_id"] = clan.Id, ["clan_name"] = clan.Title };
}

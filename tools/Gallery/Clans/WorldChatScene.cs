using Tarrowind.Clans;
using Tarrowind.Clans.Chat.Messages;
using Tarrowind.Clans.Chat.World;
using Tarrowind.Clans.Model.Chat;
using Tarrowind.LocalServer.Hosting;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>The global chat: its rules, adverts, the country's chat, and the rationing of messages.</summary>
public sealed class WorldChatScene : ClanWindowScene
{
    private double crystals;

    public WorldChatScene() : base(new ClansPlayground { HasSampleWorld = true })
    {
        HoldBackBadges();
        Await("found a clan", () => Player.Found("Wall Watchers", emblem: 1));
        OpenWindow();
        Step("open the world chat", () => Core.ShowGlobalChat());
        Step("agree", () => Click(Texts.ClansGchatIntroOk));
        Step("tap a member of a clan", () => Click(All<GlobalMessage>()
            .First(view => view.FeedItem is GlobalChatFeedItem { UserInClan: true }).All<Label>().Last()));
        Step("go back", () => Stage.Input.PressKey(new KeyPress(Key.Escape)));
        Step("write an advert", () =>
        {
            Click(Input.Field);
            Stage.Input.Type("Two places free! We fight every clan battle \u2694");
            Click(Input.All<RoundButton>().First());
        });
        Step("send it", Send);
        Check("the advert is there", () => Shows<GlobalClanMessage>() && Input.Field.Text == "");
        Step("only my country", () => Click(Shown<CountryButtonController>()));
        Step("use up all messages", () =>
        {
            while (Core.State.GlobalChat!.HasMessages)
                Core.State.GlobalChat!.DecreaseMessagesCount();
            Playground.Skip(TimeSpan.FromHours(1));
        });
        Step("want to send one more", Send);
        Step("buy some without crystals", () =>
        {
            (crystals, Player.Game.Crystals) = (Player.Game.Crystals, 0);
            Click(Shown<PriceButton>());
        });
        Check("a banner says so, and the offer stays", () =>
            Shows(Texts.ClansFormNoCrystals) && Shows(Texts.ClansGchatBuyT) && !Core.State.GlobalChat!.HasMessages);
        Step("buy some", () =>
        {
            Player.Game.Crystals = crystals;
            Click(Shown<PriceButton>());
        });
        Check("there are messages again", () => Core.State.GlobalChat!.HasMessages);
        Step("the server dies", () =>
        {
            Playground.Server.Faults.Set("/clans", Fault.Status500);
            Click(Shown<CountryButtonController>());
        });
        Step("try again", () =>
        {
            Playground.Server.Faults.Clear();
            ClickFront(Texts.ClansUiRetry);
        });
        Check("the chat is back", () => !Shows(Texts.ClansUiRetry) && Shows<GlobalMessage>());
    }

    private GlobalChatChatingControl Input => Shown<GlobalChatChatingControl>();

    private void Send() => Click(Input.All<Button>().First());
}

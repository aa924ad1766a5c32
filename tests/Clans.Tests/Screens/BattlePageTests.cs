/*
 * Checks the battle card and the battle page that opens from it, while the clock of the test world
 * is moved. ComeBackAt skips to a time and shows the clans again, whereas GoTo just lets time
 * pass, so that what is open has to follow by itself. SeeResult goes from the card to the page and
 * makes sure that a result is listed. A test needs the player in a clan and refreshed before it
 * can read the time of the next battle.
 */
using Tarrowind.Clans.Screens.Events;
using Tarrowind.Clans.Screens.Tops;
using Tarrowind.Engine.Input;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.LocalServer.Hosting;

namespace Tarrowind.Clans.Tests.Screens;

public sealed class BattlePageTests : ClanPagesTest
{
    private ClanBattleCard Card => World.All<ClanBattleCard>().Single();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Card_and_page_count_down_to_the_second_battle_too_and_still_lead_to_the_last_result(bool isResultSeen) => Play(async () =>
    {
        KRGC.Features.Alerts().AddBlocker(this, AlertKinds.Badge);
        await World.Player.Join((await ClanOf("Ann", "Bob"))[0].State.Clan!);
        // The player's own state learns of the battle here, and the next lines read its time.
        await World.Player.Refresh();
        var battle = State.EventsCore!.BattleEvent;
        var first = battle.NextBattleTime;
        await ComeBackAt(first - 3600);
        Assert.True(World.Shows(Texts.ClansBattleStarts));

        await GoTo(first + 3600);
        Assert.True(World.Shows(Texts.ClansBattleEnds));
        // Two days after the start the battle is over, and its result can be opened from the card.
        await GoTo(first + 48 * 3600);
        Assert.True(World.Shows(Texts.ClansBattleOver));
        if (isResultSeen)
        {
            (await SeeResult(Texts.ClansBattlePlace(1))).CloseRequest();
            await Settle();
        }

        // Closes the window, so that the clans are shown afresh a week later.
        Host.Stage.Input.PressKey(new KeyPress(Key.Escape));
        await Settle();
        // The second battle starts a week after the first. One hour before that, the page counts
        // down to it and still lists the last result.
        await ComeBackAt(first + 7 * 86400 - 3600);
        var page = await SeeResult(Texts.ClansBattleStarts);
        // The page stays open across the start and must change its words without being opened
        // again.
        await GoTo(first + 7 * 86400 + 3);
        Assert.True(page.Shows(Texts.ClansBattleEnds));
    }, AsShipped);

    /// <param name="hoursLate">
    /// Hours after the planned start at which the first player appears. The battle begins only then.
    /// </param>
    [Theory]
    [InlineData(0)]
    [InlineData(6 * 24)]
    public void The_card_shows_the_place_that_the_clan_has_now(int hoursLate) => Play(async () =>
    {
        KRGC.Features.Alerts().AddBlocker(this, AlertKinds.Badge);
        var rival = (await ClanOf("Dan", "Eve", "Fay"))[0];
        await World.Player.Join((await ClanOf("Ann", "Bob"))[0].State.Clan!);
        await World.Player.Refresh();
        World.Skip(TimeSpan.FromSeconds(State.EventsCore!.BattleEvent.NextBattleTime - World.Now + 60 + hoursLate * 3600));
        // The rival is the first to appear and so starts the battle. Their 5 points put the
        // player's clan, which has none, in second place.
        await rival.Refresh();
        await rival.Earn(5);
        await ComeBackAt(World.Now);
        Assert.True(Card.Shows("#2"));

        Host.Stage.Input.PressKey(new KeyPress(Key.Escape));
        await Settle();
        await World.Player.Earn(9);
        var look = new TaskCompletionSource();
        // The answer is held back to see what the card shows meanwhile. The old place is out of
        // date, as 9 points now beat 5, and must not appear.
        Faults.Set("/clans/clan-user/battle-info", Fault.Hold(look.Task));
        await ComeBackAt(World.Now + 30);
        Assert.False(Card.Shows("#2"));
        look.SetResult();
        await Settle();

        Assert.True(Card.Shows("#1"));
    }, AsShipped);

    [Fact]
    public void The_page_waits_for_a_retry_that_the_card_has_begun() => Play(async () =>
    {
        KRGC.Features.Alerts().AddBlocker(this, AlertKinds.Badge);
        await World.Player.Join((await ClanOf("Ann", "Bob"))[0].State.Clan!);
        await World.Player.Refresh();
        World.Skip(TimeSpan.FromSeconds(State.EventsCore!.BattleEvent.NextBattleTime - World.Now + 60));
        await World.Player.Refresh();
        await Pause();
        var retry = new TaskCompletionSource();
        Faults.Set("/clans/clan-user/battle-info", Fault.Code(1));
        await ComeBackAt(World.Now);

        // The card's retry stays under way until the task is completed, so the page opens in the
        // middle of it. It must wait for that answer and not show the earlier error.
        Faults.Set("/clans/clan-user/battle-info", Fault.Hold(retry.Task));
        await Tap(Texts.ClansUiRetry);
        await Tap(Card);
        var page = World.All<BattleEventFragment>().Single();
        Assert.False(page.Shows(Texts.ClansErrorCommonTitle));

        retry.SetResult();
        await Settle();
        Assert.Single(page.All<ClanCellController>());
    }, AsShipped);

    /// <summary>
    /// Needs a card on the screen. The page is returned so that the caller can close it or watch it
    /// as time goes on.
    /// </summary>
    private async Task<BattleEventFragment> SeeResult(Phrase words)
    {
        await Tap(Card);
        var page = World.All<BattleEventFragment>().Single();
        Assert.True(page.Shows(words));
        Assert.Single(page.All<ClanCellController>());
        return page;
    }

    /// <summary>
    /// The time is absolute, in seconds. The current time skips nothing and merely shows the clans
    /// again.
    /// </summary>
    private Task ComeBackAt(long time)
    {
        World.Skip(TimeSpan.FromSeconds(time - World.Now));
        World.Core.Show();
        return Settle();
    }

    /// <summary>
    /// Leaves out Show on purpose, as the open card or page has to notice the new time without it.
    /// </summary>
    private async Task GoTo(long time)
    {
        World.Skip(TimeSpan.FromSeconds(time - World.Now));
        await Settle();
    }
}

/*
 * Checks the way of a shared resource from the request in the clan chat to the stock of the player
 * who asked. Ask must run first in a test, as it fills the asker, the donor and the request that
 * the other steps use. The donor then sends gifts with SendResource, the asker collects them with
 * ValidateWithServer, and a separate step hands them to the game. Faults and restarts are put
 * between these steps to show that no gift is lost or counted twice.
 */
using Tarrowind.Clans.ResourceShare;

namespace Tarrowind.Clans.Tests.Modules;

public sealed class WarehouseTests : ClansTest
{
    private const string Give = "/clans/clan-user/give-resource", Grab = "/clans/clan-user/grab-resources";

    /// <summary>
    /// Ask sets these. A restart yields a new player object, so a test has to assign it here again.
    /// </summary>
    private SamplePlayer asker = null!, donor = null!;
    private ClanChatFeedItem request = null!;

    /// <summary>
    /// Looked up on each use, so that it belongs to the current player object after a restart.
    /// </summary>
    private Warehouse Askers => asker.State.Warehouse!;

    private Warehouse Donors => donor.State.Warehouse!;

    [Fact]
    public void A_resource_is_asked_for_given_up_to_the_limit_and_taken() => Play(async () =>
    {
        await Ask();
        await Fails(-1, Askers.RequestResource(SampleGame.Resources[1], 10));
        // A gift is 2, so a stock of 1 does not suffice.
        donor.Game.Stock[0] = 1;
        await Fails((long)GiveResourceRequestError.NotEnoughResource, Donors.SendResource(request));

        donor.Game.Stock[0] = 20;
        // Seven gifts of 2 are sent at once, but the request takes 10. Five get through with
        // running totals of 2 to 10, and the donor keeps 20 - 10 = 10. The count of five calls
        // shows that the refused gifts were stopped before the server was asked.
        var gifts = await Task.WhenAll(Enumerable.Range(0, 7).Select(_ => Donors.SendResource(request)));
        Assert.Equal(
            [2, 4, 6, 8, 10], gifts.Select(static gift => gift.Value?.Transition.resourceCollected).OfType<double>().Order());
        Assert.Equal((10, 600, 5), (donor.Game.Stock[0], donor.Game.Gold, CountOf("clan-user/give-resource")));

        Assert.Equal(10, Assert.Single(await Succeeds(asker.Core.Connection.CheckResources(asker.Id))).currentValue);
        // Two checks at the same time must not take in the same donations twice.
        await Task.WhenAll(Succeeds(Askers.ValidateWithServer()), Succeeds(Askers.ValidateWithServer()));
        var first = Askers.State.IncomingDonations[0];
        Assert.Equal((true, false), (Askers.SendIncomingDonationToGame(first), Askers.SendIncomingDonationToGame(first)));
        Askers.SendAllIncomingDonationsToGame();
        // The asker began with 20 and received 10.
        Assert.Equal((30, false), (asker.Game.Stock[0], Askers.State.HasIncomingDonations));
        Assert.Equal(["krgc_clans_clan_created", "Запросы ресурсов"], asker.Game.Reported);
    });

    [Fact]
    public void Two_quick_donations_cannot_share_the_same_resources() => Play(async () =>
    {
        await Ask();
        donor.Game.Stock[0] = 3;

        // The first gift must reserve its 2 out of 3 before its reply arrives, so that the second
        // finds 1 and is refused without a call.
        var gifts = await Task.WhenAll(Donors.SendResource(request), Donors.SendResource(request));

        Assert.Equal([0, (long)GiveResourceRequestError.NotEnoughResource], gifts.Select(static gift => gift.Code));
        Assert.Equal((1, 1), (donor.Game.Stock[0], CountOf("clan-user/give-resource")));
    });

    [Theory]
    [InlineData("reply", "tries again", 18, 22)]
    [InlineData("reply", "restarts", 20, 22)]
    [InlineData("request", "tries again", 18, 22)]
    [InlineData("request", "restarts", 20, 20)]
    public void An_unanswered_donation_costs_nothing_and_trying_again_does_not_double_it(
        string lost, string then, double left, double received) => Play(async () =>
    {
        await Ask();
        // With a lost reply the server has booked the gift, while a dead request never reached it.
        // Hence after a restart the asker has 22 in the first case and 20 in the second. Trying
        // again ends at 18 and 22 in both.
        Faults.Set(Give, lost == "reply" ? Fault.LostReply : Fault.Dead, AllTries);
        Assert.False((await Donors.SendResource(request)).Succeeded);
        Assert.Equal((true, 20), (Donors.CanDonate(request.info.requestId), donor.Game.Stock[0]));

        if (then == "restarts")
            donor = await World.Restart(donor);
        else
            await Succeeds(Donors.SendResource(request));
        await Pause();

        await Succeeds(Askers.ValidateWithServer());
        Askers.SendAllIncomingDonationsToGame();
        Assert.Equal((left, received), (donor.Game.Stock[0], asker.Game.Stock[0]));
    });

    [Fact]
    public void Donations_arrive_once_even_if_the_reply_that_hands_them_out_is_lost_and_the_game_restarts() => Play(async () =>
    {
        await Ask();
        await Succeeds(Donors.SendResource(request));
        Faults.Set(Grab, Fault.LostReply, AllTries);
        await Fails(-1, Askers.ValidateWithServer());
        // This second gift makes the expected stock 20 + 2 + 2 = 24. The first one was already
        // handed out in the reply that got lost.
        await Succeeds(Donors.SendResource(request));

        asker = await World.Restart(asker);
        await Pause();
        await Succeeds(Askers.ValidateWithServer());
        Askers.SendAllIncomingDonationsToGame();
        // Another restart after the delivery would show a donation that is delivered again.
        asker = await World.Restart(asker);
        await Pause();
        Assert.Equal((24, false), (asker.Game.Stock[0], Askers.State.HasIncomingDonations));
    });

    [Fact]
    public void Many_donations_come_in_batches_of_which_the_good_ones_are_kept_until_they_are_too_old() => Play(async () =>
    {
        await Ask();
        var listed = string.Join(',', Enumerable.Range(0, 181).Select(static id => $$"""{"donation_id":"{{id}}","value":1}"""));
        // The spaces between the closing braces are needed, as two in a row would end an
        // interpolation in this kind of string.
        Faults.Set("/clans/clan-user/check-resource",
            Fault.Body($$"""{"error_code":0,"response":{"requests":{"1":{"donations":[{{listed}}]} } } }"""), 1);
        // The 181 donations go out in batches of 90, 90 and 1. Two calls get this good answer and
        // the third meets the real server, which does not know these donations.
        Faults.Set(Grab, Fault.Body("""{"error_code":0,"response":{"grabbed":true}}"""), 2);

        await Fails(-1, Askers.ValidateWithServer());
        Assert.Equal((3, true), (CountOf("clan-user/grab-resources"), Askers.State.IsNeedValidation));
        // Either a batch of 90 or the single donation fails, depending on which call comes last,
        // so 181 - 90 = 91 or 181 - 1 = 180 remain.
        Assert.Contains(Askers.State.IncomingDonations.Count, new[] { 91, 180 });

        // The game refuses the donations, as it has no such resource. They are kept until they are too old.
        Askers.SendAllIncomingDonationsToGame();
        Assert.True(Askers.State.HasIncomingDonations);
        World.Skip(TimeSpan.FromDays(3.1));
        Askers.ValidateIncomingDonations();
        Assert.False(Askers.State.HasIncomingDonations);
    });

    [Fact]
    public void An_expired_request_is_offered_no_more() => Play(async () =>
    {
        await Ask();
        World.Skip(TimeSpan.FromHours(25));

        await Fails((long)GiveResourceRequestError.ExpiredRequest, Donors.SendResource(request));
        Assert.Equal((false, 20), (Donors.CanDonate(request.info.requestId), donor.Game.Stock[0]));
    });

    private async Task Ask()
    {
        var players = await ClanOf("Ann", "Bob");
        asker = players[0];
        donor = players[1];
        await Succeeds(Askers.RequestResource(SampleGame.Resources[0], SampleGame.RequestAmount));
        // The donor needs the request as it stands in their own timeline. It is the newest entry,
        // and the cast fails if anything else comes first.
        request = (ClanChatFeedItem)(await Succeeds(donor.Core.GetTimeline(1))).FeedItems[0];
    }
}

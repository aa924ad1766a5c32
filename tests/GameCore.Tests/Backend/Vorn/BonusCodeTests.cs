/*
 * Redeems bonus codes against a test server, some through the coupon panel and some through
 * RequestCode, and checks what the receiver has paid. xUnit builds a new instance for each case,
 * so the server's faults and request log and the receiver's Paid list start fresh. OpenPanel
 * starts a game, subscribes the receiver and opens the panel with a given clipboard. The receiver
 * is shared by the games of a test, so its list adds up across restarts and shows a code that was
 * paid twice.
 */
using Tarrowind.GameCore.Networking;
using Tarrowind.GameCore.Ui.Settings;
using Tarrowind.Vorn;
using Tarrowind.Vorn.Modules.Codes;

namespace Tarrowind.GameCore.Tests.Backend.Vorn;

public sealed class BonusCodeTests : IDisposable
{
    private const string Use = "/vorn/code/use";

    private readonly TestServer server = new();
    private readonly CodeReceiver receiver = new();

    /// <summary>
    /// GIFT100 is the one code added here. WELCOME, OLDHARVEST and LUCKYSPIN are known to the test
    /// server without it.
    /// </summary>
    public BonusCodeTests() => server.Services.Codes.Add("GIFT100", """{"add":{"gold":100}}""");

    /// <summary>
    /// The link has a space before it, a line break after it and other parameters around the code,
    /// of which GIFT100 alone must be left. "Welcome" is accepted from the clipboard in mixed case,
    /// while "gift100" in small letters is not, as the next test shows.
    /// </summary>
    [Theory]
    [InlineData("GIFT100", 100)]
    [InlineData(" https://example.test/gift?from=ann&code=GIFT100&x=1\n", 100)]
    [InlineData("Welcome", 500)]
    public void A_copied_code_or_link_stands_in_the_panel_and_pays_once(string copied, long gold)
    {
        var game = OpenPanel(copied);

        game.Host.Tap(game.Canvas.All<Button>().Single(button => button.Text == Texts.KrgcUiCouponApply));
        // Enter asks for the same code right after the tap. The single request counted at the end
        // shows that the two do not send it twice.
        game.Host.PressKey(Key.Enter);
        game.Host.Run(1);
        Assert.Empty(game.Canvas.All<CouponPanel>());
        Assert.Contains(Texts.KrgcUiBonusTitle, game.Alerts);
        game.Tap(Texts.KrgcUiBonusTake);

        // Nothing is typed this time: the clipboard still holds the copied text, which fills the
        // field of the new panel again.
        KRGC.Features.Screens()!.CoreScreensSystem!.OpenCouponPanel();
        game.Tap(Texts.KrgcUiCouponApply);
        Assert.Equal(Texts.KrgcUiCouponUsed, FieldOf(game).Fault);
        Assert.Equal([gold], receiver.Paid);
        // One request in total means that the answer "used" for the second attempt was given
        // without asking the backend.
        Assert.Single(server.Requests.To(Use));
    }

    [Fact]
    public void A_copied_word_stays_out_of_the_field_but_a_code_may_be_typed_in_small_letters()
    {
        var game = OpenPanel("gift100");
        Assert.Equal("", FieldOf(game).Text);

        // Small letters keep a copied word out of the field, but typed ones are taken as the code
        // GIFT100 and pay 100.
        game.Host.Type("gift100");
        game.Tap(Texts.KrgcUiCouponApply);

        Assert.Equal([100], receiver.Paid);
    }

    /// <summary>
    /// A text with spaces, a word with a hyphen and a link whose code parameter is empty must each
    /// be turned down before anything is sent.
    /// </summary>
    [Theory]
    [InlineData("my shopping list")]
    [InlineData("gift-100")]
    [InlineData("bulwarth://gift?code=")]
    public void What_is_no_code_is_refused_without_a_request_until_the_player_types_again(string text)
    {
        var game = OpenPanel("not for the field");
        Assert.Equal(("", true), (FieldOf(game).Text, FieldOf(game).Fault.IsEmpty));

        game.Host.Clipboard = text;
        game.Tap(Texts.KrgcUiCouponPaste);
        game.Tap(Texts.KrgcUiCouponApply);
        Assert.False(FieldOf(game).Fault.IsEmpty);
        // A single typed letter must clear the fault, whatever the rest of the field holds.
        game.Host.Type("X");

        Assert.True(FieldOf(game).Fault.IsEmpty);
        Assert.Empty(server.Requests.To(Use));
    }

    [Theory]
    [MemberData(nameof(TestServer.Failures), MemberType = typeof(TestServer)), InlineData("too busy")]
    public void After_a_failure_the_same_code_can_be_tried_again(string fault)
    {
        var game = OpenPanel("GIFT100");
        server.Faults.Set(Use, TestServer.FaultOf(fault));

        game.Tap(Texts.KrgcUiCouponApply);
        // How long a request takes to fail depends on the fault, so the game runs until the field
        // shows one instead of for a fixed time.
        game.RunUntil(() => !FieldOf(game).Fault.IsEmpty);
        // A refusal is an answer of the backend and gets the general error text. With the other
        // faults no usable answer came, so the player is told that the code was not sent.
        Assert.Equal(fault == "refusal" ? Texts.KrgcUiCouponError : Texts.KrgcUiCouponUnsent, FieldOf(game).Fault);
        Assert.Empty(receiver.Paid);
        server.Faults.Clear();
        // The code is still in the field after the failure, so Enter alone sends it again.
        game.Host.PressKey(Key.Enter);
        game.Host.Run(1);

        Assert.Equal([100], receiver.Paid);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_code_whose_reply_was_lost_pays_once_when_it_is_typed_again_or_at_the_next_start(bool isTypedAgain)
    {
        var player = DataFolder.Temporary();
        var game = new BackendGame(server, player);
        game.Vorn.SubscribeForBonusData(receiver);
        // The fault lasts for MostTries tries, which uses up the retries of one request. The first
        // Redeem therefore fails, and the next request meets a working server.
        server.Faults.Set(Use, Fault.LostReply, NetworkApiRequest.MostTries);
        Assert.False(Redeem().Succeeded);
        Assert.Empty(receiver.Paid);
        if (isTypedAgain)
            Assert.True(Redeem().Succeeded);

        // Without a second typing, the first start has to bring the payment. The second start
        // shows that it is not made again, since the shared receiver would then list 100 twice.
        for (var starts = 0; starts < 2; starts++)
        {
            game.Host.Close();
            game = new BackendGame(server, player);
            game.Vorn.SubscribeForBonusData(receiver);
            game.Host.Run(1);
            Assert.Equal([100], receiver.Paid);
        }

        // The code counts as used by now, although the player never got the reply to the first
        // request.
        Assert.Equal((long)FailCode.CodeUsed, Redeem().Code);

        Reply<Null> Redeem() => game.Host.Await(game.Vorn.RequestCode("GIFT100"));
    }

    [Theory]
    [InlineData("NOSUCHCODE", "KRGC_UI_COUPON_ERROR")]
    [InlineData("OLDHARVEST", "KRGC_UI_COUPON_EXPIRED")]
    public void A_refused_code_says_why(string code, string fault)
    {
        var game = OpenPanel(code);

        game.Tap(Texts.KrgcUiCouponApply);

        Assert.Equal(Phrase.Of(fault), FieldOf(game).Fault);
    }

    [Fact]
    public void A_code_pays_although_its_panel_was_closed_before_the_answer()
    {
        var game = OpenPanel("GIFT100");
        var answer = new TaskCompletionSource();
        // The server keeps its answer back until the task is completed, so the panel can be closed
        // while the request is under way.
        server.Faults.Set(Use, Fault.Hold(answer.Task));

        game.Tap(Texts.KrgcUiCouponApply);
        game.Host.PressKey(Key.Escape);
        game.Host.Run(0.5f);
        Assert.Empty(game.Canvas.All<CouponPanel>());
        answer.SetResult();

        game.RunUntil(() => receiver.Paid.Count == 1);
    }

    [Theory]
    [InlineData("dead")]
    [InlineData("500")]
    [InlineData("garbage")]
    public void The_code_of_the_launch_link_is_sent_until_the_backend_has_taken_it_once(string fault)
    {
        // "%31" is the escaped digit 1, so "GIFT%3100" must be read as GIFT100. The parameter
        // "barcode" ends in "code" and comes first, so a plain search for "code=" would find 7.
        var game = new BackendGame(server, machine: stage =>
            stage.Platform.Device = stage.Platform.Device with { LaunchQuery = "barcode=7&code=GIFT%3100&from=ann" });
        server.Faults.Set(Use, TestServer.FaultOf(fault), times: 1);

        game.Vorn.SubscribeForBonusData(receiver);
        // Three resumes give the client more chances to send than it needs. Two requests in the
        // end, the failed one and the one that was taken, show that it stops after success.
        for (var resumes = 0; resumes < 3; resumes++)
        {
            game.Host.Run(0.5f);
            game.Host.Pause(1);
        }

        Assert.Equal([100], receiver.Paid);
        Assert.Equal(["GIFT100", "GIFT100"], server.Requests.To(Use).Select(request => request["code"]));
    }

    [Fact]
    public void A_game_that_fails_to_take_one_code_is_given_the_next()
    {
        var game = new BackendGame(server, machine: static stage =>
            stage.Platform.Device = stage.Platform.Device with { LaunchQuery = "code=GIFT100" });
        receiver.IsBroken = true;
        game.Vorn.SubscribeForBonusData(receiver);
        // The exception thrown in ApplyCode comes out of the frame loop, so the test has to catch
        // it here before the game can go on.
        Assert.Throws<AggregateException>(() => game.Host.Run(1));

        receiver.IsBroken = false;
        // WELCOME reaches the server but its reply is lost, so the resume below has to fetch what
        // is owed.
        server.Faults.Set(Use, Fault.LostReply, NetworkApiRequest.MostTries);
        Assert.False(game.Host.Await(game.Vorn.RequestCode("WELCOME")).Succeeded);
        game.Host.Pause(1);
        game.Host.Run(1);

        // The list has 500 alone: the code at which the receiver threw is not handed over again,
        // and it does not block the one after it.
        Assert.Equal([500], receiver.Paid);
    }

    [Fact]
    public void Codes_that_need_a_restart_wait_for_it_and_share_one_alert()
    {
        var player = DataFolder.Temporary();
        var game = new BackendGame(server, player);
        // No receiver is subscribed yet, so the request fails with -1. The same code succeeds two
        // lines further down, so this attempt has not used it up.
        Assert.Equal(-1, Redeem("GIFT100").Code);
        // This receiver asks for a restart. The shared one, whose list is checked at the end, is
        // subscribed after that restart.
        game.Vorn.SubscribeForBonusData(new CodeReceiver { NeedsRestart = true });
        Assert.All(["GIFT100", "WELCOME", "LUCKYSPIN"], code => Assert.True(Redeem(code).Succeeded));
        Assert.Contains(Texts.KrgcUiRestartTitle, game.Alerts);

        for (var starts = 0; starts < 2; starts++)
        {
            // The last game was never closed, so it counts as killed.
            game = new BackendGame(server, player);
            game.Vorn.SubscribeForBonusData(receiver);
            // The first start pays the three waiting codes and adds them up in one alert, 100 +
            // 500 + 0 = 600. The second start has nothing left to pay and shows no such alert.
            Assert.Equal(starts == 0, game.Alerts.Contains(Phrase.Words("+{0}", 600L)));
        }

        Assert.Equal([100, 500, 0], receiver.Paid);

        Reply<Null> Redeem(string code) => game.Host.Await(game.Vorn.RequestCode(code));
    }

    [Fact]
    public void A_game_that_has_stopped_listening_uses_up_no_code_and_still_tells_of_what_it_pays_by_itself()
    {
        var game = OpenPanel("GIFT100");
        game.Vorn.UnsubscribeForBonusData();

        game.Tap(Texts.KrgcUiCouponApply);
        Assert.Empty(server.Requests.To(Use));
        // The round button closes the panel, which is still open because the code was not sent.
        game.Host.Tap(game.Canvas.All<CouponPanel>().Single().All<RoundButton>().Single());
        // The game reports 70 gold that it paid by itself. The alert must come although no
        // receiver is subscribed.
        game.Vorn.CodeActivated(new BonusData(70, HasOtherStuff: false));
        game.Host.Run(1);

        Assert.Empty(game.Canvas.All<CouponPanel>());
        Assert.Contains(Phrase.Words("+{0}", 70L), game.Alerts);
    }

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Single throws unless exactly one field is on the screen, so this may be called only while
    /// the panel is open.
    /// </summary>
    private static Field FieldOf(BackendGame game) => game.Canvas.All<Field>().Single();

    /// <summary>Opens the panel for codes as a player does, from the settings.</summary>
    private BackendGame OpenPanel(string copied)
    {
        var game = new BackendGame(server);
        game.Vorn.SubscribeForBonusData(receiver);
        // The clipboard has to be filled before the panel opens, because the panel looks at it
        // while opening.
        game.Host.Clipboard = copied;
        KRGC.Features.Screens()!.CoreScreensSystem!.OpenFragment(CoreFragmentKind.Settings);
        game.Host.Run(0.5f);
        var row = game.Canvas.All<SettingRow>()
            .Single(row => row.Shows(Texts.KrgcUiSettingsCoupon));
        game.Host.Tap(row.All<RoundButton>().Single());
        game.Host.Run(0.5f);
        return game;
    }
}

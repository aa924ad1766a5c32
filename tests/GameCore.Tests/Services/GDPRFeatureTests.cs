/*
 * Checks when the privacy question is put to a player and when its result is kept, using a local
 * test server for geolocation and sign-up. A test sets the server's country or fault, starts the
 * game and calls Check, which leaves the request running and counts it in completions once it
 * ends. An open question therefore shows as a count that has not risen.
 */
using Tarrowind.GameCore.Features.GDPR;

namespace Tarrowind.GameCore.Tests.Services;

public sealed class GDPRFeatureTests : IDisposable
{
    private const string Geolocation = "/geo", SignUp = "/vorn/privacy/agreement";

    private readonly TestServer server = new();
    private readonly TestServices game;
    private int completions;

    public GDPRFeatureTests() => game = new TestServices(server);

    public void Dispose() => server.Dispose();

    /// <param name="answer">The geolocation's answer: a country or a fault.</param>
    [Theory]
    [InlineData("DE", "US", "7", true, true)]
    [InlineData("US", "DE", "7", false, true)]
    [InlineData("DE", "US", "", true, false)]
    [InlineData("dead", "DE", "7", true, false)]
    [InlineData("silent", "US", "7", false, false)]
    [InlineData("garbage", "DE", "7", true, false)]
    [InlineData("refusal", "US", "7", false, false)]
    public void Listed_countries_are_asked_and_only_the_service_settles_a_case_for_good(
        string answer, string device, string playerId, bool isAsked, bool isSettled)
    {
        game.Platform.Device = game.Platform.Device with { Country = device };
        // Two letters are a country code, and anything longer names a fault of the geolocation
        // service.
        if (answer.Length == 2)
            server.Services.Geolocation.Country = answer;
        else
            server.Faults.Set(Geolocation, TestServer.FaultOf(answer));
        game.Start();

        Check(playerId);
        Assert.Equal((isAsked, isAsked ? 0 : 1), (game.Shows(Texts.KrgcUiGdprSignUp), completions));
        if (isAsked)
            game.Tap(Texts.KrgcUiGdprSignUp);
        Assert.Equal(1, completions);
        // Sign-up is sent only for the country the service gave. In the "dead" row the player is
        // asked because of the device's DE, yet nothing is sent.
        Assert.Equal(answer == "DE" ? ["DE"] : [], server.Requests.To(SignUp).Select(static request => request["country"]));

        server.Faults.Clear();
        // FR leads to the question too, so an unsettled case stays open at 1 completion, while a
        // settled one passes at once and makes it 2.
        server.Services.Geolocation.Country = "FR";
        Check(playerId);
        Assert.Equal(isSettled ? 2 : 1, completions);
    }

    [Fact]
    public void Without_the_fallback_and_after_a_failed_sign_up_the_player_tries_again()
    {
        game.Config = game.Config with { GDPR = new() { WorkWithoutInternet = false } };
        server.Services.Geolocation.Country = "DE";
        // Each fault strikes once, so the first retry of either request gets through.
        server.Faults.Set(Geolocation, Fault.Status500, times: 1);
        server.Faults.Set(SignUp, Fault.Status500, times: 1);
        game.Start();

        Check("7");
        game.Tap(Texts.KrgcInitErrorBtn);
        game.Tap(Texts.KrgcUiGdprSignUp);
        game.Host.PressKey(Key.Escape);
        // Escape does not get the player past the failed sign-up: the error stays and the check
        // remains open.
        Assert.Equal((true, 0), (game.Shows(Texts.KrgcGdprSignUpError), completions));

        game.Tap(Texts.KrgcUiGdprSignUp);
        Assert.Equal(1, completions);
    }

    private void Check(string playerId)
    {
        // Not awaited, because the check may wait for a tap that the test makes only after this
        // method returns.
        Complete().Forget();
        game.Host.Run(6);

        async Task Complete()
        {
            await KRGC.Features.GDPR()!.CheckForGDPR(playerId);
            completions++;
        }
    }
}

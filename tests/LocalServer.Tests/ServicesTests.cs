using System.Net;
using System.Text.RegularExpressions;
using static Tarrowind.LocalServer.Tests.PlainClient;

namespace Tarrowind.LocalServer.Tests;

public sealed class ServicesTests
{
    [Fact]
    public async Task Time_and_country_come_in_the_forms_of_their_services()
    {
        await using var server = await ServerUnderTest.Start();
        server.Host.Geolocation.Country = "de";

        var time = (await server.Get("/time/api/gettime?rand_key=12345"))["response"]!;

        Assert.Equal($"{server.Now}", (string)time["time"]!);
        Assert.Equal(Md5($"{server.Now}12345{Secret("time", "api_key")}"), (string)time["out_key"]!);
        Assert.Equal("DE", (await server.Get($"/geo/json/?key={Secret("geo", "api_key")}")).Row("countryCode"));
        Assert.Equal(HttpStatusCode.Forbidden, (await server.Http.GetAsync("/geo/json/?key=guess")).StatusCode);
    }

    [Fact]
    public async Task An_installation_rewards_the_inviter_with_the_same_answer_every_time_and_nobody_else()
    {
        await using var server = await ServerUnderTest.Start();
        var ann = await server.NewPlayer();
        var bob = await server.NewPlayer();
        var link = (await server.Get($"/referrals/player/get-link?player_id={ann.Id}"))["response"].Row("link");
        await server.Http.GetStringAsync(link);
        var id = server.Host.Referrals.AddInstallation(ann.Id, "friend");

        Assert.Equal(ErrorCodes.UnknownInstallation, (await Take(bob)).Code);
        var check = Md5($"{RandKey}{Secret("referrals", "check_word")}{ann.Id}1{Secret("referrals")}");
        for (var asked = 0; asked < 2; asked++)
            Assert.Equal($"1 {check}", (await Take(ann)).Value.Row("reward_count", "out_key"));

        var list = await server.Post(
            "/referrals/player/get-reward-list", Signed("referrals", ann.Id, new() { ["player_id"] = ann.Id }));
        Assert.Equal($"{id} true", Assert.Single(list.Value["rewarded_list"].Items()).Row("installation_id", "status"));
        Assert.Equal($"{server.Now}", list.Value["clicked_list"].Column("click_timestamp"));

        Task<Envelope> Take(TestPlayer player) => server.Post(
            "/referrals/player/take-reward-for-list",
            Signed("referrals", id + player.Id, new() { ["player_id"] = player.Id, ["ids[0]"] = id }));
    }

    [Theory]
    [InlineData(23, "127.0.0.1", true)]
    [InlineData(25, "127.0.0.1", false)]
    [InlineData(0, "10.0.0.7", false)]
    public async Task A_new_player_is_invited_by_the_last_link_that_their_address_opened_within_a_day(
        int hoursLater, string visitor, bool isInvited)
    {
        await using var server = await ServerUnderTest.Start();
        var ann = await server.NewPlayer();
        var bob = await server.NewPlayer();
        foreach (var inviter in new[] { bob, ann, ann })
        {
            var link = await server.Get($"/referrals/player/get-link?player_id={inviter.Id}");
            await server.Http.GetStringAsync(link["response"].Row("link"));
        }

        server.Host.Execute("UPDATE invitation_clicks SET address = replace(address, '127.0.0.1', @visitor)", new { visitor });
        server.Advance(hours: hoursLater);
        var friend = await server.NewPlayer();

        var ofAnn = await ListOf(ann);
        var ofBob = await ListOf(bob);
        Assert.Equal(isInvited ? friend.Id : "", ofAnn.Value["rewarded_list"].Column("installer_id"));
        Assert.Equal(isInvited ? 0 : 2, ofAnn.Value["clicked_list"].Items().Count());
        Assert.Empty(ofBob.Value["rewarded_list"].Items());

        Task<Envelope> ListOf(TestPlayer player) => server.Post(
            "/referrals/player/get-reward-list", Signed("referrals", player.Id, new() { ["player_id"] = player.Id }));
    }

    [Theory]
    [InlineData(true, "../save:1", HttpStatusCode.OK)]
    [InlineData(true, "another", HttpStatusCode.NotFound)]
    [InlineData(false, "../save:1", HttpStatusCode.Forbidden)]
    public async Task A_save_comes_back_by_its_name_where_saves_are_shared(bool isShared, string name, HttpStatusCode status)
    {
        await using var server = await ServerUnderTest.Start(new ServerSettings(null) { SharesSaves = isShared });
        var bytes = System.Security.Cryptography.RandomNumberGenerator.GetBytes(400_000);
        Assert.Equal("1", (await Export([1])).Value.Row("status"));
        Assert.Equal("2", (await Export(bytes)).Value.Row("status"));

        var reply = await server.Http.PostAsync(
            "/exchange/state/get-by-name", Encode(Signed("exchange", $"{name}com.b", Names(name))));

        Assert.Equal(status, reply.StatusCode);
        Assert.Equal(status == HttpStatusCode.OK, (await reply.Content.ReadAsByteArrayAsync()).SequenceEqual(bytes));

        static Form Names(string name) => new() { ["state_meta[name]"] = name, ["state_meta[package_name]"] = "com.b" };

        Task<Envelope> Export(byte[] archive)
        {
            var body = new MultipartFormDataContent { { new ByteArrayContent(archive), "state_file", "save" } };
            foreach (var (member, value) in Signed("exchange", "com.b../save:1", Names("../save:1")))
                body.Add(new StringContent($"{value}", null, "application/json"), member);
            return server.Post("/exchange/state/save", body);
        }
    }

    [Fact]
    public async Task No_banner_and_no_page_leads_to_a_dead_address()
    {
        await using var server = await ServerUnderTest.Start();
        var banners = (await server.Get("/banners/list"))["response"]!["banners"];
        List<string> links = [.. banners.Column("img").Split(' '), .. banners.Column("link").Split(' ')];

        for (var i = 0; i < links.Count; i++)
        {
            var found = Regex.Matches(await server.Http.GetStringAsync(links[i]), "(?:href|src)=\"([^\"]+)\"");
            links.AddRange([.. found.Select(link => link.Groups[1].Value).Except(links)]);
        }

        Assert.Contains("/pages/partners", links);
        Assert.Equal(
            HttpStatusCode.NotFound, (await server.Http.GetAsync("/banners/..%2F..%2Fconfig%2Fdeployment.json")).StatusCode);
    }
}

/*
 * Runs the local server and talks to it as a client would, covering the configuration archive and
 * its hashes, file versions, bonus codes and signed agreements. Each test starts its own server
 * through ServerUnderTest and disposes it at the end. Requests go out as forms through Post; Files
 * fetches the announced file list, and Device holds the fields that identify the caller.
 */
using System.IO.Compression;
using static Tarrowind.LocalServer.Tests.PlainClient;

namespace Tarrowind.LocalServer.Tests;

public sealed class BackendTests
{
    [Fact]
    public async Task The_archive_holds_the_configuration_under_the_announced_hashes_and_no_secret()
    {
        await using var server = await ServerUnderTest.Start();
        var files = await Files(server);

        var bytes = await server.Http.GetByteArrayAsync((string)files["zip"]!);

        AssertHash(files, bytes);
        using var archive = new ZipArchive(new MemoryStream(bytes));
        // Equal counts, together with the lookup of each listed name below, mean that the archive
        // holds no unlisted entry.
        Assert.Equal(archive.Entries.Count, files["resources_list"].Items().Count);
        Assert.NotNull(archive.GetEntry("Resources/main_defaults.json"));
        foreach (var file in files["resources_list"].Items())
        {
            var text = await new StreamReader(archive.GetEntry($"Resources/{file["filename"]}")!.Open()).ReadToEndAsync();
            AssertHash(file, System.Text.Encoding.UTF8.GetBytes(text));
            Assert.DoesNotContain(Secret("game"), text);
        }

        static void AssertHash(JsonNode entry, byte[] content)
        {
            // A hash has the form prefix-digest, where the digest is the MD5 of the prefix, the
            // secret and the MD5 of the content. The archive and the single files follow the same
            // rule.
            var parts = ((string)entry["hash"]!).Split('-');
            Assert.Equal(Md5(parts[0] + Secret("vorn") + Md5(content)), parts[1]);
        }
    }

    [Fact]
    public async Task The_version_of_the_files_outlasts_a_restart_and_rises_with_an_edit()
    {
        // All four runs share this folder, which is what carries the version over. Each server is
        // disposed at the end of its turn, before the next one starts and before the folder is
        // deleted.
        var folder = Directory.CreateTempSubdirectory("server-");
        List<int> versions = [];
        foreach (var isEdited in new[] { false, false, true, false })
        {
            await using var server = await ServerUnderTest.Start(new ServerSettings(folder.FullName));
            if (isEdited)
                server.Host.Files.Replace("offers_defaults.json", "{}");
            versions.Add((int)(await Files(server))["version"]!);
        }

        folder.Delete(recursive: true);
        // The plain restart keeps 1 and the edit in the third run gives 2. The fourth run makes no
        // edit, yet starting after the edited one raises the version again, to 3.
        Assert.Equal([1, 1, 2, 3], versions);
    }

    [Fact]
    public async Task A_bonus_code_works_until_its_limit_or_expiry_and_later_only_for_devices_that_have_used_it()
    {
        await using var server = await ServerUnderTest.Start();
        // Devices a and b use up the limit of 2, so c is refused, while a may repeat the code and
        // gets the same 7 gold. Lower case works too.
        server.Host.Codes.Add("PAIR", """{"add":{"gold":7}}""", limit: 2);
        server.Host.Codes.Add("TODAY", "{}", expires: ServerUnderTest.Beginning.AddHours(1));

        Assert.Equal(7, (int)(await Use("a", "pair")).Value["action_data"]!["add"]!["gold"]!);
        Assert.Equal(0, (await Use("b", "PAIR")).Code);
        Assert.Equal(ErrorCodes.CodeExpired, (await Use("c", "PAIR")).Code);
        Assert.Equal(7, (int)(await Use("a", "PAIR")).Value["action_data"]!["add"]!["gold"]!);
        Assert.Equal(ErrorCodes.UnknownCode, (await Use("a", "GUESS")).Code);
        Assert.Equal(ErrorCodes.UnknownApiKey, (await Use("a", "WELCOME", key: "guess")).Code);
        Assert.Equal(0, (await Use("a", "WELCOME")).Code);
        Assert.Equal(0, (await Use("a", "TODAY")).Code);
        // Moves the clock by the full hour after which TODAY expires: b, who comes too late, is
        // refused, but a has used the code before and still succeeds.
        server.Advance(hours: 1);
        Assert.Equal(ErrorCodes.CodeExpired, (await Use("b", "TODAY")).Code);
        Assert.Equal(0, (await Use("a", "TODAY")).Code);

        // Without a key the valid one is sent; only the check for an unknown key passes its own.
        Task<Envelope> Use(string device, string code, string? key = null) => server.Post(
            "/vorn/code/use", new Form { ["vorn_key"] = key ?? Secret("vorn", "api_key"), ["udid"] = device, ["code"] = code });
    }

    [Theory]
    [InlineData("p1")]
    [InlineData(null)]
    public async Task An_agreement_is_signed_and_a_second_one_is_a_duplicate(string? player)
    {
        await using var server = await ServerUnderTest.Start();
        // The signature joins device, player, random key and secret in this order. A null player
        // adds nothing to the text, so it begins with dev1 followed directly by the random key.
        var form = Merge(Device, new()
        {
            ["game_player_id"] = player,
            ["country"] = "DE",
            ["rand_key"] = RandKey,
            ["key"] = Md5($"dev1{player}{RandKey}{Secret("vorn")}"),
        });

        // Only the device changes while the signature still belongs to dev1, so the server must
        // notice the mismatch.
        var forged = Merge(form, new() { ["udid"] = "dev2" });
        Assert.Equal(ErrorCodes.BadSignature, (await server.Post("/vorn/privacy/agreement", forged)).Code);
        Assert.Equal("1", (await server.Post("/vorn/privacy/agreement", form)).Value.Row("status"));
        // Sending the very same form again is no error: the status changes from 1 to 2 to mark the
        // duplicate.
        Assert.Equal("2", (await server.Post("/vorn/privacy/agreement", form)).Value.Row("status"));
    }

    private static Form Device => new() { ["vorn_key"] = Secret("vorn", "api_key"), ["udid"] = "dev1" };

    private static async Task<JsonNode> Files(PlainClient client) =>
        (await client.Post("/vorn/version/check", Device)).Value["q"]!["files"]!;
}

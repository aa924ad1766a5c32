/*
 * Tests stickers, the global chat and the saved state of the clan modules. Stickers come in packs
 * that load in the background, so the tests poll StickersDictionary, which is null until the first
 * round of loading is over and empty if no pack could be used. A claim, made with
 * LoadStickersFromCache, reads the stickers and tries failed packs again; UnloadCachedStickers
 * ends it. The chat tests move the shared clock to test the pause between messages, and restarts
 * show what the save preserves.
 */
using System.IO.Compression;
using Tarrowind.Bundler;
using Tarrowind.Clans.Model.Chat.Stickers;
using Tarrowind.Engine.Drawing;
using Tarrowind.GameCore.Backend;
using Tarrowind.LocalServer.Hosting;

namespace Tarrowind.Clans.Tests.Modules;

public sealed class ChatModuleTests : ClansTest
{
    [Fact]
    public void A_bought_sticker_can_be_sent_and_is_still_owned_after_a_restart() => Play(async () =>
    {
        var players = await ClanOf("Ann", "Bob");
        var bob = players[1];
        var stickers = players[1].State.StickersStorage!;
        // The pack arrives in the background, so the test waits for a sticker it contains before
        // it looks at ownership.
        while (stickers.GetStickerData("cheers") == null)
            await Pause(0.1f);
        Assert.DoesNotContain(stickers.StickersDictionary!.Keys, stickers.CheckStickerOwned);

        // Exactly enough for the two stickers bought below. A second purchase of the same sticker
        // fails with 1, and the refused one of "hug" with -1; neither takes crystals.
        bob.Game.Crystals = 35;
        await Succeeds(stickers.TryBuySticker("fiery"));
        await Fails(1, stickers.TryBuySticker("fiery"));
        await Fails(-1, stickers.TryBuySticker("hug"));
        await Succeeds(stickers.TryBuySticker("well-done"));
        Assert.Equal((0, false), (bob.Game.Crystals, stickers.CheckStickerOwned("hug")));
        // Four attempts give three messages, so one of the two refusals is silent; the reported
        // events below show the same.
        Assert.Equal([Texts.ChatStickerBuy.Text, Texts.ChatStickerBuyError.Text, Texts.ChatStickerBuy.Text], bob.Told);

        await Succeeds(bob.Core.SendSticker("fiery"));
        Assert.True(
            (await Succeeds(players[0].Core.GetTimeline(1))).FeedItems[0] is ClanChatFeedItem { info.stickerId: "fiery" });
        Assert.Equal(
            ["krgc_clans_join_clan", "buy_stickers", "error_buy_stickers", "buy_stickers", "Отправленных стикеров"],
            bob.Game.Reported);
        // The sticker was sent once, and the restarted game must know both the ownership and that
        // count.
        Assert.Equal(1, (await World.Restart(bob)).State.StickersStorage!.GetOwnedSticker("fiery")?.UsageCount);
    });

    [Fact]
    public void Bought_stickers_outlast_a_start_without_stickers()
    {
        // Configure captures this variable, so changing it before a restart switches the module
        // for the next start.
        var hasStickers = true;
        Play(
            async () =>
            {
                var bob = await World.AddPlayer("Bob");
                var stickers = bob.State.StickersStorage!;
                while (stickers.GetStickerData("fiery") == null)
                    await Pause(0.1f);
                await Succeeds(stickers.TryBuySticker("fiery"));

                // First a start without the module, then one with it.
                foreach (var isOn in new[] { false, true })
                {
                    hasStickers = isOn;
                    bob = await World.Restart(bob);
                    Assert.Equal(isOn, bob.State.StickersStorage != null);
                    // This is the step that could lose the purchase: a save written while the
                    // module is off has to carry along the data that no module has read.
                    bob.Core.Services.Save();
                }

                Assert.True(bob.State.StickersStorage!.CheckStickerOwned("fiery"));
            },
            new ClansPlayground { Configure = configuration => configuration["modules"]["stickers"] = hasStickers });
    }

    [Fact]
    public void Each_time_the_chat_opens_the_stickers_are_read_before_they_are_seen_and_given_back_afterwards() => Play(async () =>
    {
        var stickers = World.Core.State.StickersStorage!;
        while (stickers.StickersDictionary == null)
            await Pause(0.1f);
        // Shared by both openings. Add returns false for a sprite already seen, so the second
        // opening must deliver newly read pictures and not ones given back after the first.
        var seen = new HashSet<Sprite>();
        for (var opening = 0; opening < 2; opening++)
        {
            stickers.LoadStickersFromCache();
            await Pause(0.1f);
            foreach (var sticker in stickers.StickersDictionary.Values)
            {
                // Disposed at the end of each round, so that no picture is still in use when the
                // stickers are unloaded.
                using var picture = sticker.Picture;
                var loading = picture.LoadAsync(World.Stage);
                // The load must be complete as soon as it is asked for, which shows that the claim
                // had already read the picture.
                Assert.True(loading.IsCompleted);
                Assert.True(seen.Add((await loading)!));
            }

            stickers.UnloadCachedStickers();
        }
    });

    [Fact]
    public void A_pack_that_makes_no_sense_is_downloaded_again_with_the_next_claim() => Play(async () =>
    {
        using var archive = new MemoryStream();
        // The inner using matters: the zip archive writes its directory when disposed, and the
        // bytes would be incomplete if taken before that. The result is a valid archive with a
        // meaningless configuration.
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create))
            zip.CreateEntry("config.json").Open().Write("no pack"u8);
        // Just the first download gets the bad pack; the next one reaches the server's real pack.
        Faults.Set("/bundles", Fault.Body(archive.ToArray()), times: 1);
        var server = new Deployment { Server = new Uri(World.Server.Address) };
        var stickers = new StickersStorage(
            World.Core,
            new BundleConfiguration(JSONNode.Parse("""[{"id":3,"version":2,"remote_path_android":"/bundles/court.zip"}]""")),
            World.AddComponent(new BundlerManager("", server)), new Announcements());
        while (stickers.StickersDictionary == null)
            await Pause(0.1f);
        // The dictionary exists, so loading is over, but the bad pack contributed nothing.
        Assert.Empty(stickers.StickersDictionary);

        stickers.LoadStickersFromCache();
        // Limited to 50 tries of 0.1 seconds, so that a pack that never comes fails the assertion
        // below and does not hang the test.
        for (var tries = 0; stickers.StickersDictionary.Count == 0 && tries < 50; tries++)
            await Pause(0.1f);

        Assert.NotEmpty(stickers.StickersDictionary);
    });

    [Fact]
    public void Packs_that_cannot_be_had_hold_up_none_of_the_others_and_are_tried_again_with_the_next_claim() => Play(async () =>
    {
        var folder = Directory.CreateTempSubdirectory();
        var server = new Deployment { Server = new Uri(World.Server.Address) };
        var bundler = World.AddComponent(new BundlerManager(folder.FullName, server));
        // The server gives no answer for the remote pack, which must not keep the other packs
        // waiting.
        Faults.Set("/bundles", Fault.Silence);
        // One local folder never exists, one is created later in the test, and the third pack is
        // the silent remote one.
        var config = new BundleConfiguration(JSONNode.Parse("""
            [{"id":1,"is_local":true,"local_path":"missing"}, {"id":2,"is_local":true,"local_path":"late"},
              {"id":3,"version":2,"remote_path_android":"/bundles/court.zip"}]
            """));
        var stickers = new StickersStorage(World.Core, config, bundler, new Announcements());
        while (stickers.StickersDictionary == null)
            await Pause(0.1f);
        // The dictionary is ready although nothing could be loaded, so neither a missing folder
        // nor a silent server blocks the first round.
        Assert.Empty(stickers.StickersDictionary);

        // The second local pack now appears. It lists the id "a" twice, with prices 3 and 4; the
        // first entry has to win.
        File.WriteAllText(Path.Combine(folder.CreateSubdirectory("late").FullName, "config.json"),
            """{"id":"late","stickers":[{"id":"a","price":3,"sticker_type":1},{"id":"a","price":4}]}""");
        stickers.LoadStickersFromCache();
        while (stickers.StickersDictionary.Count == 0)
            await Pause(0.1f);
        folder.Delete(recursive: true);

        // The third pack has still made no progress, so the sticker arrived without waiting for
        // it.
        Assert.Equal(0, bundler.Progress(config.AllBundleInfo[2]));
        var secret = Assert.Single(stickers.StickersDictionary.Values);
        // The sticker was written with type 1 and is not owned, and so it must not be offered for
        // show.
        Assert.Equal((3, false), (secret.Price, stickers.CheckStickerToShow(secret)));
    });

    [Fact]
    public void The_global_chat_counts_and_spaces_only_the_messages_that_the_server_took() => Play(async () =>
    {
        var ann = World.Player;
        var bob = await World.AddPlayer("Bob");
        var quota = bob.State.GlobalChat!;
        quota.SetIntroduced();
        quota.SetIntroduced();
        await Succeeds(bob.Core.SendGlobalChatMessage("de", new ChatMessage("Hallo")));
        // Refused by the server because it follows at once. It must neither lower the count, which
        // stays 9 after the one accepted message, nor start a new wait.
        await Fails(7, bob.Core.SendGlobalChatMessage("de", new ChatMessage("Too soon")));
        Assert.Equal(9, quota.MessagesCount);
        Assert.InRange(quota.TimeTillNextMessage, 29, 30);

        // Waits out the 30 seconds between messages before the next one is sent.
        World.Skip(TimeSpan.FromSeconds(30));
        await bob.Found("Bobcats");
        bob.Game.SubscriptionId = "gold";
        await Succeeds(bob.Core.SendClan("de", "Join us"));
        // The clan is deleted after its invitation was posted. The entry must remain in the
        // timeline with title and member count, marked as deleted.
        await Succeeds(bob.Core.DeleteClan());
        await Succeeds(quota.TryBuyMessages());

        Assert.Equal(
            [
                "Глобальных сообщений", "krgc_clans_clan_created", "Отправленых кланов", "krgc_clans_disband_clan",
                "buy_messages_for_chat",
            ],
            bob.Game.Reported);
        // The messages bought raise the quota to 19, and the restart must keep it along with the
        // crystals already spent.
        Assert.Equal((19, 930), ((await World.Restart(bob)).State.GlobalChat!.MessagesCount, bob.Game.Crystals));
        // The newest entry comes first. The refused message is missing from the list, as it is
        // from the reported events.
        Assert.True((await Succeeds(ann.Core.GetRegionTimeline(1, "de"))).FeedItems
            is
            [
                GlobalChatFeedItem { ClanDeleted: true, feedInfo: { clanTitle: "Bobcats", message: "Join us", clanAmountUsers: 1 } },
                GlobalChatFeedItem { feedInfo.message: "Hallo" },
            ]);
    });

    [Fact]
    public void A_clock_that_was_a_year_ahead_does_not_lock_the_global_chat_for_a_year() => Play(async () =>
    {
        var bob = await World.AddPlayer("Bob");
        await Succeeds(bob.Core.SendGlobalChatMessage("de", new ChatMessage("From the future")));
        bob.Core.Services.Save();

        // Turning the clock back leaves the saved time of the last message a year in the future.
        // Taken literally, the wait would be a year, so it has to be held within 30 seconds.
        World.Skip(TimeSpan.FromDays(-365));
        bob = await World.Restart(bob);

        Assert.InRange(bob.State.GlobalChat!.TimeTillNextMessage, 0, 30);
        await Succeeds(bob.Core.SendGlobalChatMessage("de", new ChatMessage("Back again")));
    });

    /// <summary>
    /// With the modules off, three members remain that belong to none of them. The order of the
    /// names is compared too.
    /// </summary>
    [Theory]
    [InlineData(true, "rgstrd clnsIntrdcd pshs_enbld clnbdgs plrbdgs stckrs wrhs glbcht prksstrg evntsCr")]
    [InlineData(false, "rgstrd clnsIntrdcd pshs_enbld")]
    public void The_save_has_a_member_for_each_module_that_is_on_and_junk_in_them_is_harmless(bool isOn, string keys) => Play(
        async () =>
        {
            await World.Player.Found("Owls");
            Assert.Equal(keys.Split(' '), World.Core.ToJson().Names);
            Assert.Equal(isOn, World.Core.State.ClanModules.IsEventsModuleActive);
            // Each kind of junk is put under all the expected names at once: a number, an array,
            // and an object whose inner lists and ids have the wrong form.
            foreach (var junk in new[] { "7", "[7]", """{"badges_list":[7],"in_dnts":[null],"bttlEvnt":{"rwrd_id":"a|b|c"}}""" })
                World.Core.InitState(JSONNode.Of(keys.Split(' ').Select(key => (key, JSONNode.Parse(junk)))));
            // There is no assertion after the junk; the test passes if neither reading it nor the
            // refresh that works with the resulting state throws.
            await World.Player.Refresh();
        },
        new ClansPlayground
        {
            Configure = json => json["modules"] = JSONNode.Of(json["modules"].Names.Select(name => (name, (JSONNode)isOn))),
        });
}

/*
 * Plays the clan chat and the world chat from the outside: taps, keys and time go in through Host,
 * and the tests read rows, widgets and the requests that reached a local server. A test calls
 * Open, which starts the game, puts Bob into the player's clan, fills the chat and shows the
 * window. Faults then delays or breaks chosen requests, and Host.Run lets the time pass in which
 * the client reacts. A change on the server reaches the screen only after such a run, so the order
 * of fault, action and run matters throughout.
 */
using System.Numerics;
using Tarrowind.Clans.Chat;
using Tarrowind.Clans.Chat.Actions;
using Tarrowind.Clans.Chat.Input;
using Tarrowind.Clans.Chat.Messages;
using Tarrowind.Clans.Chat.World;
using Tarrowind.Clans.Screens.Landing;
using Tarrowind.Clans.Screens.Menus;
using Tarrowind.Clans.Screens.Profile;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.Engine.Input;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.GameCore.Ui.Kit;
using Tarrowind.LocalServer.Hosting;

namespace Tarrowind.Clans.Tests.Chat;

/// <summary>Alice is the player on the screen, and Bob is in her clan.</summary>
public sealed class ChatTests : ClansTest
{
    /// <summary>
    /// Paths for which the tests set faults. CountOf takes the same requests without the leading
    /// part.
    /// </summary>
    private const string Timeline = "/clans/clan/get-timeline", Sending = "/clans/clan-user/send-message";

    /// <summary>
    /// Set by Open, so no test may use it earlier.
    /// </summary>
    private SamplePlayer bob = null!;

    /// <summary>
    /// Looked up anew at each use, because closing and showing the window can replace the
    /// controller. It throws while no chat is open.
    /// </summary>
    private LandingFeedController Feed => World.All<LandingFeedController>().Single();

    private Field Field => Feed.Chating.Field;

    /// <summary>
    /// Texts from the newest to the oldest, taken from the rows and not from the views, so messages
    /// out of sight are included. The band, which is null, and notices are skipped.
    /// </summary>
    private List<string> Said =>
        [.. Feed.Rows.OfType<ClanChatFeedItem>().Where(item => item.IsAnyMessage()).Select(item => item.info.message)];

    /// <summary>
    /// Pages back through the whole chat while new messages shift the server's pages. After each
    /// page the messages in sight must stand where they stood before.
    /// </summary>
    [Fact]
    public void Ten_thousand_messages_page_back_without_moving_what_the_player_reads()
    {
        const int Old = 9_950, WrittenMeanwhile = 50;
        Open(() => World.FillChat(World.Player, bob, Old));
        var feed = Feed;

        // The first page came with Open, so the count starts at 2. It only serves the message of
        // the assertion and the moment at which new messages are written.
        for (var page = 2; feed.Rows.Count < Old; page++)
        {
            // Runs only on the third page. Fifty new messages push known ones down into the
            // following pages, which the chat has to recognise and leave out.
            for (var i = 0; page == 3 && i < WrittenMeanwhile; i++)
                World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "pushes known messages into the next page"));

            // The page is asked for in this frame, and arrives in a later one.
            var loaded = feed.Rows.Count;
            // Going to the last loaded row is what makes the chat ask for an older page.
            feed.List.GoTo(loaded - 1);
            Host.NextFrame();
            var read = Places(feed);
            Assert.Equal(loaded, feed.Rows.Count);
            for (var frame = 0; frame < 20 && feed.Rows.Count == loaded; frame++)
                Host.NextFrame();

            // After a page with few new rows, the chat asks for the next one by itself.
            Host.Run(0.1f);

            Assert.True(feed.Rows.Count > loaded, $"Page {page} did not come.");
            Assert.NotEmpty(read);
            // Compares id and height on the screen. Further messages may have appeared, but none
            // that was being read may have moved.
            Assert.Subset(Places(feed), read);
        }

        // The texts begin with their number, so a lost, doubled or misplaced message breaks the
        // descending order. One of the fifty new texts would fail to parse, which shows that they
        // stay out while the player reads further back.
        Assert.Equal(Enumerable.Range(1, Old).Reverse(), Said.Select(text => int.Parse(text.Split(' ')[0])));
        // Ten thousand rows share a few views; inactive ones count too, so views that are hidden
        // but never used again would be noticed.
        Assert.InRange(feed.All<TextMessage>(inactiveToo: true).Count(), 1, 15);
    }

    [Fact]
    public void A_failed_page_keeps_the_messages_and_is_asked_for_again()
    {
        Open(() => World.FillChat(World.Player, bob, 70));
        Faults.Set(Timeline, Fault.Status500, times: 1);

        // Row 19 is the last of the first page of 20. Reaching it asks for the second page, and
        // that request fails.
        Feed.List.GoTo(19);
        Host.Run(4);
        Assert.Equal(20, Said.Count);
        // A small movement is enough to ask again. The second page then brings the rows to 40,
        // which are the messages 70 down to 31.
        Feed.List.Scrolled -= 10;
        Host.Run(0.5f);

        Assert.Equal(Enumerable.Range(31, 40).Reverse(), Said.Select(text => int.Parse(text.Split(' ')[0])));
    }

    /// <summary>
    /// A refusal with code 3 is final after one request, while code 9 is tried once more. In both
    /// cases the loader must go away and leave a button.
    /// </summary>
    [Theory]
    [InlineData(3, 1)]
    [InlineData(9, 2)]
    public void A_refused_chat_ends_in_a_retry_that_works(int code, int attempts)
    {
        Open(() => Faults.Set(Timeline, Fault.Code(code)));
        Host.Run(2);
        Assert.Equal(attempts, CountOf("clan/get-timeline"));
        Assert.Empty(World.All<LoaderController>());

        Faults.Clear();
        Host.Tap(Feed.All<Button>().Single(button => button.Text == Texts.ClansUiRetry));
        Host.Run(0.5f);

        // The notice of Bob's joining is in the chat from the start, so it proves that the retry
        // has loaded a page.
        Assert.NotEmpty(Feed.All<JoinConfirmedMessage>());
    }

    /// <summary>
    /// Escape ends the editing but keeps the text. Then the message fails in one of three ways, and
    /// the text has to be in the field again, ready to be sent.
    /// </summary>
    [Theory]
    [InlineData("dead")]
    [InlineData("silent")]
    [InlineData("doubts the membership")]
    public void What_was_typed_outlasts_escape_and_a_failed_send(string failure)
    {
        Open();
        Host.Tap(Field);
        Host.Type("Hold the gate");
        Host.PressKey(Key.Escape);
        // The client repeats a dead or silent request by itself, so the fault has to last for all
        // tries. The error code needs only one.
        var (fault, times) = failure switch
        {
            "dead" => (Fault.Dead, AllTries),
            "silent" => (Fault.Silence, AllTries),
            _ => (Fault.Code(9), 1),
        };
        Faults.Set(Sending, fault, times);

        Host.Tap(Field);
        Host.PressKey(Key.Enter);
        // Silence is noticed only by waiting, and the tries add up, hence the long run.
        Host.Run(failure == "silent" ? 40 : 1);
        Assert.Equal("Hold the gate", Field.Text);
        Assert.Empty(World.All<LoaderController>());

        Field.Edit();
        // These go straight to the input, one after another with no frame run between them. The
        // second Enter must not send the message twice, and "next" must land in the emptied field.
        Host.Stage.Input.PressKey(new KeyPress(Key.Enter));
        Host.Stage.Input.PressKey(new KeyPress(Key.Enter));
        Host.Stage.Input.Type("next");
        Host.Run(1);
        Assert.Equal(["Hold the gate"], Said);
        Assert.Equal("next", Field.Text);
    }

    /// <summary>
    /// The message is under way when the window closes. If it arrives, the field is empty on
    /// return, whether the player comes back at once or later. If all goes silent, the text has to
    /// be restored although no window was there to receive it.
    /// </summary>
    [Theory]
    [InlineData(false, 0, "")]
    [InlineData(false, 40, "")]
    [InlineData(true, 40, "Hold the gate")]
    public void A_message_whose_window_is_closed_too_early_is_there_again_only_if_it_was_not_sent(
        bool fails, float secondsAway, string expected)
    {
        Open();
        Faults.Set(Sending, fails ? Fault.Silence : Fault.Hold(Host.Stage.DelayReal(2)));
        Send("Hold the gate");
        CloseWindow();
        Host.Run(secondsAway);

        World.Core.Show();
        Host.Run(1);

        Assert.Equal(expected, Field.Text);
    }

    /// <summary>
    /// Sending takes 2 seconds and the reload after it 5, while a letter is typed each second for 7
    /// seconds. So letters fall before, between and after both replies, and none may be wiped out
    /// by them.
    /// </summary>
    [Fact]
    public void No_letter_is_lost_while_a_message_is_on_its_way_over_a_slow_line()
    {
        Open();
        Faults.Set(Sending, Fault.Hold(Host.Stage.DelayReal(2)));
        Faults.Set(Timeline, Fault.Hold(Host.Stage.DelayReal(5)));
        Host.Tap(Field);
        Host.Type("Hold the gate");
        Host.Stage.Input.PressKey(new KeyPress(Key.Enter));
        Host.Stage.Input.PressKey(new KeyPress(Key.Enter));
        foreach (var letter in "Hold it")
        {
            Host.Type($"{letter}");
            Host.Run(1);
        }

        Assert.Equal("Hold it", Field.Text);
        Assert.Equal(["Hold the gate"], Said);
    }

    /// <summary>
    /// The field is already empty when Enter is hit again. That must neither send anything nor end
    /// the editing, or "next" would be typed into nothing.
    /// </summary>
    [Fact]
    public void Enter_hit_once_more_after_a_message_leaves_the_field_open_for_the_next_one()
    {
        Open();
        Send("Hold the gate");
        Host.Run(0.1f);
        Assert.Equal(["Hold the gate"], Said);

        Host.PressKey(Key.Enter);
        Host.Type("next");

        Assert.Equal("next", Field.Text);
    }

    /// <summary>
    /// Typing goes on while the message fails, so the failure falls somewhere among the letters.
    /// The returned text must go in front of them, parted by one space, without replacing any.
    /// </summary>
    [Fact]
    public void No_letter_is_lost_in_the_moment_in_which_a_message_fails()
    {
        Open();
        Faults.Set(Sending, Fault.Dead, AllTries);
        Send("Hold the gate");
        const int Frames = 60;
        for (var frame = 0; frame < Frames; frame++)
            Host.Type("a ");

        Assert.Equal($"Hold the gate {string.Concat(Enumerable.Repeat("a ", Frames))}", Field.Text);
    }

    /// <summary>
    /// The message is still under way when the window opens again, so the field is empty and the
    /// player writes "next". A later failure joins both texts, while a late success leaves "next"
    /// alone.
    /// </summary>
    [Theory]
    [InlineData(false, 0, "next")]
    [InlineData(true, 0, "Hold the gate next")]
    [InlineData(true, 3, "Hold the gate next")]
    public void A_message_that_fails_after_its_window_was_opened_again_is_back_in_the_field(
        bool fails, float secondsAway, string expected)
    {
        Open();
        Faults.Set(Sending, fails ? Fault.Silence : Fault.Hold(Host.Stage.DelayReal(5)), AllTries);
        Send("Hold the gate");
        CloseWindow();
        Host.Run(secondsAway);
        World.Core.Show();
        Host.Run(1);
        Assert.Equal("", Field.Text);
        Host.Tap(Field);
        Host.Type("next");
        // Closes the window a second time, so the draft and the unsettled message both have to
        // outlast it.
        CloseWindow();
        World.Core.Show();

        Host.Run(40);
        Assert.Equal(expected, Field.Text);
        Field.Edit();
        Host.PressKey(Key.Enter);
        Host.Run(1);

        // The newest comes first: after a success there are two messages, after a failure one that
        // holds both texts.
        Assert.Equal(fails ? [expected] : ["next", "Hold the gate"], Said);
        Assert.Equal("", Field.Text);
    }

    /// <summary>
    /// With a lost reply the server has stored the message, but the client doesn't know. One or two
    /// losses are hidden by its own repeated tries. When all are lost, the player is told and sends
    /// again, and even then the message must stand there once.
    /// </summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(AllTries, true)]
    public void A_message_whose_replies_are_lost_stands_there_once_also_when_it_is_sent_again(int lostReplies, bool isToldOfFailure)
    {
        Open();
        Faults.Set(Sending, Fault.LostReply, lostReplies);
        Send("Hold the gate");
        Host.Run(1);

        Assert.Equal(isToldOfFailure, World.Shows(Texts.ClansNotifErrorSendMessage));
        if (isToldOfFailure)
            Host.PressKey(Key.Enter);
        Host.Run(1);
        Assert.Equal(("Hold the gate", ""), (Said.Single(), Field.Text));

        // Sending the same text again adds a second message.
        Host.Type("Hold the gate");
        Host.PressKey(Key.Enter);
        Host.Run(1);
        Assert.Equal(2, Said.Count);
    }

    /// <summary>
    /// The same for an answer, whose text begins with a name. Closing and showing the window in
    /// between must not make the client forget that this text may already have arrived.
    /// </summary>
    [Fact]
    public void An_answer_whose_replies_are_lost_is_not_doubled_although_the_window_is_closed_meanwhile()
    {
        Open();
        Faults.Set(Sending, Fault.LostReply, AllTries);
        Feed.Commands.AnswerToPlayer(bob.Id);
        Host.Type("hold the gate");
        Host.PressKey(Key.Enter);
        CloseWindow();
        World.Core.Show();
        Host.Run(1);
        Assert.Equal("Bob, hold the gate", Field.Text);

        Field.Edit();
        Host.PressKey(Key.Enter);
        Host.Run(1);

        Assert.Equal(("Bob, hold the gate", ""), (Said.Single(), Field.Text));
    }

    /// <summary>
    /// The sticker is a message of its own and succeeds. It must not displace the memory of the
    /// text that is still unanswered, or sending that again would double it.
    /// </summary>
    [Fact]
    public void A_message_that_stands_there_is_not_doubled_although_a_sticker_goes_out_before_it_is_sent_again()
    {
        Open();
        Faults.Set(Sending, Fault.LostReply, AllTries);
        Send("Hold the gate");
        Host.Run(1);
        Assert.Equal("Hold the gate", Field.Text);

        Assert.True(Host.Await(Feed.SendSticker("well-done")));
        Host.PressKey(Key.Enter);
        Host.Run(1);

        Assert.Equal(("Hold the gate", ""), (Said.Single(), Field.Text));
    }

    /// <summary>
    /// A message is recognised as a repetition by more than its text: in another clan the same
    /// "Hello" is a new one. A changed nickname alone makes no difference.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void An_unanswered_message_is_not_doubled_when_sent_again_unless_the_player_has_changed_clans(
        bool changesClan, int messages)
    {
        Open();
        Faults.Set(Sending, Fault.LostReply, AllTries);
        Assert.False(Host.Await(Feed.SendMessageRequest(new ChatMessage("Hello"))));

        if (changesClan)
        {
            Host.Await(World.Core.LeaveClan());
            Host.Await(World.Player.Found("Bobcats"));
            Host.Run(1);
        }
        else
            World.Player.Game.Player.Nick = "Alicia";

        Assert.True(Host.Await(Feed.SendMessageRequest(new ChatMessage("Hello"))));
        Host.Run(1);
        Assert.Equal(["Hello"], Said);
        // Asks the database, because the screen shows only the present clan, while the first
        // message belongs to the old one.
        Assert.Equal([messages], World.Server.Query<int>("SELECT count(*) FROM items WHERE type = 311"));
    }

    /// <summary>
    /// A draft belongs to the clan it was written in. It has to come back after the window was
    /// closed, but must not appear in the next clan, where it would tell a secret.
    /// </summary>
    [Fact]
    public void A_draft_outlasts_the_window_and_stays_behind_when_the_player_changes_clans()
    {
        Open();
        Feed.Commands.AnswerToPlayer(bob.Id);
        Host.Type("our gate has a secret door");
        CloseWindow();
        World.Core.Show();
        Host.Run(1);
        Assert.Equal("Bob, our gate has a secret door", Field.Text);

        Host.Await(World.Core.LeaveClan());
        Host.Run(1);
        Host.Await(World.Player.Found("Bobcats"));
        Host.Run(1);

        Assert.Equal("", Field.Text);
    }

    /// <summary>
    /// The newest item can't be shown until its pack has come. At the newest message it may appear
    /// at once; 300 further back it must wait, so as not to move what is being read.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(300)]
    public void A_sticker_whose_pack_comes_late_appears_once_the_player_is_at_the_newest_message(float scrolled)
    {
        var pack = OpenWithoutPack(messages: 60);
        Feed.List.Scrolled = scrolled;
        Host.Run(0.5f);
        var read = Places(Feed);

        pack.SetResult();
        Host.Run(2);
        // The pack has arrived, but the places of all messages in sight are unchanged until the
        // player scrolls to the newest one.
        if (scrolled > 0)
            Assert.Equal(read, Places(Feed));
        Feed.List.Scrolled = 0;
        Host.Run(0.5f);

        Assert.Single(Feed.All<StickerMessage>());
        Assert.Single(Feed.All<NewMessagesLineAnimator>());
    }

    /// <summary>
    /// The reload has fetched its first page while the sticker had no view yet. When the pack comes
    /// before the second page, the sticker must not be missing from the result.
    /// </summary>
    [Fact]
    public void A_sticker_whose_pack_comes_between_two_pages_of_a_load_is_not_left_out()
    {
        var pack = OpenWithoutPack(messages: 0);
        var page = new TaskCompletionSource();
        var before = CountOf("clan/get-timeline");
        Feed.ReloadFeed(updateLastFeedId: true, showLoader: false);
        // Waits until the request for the first page has gone out. Only then is the next one held,
        // which is the second page.
        while (CountOf("clan/get-timeline") == before)
            Host.NextFrame();
        Faults.Set(Timeline, Fault.Hold(page.Task), times: 1);
        Host.Run(0.5f);

        pack.SetResult();
        Host.Run(0.5f);
        page.SetResult();
        Host.Run(0.5f);

        Assert.Single(Feed.All<StickerMessage>());
    }

    /// <summary>
    /// The server has removed the pin, but all replies are lost. The chat must show the state of
    /// the server and not keep the pin because of the failure.
    /// </summary>
    [Fact]
    public void Unpinning_shows_its_effect_although_its_answer_was_lost()
    {
        Open(() => World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Hold the gate")));
        Feed.Commands.PinMessageFromContextMenu(Feed.Rows[0]!.id);
        Host.Run(1);
        Assert.NotNull(Feed.CurrentFixedMessage);

        Faults.Set("/clans/clan/unstick-timeline", Fault.LostReply, AllTries);
        Feed.Commands.UnpinMessageFromContextMenu();
        Host.Run(1);

        Assert.Null(Feed.CurrentFixedMessage);
    }

    [Fact]
    public void A_chat_in_sight_keeps_up_unless_the_player_reads_further_back()
    {
        Open(() => World.FillChat(World.Player, bob, 60));
        // Sets the clock back by an hour, which must not stop the chat from loading new messages.
        World.Skip(TimeSpan.FromHours(-1));
        World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Fresh"));
        // An open chat looks for new messages about every 10 seconds, so 11 cover one look.
        Host.Run(11);
        Assert.Equal("Fresh", Said[0]);
        Assert.Single(Feed.All<NewMessagesLineAnimator>());

        Feed.List.Scrolled = 300;
        World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Later"));
        // The player now reads 300 further back. Neither a minute nor an explicit check of the
        // state may bring "Later" into the rows or move the list.
        Host.Run(62);
        Host.Await(World.Core.Validate());
        Host.Run(1);
        Assert.Equal(("Fresh", 300), (Said[0], Feed.List.Scrolled));
    }

    /// <summary>
    /// Finger down, one look for new messages, finger up. If the chat rebuilt its rows although
    /// nothing was new, the pressed portrait would be gone and the release would count for nothing.
    /// </summary>
    [Fact]
    public void A_press_counts_although_the_chat_finds_nothing_new_meanwhile()
    {
        Open(() => World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Hello")));
        var portrait = Feed.All<TextMessage>().Single().All<Clickable>().First();
        var at = portrait.ToScreen(portrait.Size / 2);

        Host.Stage.Input.Press(0, at);
        Host.Run(11);
        Host.Stage.Input.Release(0, at);
        Host.Run(0.5f);

        Assert.NotEmpty(World.All<ProfileFragment>());
    }

    /// <summary>
    /// "World" takes the place of "Hello" under the finger. Whether the press comes just before or
    /// just after that, it must open no menu, since it was meant for the other message. Pointer 0
    /// has been moved there, while pointer 1 appears out of nowhere.
    /// </summary>
    [Theory]
    [InlineData(false, 0, true)]
    [InlineData(false, 0, false)]
    [InlineData(false, 1, false)]
    [InlineData(true, 0, true)]
    [InlineData(true, 1, false)]
    public void No_tap_hits_a_message_that_has_just_taken_the_place_of_another(
        bool inWorldChat, int pointer, bool isPressedBefore)
    {
        Open(() => Say("Hello"));
        if (inWorldChat)
            OpenWorldChat();
        var message = inWorldChat ? World.All<GlobalMessage>().First() : (Widget)World.All<TextMessage>().First();
        var at = message.All<EmojiText>().Single().ToScreen(new Vector2(5));
        Host.Stage.Input.MoveTo(0, at);
        Say("World");
        if (isPressedBefore)
            Host.Stage.Input.Press(pointer, at);
        // Stops in the first frame that shows the new message, with a limit in case it never
        // comes.
        for (var frame = 0; frame < 700 && !World.Shows("World"); frame++)
            Host.NextFrame();
        if (!isPressedBefore)
            Host.Stage.Input.Press(pointer, at);
        Host.Run(0.1f);
        Host.Stage.Input.Release(pointer, at);
        Assert.True(World.Shows("World"));
        Assert.Null(World.Context.Menus.Menu);

        // A second later the same tap is meant for what stands there, so it must work again.
        Host.Run(1);
        Host.Stage.Input.Press(pointer, at);
        Host.Stage.Input.Release(pointer, at);
        Assert.NotNull(World.Context.Menus.Menu);

        void Say(string text)
        {
            Host.Await(bob.Say(text));
            // A new player in a clan of their own writes the world message, so the same helper
            // serves both chats.
            var stranger = Host.Await(World.AddPlayer(text));
            Host.Await(stranger.Found($"Clan of {text}"));
            Host.Await(stranger.Core.SendGlobalChatMessage("de", new ChatMessage(text)));
        }
    }

    /// <summary>
    /// The menu was opened for "Hold the gate". While it is open Bob pins another message, and the
    /// chat learns of it. The command must apply to the message for which the menu was opened, so
    /// Bob's pin stays.
    /// </summary>
    [Fact]
    public void Unpinning_from_a_menu_leaves_what_another_moderator_has_pinned_since()
    {
        Open(() =>
        {
            Host.Await(bob.Say("Hold the gate"));
            Host.Await(World.Core.PromotePlayer(bob.Id));
            Host.Await(bob.Say("Hold the bridge"));
            Host.Await(bob.Refresh());
        });
        Feed.Commands.PinMessageFromContextMenu(Feed.Rows.Last(item => item is { } && item.IsAnyMessage())!.id);
        Host.Run(1);
        Host.Tap(Feed.All<PinnedMessageBarController>().Single().All<EmojiText>().Single());
        Host.Run(0.5f);
        Host.Await(bob.Core.PinMessage(Feed.Rows.First(item => item is { } && item.IsAnyMessage())!.id));
        Host.Run(11);

        Choose(Texts.ClansCmUnpin);

        Assert.Equal("Hold the bridge", Feed.CurrentFixedMessage?.info.message);
    }

    /// <summary>
    /// The menu was opened on a member. Meanwhile Bob has become an applicant, and promoting an
    /// applicant would mean accepting him. The command must notice the changed role, do nothing and
    /// say so.
    /// </summary>
    [Fact]
    public void Promoting_from_a_menu_accepts_nobody_who_has_left_and_applied_anew_meanwhile()
    {
        Open(() => Host.Await(bob.Say("Hello")));
        Host.Tap(Feed.List.All<EmojiText>().Single());
        Host.Run(0.3f);
        // Changes the role in the database, so the player's client learns of it only by the
        // refresh that follows.
        World.Server.Execute("UPDATE members SET role = 0 WHERE player_id = @Id", new { bob.Id });
        Host.Await(World.Player.Refresh());

        Choose(Texts.ClansCmPromote);

        Assert.Equal(ClanRole.None, World.Core.State.Clan!.GetUserClanRole(bob.Id));
        Assert.True(World.Shows(Texts.ClansNotifErrorRoleChanged));
    }

    /// <summary>
    /// The profile opens for authors who have left as well, but without a clan. Bob leaves before
    /// the window opens, so the old message is all that is left of him in the chat.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_tap_on_a_portrait_shows_the_clan_only_of_who_is_still_in_it(bool inWorldChat, bool hasLeft)
    {
        Open(() =>
        {
            Host.Await(bob.Say("Hello"));
            Host.Await(bob.Core.SendGlobalChatMessage("de", new ChatMessage("Hello")));
            if (hasLeft)
                Host.Await(bob.Core.LeaveClan());
        });
        if (inWorldChat)
            OpenWorldChat();

        Widget message = inWorldChat ? World.All<GlobalMessage>().Single() : World.All<TextMessage>().Single();
        Host.Tap(message.All<Clickable>().First());
        Host.Run(1);

        Assert.Equal(hasLeft ? 0 : 1, World.All<ProfileFragment>().Single().All<ClanInfo>().Count());
    }

    [Fact]
    public void A_tap_on_a_leaders_score_opens_their_profile()
    {
        // The notice carries its own list of leaders with their scores. The label with 912 is
        // tapped to show that the score leads to the profile, and not only the portrait.
        Open(() => World.AddChatItem(
            bob, ClanChatFeedItemType.NewLeader, ("player_top", JSONNode.Array([JSONNode.Of(("player_id", bob.Id), ("score", 912))]))));

        Host.Tap(World.All<NewLeaderMessage>().Single().All<Label>().Single(static label => label.Text == "912"));
        Host.Run(1);

        Assert.Single(World.All<ProfileFragment>());
    }

    /// <summary>
    /// Six requests in a minute mean one look every 10 seconds, and only for the chat in sight.
    /// With the clan's info on top neither chat may ask.
    /// </summary>
    [Fact]
    public void An_idle_window_asks_for_nothing_but_new_messages_of_the_chat_in_sight()
    {
        Open(playground: AsShipped);
        World.Core.State.GlobalChat!.SetIntroduced();
        Assert.Equal(Enumerable.Repeat(Timeline, 6), AskedInAMinute());

        World.Core.ShowGlobalChat();
        Assert.Equal(Enumerable.Repeat("/clans/chat/read-all", 6), AskedInAMinute());

        World.Context.Open.ShowClanInfo(World.Core.State.Clan!, InfoType.Requests);
        Assert.Empty(AskedInAMinute());

        List<string> AskedInAMinute()
        {
            // Lets the requests of the last change of screen finish and forgets them, so that only
            // the idle minute is counted.
            Host.Run(2);
            World.Server.Requests.Clear();
            Host.Run(60);
            return World.Server.Requests.Paths;
        }
    }

    /// <summary>
    /// The chat holds 10 messages, but the request that would have shown its end failed. When one
    /// message vanishes, the next look finds 9, asks once for older ones, gets none and must stop:
    /// two requests in all.
    /// </summary>
    [Fact]
    public void A_look_that_finds_too_few_messages_asks_for_older_ones_only_to_the_end_of_the_chat()
    {
        Open(() =>
        {
            World.Server.Execute("DELETE FROM items");
            World.FillChat(World.Player, bob, 10);
        });
        var before = CountOf("clan/get-timeline");
        Feed.ReloadFeed(updateLastFeedId: true, showLoader: false);
        while (CountOf("clan/get-timeline") == before)
            Host.NextFrame();
        // The first page is already asked for, so this fault hits the one after it.
        Faults.Set(Timeline, Fault.Status500, times: 1);
        Host.Run(0.5f);
        World.Server.Execute("DELETE FROM items WHERE id = (SELECT max(id) FROM items)");

        before = CountOf("clan/get-timeline");
        Host.Run(11);

        Assert.Equal((9, 2), (Said.Count, CountOf("clan/get-timeline") - before));
    }

    /// <summary>
    /// The look for new messages is held while the player scrolls back. Its late page must not push
    /// itself into what is being read, but "Fresh" has to be marked as new once the player returns.
    /// </summary>
    [Fact]
    public void What_came_while_the_player_was_scrolling_back_is_new_to_them_afterwards()
    {
        Open(() => World.FillChat(World.Player, bob, 60));
        World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Fresh"));
        var late = new TaskCompletionSource();
        Faults.Set(Timeline, Fault.Hold(late.Task), times: 1);
        Host.Run(11);
        Feed.List.GoTo(19);
        Host.Run(0.5f);
        late.SetResult();
        Host.Run(1);
        Assert.NotEqual("Fresh", Said[0]);
        Assert.True(Said.Count > 20);

        Feed.List.Scrolled = 0;
        Host.Run(1);

        Assert.Equal("Fresh", Said[0]);
        Assert.Single(Feed.All<NewMessagesLineAnimator>());
    }

    /// <summary>
    /// "well, no" looks like an answer that already names somebody, so nothing is added. In the
    /// last row 17 letters stand before the comma, too many for a name, so Bob is put in front.
    /// </summary>
    [Theory]
    [InlineData("", "Bob, ", true)]
    [InlineData("well, no", "well, no", false)]
    [InlineData("seventeen letters, then", "Bob, seventeen letters, then", true)]
    public void An_answer_mentions_the_author_unless_it_begins_like_one(string written, string expected, bool mentions)
    {
        Open();
        Field.Text = written;

        Feed.Commands.AnswerToPlayer(bob.Id);
        Assert.Equal(expected, Field.Text);
        Host.PressKey(Key.Enter);
        Host.Run(0.5f);

        // The name is only text. Whether Bob is really mentioned shows in the request, which then
        // carries his id.
        Assert.Equal(mentions, World.Server.Requests.To(Sending).Single().Members.Values.Contains(bob.Id));
    }

    [Fact]
    public void An_answer_never_makes_a_message_too_long_to_be_sent()
    {
        Open();
        // One letter more would still fit, but "Bob, " needs five. The text is sent as it was
        // instead of being cut or refused.
        Field.Text = new string('a', ChatingControl.MaxMessageLength - 1);

        Feed.Commands.AnswerToPlayer(bob.Id);
        Host.PressKey(Key.Enter);
        Host.Run(0.5f);

        Assert.Equal(ChatingControl.MaxMessageLength - 1, Said.Single().Length);
    }

    /// <summary>
    /// A rolled down pin is closed again when it comes back after a failed load. The state of the
    /// bar and the height of the text must agree, or one line would be shown as if it were open.
    /// </summary>
    [Fact]
    public void A_pinned_message_that_was_rolled_down_comes_back_as_one_line()
    {
        var words = string.Join(' ', Enumerable.Repeat("Wall", 40));
        Open(() => World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", words)));
        Host.Await(World.Core.PinMessage(Feed.Rows[0]!.id));
        Reload();
        var bar = World.All<PinnedMessageBarController>().Single();
        var text = World.All<SimpleContentRolldown>().Single();
        var closed = text.Height;
        Host.Tap(text);
        Host.Run(0.5f);
        Host.Tap(World.All<Label>().Single(label => label.Text == Texts.ClansCmExpand));
        Host.Run(0.5f);
        Assert.True(bar.IsRolledDown);
        Assert.True(text.Height > closed);

        // The failed load takes the pinned message away, and the next one brings it back. Only
        // this way does the bar have to start anew.
        Faults.Set(Timeline, Fault.Status500, times: 1);
        Reload();
        Assert.Empty(World.All<SimpleContentRolldown>());
        Reload();

        Assert.Equal((false, closed), (bar.IsRolledDown, World.All<SimpleContentRolldown>().Single().Height));

        void Reload()
        {
            Feed.ReloadFeed(updateLastFeedId: true, showLoader: false);
            Host.Run(1);
        }
    }

    /// <summary>Checks only the menu's entries that depend on roles.</summary>
    [Theory]
    [InlineData(ClanRole.Administrator, ClanRole.Member, "ANSWER PROMOTE KICK PIN")]
    [InlineData(ClanRole.Administrator, ClanRole.Moderator, "ANSWER DEMOTE KICK PIN")]
    [InlineData(ClanRole.Moderator, ClanRole.Member, "ANSWER KICK PIN")]
    [InlineData(ClanRole.Moderator, ClanRole.Moderator, "ANSWER PIN")]
    [InlineData(ClanRole.Member, ClanRole.Administrator, "ANSWER")]
    [InlineData(ClanRole.Administrator, ClanRole.None, "PIN")]
    public void The_menu_of_a_message_offers_what_the_roles_allow(ClanRole own, ClanRole author, string expected)
    {
        Open(() =>
        {
            World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Hello"));
            // Gives Bob the author's role and everybody else the player's own, past all rules of
            // the server, so that any pair of roles can be tried.
            World.Server.Execute("UPDATE members SET role = iif(player_id = @Id, @author, @own)", new { bob.Id, author, own });
        });

        Host.Tap(Feed.List.All<EmojiText>().Single());
        Host.Run(0.3f);

        var menus = World.Context.Menus;
        string[] matterOfRoles = ["ANSWER", "PROMOTE", "DEMOTE", "KICK", "PIN", "UNPIN"];
        // Cuts off the first nine characters of the phrase, which leaves the bare command. Entries
        // that don't depend on roles are then filtered out, so new ones don't break this test.
        Assert.Equal(expected.Split(' ').ToHashSet(),
            menus.Menu!.Items.OfType<IconTextMenuItem>().Select(item => item.Text.Text[9..]).Intersect(matterOfRoles).ToHashSet());
        AssertInside(menus, (Widget)menus.Children.Single());
        // Escape must close the menu alone and leave the window open.
        Host.PressKey(Key.Escape);
        Host.Run(0.3f);
        Assert.Null(menus.Menu);
        Assert.True(World.Core.IsClansShowed);
    }

    /// <summary>Checks where one corner of the menu is: 0, 0 is the lower left one, and 1, 1 the upper right one.</summary>
    [Theory]
    [InlineData(100, 40, 0, 0, 100, 40)]
    [InlineData(560, 340, 1, 1, 560, 340)]
    [InlineData(1, 180, 0, 1, 4, 371)]
    public void A_menu_opens_from_the_tap_towards_the_middle_and_never_over_an_edge(
        float x, float y, float cornerX, float cornerY, float expectedX, float expectedY)
    {
        Open();
        var menus = World.Context.Menus;
        // Nine entries make the menu tall enough to get into trouble at the edges. In the first
        // two rows a corner stays exactly at the tap; in the third it is moved, from 1 to 4, to
        // keep clear of the left side.
        var items = Enumerable.Repeat(new IconTextMenuItem(default, "Hello", default, static () => { }), 9);

        menus.ShowContextMenu(new Menu([.. items]), menus.ToScreen(new Vector2(x, y)));
        Host.Run(0.3f);

        var menu = (Widget)menus.Children.Single();
        var corner = menus.FromScreen(menu.ToScreen(menu.Size * new Vector2(cornerX, cornerY)));
        Assert.Equal(new Vector2(expectedX, expectedY), Vector2.Round(corner));
    }

    /// <summary>
    /// Adds one difficult text after another and measures the newest row: the words within the row,
    /// the row no higher than the list, and the middle of each letter within the words, with a
    /// tolerance of one.
    /// </summary>
    [Fact]
    public void Hostile_texts_stay_inside_their_rows()
    {
        Open();
        foreach (var text in SampleChats.HostileTexts)
        {
            World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", text));
            Feed.ReloadFeed(updateLastFeedId: true, showLoader: false);
            Host.Run(0.2f);

            var row = Feed.All<TextMessage>().Single(view => view.FeedItem == Feed.Rows[0]);
            var words = row.All<EmojiText>().Single();
            AssertInside(row, words);
            Assert.InRange(row.Height, 30, Feed.List.Height);
            Assert.All(words.LetterPlaces(), place => Assert.True(words.Area.Grow(1).Contains(place.Center)));
        }
    }

    /// <summary>
    /// 60 is too short a pull and fetches nothing, 140 is enough, and 330 must not count twice.
    /// Afterwards the list has to be back at the newest message.
    /// </summary>
    [Theory]
    [InlineData(-60, 0)]
    [InlineData(-140, 1)]
    [InlineData(-330, 1)]
    public void A_long_pull_fetches_new_messages_once(float way, int reloads)
    {
        Open(() => World.FillChat(World.Player, bob, 30));
        World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Fresh"));
        var before = CountOf("clan/get-timeline");

        Host.Drag(new Vector2(450, 70), new Vector2(450, 70 - way), seconds: 1.5f);
        Host.Run(1);

        Assert.Equal((reloads, reloads > 0), (CountOf("clan/get-timeline") - before, Said[0] == "Fresh"));
        Assert.Equal(0, Feed.List.Scrolled);
    }

    [Fact]
    public void Turning_the_wheel_on_at_the_newest_message_fetches_new_ones_once()
    {
        Open();
        World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Fresh"));
        var before = CountOf("clan/get-timeline");

        // Twelve notches within about a second have to end in one reload, not in one for each
        // notch.
        for (var notch = 0; notch < 12; notch++)
        {
            Host.Stage.Input.Wheel(Feed.List.ToScreen(Feed.List.Size / 2), -Vector2.UnitY);
            Host.Run(0.1f);
        }

        // Loading a short chat takes two requests, as it also asks for an empty second page to find the end.
        Assert.Equal(("Fresh", 2), (Said.Single(), CountOf("clan/get-timeline") - before));
    }

    /// <summary>
    /// The plate counts two members. A pull fetches the score, and the notice of Bob's departure
    /// corrects the number without a pull.
    /// </summary>
    [Fact]
    public void The_plate_follows_a_departure_that_the_chat_tells_of_and_a_pull_brings_the_score()
    {
        Open();
        var plate = World.All<ClanInfoPlate>().Single();
        Assert.True(plate.Shows("2"));

        bob.Earn(77).Forget();
        Host.Run(1);
        Host.Drag(new Vector2(450, 70), new Vector2(450, 210), seconds: 1.5f);
        Host.Run(1);
        Assert.True(plate.Shows("77"));

        Host.Await(bob.Core.LeaveClan());
        Say("Bob?");
        Assert.False(plate.Shows("2"));

        // The notice is still in the chat when the next message reloads it. It has been dealt
        // with, so the clan must not be asked for again.
        var before = CountOf("clan-user/view");
        Say("That notice is no news any more.");
        Assert.Equal(before, CountOf("clan-user/view"));

        void Say(string text)
        {
            Host.Await(Feed.SendMessageRequest(new ChatMessage(text)));
            Host.Run(1);
        }
    }

    [Fact]
    public void A_member_is_removed_after_the_question_and_the_chat_tells_of_it()
    {
        Open();

        Feed.Commands.KickPlayerFromContextMenu(bob.Id);
        Host.Run(0.5f);
        // The command only asks at first. Nothing may reach the server until the button in the
        // question is tapped.
        Assert.Equal(0, CountOf("clan-user/kick-user"));
        Host.Tap(World.All<Button>().Single(button => button.Text == Texts.ClansAlertKickUserAct));
        Host.Run(1);

        Assert.Single(Feed.All<UserKickedMessage>());
        Assert.DoesNotContain(World.All<ClanInfoPlate>().Single().All<Label>(), label => label.Text == "2");
    }

    /// <summary>
    /// The clan's chat is out of sight for a minute while Bob writes. On return his message must be
    /// loaded and stand above the band, not count as seen because time has passed.
    /// </summary>
    [Fact]
    public void What_the_clan_wrote_while_the_player_read_the_world_chat_is_marked_as_new()
    {
        Open();
        World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Fresh"));
        Host.Await(bob.Core.SendGlobalChatMessage("fr", new ChatMessage("Bonjour")));
        World.Core.State.GlobalChat!.SetIntroduced();
        World.Core.ShowGlobalChat();
        Host.Run(61);

        Host.PressKey(Key.Escape);
        Host.Run(1);

        Assert.Equal("Fresh", Said.Single());
        Assert.Single(Feed.All<NewMessagesLineAnimator>());
    }

    /// <summary>
    /// Fifty new messages fill more than one page, so the band lies beyond the first one. A visit
    /// to the world chat must not move the mark of what was seen, or the band would be missing or
    /// stand too high.
    /// </summary>
    [Fact]
    public void What_came_while_the_player_read_old_messages_is_still_new_after_a_visit_to_the_world_chat()
    {
        Open(() => World.FillChat(World.Player, bob, 60));
        for (var i = 0; i < 50; i++)
            World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Fresh"));
        ReadBack();
        World.Core.State.GlobalChat!.SetIntroduced();
        World.Core.ShowGlobalChat();
        Host.Run(61);
        Host.PressKey(Key.Escape);
        Host.Run(12);

        ReadBack();

        // The rows count from zero, so a band at 50 has exactly the fifty new messages above it.
        Assert.Equal(50, Feed.Rows.ToList().IndexOf(null));

        void ReadBack()
        {
            // Each step goes to the last loaded row and waits for the page that this asks for.
            for (var page = 0; page < 5; page++)
            {
                Feed.List.GoTo(Feed.Rows.Count - 1);
                Host.Run(0.5f);
            }
        }
    }

    [Fact]
    public void The_shipped_game_offers_nothing_about_resources()
    {
        // An empty Configure leaves the settings as they are shipped, instead of switching
        // everything on as other tests do.
        Open(playground: new ClansPlayground { Configure = _ => { } });

        Host.Tap(World.All<FeedFilterController>().Single());
        Host.Run(0.5f);

        Assert.Empty(Feed.All<Button>());
        Assert.Equal(2, World.All<CheckBox>().Count());
    }

    [Fact]
    public void Filters_hide_their_kind_and_outlast_the_window()
    {
        Open(() =>
        {
            World.AddChatItem(bob, ClanChatFeedItemType.StickerMessage, ("sticker_id", "well-done"));
            // A sticker that this game doesn't know gets no view, so only one of the two is
            // counted below.
            World.AddChatItem(bob, ClanChatFeedItemType.StickerMessage, ("sticker_id", "of another game"));
            World.AddChatItem(bob, ClanChatFeedItemType.PlayerBadge);
        });
        Assert.Single(Feed.All<StickerMessage>());
        Assert.NotEmpty(Feed.All<PlayerGotBadgeMessage>());

        Host.Tap(World.All<FeedFilterController>().Single());
        Host.Run(0.5f);
        // The list is copied before clicking, because a click changes the chat and the search runs
        // over the living widgets.
        foreach (var box in World.All<CheckBox>().Take(2).ToList())
            box.Click();
        for (var step = 0; step < 2; step++)
        {
            Host.PressKey(Key.Escape);
            Host.Run(0.5f);
        }

        Assert.False(World.Core.IsClansShowed);
        World.Core.Show();
        Host.Run(1);
        // The rows still hold notices, so the empty search that follows comes from the filters and
        // not from a chat that failed to load.
        Assert.NotEmpty(Feed.Rows);
        Assert.Empty(Feed.All<MessageWithHeader>());
    }

    /// <summary>
    /// While fading, the old boxes are still there but must not react. A tap on the filter then
    /// opens a fresh list with new boxes beside them.
    /// </summary>
    [Fact]
    public void The_list_of_filters_fades_when_it_closes_and_takes_neither_taps_nor_the_back_key_meanwhile()
    {
        Open();
        var filter = World.All<FeedFilterController>().Single();
        Host.Tap(filter);
        Host.Run(0.5f);
        var boxes = World.All<CheckBox>().ToList();
        Assert.Equal(2, World.All<Divider>().Count());

        Host.PressKey(Key.Escape);
        Host.Tap(boxes[0]);
        Assert.Equal((true, true), (boxes[0].IsRunning, boxes[0].IsOn));
        Host.Tap(filter);
        Host.Run(0.5f);
        Assert.Equal(boxes.Count, World.All<CheckBox>().Except(boxes).Count());

        // The first Escape closes the list and the second must reach the window at once, though
        // the list is still fading.
        Host.PressKey(Key.Escape);
        Host.PressKey(Key.Escape);
        Host.Run(0.5f);
        Assert.False(World.Core.IsClansShowed);
        Assert.Empty(World.All<CheckBox>());
    }

    /// <summary>
    /// Every third item becomes a badge, and two pages are loaded. The filter's own reload fails,
    /// so the next look has to apply it. That look must not simply keep the older page, which still
    /// contains badges.
    /// </summary>
    [Fact]
    public void A_filter_whose_first_reload_fails_holds_for_the_whole_chat_after_the_next_look()
    {
        Open(() =>
        {
            World.FillChat(World.Player, bob, 60);
            World.Server.Execute(
                "UPDATE items SET type = @badge WHERE id % 3 = 0", new { badge = (int)ClanChatFeedItemType.PlayerBadge });
        });
        Feed.List.GoTo(19);
        Host.Run(1);
        Feed.List.GoTo(0);
        Host.Tap(World.All<FeedFilterController>().Single());
        Host.Run(0.5f);
        Faults.Set(Timeline, Fault.Status500, times: 1);
        World.All<CheckBox>().ElementAt(1).Click();
        Host.Run(12);

        Assert.All(Feed.Rows.OfType<ClanChatFeedItem>(), static item => Assert.True(item.IsAnyMessage()));
    }

    /// <summary>
    /// The reply belongs to the old clan, which has a pinned message, and arrives when the player
    /// is already in another. It has to be dropped entirely.
    /// </summary>
    [Fact]
    public void A_late_page_of_a_clan_that_the_player_has_left_pins_nothing_in_the_next_one()
    {
        Open(() => World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Hold the gate")));
        Host.Await(World.Core.PinMessage(Feed.Rows[0]!.id));
        var late = new TaskCompletionSource();
        Faults.Set(Timeline, Fault.HoldReply(late.Task), times: 1);
        // Waits until the chat has asked by itself, so that the request is made by a member and
        // only its reply is late.
        for (var before = CountOf("clan/get-timeline"); CountOf("clan/get-timeline") == before;)
            Host.NextFrame();
        Host.Await(World.Core.LeaveClan());
        Host.Await(World.Core.JoinClan(Host.Await(Host.Await(World.AddPlayer("Otto")).Found("Oaks"))));
        Host.Run(1);

        late.SetResult();
        Host.Run(1);

        Assert.NotEmpty(Feed.Rows);
        Assert.Null(Feed.CurrentFixedMessage);
    }

    /// <summary>
    /// The number of messages left falls from 10 to 9 with the first one, and a countdown blocks
    /// the next for up to 30 seconds. The button that leads to the clan has to vanish as soon as
    /// the player leaves it.
    /// </summary>
    [Fact]
    public void The_input_of_the_world_chat_shows_the_messages_left_the_wait_and_to_members_a_clan_button()
    {
        Open();
        World.Core.State.GlobalChat!.SetIntroduced();
        World.Core.ShowGlobalChat();
        Host.Run(0.5f);
        var input = World.All<GlobalChatChatingControl>().Single();
        Assert.True(World.Shows("10"));

        input.Field.Text = "Hello";
        Host.Tap(input.All<Button>().First());
        Host.Run(0.5f);
        Assert.True(World.Shows("9"));
        Assert.True(Waits());

        Host.Run(30);
        Assert.False(Waits());

        Assert.NotEmpty(input.All<RoundButton>());
        Host.Await(World.Core.LeaveClan());
        Assert.Empty(input.All<RoundButton>());

        // The wait is shown as a clock below one minute, so its label is recognised by the zeros
        // for hours and minutes.
        bool Waits() => input.All<Label>().Any(static label => $"{label.Text}".StartsWith("00:00:", StringComparison.Ordinal));
    }

    /// <summary>
    /// Both changes happen while a page is held for 2 seconds. The world's page must not fill the
    /// list of the country, and the country's page must find a closed chat without failing.
    /// </summary>
    [Fact]
    public void A_late_page_of_the_world_gets_neither_into_the_country_nor_into_a_closed_chat()
    {
        Open();
        Host.Await(bob.Core.SendGlobalChatMessage("fr", new ChatMessage("Bonjour")));
        World.Core.State.GlobalChat!.SetIntroduced();
        Faults.Set("/clans/chat/read-all", Fault.Hold(Host.Stage.DelayReal(2)));
        World.Core.ShowGlobalChat();
        Host.Run(0.5f);
        var feed = World.All<GlobalChatFeedController>().Single();
        var country = World.All<CountryButtonController>().Single();

        country.IsOn = true;
        Host.Run(3);
        Assert.Empty(feed.Rows);
        country.IsOn = false;
        Host.Run(0.5f);
        Assert.Single(feed.Rows);

        Faults.Set("/clans/chat/read-region", Fault.Hold(Host.Stage.DelayReal(2)));
        country.IsOn = true;
        Host.PressKey(Key.Escape);
        Host.Run(3);
        Assert.True(feed.IsGone);
    }

    [Fact]
    public void The_menu_of_a_message_promotes_its_author_and_demotes_them_after_a_failure()
    {
        Open(() => World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Hello")));

        Assert.Equal(ClanRole.Moderator, RoleAfter(Texts.ClansCmPromote));
        // Lasts for all tries of the first demotion, which therefore fails and leaves the role
        // alone. The second one finds no fault any more and works.
        Faults.Set("/clans/clan-user/demote-user", Fault.Dead, AllTries);
        Assert.Equal(ClanRole.Moderator, RoleAfter(Texts.ClansCmDemote));
        Assert.True(World.Shows(Texts.ClansNotifErrorDemotePlayer));
        Assert.Equal(ClanRole.Member, RoleAfter(Texts.ClansCmDemote));
        Assert.Single(Feed.All<UserDemotedMessage>());

        // Goes through the real menu, then reads the role from the client's state and not from the
        // database.
        ClanRole RoleAfter(Phrase command)
        {
            Host.Tap(Feed.List.All<EmojiText>().Single());
            Host.Run(0.3f);
            Choose(command);
            return World.Core.State.Clan!.GetUserClanRole(bob.Id);
        }
    }

    [Fact]
    public void An_author_whose_profile_did_not_come_with_the_page_gets_their_name_afterwards()
    {
        Open();
        var stranger = Host.Await(World.AddPlayer("Woolly"));
        var id = World.Core.State.Clan!.Id;
        World.AddChatItem(bob, ClanChatFeedItemType.Message, ("message", "Hello"));
        // The author is now somebody outside the clan, whose name the client can't take from its
        // members.
        World.Server.Execute("UPDATE items SET player_id = @Id WHERE clan_id = @clan", new { stranger.Id, clan = id });
        // The profile is lost with the page, so the row first appears without it. A later request
        // has to fill in the name without a new load of the chat.
        Faults.Set("/game", Fault.Dead, AllTries);

        Feed.ReloadFeed(updateLastFeedId: true, showLoader: false);
        Host.Run(1);

        Assert.True(Feed.All<TextMessage>().Single().Shows("Woolly"));
    }

    /// <summary>
    /// The first eight stickers are bought, so the strip opens on ones that can't be bought any
    /// more. The plus has to scroll far enough to show the first one for sale completely.
    /// </summary>
    [Fact]
    public void The_plus_of_the_stickers_leads_past_the_players_own_to_the_first_that_is_for_sale()
    {
        Open();
        var storage = World.Core.State.StickersStorage!;
        foreach (var sticker in storage.StickersDictionary!.Keys.Take(8).ToList())
            Host.Await(storage.TryBuySticker(sticker));
        Tap(Feed, Sprites.Clans.Icons.Smile);
        var panel = World.All<StickerPanelController>().Single();
        var strip = panel.All<ScrollView>().Single();
        var forSale = panel.All<StickerButton>().First(one => !one.StickerIsOwned);
        Assert.False(strip.Shows(forSale));

        Tap(panel, Sprites.Icons.Plus);

        AssertInside(strip, forSale);

        void Tap(Widget within, Engine.Drawing.SpriteId icon)
        {
            Host.Tap(within.All<RoundButton>().First(button => button.Icon == icon));
            Host.Run(1);
        }
    }

    /// <summary>
    /// A margin of 0.1 on both sides leaves 0.8 of the width of 667. Against a reference of 4 to 3
    /// the screen is wide and the feed is stretched; against 2 to 1 it isn't, so the least width of
    /// 100 stays.
    /// </summary>
    [Theory]
    [InlineData(4, 3, 0.8f * 667)]
    [InlineData(2, 1, 100)]
    public void A_fitted_feed_is_stretched_only_on_screens_wider_than_the_reference(float width, float height, float expected)
    {
        var feed = new Widget { MinWidth = 100, Components = [new FeedSizeFitter(new Vector2(width, height), 0.1f)] };

        Host.Show(new Canvas { Children = [feed] });

        Assert.Equal(expected, feed.Width, 0.01f);
    }

    /// <summary>
    /// Rounds the height, so that tiny differences from scrolling don't count as a movement.
    /// </summary>
    private static HashSet<(long Id, float Y)> Places(LandingFeedController feed) =>
        [.. feed.All<TextMessage>().Select(view => (view.FeedItem.id, MathF.Round(view.ToScreen(Vector2.Zero).Y)))];

    private static void AssertInside(Widget whole, Widget part)
    {
        // Two opposite corners are enough for a rectangle. They go through screen coordinates,
        // since the two widgets may lie in different parents, and half a unit is forgiven for
        // rounding.
        foreach (var corner in (Vector2[])[Vector2.Zero, part.Size])
            Assert.True(whole.Area.Grow(0.5f).Contains(whole.FromScreen(part.ToScreen(corner))),
                $"{part} reaches out of {whole}.");
    }

    /// <summary>
    /// Returns without waiting for the server, so the caller decides how much time passes before it
    /// looks.
    /// </summary>
    private void Send(string text)
    {
        Host.Tap(Field);
        Host.Type(text);
        Host.PressKey(Key.Enter);
    }

    /// <summary>Taps a command in the open menu.</summary>
    private void Choose(Phrase command)
    {
        Host.Tap(World.All<Label>().Single(label => label.Text == command));
        Host.Run(1);
    }

    private void OpenWorldChat()
    {
        // Has to come before the chat is shown, so that it counts as introduced and opens on its
        // messages.
        World.Core.State.GlobalChat!.SetIntroduced();
        World.Core.ShowGlobalChat();
        Host.Run(1);
    }

    private void CloseWindow()
    {
        // The back key is needed twice: the first press ends what is open inside the window, such
        // as the field being edited, and the second closes the window.
        for (var step = 0; step < 2; step++)
        {
            Host.PressKey(Key.Escape);
            Host.Run(0.5f);
        }

        Assert.False(World.Core.IsClansShowed);
    }

    /// <summary>Opens a chat whose newest item is a sticker that can't be shown until the returned source is completed.</summary>
    private TaskCompletionSource OpenWithoutPack(int messages)
    {
        var pack = new TaskCompletionSource();
        ClansPlayground playground = null!;
        // The variable is declared first, because Configure refers to the playground that is just
        // being created. It runs later, when the server exists, and holds the packs before the
        // game can ask for them.
        playground = new ClansPlayground
        {
            Configure = json =>
            {
                ClansPlayground.SwitchEverythingOn(json);
                playground.Server.Faults.Set("/bundles", Fault.Hold(pack.Task));
            },
        };
        Open(() =>
        {
            World.FillChat(World.Player, bob, messages);
            World.AddChatItem(bob, ClanChatFeedItemType.StickerMessage, ("sticker_id", "cheers"));
        }, playground);
        return pack;
    }

    private void Open(Action? prepare = null, ClansPlayground? playground = null)
    {
        // Bob joins the clan that the player founds here. Badge alerts are blocked for the test,
        // as they could cover the chat and take its taps.
        Play(async () =>
        {
            KRGC.Features.Alerts().AddBlocker(this, AlertKinds.Badge);
            bob = await World.AddPlayer("Bob");
            await bob.Join(await World.Player.Found("Stone Owls"));
            await Pause();
        }, playground);
        // Runs when Bob is a member but before the window is shown, so what it writes is part of
        // the first page. What a test writes after Open has to be fetched by a later look.
        prepare?.Invoke();
        World.Core.Show();
        Host.Run(1);
    }
}

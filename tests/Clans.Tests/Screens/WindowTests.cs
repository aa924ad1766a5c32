/*
 * Checks the clans window as a whole: registering, the landing panel in its states, the loaders,
 * the strip of cards, the photo viewer, and the ways in which the game opens pages. Unlike the
 * page tests, these are not scripts: Play only prepares the world, and the test then moves time
 * forward itself with Host.Run, or with Host.Await for a single task. Open, Back and Tap at the
 * end of the class bundle an action with the time it needs. Their pauses count towards the delays
 * that the faults set, so changing them shifts what a test sees.
 */
using System.Numerics;
using Tarrowind.Clans.Screens.Landing;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.Engine.Input;
using Tarrowind.Engine.Objects;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.GameCore.Ui.Kit;
using Tarrowind.GameCore.Ui.Screens;
using Tarrowind.LocalServer.Hosting;

namespace Tarrowind.Clans.Tests.Screens;

public sealed class WindowTests : ClansTest
{
    /// <summary>
    /// Looked up anew at each use, so it also holds after the window was closed and opened again.
    /// It fails unless exactly one panel is there.
    /// </summary>
    private LandingClanPanel Landing => World.All<LandingClanPanel>().Single();

    [Fact]
    public void A_new_player_registers_after_a_failure_and_is_shown_the_recommended_clans_once()
    {
        // Without a nickname the player is not registered, so the window begins with the form.
        Play(() => Task.CompletedTask, new ClansPlayground { Nickname = null });
        World.Core.Show();
        // The second call must not add another form, or Single below would fail.
        World.Core.Show();
        Host.Run(0.5f);
        var form = World.All<PlayerForm>().Single();

        // Three characters, but the space at the end does not count, so the name is refused as too
        // short.
        Host.Type("ab ");
        Tap(Texts.ClansRegSave);
        Assert.False(World.Core.State.Registered);
        Assert.True(World.Shows(Texts.ClansErrorShortNickname));

        Host.Tap(form.NameInput);
        Host.Type("cdef");
        Host.Run(0.5f);
        // After trying out a portrait, the player can go on typing.
        var portrait = form.Icon;
        Host.Tap(form.All<IconPicker>().Single().All<RoundButton>().Last());
        Assert.NotEqual(portrait, form.Icon);
        // The field holds "ab cdef", 7 characters, and takes 15. Of these 11 letters 8 fit and
        // "opq" is dropped.
        Host.Type("ghijklmnopq");
        Assert.True(World.Shows("15/15"));
        Faults.Set("/game", Fault.Silence, AllTries);
        Tap(Texts.ClansRegSave);
        // While the name is being saved, the back key must not close the window.
        Back();
        Assert.True(World.Core.IsClansShowed);
        // Time for the client to give up on the silent server. The typed name must still be there
        // for another try.
        Host.Run(40);
        Assert.Equal("ab cdefghijklmn", form.Nickname);

        Tap(Texts.ClansRegSave);
        Host.Run(1.5f);
        Assert.IsType<LandingClanPanel>(Assert.Single(World.All<ClanPanel>()));
        Assert.Equal("ab cdefghijklmn", World.Player.Game.Nickname);
        // The recommended clans have opened by themselves over the landing panel.
        Assert.Equal(ClanFragmentKind.ClanTop, World.All<ClanFragment>().Single().Kind);

        // The first step back closes only that page and the next one the window. The page must not
        // come up again in between.
        Back();
        Host.Run(1);
        Assert.Empty(World.All<ClanFragment>());
        Back();
        Assert.False(World.Core.IsClansShowed);
    }

    [Fact]
    public void The_landing_waits_for_a_silent_server_then_offers_a_retry_until_it_answers()
    {
        Play(() => Pause());
        // Every try goes unanswered, so the loader stays until the client gives up, some time
        // within the 40 seconds below.
        Faults.Set("/clans", Fault.Silence, AllTries);
        Open();
        Assert.Equal((true, false), (Landing.Loader.IsShown, Landing.Error.IsShown));
        Host.Run(40);
        Assert.Equal((false, true), (Landing.Loader.IsShown, Landing.Error.IsShown));

        // A single refusal is enough to bring the error back. The next tap then finds a working
        // server.
        Faults.Set("/clans", Fault.Status500, 1);
        Tap(Texts.ClansUiRetry);
        Assert.True(Landing.Error.IsShown);
        Tap(Texts.ClansUiRetry);
        Assert.Equal((false, false), (Landing.Loader.IsShown, Landing.Error.IsShown));
        Assert.True(World.Shows(Texts.ClansNoclanNewT));
    }

    [Fact]
    public void Clans_that_have_not_loaded_yet_when_the_window_opens_are_waited_for()
    {
        Play(async () =>
        {
            // Registering works while the clans cannot be reached, which leaves a registered
            // player whose clans are not loaded.
            Faults.Set("/clans", Fault.Dead);
            await World.Player.Register("Alice");
            Faults.Clear();
            // The next request is answered after two seconds: later than the first look at the
            // loader, and well before the last one.
            Faults.Set("/clans", Fault.Hold(Host.Stage.DelayReal(2)));
        }, new ClansPlayground { Nickname = null });
        // Makes sure that the window really opens before the clans are ready.
        Assert.False(World.Core.Initialized);
        World.Core.Show();
        Host.Run(1);
        Assert.Equal((true, false), (Landing.Loader.IsShown, Landing.Error.IsShown));

        Host.Run(4);
        Assert.Equal((false, false), (Landing.Loader.IsShown, Landing.Error.IsShown));
        Assert.True(World.Shows(Texts.ClansNoclanNewT));
    }

    [Fact]
    public void An_answer_after_the_window_has_closed_does_nothing()
    {
        Play(() => Pause());
        Faults.Set("/clans", Fault.Hold(Host.Stage.DelayReal(3)), 1);
        World.Core.Show();
        // The window closes about one second after opening, and the answer comes after three,
        // within the five seconds that follow.
        Host.Run(0.5f);
        Back();
        Host.Run(5);

        Assert.False(World.Core.IsClansShowed);
        // The late answer must not count as the clans having been introduced, since the player has
        // not seen them.
        Assert.False(World.Core.State.ClansIntroduced);
    }

    [Fact]
    public void An_applicant_withdraws_applies_again_pulls_to_learn_of_the_answer_and_is_told_who_removed_them()
    {
        SamplePlayer otto = null!;
        // The clan is not public, so joining it only leaves a request that waits for Otto.
        Play(async () => await World.Player.Join(await (otto = await World.AddPlayer("Otto")).Found("Oaks", isPublic: false)));
        Open();
        Assert.True(World.Shows(Texts.ClansNoclanRequestT));
        Assert.True(World.Shows(Texts.ClansLandNoClan));
        Assert.False(World.Shows(Texts.ClansNoclanCreate));

        // Withdrawing fails on every try, so the request must still be shown. The second tap goes
        // through because the fault is used up by then.
        Faults.Set("/clans/clan-user/leave-clan", Fault.Dead, AllTries);
        Tap(Texts.ClansNoclanRequestCancel);
        Assert.True(World.Shows(Texts.ClansNoclanRequestT));
        Assert.False(Landing.Loader.IsShown);
        Assert.True(World.Shows(Texts.ClansNotifErrorClanExitFailed));
        Tap(Texts.ClansNoclanRequestCancel);
        Assert.True(World.Shows(Texts.ClansNoclanNewT));

        // Applies past the landing panel, which is therefore told to show the new state.
        Host.Await(World.Core.JoinClan(otto.State.Clan));
        Landing.ShowClanActualState();
        // Otto's side first has to learn of the applicant before he can answer.
        Host.Await(otto.Core.Validate());
        // Promoting an applicant takes them into the clan.
        Host.Await(otto.Core.PromotePlayer(World.Player.Id));
        // The panel has not been told of Otto's answer. Pulling it makes it ask.
        Host.Drag(new Vector2(430, 250), new Vector2(430, 110), 0.5f);
        Host.Run(2);
        Assert.True(World.Shows("OAKS"));
        Assert.False(World.Shows(Texts.ClansNoclanRequestT));

        Back();
        // The player is removed while the window is closed, so the reason has to be told at the
        // next opening.
        Host.Await(otto.Core.KickFromClan(World.Player.Id));
        Open();
        Assert.True(World.Shows(Texts.ClansNoclanKickedT));
        Assert.True(World.Shows("Oaks"));
        // The label holds a phrase and not plain text, so it is put into words before comparing.
        Assert.Contains(World.All<Label>(), label => World.Core.Services.Say(label.Text) == "by Otto");
    }

    /// <summary>
    /// The first value puts a page in front of the landing while the news arrives. The second
    /// decides whether the player is removed or the whole clan ends.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void The_chat_tells_a_member_how_they_stand_and_a_pull_who_has_applied(bool isOnAnotherPage, bool isDisbanded)
    {
        SamplePlayer otto = null!;
        Play(async () =>
        {
            KRGC.Features.Alerts().AddBlocker(this, AlertKinds.Badge);
            otto = await World.AddPlayer("Otto");
            await World.Player.Join(await otto.Found("Oaks", isPublic: false));
            await otto.Refresh();
            // This first promotion turns the applicant into a member. The next one makes the
            // member a moderator.
            await Succeeds(otto.Core.PromotePlayer(World.Player.Id));
        });
        Open();

        Meanwhile(() => otto.Core.PromotePlayer(World.Player.Id));
        Assert.Equal(ClanRole.Moderator, World.Core.State.Role);

        // The inner wait yields Bob and the outer one his application. The clan is not public, so
        // he only applies, which is the "+1" below.
        Host.Await(Host.Await(World.AddPlayer("Bob")).Core.JoinClan(World.Core.State.Clan));
        Host.Drag(new Vector2(450, 70), new Vector2(450, 210), seconds: 1.5f);
        Host.Run(1);
        Assert.True(World.Shows("+1"));

        // The clan is disbanded when its founder leaves, although the player is still a member.
        Meanwhile(() => isDisbanded ? otto.Core.LeaveClan() : otto.Core.KickFromClan(World.Player.Id));
        Assert.True(World.Shows(isDisbanded ? Texts.ClansNoclanDisbandedT : Texts.ClansNoclanKickedT));

        // Lets Otto act while the player looks at the landing or at a page over it, and returns
        // once the news has had time to come.
        void Meanwhile(Func<Task<Reply<Null>>> act)
        {
            if (isOnAnotherPage)
                World.Context.Open.ShowClanTop(TopType.Local);
            Host.Run(1);
            // A refused action would leave nothing to notice, so its success is checked here.
            Assert.Null(Host.Await(act()).Failure);
            if (isOnAnotherPage)
                Back();
            // Nothing is refreshed by hand, so the change has to arrive by itself within this
            // time.
            Host.Run(12);
        }
    }

    [Fact]
    public void The_score_of_a_player_who_joins_counts_on_the_plate_at_once()
    {
        Clan clan = null!;
        Play(async () => clan = await (await World.AddPlayer("Otto", score: 30)).Found("Oaks"));
        World.Player.Game.Score = 47;
        Open();

        Host.Await(World.Core.JoinClan(clan));
        Host.Run(1);

        // Otto's 30 and the player's 47.
        Assert.True(World.All<ClanInfoPlate>().Single().Shows("77"));
    }

    /// <summary>
    /// The rise is the old place minus the new one, so from 8 to 5 is 3 up. A place of 0 means
    /// unknown; without that rule the last two cases would give -14 and 14.
    /// </summary>
    [Theory]
    [InlineData(5, 8, 3)]
    [InlineData(8, 5, -3)]
    [InlineData(14, 0, 0)]
    [InlineData(0, 14, 0)]
    public void The_plate_shows_a_change_of_place_only_when_both_places_are_known(int place, int oldPlace, int rise) =>
        Assert.Equal(rise, ClanInfoPlate.RiseOf(new Clan(JSONNode.Of(("place", place), ("old_place", oldPlace)))));

    [Fact]
    public void The_loader_stays_until_its_last_requester_is_done_and_never_comes_for_a_quick_one()
    {
        Play(() => Pause());
        Open();
        var loader = Landing.Loader;
        var first = new object();
        var second = new object();

        loader.Show(first);
        loader.Show(second);
        loader.Hide(first);
        // Hiding twice for the same requester must not use up the request of the second one.
        loader.Hide(first);
        Assert.True(loader.IsShown);
        loader.Hide(second);
        Assert.False(loader.IsShown);

        // The first request is withdrawn before its 0.2 seconds are over and never shows. After
        // 0.4 seconds the second is still waiting, and after 0.8 its delay of 0.6 has passed.
        loader.ShowAfterDelay(first, 0.2f);
        loader.ShowAfterDelay(second, 0.6f);
        loader.Hide(first);
        Host.Run(0.4f);
        Assert.False(loader.IsShown);
        Host.Run(0.4f);
        Assert.True(loader.IsShown);
    }

    [Fact]
    public void Arrows_lead_to_marked_cards_that_are_out_of_sight()
    {
        Play(() => Pause());
        Open();
        var strip = World.All<CardsListController>().Single();
        var cards = strip.All<BaseCard>(inactiveToo: true).ToList();
        // With all its cards active the strip is wider than the view, so some of them are out of
        // sight.
        cards.ForEach(static card => card.Active = true);
        // The strip needs a frame to lay out the cards before its arrows are read.
        Host.NextFrame();
        Assert.Equal((false, true), Arrows());

        // The cards of other games are marked until the player has tapped them.
        var games = cards.OfType<GameCard>().ToList();
        // Clicks the cards directly, since a tap could not reach those out of sight. Each one
        // opens a link and loses its mark, so no arrow is left.
        games.ForEach(static card => card.Click());
        Assert.Equal(games.Count, Host.Opened.Count);
        Assert.Equal((false, false), Arrows());

        // Marks only the last card, which lies out of sight, so the arrow forward has to return.
        cards[^1].Mark.EventsCount = 10;
        Host.Run(0.1f);
        // Ten events are shown as "!" and not as a number.
        Assert.True(World.Shows("!"));
        Assert.Equal((false, true), Arrows());
        Tap(strip.MoveNextButton);
        // The card for finding a clan is now out of sight. It is marked while the player has no clan.
        Assert.Equal((true, false), Arrows());
        Tap(strip.MovePrevButton);
        Assert.Equal((false, true), Arrows());

        (bool, bool) Arrows() => (strip.MovePrevButton.Active, strip.MoveNextButton.Active);
    }

    [Fact]
    public void The_ring_completes_a_turn_however_briefly_it_is_shown_and_comes_back_when_wanted_while_it_fades()
    {
        var ring = Host.Show(new CircleLoader());
        var heard = new List<string>();
        ring.OnShow += () => heard.Add("shown");
        ring.OnHide += () => heard.Add("hidden");

        ring.Show();
        // Hiding straight after showing must not cut the turn short: 1.2 seconds later OnHide has
        // still not been raised.
        ring.Hide();
        Host.Run(1.2f);
        Assert.Equal(["shown"], heard);
        // Wanted again before it has gone. The ring first finishes hiding and then shows itself
        // once more, so both events are heard in that order.
        ring.Show();
        Host.Run(2);
        Assert.Equal(["shown", "hidden", "shown"], heard);
        ring.Hide();
        Host.Run(1);
        Assert.False(ring.IsWork);
    }

    [Fact]
    public void A_photo_zooms_at_a_double_tap_closes_when_pulled_far_enough_and_takes_the_back_key_before_the_window()
    {
        Play(() => Pause());
        Open();
        var photo = Landing.Add(new PhotoController { Margins = new(200, 50, 200, 50) });
        var picture = Host.Stage.Library.Art.Find(Sprites.Clans.Window.Newcomers)!;
        photo.Show(picture);
        Host.Run(0.5f);
        // The scale at which the picture just fills the width of the viewer.
        var fitted = photo.Width / picture.Size.X;

        // The first double tap enlarges the photo to its full size, and the second returns it to
        // the fitted one.
        foreach (var scale in (float[])[1, fitted])
        {
            Host.Tap(photo);
            // The second tap is made by hand, to control its timing: it begins 0.13 seconds after
            // the first and lasts 0.08. The second that follows lets the zooming finish.
            Host.Run(0.13f);
            Host.Stage.Input.Press(0, photo.ToScreen(photo.Size / 2));
            Host.Run(0.08f);
            Host.Stage.Input.Release(0, photo.ToScreen(photo.Size / 2));
            Host.Run(1);
            Assert.True(photo.IsShown);
            Assert.Equal(scale, photo.PhotoScale, 0.01f);
        }

        // A pull of 80 is too short to close the photo, and one of 130 is enough.
        Host.Drag(new Vector2(333, 250), new Vector2(333, 170));
        Assert.True(photo.IsShown);
        Host.Drag(new Vector2(333, 250), new Vector2(333, 120));
        Assert.False(photo.IsShown);

        photo.Show(picture);
        // The photo takes the back key first, so the window behind it stays open.
        Back();
        Assert.Equal((false, true), (photo.IsShown, World.Core.IsClansShowed));
    }

    [Fact]
    public void A_pinch_zooms_a_photo_within_its_limits_and_a_hard_one_closes_it()
    {
        Play(() => Pause());
        Open();
        var photo = Landing.Add(new PhotoController { Margins = new(200, 50, 200, 50) });
        photo.Show(Host.Stage.Library.Art.Find(Sprites.Clans.Window.Newcomers)!);
        Host.Run(0.5f);
        var fitted = photo.PhotoScale;

        // Zooming in stops at the full size of 1, and zooming out at the fitted scale. Only a
        // further pinch that starts from the smallest scale closes the photo.
        Assert.Equal((1, true), Pinch(notches: 9));
        Assert.Equal((fitted, true), Pinch(notches: -5));
        Assert.Equal((fitted, false), Pinch(notches: -5));

        (float Scale, bool IsShown) Pinch(int notches)
        {
            // The host sends a pinch as a turn of the wheel with a flag; positive notches enlarge.
            Host.Stage.Input.Wheel(photo.ToScreen(photo.Size / 2), new Vector2(0, notches), pinches: true);
            Host.Run(0.5f);
            return (photo.PhotoScale, photo.IsShown);
        }
    }

    [Fact]
    public void The_profile_form_opens_from_the_settings_and_renames_the_player()
    {
        Play(() => Pause());
        // The clans window is never opened here: the form has to work over the game's own
        // settings.
        KRGC.Features.Screens()!.CoreScreensSystem!.OpenFragment(CoreFragmentKind.Settings);
        Host.Run(1);
        Tap(World.All<RoundButton>().Single(static button => button.Icon == Sprites.Icons.Pencil));

        Host.Tap(World.All<PlayerForm>().Single().NameInput);
        // Typing goes on at the end of "Alice".
        Host.Type(" II");
        Tap(World.All<PriceButton>().Single());
        Host.Run(1);

        Assert.Empty(World.All<PlayerForm>());
        Assert.True(World.Shows("Alice II"));
    }

    [Fact]
    public void A_clan_page_that_the_game_opens_without_the_window_has_its_menus()
    {
        Play(async () =>
        {
            KRGC.Features.Alerts().AddBlocker(this, AlertKinds.Badge);
            await (await World.AddPlayer("Bob")).Join(await World.Player.Found("Oaks"));
        }, AsShipped);
        // The page comes from the game's own screens, with no clans window behind it that could
        // provide the menus.
        KRGC.Features.Screens()!.CoreScreensSystem!.OpenClanUpgrades();
        Host.Run(2);

        Tap("Bob");
        Assert.True(World.Shows(Texts.ClansCmKick));
        // The back key closes the menu but not the page, so Bob is still listed.
        Back();
        Assert.True(World.Shows("Bob"));
        Assert.False(World.Shows(Texts.ClansCmKick));
    }

    [Fact]
    public void The_game_opens_the_window_and_puts_it_out_of_sight_without_closing_it()
    {
        Play(() => Pause());
        World.Core.IntroduceClans();

        Assert.Equal((true, true), After(AppController.OpenClans));
        // Hiding takes the panel out of sight while the window still counts as open, and showing
        // it brings the panel back.
        Assert.Equal((false, true), After(AppController.HideClans));
        Assert.Equal((true, true), After(AppController.ShowClans));

        (bool IsSeen, bool IsOpen) After(Action order)
        {
            order();
            Host.Run(1);
            // The search passes over inactive objects, so a hidden panel counts as not seen.
            return (World.All<LandingClanPanel>().Any(), World.Core.IsClansShowed);
        }
    }

    [Fact]
    public void The_game_opens_pages_by_their_kind_one_over_the_other()
    {
        ClanFragmentKind[] kinds =
        [
            ClanFragmentKind.ClanTop, ClanFragmentKind.Invites, ClanFragmentKind.GlobalChatIntroduce, ClanFragmentKind.Games,
            ClanFragmentKind.PlayerBadges, ClanFragmentKind.PlayerEdit,
        ];
        Play(() => Pause());
        Open();

        // The clan's own page is asked for last and must add nothing, as the player has not joined
        // a clan here.
        foreach (var kind in kinds.Append(ClanFragmentKind.ClanInfo))
        {
            World.Context.Open.ShowFragment(kind);
            Host.Run(1);
        }

        // Pages covered by later ones may be inactive, so they are included. The order has to be
        // that of opening.
        Assert.Equal(kinds, World.All<ClanFragment>(inactiveToo: true).Select(static page => page.Kind));
    }

    [Fact]
    public void Without_badges_a_subscriber_is_known_by_the_mark_of_their_subscription()
    {
        // Switches the badges off in the game's settings, so that the name falls back to the mark
        // of the subscription.
        Play(() => Pause(), new ClansPlayground { Configure = static game => game["modules"]["player_badges"] = false });
        Open();
        var name = Landing.Add(new PlayerName(World.Context, Theme.Name));

        // Having some subscription is not enough: one that this game does not know leaves the name
        // unmarked.
        foreach (var (subscription, isMarked) in new[] { ("subscription_month", true), ("of another game", false) })
        {
            World.Player.Game.SubscriptionId = subscription;
            // The name is shown again after each change, so that it reads the new subscription.
            name.Show(World.Core.State.ProfileCache.LocalPlayer);
            Assert.Equal(isMarked, name.BadgeMark.Active);
        }
    }

    [Fact]
    public void The_cards_of_the_platform_lead_to_the_makers_page_or_do_nothing()
    {
        Play(() => Pause(), new ClansPlayground
        {
            Configure = static game =>
            {
                // Both stores are switched on before the window builds its cards.
                game["app_store_enabled"] = true;
                game["gplay_enabled"] = true;
            },
        });
        Open();

        foreach (var card in World.All<BaseCard>().Where(static card => card is AppStoreCard or UnsupportedCard))
            card.Click();

        // Single shows that the clicks on these cards opened one link between them.
        Assert.EndsWith("/pages/games", Assert.Single(Host.Opened).AbsoluteUri);
    }

    /// <summary>
    /// Opens the window for a player who already knows the clans. Tests about the first opening
    /// call World.Core.Show themselves.
    /// </summary>
    private void Open()
    {
        World.Core.IntroduceClans();
        World.Core.Show();
        Host.Run(1);
    }

    /// <summary>
    /// Half a second is enough for a page to close. Tests that need the next second as well run it
    /// themselves.
    /// </summary>
    private void Back()
    {
        Host.PressKey(Key.Escape);
        Host.Run(0.5f);
    }

    /// <summary>
    /// Takes the last label with these words, which belongs to what was opened last if several show
    /// them. It fails if there is none.
    /// </summary>
    private void Tap(Phrase words) => Tap(World.All<Label>().Last(label => label.Text == words));

    /// <summary>
    /// Lets a second pass after the tap. Where timing within that second matters, the tests call
    /// Host.Tap directly.
    /// </summary>
    private void Tap(SceneObject target)
    {
        Host.Tap(target);
        Host.Run(1);
    }
}

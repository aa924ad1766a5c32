/*
 * Lets games on several machines share one cloud, and checks which save goes on, what the player
 * is asked and what the cloud holds afterwards. The progress of a WordGame is one word, so the
 * word tells whose save was loaded. Constructing one is a start of the game, with loading and
 * questions; Play then runs and closes it, which saves. A second WordGame on the same folder is
 * the next start there, and one on a fresh folder shows what the cloud holds. Many tests begin
 * with PitchTentHere and BuildCastleElsewhere, which leave two unrelated saves.
 */
using Tarrowind.GameCore.Features.Save.Codecs;
using SaveDocument = Tarrowind.GameCore.Features.Save.Save;

namespace Tarrowind.GameCore.Tests.Save;

public class CloudSaveTests
{
    /// <summary>
    /// xUnit creates the class anew for each case, so no save passes from one case to the next.
    /// Within a case, cloud and machine link the games that are started one after another.
    /// </summary>
    private readonly TestCloud cloud = new();
    private readonly DataFolder machine = DataFolder.Temporary();

    /// <summary>
    /// This machine has no save to compare, so the question is "restore" and not "which save".
    /// Whoever declines begins with an empty word.
    /// </summary>
    [Theory]
    [InlineData(true, "castle")]
    [InlineData(false, "")]
    public void A_new_machine_goes_on_with_the_game_of_the_cloud_if_the_player_wants(bool restores, string word)
    {
        BuildCastleElsewhere();

        var game = new WordGame(machine, new TestPlayer { SaysYes = restores }, cloud);

        Assert.Equal(["restore"], game.Player.Asked);
        Assert.Equal(word, game.Word);
    }

    [Theory]
    [InlineData(SaveSelectionType.UserSelectedService, "castle")]
    [InlineData(SaveSelectionType.UserSelectedLocal, "tent")]
    public void Between_two_games_the_player_chooses_the_one_that_goes_on_everywhere(SaveSelectionType choice, string word)
    {
        PitchTentHere();
        BuildCastleElsewhere();

        var game = new WordGame(machine, new TestPlayer { Choice = choice }, cloud);
        // 310 seconds go past the five-minute mark, by which the chosen game has reached the
        // cloud. With the tent chosen, it must have replaced the castle there.
        Play(game, 310);

        Assert.Equal(["which save"], game.Player.Asked);
        Assert.Equal(word, game.Word);
        // An empty folder has nothing of its own, so this word can only come from the cloud.
        Assert.Equal(word, new WordGame(DataFolder.Temporary(), new TestPlayer { SaysYes = true }, cloud).Word);
    }

    /// <summary>
    /// Leaving before five minutes have passed keeps the game that was given up within reach as the
    /// cloud's copy. Whoever took the castle finds the tent there, because the two have changed
    /// places; whoever kept the tent still finds the castle.
    /// </summary>
    [Theory]
    [InlineData(SaveSelectionType.UserSelectedLocal, 30, "castle")]
    [InlineData(SaveSelectionType.UserSelectedLocal, 200, "castle")]
    [InlineData(SaveSelectionType.UserSelectedService, 30, "tent")]
    [InlineData(SaveSelectionType.UserSelectedService, 200, "tent")]
    public void Who_has_chosen_wrongly_can_leave_and_choose_again(SaveSelectionType choice, float seconds, string other)
    {
        PitchTentHere();
        BuildCastleElsewhere();
        Play(new WordGame(machine, new TestPlayer { Choice = choice }, cloud), seconds);

        var again = new WordGame(machine, new TestPlayer { Choice = SaveSelectionType.UserSelectedService }, cloud);

        Assert.Equal(other, again.Word);
    }

    /// <summary>
    /// The tent was saved at 10 seconds and the castle at about 110, and the cloud has the castle.
    /// Time away can put the tent's clock far ahead of that, but being ahead must not settle the
    /// question.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(400)]
    [InlineData(3600)]
    [InlineData(24 * 3600)]
    public void After_a_wrong_choice_the_copy_can_still_be_chosen_however_long_the_player_was_away(float secondsAway)
    {
        Play(new WordGame(machine, cloud: cloud) { Word = "tent" }, 10);
        Play(new WordGame(machine, cloud: cloud) { Word = "castle" }, 100);
        // Three unreadable bytes make the game fall back on the backup, which is the save before
        // the last one: the tent.
        machine.Write("main.state", [1, 2, 3]);
        // Two wrong starts, because closing after the first one saves the tent again. That must
        // neither replace the castle in the cloud nor silence the question.
        for (var starts = 0; starts < 2; starts++)
        {
            var wrong = new WordGame(machine, cloud: cloud, uptime: secondsAway);
            Assert.Equal(("tent", "which save"), (wrong.Word, wrong.Player.Asked.Single()));
            Play(wrong, 10);
        }

        var again = new WordGame(
            machine, new TestPlayer { Choice = SaveSelectionType.UserSelectedService }, cloud, uptime: secondsAway);

        Assert.Equal("castle", again.Word);
    }

    /// <summary>
    /// This machine stops at 10 seconds while the cloud gets 10 + 50 = 60. Both copies say
    /// "castle", so the time has to tell them apart.
    /// </summary>
    [Theory]
    [InlineData(SaveSelectionType.UserSelectedLocal, 10)]
    [InlineData(SaveSelectionType.UserSelectedService, 60)]
    public void A_later_copy_is_a_choice_also_when_both_show_the_same_progress(SaveSelectionType choice, int seconds)
    {
        Play(new WordGame(machine, cloud: cloud) { Word = "castle" }, 10);
        var game = new WordGame(machine, cloud: cloud);
        // A folder with the file's name makes saving on this machine fail, so only the cloud gets the later save.
        var obstacle = Directory.CreateDirectory(Path.Combine(machine.Path, "main.state.backup.new"));
        Play(game, 50);
        obstacle.Delete();

        game = new WordGame(machine, new TestPlayer { Choice = choice }, cloud);
        Assert.Equal(["which save"], game.Player.Asked);
        // The word is the same in both copies, so the time of the loaded save shows which one was
        // taken.
        Assert.InRange(game.Saving.SaveManager.PrevSessionTime, seconds - 1, seconds + 2);
        Play(game, 100);

        // The cloud now has the game that wasn't chosen. It's the older one, but the player is asked again.
        Assert.Equal(["which save"], new WordGame(machine, cloud: cloud).Player.Asked);
    }

    /// <summary>
    /// Without preferences.json the game has to recognize its own copy by the saves themselves.
    /// </summary>
    [Fact]
    public void Lost_preferences_raise_no_question_about_the_own_copy()
    {
        Play(new WordGame(machine, cloud: cloud) { Word = "castle" }, 10);
        machine.Delete("preferences.json");

        Assert.Empty(new WordGame(machine, cloud: cloud).Player.Asked);
    }

    /// <summary>
    /// The save written here is valid but has only an empty "gm" part. With no time to compare,
    /// neither side can count as the later one, so the player must decide.
    /// </summary>
    [Fact]
    public void A_save_without_a_time_replaces_no_copy_unasked()
    {
        var game = new WordGame(machine, cloud: cloud) { Word = "castle" };
        Play(game, 10);
        var save = game.Saving.SaveCodecFactory.Create().EncodeSave(new SaveDocument("""{"gm": {}}"""));
        machine.Write("main.state", save.EncodedData);

        Assert.Equal(["which save"], new WordGame(machine, cloud: cloud).Player.Asked);
    }

    [Fact]
    public void The_copy_tells_where_it_lies_and_when_it_was_written()
    {
        PitchTentHere();
        BuildCastleElsewhere();

        var game = new WordGame(machine, cloud: cloud);

        var copy = game.Player.Seen!.ServiceMetaInfo!;
        Assert.Equal("the sky", copy.Place);
        // The copy was written 100 seconds into its game, and every host's clock starts at the same time.
        Assert.InRange(copy.Written - game.Host.Stage.Platform.Date.GetUtcNow().ToUnixTimeSeconds(), 90, 110);
    }

    /// <summary>
    /// The game starts without the cloud and so knows nothing of the castle. 400 seconds include a
    /// timed save and the one on closing, and neither may write over a copy that hasn't been
    /// compared.
    /// </summary>
    [Fact]
    public void A_sign_in_that_succeeds_after_the_start_replaces_no_copy_unread()
    {
        BuildCastleElsewhere();
        var signIn = new LateSignIn();
        var game = new WordGame(machine, cloud: cloud, signIn: signIn) { Word = "tent" };

        // From here on the cloud could be reached, in the middle of the game.
        signIn.IsSignedIn = true;
        Play(game, 400);

        Assert.Equal("castle", new WordGame(DataFolder.Temporary(), new TestPlayer { SaysYes = true }, cloud).Word);
        Assert.Equal(["which save"], new WordGame(machine, cloud: cloud).Player.Asked);
    }

    /// <summary>
    /// While the copy is unreadable the game goes on with what this machine has, and even an
    /// important save leaves the cloud alone. Connecting again reads the copy and puts the
    /// question.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_copy_that_cannot_be_read_is_left_alone_until_the_player_connects_again(bool hasTent)
    {
        if (hasTent)
            PitchTentHere();
        BuildCastleElsewhere();
        cloud.RefusesToRead = true;
        var game = new WordGame(machine, new TestPlayer { Choice = SaveSelectionType.UserSelectedService }, cloud);
        game.Host.Run(10);
        game.Saving.SaveManager.Save(SavePriority.Important);
        Assert.Equal((hasTent ? "tent" : "", false), (game.Word, game.Saving.CloudConnected));

        cloud.RefusesToRead = false;
        Assert.True(Connect(game));
        // Closing normally saves the running game. After the castle was chosen this must not
        // happen, or the old state would replace it before the restart.
        game.Host.Close();

        Assert.True(game.Host.Stage.Application.IsRestarting);
        Assert.Equal("castle", new WordGame(machine, cloud: cloud).Word);
    }

    /// <summary>
    /// "house" was made after the start and exists only in the running game when the choice is put.
    /// It has to be saved as the game given up, or there would be nothing to go back to.
    /// </summary>
    [Fact]
    public void Who_has_chosen_wrongly_during_the_game_is_asked_again_after_the_next_one()
    {
        PitchTentHere();
        BuildCastleElsewhere();
        cloud.RefusesToRead = true;
        var chooser = new TestPlayer { Choice = SaveSelectionType.UserSelectedService };
        var game = new WordGame(machine, chooser, cloud) { Word = "house" };
        cloud.RefusesToRead = false;
        Assert.True(Connect(game));
        game.Host.Close();

        game = new WordGame(machine, cloud: cloud);
        // The choice was made before the restart, so this start loads the castle without asking
        // again.
        Assert.Equal(("castle", 0), (game.Word, game.Player.Asked.Count));
        Play(game, 200);

        Assert.Equal("house", new WordGame(machine, chooser, cloud).Word);
    }

    /// <summary>
    /// The castle is chosen, but the cloud can't take the tent in exchange. The tent must stay on
    /// this machine, through a kill or through 400 seconds of play, until a later start can hand it
    /// over.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(400)]
    public void A_game_that_was_given_up_waits_on_this_machine_until_the_cloud_takes_it(float seconds)
    {
        PitchTentHere();
        BuildCastleElsewhere();
        cloud.RefusesToWrite = true;
        var chooser = new TestPlayer { Choice = SaveSelectionType.UserSelectedService };
        var game = new WordGame(machine, chooser, cloud);
        // 0 seconds: the game is killed when the choice is saved on this machine, but the cloud doesn't have the other game yet.
        if (seconds > 0)
            Play(game, seconds);
        cloud.RefusesToWrite = false;

        game = new WordGame(machine, cloud: cloud);

        Assert.Equal(("castle", 0), (game.Word, game.Player.Asked.Count));
        // The chooser takes the cloud's copy, so "tent" proves that the start before has delivered
        // it.
        Assert.Equal("tent", new WordGame(machine, chooser, cloud).Word);
    }

    /// <summary>
    /// Putting the old preferences.json back imitates a kill between two writes: main.state already
    /// has the castle, while the preferences still tell of the earlier choice for the tent. The
    /// cloud has the castle too, so asking would offer the same game twice.
    /// </summary>
    [Fact]
    public void A_kill_just_after_a_changed_choice_does_not_make_the_game_offer_the_same_save_twice()
    {
        PitchTentHere();
        BuildCastleElsewhere();
        // This start keeps the tent, which gives the preferences read below a choice that the next
        // start reverses.
        Play(new WordGame(machine, cloud: cloud), 10);
        var note = machine.Read("preferences.json")!;
        var chooser = new TestPlayer { Choice = SaveSelectionType.UserSelectedService };
        cloud.RefusesToWrite = true;
        _ = new WordGame(machine, chooser, cloud);
        machine.Write("preferences.json", note);
        cloud.RefusesToWrite = false;

        var game = new WordGame(machine, cloud: cloud);

        Assert.Equal(("castle", 0), (game.Word, game.Player.Asked.Count));
        Assert.Equal("tent", new WordGame(machine, chooser, cloud).Word);
    }

    /// <summary>
    /// 200 seconds of a new game are too short to give up the castle for good. Compare the 310
    /// seconds of the next test.
    /// </summary>
    [Fact]
    public void Who_has_started_over_by_mistake_is_asked_again()
    {
        BuildCastleElsewhere();
        Play(new WordGame(machine, cloud: cloud) { Word = "tent" }, 200);

        var again = new WordGame(machine, new TestPlayer { Choice = SaveSelectionType.UserSelectedService }, cloud);

        Assert.Equal("castle", again.Word);
    }

    /// <summary>
    /// After 310 seconds, past the five-minute mark, the new game has taken the castle's place in
    /// the cloud, and the next start finds only its own copy. A damaged save without a backup must
    /// lead to the same end as no save.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_has_started_over_on_purpose_is_not_asked_again(bool hasDamage)
    {
        BuildCastleElsewhere();
        if (hasDamage)
            machine.Write("main.state", [1, 2, 3]);
        Play(new WordGame(machine, cloud: cloud) { Word = "tent" }, 310);

        var again = new WordGame(machine, cloud: cloud);

        Assert.Equal(("tent", 0), (again.Word, again.Player.Asked.Count));
    }

    /// <summary>
    /// The choice goes to the tent first and then to the castle, which is played long enough to
    /// reach the cloud. When main.state is damaged, the backup brings back the tent with its higher
    /// time, and that must not push the castle out unasked.
    /// </summary>
    [Fact]
    public void If_the_backup_of_a_damaged_save_is_the_game_given_up_earlier_the_other_can_still_be_chosen()
    {
        PitchTentHere();
        BuildCastleElsewhere();
        // The 1000 seconds away count as time of the tent game, which keeps it ahead of the castle game.
        Play(new WordGame(machine, cloud: cloud, uptime: 1000), 10);
        Play(new WordGame(machine, new TestPlayer { Choice = SaveSelectionType.UserSelectedService }, cloud), 400);
        machine.Write("main.state", [1, 2, 3]);

        var game = new WordGame(machine, new TestPlayer { Choice = SaveSelectionType.UserSelectedService }, cloud);

        Assert.Equal("castle", game.Word);
    }

    /// <summary>
    /// The choice swaps the two games at every start: castle, tent, castle, tent. If a save kept
    /// the one given up together with what that one had kept, the file would grow with each swap.
    /// The last may exceed the first by 100 bytes at most.
    /// </summary>
    [Fact]
    public void Changing_the_choice_again_and_again_does_not_make_the_save_longer()
    {
        PitchTentHere();
        BuildCastleElsewhere();
        var lengths = new int[4];
        for (var start = 0; start < lengths.Length; start++)
        {
            // Never closed, as if killed right after the choice.
            _ = new WordGame(machine, new TestPlayer { Choice = SaveSelectionType.UserSelectedService }, cloud);
            lengths[start] = machine.Read("main.state")!.Length;
        }

        Assert.InRange(lengths[^1], 1, lengths[0] + 100);
    }

    /// <summary>
    /// The timer saves the tower on this machine at about 600 seconds, and no Close follows. The
    /// cloud is still at the save of about 300 seconds, but that is an earlier state of the same
    /// game and needs no question, whether or not there was a choice before.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_game_that_is_killed_goes_on_without_a_question(bool hasChosen)
    {
        Play(new WordGame(machine, cloud: hasChosen ? null : cloud) { Word = "tent" }, 10);
        if (hasChosen)
            BuildCastleElsewhere();
        var game = new WordGame(machine, cloud: cloud);
        Assert.Equal(hasChosen ? 1 : 0, game.Player.Asked.Count);
        game.Host.Run(310);
        game.Word = "tower";
        game.Host.Run(300);

        game = new WordGame(machine, cloud: cloud);

        Assert.Equal(("tower", 0), (game.Word, game.Player.Asked.Count));
        // An upper limit of 330 shows that the cloud really was behind, so the missing question
        // isn't due to equal copies.
        Assert.InRange(cloud.SavedAt, 10, 330);
    }

    /// <summary>
    /// The castle is chosen but can't be stored here, so connecting reports failure and the tent
    /// game goes on. Its later saves, the important one and the one on closing, must not reach the
    /// cloud, which has the only castle.
    /// </summary>
    [Fact]
    public void A_chosen_copy_that_finds_no_room_on_this_machine_is_not_replaced()
    {
        PitchTentHere();
        BuildCastleElsewhere();
        cloud.RefusesToRead = true;
        var game = new WordGame(machine, new TestPlayer { Choice = SaveSelectionType.UserSelectedService }, cloud);
        cloud.RefusesToRead = false;
        // A folder with the file's name makes saving on this machine fail.
        var obstacle = Directory.CreateDirectory(Path.Combine(machine.Path, "main.state.backup.new"));
        Assert.False(Connect(game));

        obstacle.Delete();
        game.Saving.SaveManager.Save(SavePriority.Important);
        game.Host.Close();

        Assert.Equal("castle", new WordGame(machine, game.Player, cloud).Word);
    }

    /// <summary>
    /// The outage covers both ways a cloud can fail: a failure as the answer, or an exception.
    /// Neither may be taken for an empty cloud, as the tent would then replace the castle.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_game_that_went_on_while_the_cloud_was_silent_does_not_replace_its_copy_unasked(bool hasTent, bool throws)
    {
        if (hasTent)
            PitchTentHere();
        BuildCastleElsewhere();
        cloud.Outage = () => throws ? throw new IOException("The line is dead") : new Failure(0);
        // Played for longer than the castle game's 100 seconds, so that this save counts as the later one.
        Play(new WordGame(machine, cloud: cloud) { Word = "tent" }, 200);

        cloud.Outage = null;
        var game = new WordGame(machine, new TestPlayer { Choice = SaveSelectionType.UserSelectedService }, cloud);

        Assert.Equal(["which save"], game.Player.Asked);
        Assert.Equal("castle", game.Word);
        // The cloud now has the game that wasn't chosen, so the player can still change their mind.
        Assert.Equal(["which save"], new WordGame(machine, cloud: cloud).Player.Asked);
    }

    /// <summary>
    /// A tenth of a second gives a save with almost no time and no progress. It still is a save of
    /// this machine, so the question is "which save" and not "restore".
    /// </summary>
    [Fact]
    public void A_game_that_has_only_just_begun_does_not_replace_the_cloud_copy_without_asking()
    {
        Play(new WordGame(machine), 0.1f);
        BuildCastleElsewhere();

        Assert.Equal(["which save"], new WordGame(machine, cloud: cloud).Player.Asked);
    }

    /// <summary>
    /// The save here is 10 seconds ahead of the cloud, but it continues the same game. The second
    /// start can therefore reconnect without a question.
    /// </summary>
    [Fact]
    public void Who_played_one_game_all_the_time_is_asked_nothing_after_an_outage()
    {
        Play(new WordGame(machine, cloud: cloud), 10);
        cloud.Outage = static () => new Failure(0);
        Play(new WordGame(machine, cloud: cloud), 10);
        cloud.Outage = null;

        var game = new WordGame(machine, cloud: cloud);

        Assert.Empty(game.Player.Asked);
        Assert.True(game.Saving.CloudConnected);
    }

    /// <summary>
    /// Pausing and closing are moments at which the game saves. With the question still open, the
    /// tent may be stored here, but the cloud must keep the castle.
    /// </summary>
    [Fact]
    public void Leaving_while_the_choice_is_open_keeps_both_games()
    {
        BuildCastleElsewhere();
        cloud.RefusesToRead = true;
        var game = new WordGame(machine, cloud: cloud) { Word = "tent" };
        game.Host.Run(10);
        cloud.RefusesToRead = false;
        // This task never completes, so the question stays open until the game is closed.
        game.Player.Hesitation = new TaskCompletionSource<SaveSelectionType>().Task;

        game.Saving.RestoreCloudConnection().Forget();
        // Lets the connection, which isn't awaited, get as far as the question.
        game.Host.Run(1);
        game.Host.Pause(5);
        game.Host.Close();

        Assert.Equal("castle", new WordGame(DataFolder.Temporary(), new TestPlayer { SaysYes = true }, cloud).Word);
        Assert.Equal("tent", new WordGame(machine).Word);
    }

    /// <summary>
    /// The save of 600 seconds stays on this machine, and the cloud remains at 300. An important
    /// save at 650 and the closing at 670 go to the cloud at once.
    /// </summary>
    [Fact]
    public void The_copy_is_not_written_with_every_save_but_always_when_it_matters()
    {
        var game = new WordGame(machine, cloud: cloud);
        game.Host.Run(650);
        Assert.InRange(game.Saving.SaveManager.SaveTime, 600, 602);
        Assert.InRange(cloud.SavedAt, 300, 302);

        game.Saving.SaveManager.Save(SavePriority.Important);

        Assert.InRange(cloud.SavedAt, 650, 652);

        Play(game, 20);
        Assert.InRange(cloud.SavedAt, 670, 672);
    }

    /// <summary>
    /// "saveName" goes once, in the first run. The snapshot "other" is spared, and the second run
    /// finds nothing left to remove. The 9000 seconds of the old copy must not keep the tent from
    /// being written.
    /// </summary>
    [Fact]
    public void Only_a_copy_of_the_older_format_is_removed_before_writing()
    {
        PitchTentHere();
        _ = cloud.Write(new Snapshot("saveName", "time:9000", 9000), [1]);
        _ = cloud.Write(new Snapshot("other", "", 0), [1]);

        for (var run = 0; run < 2; run++)
            Play(new WordGame(machine, cloud: cloud), 1);

        Assert.Equal(["saveName"], cloud.Deleted);
        Assert.Equal("tent", new WordGame(DataFolder.Temporary(), new TestPlayer { SaysYes = true }, cloud).Word);
    }

    /// <summary>
    /// The first call deletes "saveName" and returns true. After the important save the cloud has a
    /// current copy, which the second call leaves alone, returning false.
    /// </summary>
    [Fact]
    public void Deleting_on_request_takes_a_copy_of_the_older_format_and_spares_the_current_one()
    {
        var game = new WordGame(machine, cloud: cloud);
        _ = cloud.Write(new Snapshot("saveName", "time:9000", 9000), [1]);
        Assert.True(game.Host.Await(game.Saving.DeleteCloudSave()));

        game.Saving.SaveManager.Save(SavePriority.Important);

        Assert.False(game.Host.Await(game.Saving.DeleteCloudSave()));
        Assert.Single(cloud.Deleted);
    }

    /// <summary>
    /// Anna's second start shows that the same account keeps its save. For Ben the same file
    /// belongs to somebody else, so the game asks before it drops the castle and begins anew.
    /// </summary>
    [Fact]
    public void The_save_of_another_account_makes_room_when_the_player_agrees()
    {
        Play(new WordGame(machine, account: new TestAccount("anna")) { Word = "castle" }, 10);
        Assert.Equal("castle", new WordGame(machine, account: new TestAccount("anna")).Word);

        var game = new WordGame(machine, account: new TestAccount("ben"));

        Assert.Equal(["lose other account"], game.Player.Asked);
        Assert.Equal(("", SaveConnectionStatus.Connected), (game.Word, game.Saving.ConnectionStatus));
    }

    /// <summary>
    /// The exchange's save wins over the tent here and the castle in the cloud, without a question.
    /// It is also handed back to the exchange during the start, which Received shows.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_save_service_preferred_over_this_machine_decides_without_a_question(bool hasTent)
    {
        if (hasTent)
            PitchTentHere();
        BuildCastleElsewhere();
        var exchange = new TestExchange(new WordGame(DataFolder.Temporary()) { Word = "bridge" }.Saving.GenerateSave());

        var game = new WordGame(machine, cloud: cloud, more: exchange);

        Assert.Empty(game.Player.Asked);
        Assert.Equal(("bridge", "bridge"), (game.Word, exchange.Received?.EntryOf("word").Text));
    }

    /// <summary>
    /// Runs the host until the connection is settled, including the player's choice. True means
    /// that the choice could also be carried out.
    /// </summary>
    private static bool Connect(WordGame game) => game.Host.Await(game.Saving.RestoreCloudConnection()).Succeeded;

    /// <summary>
    /// Played without a cloud, so only this machine knows of this save.
    /// </summary>
    private void PitchTentHere() => Play(new WordGame(machine) { Word = "tent" }, 10);

    /// <summary>
    /// Each call uses a fresh folder, so the castle can reach this machine only through the cloud.
    /// </summary>
    private void BuildCastleElsewhere() => Play(new WordGame(DataFolder.Temporary(), cloud: cloud) { Word = "castle" }, 100);

    /// <summary>
    /// Closing makes the last save. Tests that need a killed game call Host.Run alone or leave the
    /// game as constructed.
    /// </summary>
    private static void Play(WordGame game, float seconds)
    {
        game.Host.Run(seconds);
        game.Host.Close();
    }

    /// <summary>Never answers. Tests sign the player in later, through <see cref="IsSignedIn"/>.</summary>
    private sealed class LateSignIn : ISignIn
    {
        public bool IsSignedIn { get; set; }

        public Task<Reply<string>> SignIn() => new TaskCompletionSource<Reply<string>>().Task;
    }

    /// <summary>The cloud account of the named player. It has no saves and stores none.</summary>
    private sealed class TestAccount(string name) : CloudSaveProvider
    {
        public override string PlayerId => name;

        public override bool RequiresPlayerIdCheck => true;

        public override bool RequiresTimerCheck => false;

        public override bool Connected => true;

        public override Task<bool> Initialize() => Task.FromResult(true);

        public override Task CheckConnection() => Task.CompletedTask;

        public override Task<bool> DeleteSave() => Task.FromResult(false);

        /// <summary>
        /// Reports success but keeps nothing, so the saves of these tests lie on the machine alone.
        /// </summary>
        public override Task<Reply<EncodedSave>> Save(EncodedSave save, long saveTime) =>
            Task.FromResult<Reply<EncodedSave>>(save);

        public override Task<Reply<EncodedSave>> Load() => Task.FromResult<Reply<EncodedSave>>(new Failure(1));

        public override Task<Reply<long>> GetLastSaveTime() => Task.FromResult<Reply<long>>(-1);

        public override Task<bool> RestoreConnection() => Task.FromResult(true);
    }

    /// <summary>A save service that is preferred over this machine, and always loads the given save.</summary>
    private sealed class TestExchange(SaveDocument kept)
        : Feature(FeatureDependencyType.Rate, "Exchange"), ISaveService, IRequiresLoadedDataSaving
    {
        /// <summary>
        /// Null until the game saves to this service for the first time.
        /// </summary>
        public SaveDocument? Received { get; private set; }

        public bool Active => true;

        public bool PreferOverLocal => true;

        public SaveLocationType LocationType => SaveLocationType.Exchange;

        public SaveServiceLoadPriority LoadPriority => SaveServiceLoadPriority.Exchange;

        public bool SaveOnTimerElapse => false;

        /// <summary>
        /// The assignment is also the answer, so the game gets back the very save that is noted.
        /// </summary>
        public Task<Reply<SaveDocument>> Save(SaveDocument save) => Task.FromResult<Reply<SaveDocument>>(Received = save);

        public Task<Reply<SaveDocument>> Load(SaveLoadOptions loadOptions) => Task.FromResult<Reply<SaveDocument>>(kept);

        protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
        {
            // The service has to register itself while features are prepared, to take part in the
            // loading that follows.
            featureStorage.Save().AddSaveService(this);
            return Ready;
        }
    }
}

/*
 * Checks saving and loading on one machine: what outlasts a restart, when the timer saves, and
 * what happens to blocked, replaced, cleared or damaged saves. A start on the same folder loads
 * what the game before it has saved, so most tests play one game and look at the next. SaveTime is
 * the time lived at the last save, or -1 before the first one in that game.
 */
namespace Tarrowind.GameCore.Tests.Save;

public class SaveFeatureTests
{
    private readonly DataFolder files = DataFolder.Temporary();

    [Fact]
    public void Progress_and_time_lived_go_on_after_the_end_of_the_game()
    {
        var first = new WordGame(files);
        first.Word = "castle";
        first.Host.Run(100);
        Assert.True(first.Saving.SaveManager.IsFirstLaunch);
        first.Host.Close();

        var second = new WordGame(files);
        second.Host.Run(100);

        Assert.Equal("castle", second.Word);
        Assert.False(second.Saving.SaveManager.IsFirstLaunch);
        // 100 seconds of each game add up, so the clock goes on from the save.
        Assert.InRange(KRGC.Features.Chronometer().TotalTime, 200, 210);
    }

    /// <summary>
    /// The game in the middle doesn't know the chest, yet its save must carry the chest's entry
    /// along unchanged.
    /// </summary>
    [Fact]
    public void What_a_feature_has_saved_outlasts_a_start_without_it()
    {
        new WordGame(files, more: new Chest { Content = "bought" }).Host.Close();
        new WordGame(files).Host.Close();

        var chest = new Chest();
        _ = new WordGame(files, more: chest);

        Assert.Equal("bought", chest.Content);
    }

    /// <summary>
    /// The timer saves at 300. The save at 570 makes the one due at 600 needless, so SaveTime stays
    /// at 570. The next comes at 900 and not at 870, because a save in between doesn't shift the
    /// five-minute rhythm.
    /// </summary>
    [Fact]
    public void The_game_saves_itself_every_five_minutes_unless_that_has_just_been_done()
    {
        var game = new WordGame(files);
        var saves = game.Saving.SaveManager;
        game.Host.Run(290);
        Assert.Equal(-1, saves.SaveTime);
        game.Host.Run(20);
        Assert.InRange(saves.SaveTime, 300, 302);

        game.Host.Run(260);
        saves.Save(SavePriority.Default);
        game.Host.Run(40);
        Assert.InRange(saves.SaveTime, 570, 572);
        game.Host.Run(300);
        Assert.InRange(saves.SaveTime, 900, 902);
    }

    /// <summary>
    /// A blocker is registered once, and a second try returns false. It holds back even important
    /// saves.
    /// </summary>
    [Fact]
    public void Nothing_is_saved_while_somebody_blocks()
    {
        var saves = new WordGame(files).Saving.SaveManager;
        Assert.True(saves.RegisterSaveBlocker(this));
        Assert.False(saves.RegisterSaveBlocker(this));
        saves.Save(SavePriority.Important);
        Assert.Equal(-1, saves.SaveTime);

        saves.UnregisterSaveBlocker(this);
        saves.Save(SavePriority.Important);

        Assert.NotEqual(-1, saves.SaveTime);
    }

    [Fact]
    public void A_save_that_replaces_the_state_of_the_player_is_the_last_one_of_the_game()
    {
        var other = new WordGame(DataFolder.Temporary()) { Word = "other" };
        var replacement = other.Saving.SaveCodecFactory.Create().EncodeSave(other.Saving.GenerateSave());
        var game = new WordGame(files) { Word = "own" };
        // Bytes that can't be decoded are refused, and the game can still save normally
        // afterwards.
        Assert.False(game.Host.Await(game.Saving.Save(new SaveOptions { EncodedSaveOverride = new([1, 2, 3]) })));
        Assert.True(game.Host.Await(game.Saving.Save(new SaveOptions())));

        Assert.True(game.Host.Await(game.Saving.Save(new SaveOptions { EncodedSaveOverride = replacement })));
        // Closing would normally save "own". It must not do so here, or the replacement would be
        // lost.
        game.Host.Close();

        Assert.Equal("other", new WordGame(files).Word);
    }

    /// <summary>
    /// IgnoreSaveTimer brings the copy to the cloud now instead of at the next timed save. The game
    /// isn't closed, as that would be another chance to save.
    /// </summary>
    [Fact]
    public void The_save_of_this_machine_can_be_cleared_while_the_cloud_keeps_a_copy()
    {
        Play("castle");
        var cloud = new TestCloud();
        var game = new WordGame(files, cloud: cloud);

        Assert.True(game.Host.Await(game.Saving.Save(new SaveOptions { ClearLocalSave = true, IgnoreSaveTimer = true })));

        Assert.Null(files.Read("main.state"));
        Assert.Equal("castle", new WordGame(files, new TestPlayer { SaysYes = true }, cloud).Word);
    }

    [Fact]
    public void Parts_of_the_game_that_are_not_there_yet_lose_nothing()
    {
        Play("castle");
        // This game runs without the part that owns the word, and has to keep the entry that
        // nobody asked for.
        new WordGame(files, remembers: false).Host.Close();

        Assert.Equal("castle", new WordGame(files).Word);
    }

    /// <summary>
    /// The first game stores an entry that its own feature can't read. The second start fails on
    /// it, sets the whole file aside as main.state.damaged and goes on, and its saves work.
    /// </summary>
    [Fact]
    public void One_damaged_part_keeps_nobody_out_of_the_game()
    {
        Play("castle", new BrokenFeature());
        var before = files.Read("main.state");

        Play("tower", new BrokenFeature());

        Assert.Equal(before, files.Read("main.state.damaged"));
        Assert.Equal("tower", new WordGame(files).Word);
    }

    [Fact]
    public void An_entry_that_was_unloaded_is_not_carried_into_the_next_save()
    {
        // Hides the field of the same name; this test has a folder to itself.
        var files = DataFolder.Temporary();
        new WordGame(files) { Word = "castle" }.Host.Close();
        var game = new WordGame(files, remembers: false);

        // Without this call the closing save would carry the word along, as it does for parts that
        // are not there yet.
        game.Saving.SaveManager.Unload();
        game.Host.Close();

        Assert.Equal("", new WordGame(files).Word);
    }

    private void Play(string word, params Feature[] more)
    {
        var game = new WordGame(files, more: more) { Word = word };
        game.Host.Close();
    }

    private sealed class BrokenFeature() : Feature(FeatureDependencyType.Rate, "Broken Feature"), ICoreSaveable
    {
        public string SaveKey => "brkn";

        public JSONNode GenerateSaveData() => "none|of|these";

        /// <summary>
        /// "none|of|these" holds no numbers, so parsing fails whenever this entry is loaded.
        /// </summary>
        public void PrepareFromSave(JSONNode saveData) => PLong.Parse(saveData.Text);
    }

    private sealed class Chest() : Feature(FeatureDependencyType.Vibration, "Chest"), ICoreSaveable
    {
        public string Content { get; set; } = "";

        public string SaveKey => "chest";

        public JSONNode GenerateSaveData() => Content;

        public void PrepareFromSave(JSONNode saveData) => Content = saveData.Text ?? "";

        protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage) => Ready;
    }
}

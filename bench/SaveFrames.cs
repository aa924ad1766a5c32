/*
 * Compares a plain frame of the game with one in which a large save is requested. The game runs on
 * a headless host until its save feature is ready, and only then gets LargeModule as additional
 * data to save.
 */
using Tarrowind.Bulwarth.Start;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Features;
using Tarrowind.GameCore.Features.Save;
using Tarrowind.GameCore.Frame.Json;

namespace Tarrowind.Bench;

/// <summary>How much a large save slows down a frame, while earlier saves are still being written.</summary>
internal static class SaveFrames
{
    public static void Measure(Table table)
    {
        // Replaces the log's writer for the rest of the process, so that no log lines break up the
        // table.
        Log.Writer = static (_, _) => { };
        var host = new HeadlessHost();
        host.Show(new Game(Scenes.All(new Switches([])).Find(null)()));
        var saving = KRGC.Features.Save();
        while (saving.InitState != InitializeState.Initialized)
            host.Run(1);
        saving.SaveManager.AddSaveable(new LargeModule());

        table.Add("a frame of the game", _ => host.NextFrame());
        table.Add("the same with a save of 200 KB", _ =>
        {
            // Doesn't wait for the save to end, so the next round may begin while it is still
            // being written.
            saving.Save();
            host.NextFrame();
        });
        host.Close();
    }

    private sealed class LargeModule : ISaveable
    {
        private const int Entries = 4000;

        /// <summary>
        /// Builds all 4000 entries anew on each call, with ids from 0 to 3999.
        /// </summary>
        public SaveData ToSaveData() => new("large", JSONNode.Array(Enumerable.Range(0, Entries).Select(static number =>
        {
            var entry = JSONNode.Object();
            entry["id"] = number;
            entry["count"] = new PLong(number).ToString();
            return entry;
        })));
    }
}

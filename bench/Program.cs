using System.Diagnostics;
using Tarrowind.Bench;

// Only errors are logged, as other lines would break up the table.
Log.Writer = static (level, line) => Console.Error.Write(level == LogLevel.Error ? line + "\n" : "");

// All that is measured, in the order of the table. Names on the command line pick some of them.
(string Name, Action<Table> Measure)[] subjects =
[
    ("sprites", SpriteFrames.Measure),
    ("art", ArtLoading.Measure),
    ("battle", BattleTicks.Measure),
    ("frames", BattleFrames.Measure),
    ("interface", InterfaceFrames.Measure),
    ("screens", ScreenOpenings.Measure),
    ("chat", ChatFrames.Measure),
    ("tops", TopsScrolling.Measure),
    ("text", TextChanges.Measure),
    ("sound", SoundLevels.Measure),
    ("saving", SaveFrames.Measure),
    ("server", ServerCommands.Measure),
    ("start", GameStart.Measure),
];

var table = new Table();
foreach (var (name, measure) in subjects)
{
    if (args.Length > 0 && !args.Contains(name))
        continue;

    // In a process of its own, as its memory would otherwise include what the other subjects have left.
    if (name == "screens" && args.Length != 1)
    {
        using var alone = Process.Start(Environment.ProcessPath!, name);
        alone.WaitForExit();
        Environment.ExitCode = alone.ExitCode;
        continue;
    }

    table.Begin(name);
    measure(table);
}

using Tarrowind.Bench;

// All that is measured, in the order of the table. Names on the command line pick some of them.
(string Name, Action<Table> Measure)[] subjects =
[
    ("sprites", SpriteFrames.Measure),
    ("art", ArtLoading.Measure),
    ("battle", BattleTicks.Measure),
    ("interface", InterfaceFrames.Measure),
    ("text", TextChanges.Measure),
    ("saving", SaveFrames.Measure),
    ("start", GameStart.Measure),
];

var table = new Table();
foreach (var (name, measure) in subjects)
{
    if (args.Length > 0 && !args.Contains(name))
        continue;
    table.Begin(name);
    measure(table);
}

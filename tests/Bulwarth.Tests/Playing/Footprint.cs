namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>The memory and disk space that a running game uses.</summary>
/// <param name="Hours">Played since it was started.</param>
/// <param name="Heap">Bytes that survive a full collection.</param>
/// <param name="Reports">Bytes of the analytics' journals, which grow up to a limit of their own.</param>
/// <param name="Database">Bytes of the servers' files.</param>
/// <param name="Saves">Bytes of all other files.</param>
internal sealed record Footprint(double Hours, long Heap, long Reports, long Database, long Saves)
{
    public static Footprint Of(Installation game)
    {
        var folders = game.Files.ToLookup(static file => file.Directory!.Name, static file => file.Length);
        var reports = folders["reports"].Sum();
        var database = folders[BuiltInServer.Folder].Sum();
        return new Footprint(
            game.Host.Stage.Clock.RealNow / 3600, GC.GetTotalMemory(forceFullCollection: true), reports, database,
            folders.Sum(static folder => folder.Sum()) - reports - database);
    }

    public override string ToString() =>
        $"After {Hours:0.0} h: heap {Heap >> 10} KB, saves {Saves >> 10} KB, database {Database >> 10} KB, "
        + $"reports {Reports >> 10} KB.";
}

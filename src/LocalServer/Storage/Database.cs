using Dapper;
using Microsoft.Data.Sqlite;

namespace Tarrowind.LocalServer.Storage;

/// <summary>
/// The server's one SQLite file. Commands take turns on a single connection: each lasts a fraction of a millisecond, and none
/// has to think about another that runs beside it.
/// </summary>
internal sealed class Database : IDisposable
{
    public const string FileName = "server.db";

    private const int Corrupt = 11;
    private const int BrokenConstraint = 19;
    private const int NotADatabase = 26;

    /// <summary>The schema's version is the number of these that have run. One that has shipped is never edited.</summary>
    private static readonly string[] Migrations = ["1-backend.sql", "2-clans.sql", "3-invitations.sql", "4-answers.sql"];

    private readonly Lock turn = new();
    private readonly SqliteConnection connection;
    private readonly string? path;

    static Database() => DefaultTypeMap.MatchNamesWithUnderscores = true;

    private Database(string? path)
    {
        this.path = path;
        connection = Connect(path ?? ":memory:");
        try
        {
            Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON; PRAGMA cache_size = -16000");
            Transact(Migrate);
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>
    /// Opens or creates the database. A damaged one is set aside, and a new one begun with all rows that can still be read.
    /// </summary>
    /// <param name="folder">Null keeps the data in memory.</param>
    public static Database Open(string? folder, Action<string> log)
    {
        if (folder == null)
            return new Database(null);

        var path = Path.Combine(Directory.CreateDirectory(folder).FullName, FileName);
        if (!File.Exists(path) && File.Exists(Successor(path)) && Aside(path) != null)
            return Succeed(path, log);
        // Somebody may have deleted the damaged file.
        if (!File.Exists(path))
            File.Delete(DamageMark(path));
        if (!File.Exists(DamageMark(path)))
        {
            try
            {
                return new Database(path);
            }
            catch (SqliteException failure) when (IsDamage(failure))
            {
                log($"The server's database cannot be opened: {failure.Message}");
            }
        }

        // Its successor takes its place when it is complete, so that a failure here leaves all for the next start.
        File.Delete(Successor(path));
        using (var database = new Database(Successor(path)))
            database.Transact(() => database.Salvage(path, log));
        File.Move(path, Asides(path).First(static name => !File.Exists(name)));
        return Succeed(path, log);
    }

    /// <summary>Runs <paramref name="work"/> alone and as a whole. All other methods are for use inside it.</summary>
    public T Transact<T>(Func<T> work)
    {
        lock (turn)
        {
            try
            {
                Run("BEGIN IMMEDIATE");
                var result = work();
                Run("COMMIT");
                return result;
            }
            catch (SqliteException failure) when (path != null && IsDamage(failure))
            {
                // Checking every page would slow each start, so damage deep in the file is dealt with at the next one.
                File.WriteAllText(DamageMark(path), failure.Message);
                throw;
            }
            finally
            {
                if (connection.Handle is { } handle && SQLitePCL.raw.sqlite3_get_autocommit(handle) == 0)
                    Run("ROLLBACK");
            }
        }
    }

    /// <inheritdoc cref="Transact{T}"/>
    public void Transact(Action work) => Transact(() =>
    {
        work();
        return true;
    });

    /// <returns>The number of rows changed.</returns>
    public int Execute(string sql, object? arguments = null) => connection.Execute(sql, arguments);

    /// <summary>The first row or value, or the type's default.</summary>
    public T? First<T>(string sql, object? arguments = null) => connection.QueryFirstOrDefault<T>(sql, arguments);

    public long Number(string sql, object? arguments = null) => connection.ExecuteScalar<long>(sql, arguments);

    public List<T> All<T>(string sql, object? arguments = null) => connection.Query<T>(sql, arguments).AsList();

    public void Dispose()
    {
        lock (turn)
            connection.Dispose();
    }

    private static SqliteConnection Connect(string file)
    {
        var source = new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = 5 };
        var connection = new SqliteConnection(source.ToString());
        connection.Open();
        return connection;
    }

    private static bool IsDamage(SqliteException failure) => failure.SqliteErrorCode is Corrupt or NotADatabase;

    private static string DamageMark(string path) => $"{path}-is-damaged";

    private static string Successor(string path) => $"{path}.new";

    private static IEnumerable<string> Asides(string path) =>
        Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.damaged-{number}");

    /// <summary>The damaged database that was set aside last.</summary>
    private static string? Aside(string path) => Asides(path).TakeWhile(File.Exists).LastOrDefault();

    /// <summary>
    /// The damaged file is out of the way, and its successor complete. A start that is killed in here leaves the rest to the next.
    /// </summary>
    private static Database Succeed(string path, Action<string> log)
    {
        var aside = Aside(path);
        // First of all, as SQLite would add them to the successor.
        foreach (var suffix in new[] { "-wal", "-shm" }.Where(suffix => File.Exists(path + suffix)))
            File.Move(path + suffix, aside + suffix, overwrite: true);
        File.Delete(DamageMark(path));
        File.Move(Successor(path), path);
        log($"The server's database was damaged and is set aside as {Path.GetFileName(aside)}");
        return new Database(path);
    }

    private void Salvage(string damaged, Action<string> log)
    {
        using var file = new DamagedFile(damaged);
        // In the order of their creation, so that rows come after those that they refer to.
        var tables = file.Tables().OrderBy(static table => table.Place).ToList();
        if (tables.Count == 0)
            log("Nothing in the server's database can be read");
        foreach (var (_, name, root) in tables)
        {
            // Migrations only add columns, so an older table has the first ones.
            var columns = All<(string, string, long)>("SELECT name, type, pk FROM pragma_table_info(@name)", new { name });
            if (columns.Count > 0)
                Copy(file.Rows(root), name, columns, log);
        }

        Run(Script("after-loss.sql"));
    }

    /// <param name="columns">Each with its place in the table's key, from 1, or 0.</param>
    private void Copy(
        IEnumerable<StoredRow?> rows, string table, List<(string Name, string Type, long KeyPlace)> columns, Action<string> log)
    {
        int kept = 0, orphans = 0, losses = 0;
        var keyFirst = columns.OrderBy(static column => column.KeyPlace == 0 ? long.MaxValue : column.KeyPlace).ToList();
        foreach (var row in rows)
        {
            // A number that is the table's key is kept as the row's id. Rows from before a column was added end before it.
            var members = row == null ? [] : (row.Id == null ? keyFirst : columns).Zip(row.Values, (column, value) =>
                (column.Name, column.Type, Value: value ?? (column.KeyPlace > 0 ? row.Id : null))).ToList();
            if (members.Count == 0 || !members.TrueForAll(static member => CanBeIn(member.Type, member.Value)))
            {
                losses++;
                continue;
            }

            _ = TryInsert(table, members.ToDictionary(static member => member.Name, static member => member.Value))
                ? kept++
                : orphans++;
        }

        if (losses > 0)
            log($"Of the table {table} only {kept} rows can be read");
        if (orphans > 0)
            log($"Of the table {table} {orphans} rows are left out, as they belong to lost ones");
    }

    /// <summary>Damage makes other values of some, which SQLite would take into nearly any column.</summary>
    private static bool CanBeIn(string type, object? value) => value switch
    {
        null => true,
        long => type is "INTEGER" or "REAL",
        double number => type == "REAL" && !double.IsNaN(number),
        string text => type == "TEXT" && !text.Contains('\0'),
        _ => type == "BLOB",
    };

    /// <returns>False for a row that refers to one that is lost.</returns>
    private bool TryInsert(string table, Dictionary<string, object?> row)
    {
        try
        {
            Execute($"INSERT INTO {table} ({string.Join(", ", row.Keys)}) VALUES (@{string.Join(", @", row.Keys)})", row);
            return true;
        }
        catch (SqliteException failure) when (failure.SqliteErrorCode == BrokenConstraint)
        {
            return false;
        }
    }

    private long Migrate()
    {
        var version = (long)Run("PRAGMA user_version")!;
        if (version > Migrations.Length)
            throw new InvalidOperationException($"{FileName} was written by a newer version of the server");

        while (version < Migrations.Length)
            Run($"{Script(Migrations[version])} PRAGMA user_version = {++version}");
        return version;
    }

    private static string Script(string name)
    {
        using var script = new StreamReader(typeof(Database).Assembly.GetManifestResourceStream(name)!);
        return script.ReadToEnd();
    }

    private object? Run(string sql)
    {
        using var command = new SqliteCommand(sql, connection);
        return command.ExecuteScalar();
    }
}

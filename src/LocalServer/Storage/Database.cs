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
        var successor = $"{path}.new";
        File.Delete(successor);
        using (var database = new Database(successor))
            database.Transact(() => database.Salvage(path, log));
        var aside = SetAside(path);
        File.Move(successor, path);
        log($"The server's database was damaged and is set aside as {Path.GetFileName(aside)}");
        return new Database(path);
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

    private static string SetAside(string path)
    {
        var aside = Enumerable.Range(1, int.MaxValue).Select(n => $"{path}.damaged-{n}").First(name => !File.Exists(name));
        foreach (var suffix in new[] { "", "-wal", "-shm" }.Where(suffix => File.Exists(path + suffix)))
            File.Move(path + suffix, aside + suffix, overwrite: true);
        File.Delete(DamageMark(path));
        return aside;
    }

    private void Salvage(string damaged, Action<string> log)
    {
        using var source = Connect(damaged);
        try
        {
            // In the order of their creation, so that rows come after those that they refer to.
            foreach (var table in source.Query<string>("SELECT name FROM sqlite_schema WHERE type = 'table' ORDER BY rowid"))
                Copy(source, table, log);
        }
        catch (SqliteException failure) when (IsDamage(failure))
        {
            log($"Nothing in the server's database can be read: {failure.Message}");
        }
    }

    private void Copy(SqliteConnection source, string table, Action<string> log)
    {
        var (kept, orphans) = (0, 0);
        string? damage = null;
        // Reading ends at a damaged page. What lies behind it is read from the other end.
        foreach (var isReversed in new[] { false, true })
        {
            source.Execute($"PRAGMA reverse_unordered_selects = {isReversed}");
            try
            {
                // Not by an index: those are made anew, and often only one of them is damaged.
                foreach (IDictionary<string, object?> row in source.Query($"SELECT * FROM {table} NOT INDEXED", buffered: false))
                    _ = TryInsert(table, row) ? kept++ : orphans++;
                break;
            }
            catch (SqliteException failure) when (IsDamage(failure))
            {
                damage = failure.Message;
            }
        }

        if (damage != null)
            log($"Of the table {table} only {kept} rows can be read: {damage}");
        if (orphans > 0)
            log($"Of the table {table} {orphans} rows are left out, as they belong to lost ones");
    }

    /// <returns>False for a row that refers to one that is lost.</returns>
    private bool TryInsert(string table, IDictionary<string, object?> row)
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
        {
            using var script = new StreamReader(typeof(Database).Assembly.GetManifestResourceStream(Migrations[version])!);
            Run($"{script.ReadToEnd()} PRAGMA user_version = {++version}");
        }

        return version;
    }

    private object? Run(string sql)
    {
        using var command = new SqliteCommand(sql, connection);
        return command.ExecuteScalar();
    }
}

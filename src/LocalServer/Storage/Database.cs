using Dapper;
using Microsoft.Data.Sqlite;

namespace Tarrowind.LocalServer.Storage;

/// <summary>
/// The server's only SQLite file. Commands take turns on a single connection: each takes a fraction of a millisecond, and none
/// has to deal with another running at the same time. If the file is damaged at a start, its backup replaces it.
/// </summary>
internal sealed class Database : IDisposable
{
    public const string FileName = "server.db";

    private const int Corrupt = 11;
    private const int NotADatabase = 26;

    /// <summary>The schema's version is the number of migrations that have run. Never change what a shipped one does.</summary>
    private static readonly string[] migrations =
        ["1-backend.sql", "2-clans.sql", "3-invitations.sql", "4-answers.sql", "5-unused.sql"];

    private readonly Lock turn = new();
    private readonly SqliteConnection connection;
    private readonly string? path;
    private readonly Action<string> log;

    static Database() => DefaultTypeMap.MatchNamesWithUnderscores = true;

    private Database(string? path, Action<string> log)
    {
        this.path = path;
        this.log = log;
        connection = Connect(path ?? ":memory:");
        try
        {
            // Checked first, because a newer schema may look damaged to this version.
            if ((long)Run("PRAGMA user_version")! > migrations.Length)
                throw new InvalidOperationException($"{FileName} was written by a newer version of the server");

            Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON");
            Check(connection);
            Transact(Migrate);
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>
    /// Opens or creates the database. A damaged one is set aside and replaced by its backup or, if there is none, by a new
    /// database.
    /// </summary>
    /// <param name="folder">Null keeps the data in memory.</param>
    public static Database Open(string? folder, Action<string> log)
    {
        if (folder == null)
            return new Database(null, log);

        var path = Path.Combine(Directory.CreateDirectory(folder).FullName, FileName);
        while (HasData(path) || HasData(CopyOf(path)))
        {
            if (!HasData(path))
            {
                SetAside(path);
                File.Move(CopyOf(path), path);
                log("The server goes on from the last copy of its database");
            }

            try
            {
                return new Database(path, log);
            }
            catch (SqliteException failure) when (IsDamage(failure))
            {
                log($"The server's database is damaged and set aside as {SetAside(path)}: {failure.Message}");
            }
        }

        return new Database(path, log);
    }

    /// <summary>
    /// Backs up the database at once, after five minutes, and then every hour. The early second backup is for new servers, whose
    /// first one is almost empty.
    /// </summary>
    public async Task KeepCopy(TimeProvider time, CancellationToken closing)
    {
        if (path == null)
            return;

        var pause = TimeSpan.FromMinutes(5);
        while (true)
        {
            Copy(path, closing);
            await Task.Delay(pause, time, closing).ConfigureAwait(false);
            pause = TimeSpan.FromHours(1);
        }
    }

    /// <summary>Runs <paramref name="work"/> as a transaction, one at a time. Every query must be inside a transaction.</summary>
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
            catch (SqliteException failure) when (IsDamage(failure))
            {
                LogDamage();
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
        try
        {
            connection.Open();
            Run(connection, "PRAGMA cache_size = -16000");
            return connection;
        }
        catch
        {
            // Windows can't move an open file, and a damaged one has to be set aside.
            connection.Dispose();
            throw;
        }
    }

    private static bool IsDamage(SqliteException failure) => failure.SqliteErrorCode is Corrupt or NotADatabase;

    private static string CopyOf(string path) => $"{path}.copy";

    /// <summary>SQLite treats a file of up to one byte as a new database.</summary>
    private static bool HasData(string path) => new FileInfo(path) is { Exists: true, Length: > 1 };

    /// <returns>The new name.</returns>
    private static string SetAside(string path)
    {
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.damaged-{number}").First(name => !File.Exists(name));
        // Moves the write-ahead log first: SQLite would apply it to the next file of this name.
        foreach (var suffix in new[] { "-wal", "-shm", "" }.Where(suffix => File.Exists(path + suffix)))
            File.Move(path + suffix, aside + suffix, overwrite: true);
        return Path.GetFileName(aside);
    }

    /// <summary>
    /// Reads the whole database: 2 ms for the server inside the game, a second or two for one with 100,000 players.
    /// </summary>
    private static void Check(SqliteConnection connection)
    {
        if (Run(connection, "PRAGMA integrity_check(1)") is not "ok" and var damage)
            throw new SqliteException($"{damage}", Corrupt);
    }

    private static object? Run(SqliteConnection connection, string sql)
    {
        using var command = new SqliteCommand(sql, connection);
        return command.ExecuteScalar();
    }

    /// <summary>Backs up the database. Uses connections of its own, so that no command has to wait.</summary>
    private void Copy(string path, CancellationToken closing)
    {
        var next = $"{path}.new";
        try
        {
            // Deletes the unfinished backup of a server that was stopped while making it.
            File.Delete(next);
            using (var source = Connect(path))
            using (var copy = Connect(next))
            {
                source.BackupDatabase(copy);
                SQLitePCL.raw.sqlite3_progress_handler(copy.Handle, 1000, _ => closing.IsCancellationRequested ? 1 : 0, null);
                Check(copy);
                // Moves the write-ahead log into the file, so that the file alone is at least as new as the copy. Done last,
                // because players may register while the copy is made.
                Run(source, "PRAGMA wal_checkpoint");
            }

            File.Move(next, CopyOf(path), overwrite: true);
        }
        catch (SqliteException failure) when (IsDamage(failure))
        {
            LogDamage();
        }
        catch (Exception failure) when (failure is SqliteException or IOException or UnauthorizedAccessException)
        {
            if (!closing.IsCancellationRequested)
                log($"The server's database cannot be copied: {failure.Message}");
        }
    }

    private void LogDamage() =>
        log("The server's database is damaged. Start the server again, and it goes on from the last copy");

    private void Migrate()
    {
        for (var version = (long)Run("PRAGMA user_version")!; version < migrations.Length;)
            Run($"{Script(migrations[version])} PRAGMA user_version = {++version}");
    }

    private static string Script(string name)
    {
        using var script = new StreamReader(typeof(Database).Assembly.GetManifestResourceStream(name)!);
        return script.ReadToEnd();
    }

    private object? Run(string sql) => Run(connection, sql);
}

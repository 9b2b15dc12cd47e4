using System.Globalization;
using Microsoft.Data.Sqlite;
using Microsoft.Win32.SafeHandles;

namespace Brightoak.Server;

/// <summary>
/// The SQLite file. Statements are interpolated strings whose holes become parameters, so no value is ever part of the SQL
/// text. Messages are stored as their bytes, enums as their numbers.
/// </summary>
/// <remarks>
/// A commit only appends to the write-ahead log, which the system writes to the disk when it likes. Nobody may be told of a change before
/// <see cref="Sync"/> has returned. It isn't part of the commit, where all other players would wait for the disk too.
/// </remarks>
internal sealed class Database : IDisposable
{
    private readonly SqliteConnection _connection;
    private readonly Dictionary<string, SqliteCommand> _commands = [];
    private readonly SemaphoreSlim _syncing = new(1);

    /// <summary>Null where the file system allows no shared log. Each commit then writes to the disk.</summary>
    private SafeFileHandle? _log;

    /// <summary>The number of changes that were committed, and of those that are on the disk.</summary>
    private long _committed;
    private long _synced;

    /// <summary>Opens the file, or creates it if there is none.</summary>
    /// <exception cref="InvalidDataException">The file is damaged, or of another version.</exception>
    public Database(string path)
    {
        if (!File.Exists(path))
            Create(path);
        // SQLite would take it for a new database, and all progress would be gone without a word.
        else if (new FileInfo(path).Length == 0)
            throw new InvalidDataException(
                $"{path} can't be used: It is empty. Put a copy of it there and delete {Path.GetFileName(LogOf(path))} if there is one, or delete both to start a new world."
            );
        _connection = new(ConnectionString(path));
        try
        {
            Open();
        }
        catch (Exception failure) when (failure is SqliteException or InvalidDataException)
        {
            Dispose();
            throw new InvalidDataException($"{path} can't be used: {failure.Message}", failure);
        }
    }

    /// <summary>Sees the text of each statement before it runs, and "SYNC" before changes are brought to the disk. Tests throw from here.</summary>
    public Action<string>? Executing { get; set; }

    /// <summary>The number of rows changed since the file was opened.</summary>
    public long Changes => SQLitePCL.raw.sqlite3_total_changes(_connection.Handle);

    /// <summary>Returns the number of rows changed.</summary>
    public int Execute(FormattableString sql) => Bind(sql).ExecuteNonQuery();

    /// <summary>Returns the first column of the first row, or 0 without one.</summary>
    public long Number(FormattableString sql) => Bind(sql).ExecuteScalar() as long? ?? 0;

    public string? Text(FormattableString sql) => Bind(sql).ExecuteScalar() as string;

    public byte[]? Bytes(FormattableString sql) => Bind(sql).ExecuteScalar() as byte[];

    public List<T> Query<T>(FormattableString sql, Func<SqliteDataReader, T> read)
    {
        using var reader = Bind(sql).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    public void Commit()
    {
        Execute($"COMMIT");
        Volatile.Write(ref _committed, Changes);
    }

    /// <summary>
    /// Returns once everything committed before the call would survive a power cut. Use it from any thread; all who wait at the same time
    /// share one write.
    /// </summary>
    public async Task Sync()
    {
        var needed = Volatile.Read(ref _committed);
        if (_log is null || Volatile.Read(ref _synced) == needed)
            return;
        await _syncing.WaitAsync();
        try
        {
            if (_synced >= needed)
                return;
            var committed = Volatile.Read(ref _committed);
            Executing?.Invoke("SYNC");
            RandomAccess.FlushToDisk(_log);
            Volatile.Write(ref _synced, committed);
        }
        finally
        {
            _syncing.Release();
        }
    }

    public void RollBackIfOpen()
    {
        if (SQLitePCL.raw.sqlite3_get_autocommit(_connection.Handle) == 0)
            RunScript(_connection, "ROLLBACK");
    }

    public void Dispose()
    {
        foreach (var command in _commands.Values)
            command.Dispose();
        _log?.Dispose();
        _connection.Dispose();
    }

    /// <summary>Only a complete database gets its name, so a start that was cut short leaves none behind.</summary>
    private static void Create(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var unfinished = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        File.Open(unfinished, options).Dispose();
        using (var connection = new SqliteConnection(ConnectionString(unfinished)))
        {
            connection.Open();
            RunScript(connection, $"BEGIN; {Tables.Create} PRAGMA user_version = {Tables.Version}; COMMIT;");
        }
        // SQLite would add an earlier file's log to the new one.
        if (File.Exists(LogOf(path)))
            File.Move(LogOf(path), LogOf(path) + ".old", overwrite: true);
        File.Move(unfinished, path);
    }

    private static string LogOf(string path) => path + "-wal";

    private static string ConnectionString(string path) =>
        new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString();

    private static void RunScript(SqliteConnection connection, string sql)
    {
        using var command = new SqliteCommand(sql, connection);
        command.ExecuteNonQuery();
    }

    private void Open()
    {
        _connection.Open();
        _connection.CreateCollation("ANY_CASE", static (a, b) => string.Compare(a, b, StringComparison.OrdinalIgnoreCase));
        if (Text($"PRAGMA quick_check(1)") != "ok")
            throw new SqliteException("It is damaged.", SQLitePCL.raw.SQLITE_CORRUPT);
        var version = Number($"PRAGMA user_version");
        if (version != Tables.Version)
            throw new InvalidDataException($"It has format {version}, and this server reads format {Tables.Version}.");
        OpenLog();
        AddWhatOldFilesLack();
    }

    private void OpenLog()
    {
        var hasLog = Text($"PRAGMA journal_mode = WAL") == "wal";
        // The first read creates the log.
        RunScript(_connection, $"PRAGMA synchronous = {(hasLog ? "NORMAL" : "FULL")}; SELECT count(*) FROM sqlite_schema");
        if (hasLog)
            _log = File.OpenHandle(
                LogOf(_connection.DataSource),
                FileMode.Open,
                FileAccess.ReadWrite,
                FileShare.ReadWrite | FileShare.Delete
            );
    }

    /// <summary>The first servers can still read a file that has it.</summary>
    private void AddWhatOldFilesLack()
    {
        if (Number($"SELECT count(*) FROM pragma_table_info('scores') WHERE name = 'clan'") == 0)
            RunScript(_connection, "ALTER TABLE scores ADD COLUMN clan TEXT");
        if (Number($"SELECT count(*) FROM pragma_table_info('accounts') WHERE name = 'home'") == 0)
            RunScript(_connection, "ALTER TABLE accounts ADD COLUMN home TEXT");
        RunScript(_connection, "CREATE INDEX IF NOT EXISTS open_purchases ON purchases (player, tag) WHERE delivered = 0");
        if (Number($"SELECT count(*) FROM pragma_table_info('sessions') WHERE name = 'configuration'") == 0)
            RunScript(_connection, Tables.CreateSessions);
    }

    private SqliteCommand Bind(FormattableString sql)
    {
        Executing?.Invoke(sql.Format);
        if (!_commands.TryGetValue(sql.Format, out var command))
        {
            object[] names = [.. Enumerable.Range(0, sql.ArgumentCount).Select(index => $"$p{index}")];
            command = _commands[sql.Format] = new(string.Format(CultureInfo.InvariantCulture, sql.Format, names), _connection);
            foreach (string name in names)
                command.Parameters.Add(new SqliteParameter { ParameterName = name });
        }
        for (var i = 0; i < sql.ArgumentCount; i++)
            command.Parameters[i].Value = sql.GetArgument(i) switch
            {
                null => DBNull.Value,
                IMessage message => message.ToByteArray(),
                Enum value => Convert.ToInt64(value),
                var value => value,
            };
        return command;
    }
}

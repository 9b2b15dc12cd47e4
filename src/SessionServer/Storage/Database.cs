using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Brightoak.Server;

/// <summary>
/// The SQLite file. Statements are interpolated strings whose holes become parameters, so no value is ever part of the SQL
/// text. Messages are stored as their bytes, enums as their numbers.
/// </summary>
internal sealed class Database : IDisposable
{
    private readonly SqliteConnection _connection;
    private readonly Dictionary<string, SqliteCommand> _commands = [];

    /// <exception cref="InvalidDataException">The file is damaged, or of another version.</exception>
    public Database(string path)
    {
        CreateForOwnerOnly(path);
        _connection = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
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

    /// <summary>Sees the text of each statement before it runs. Tests throw from here.</summary>
    public Action<string>? Executing { get; set; }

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

    public void RollBackIfOpen()
    {
        if (SQLitePCL.raw.sqlite3_get_autocommit(_connection.Handle) == 0)
            RunScript("ROLLBACK");
    }

    public void Dispose()
    {
        foreach (var command in _commands.Values)
            command.Dispose();
        _connection.Dispose();
    }

    private static void CreateForOwnerOnly(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var options = new FileStreamOptions
        {
            Mode = FileMode.OpenOrCreate,
            Access = FileAccess.Write,
            Share = FileShare.ReadWrite,
        };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        File.Open(path, options).Dispose();
    }

    private void Open()
    {
        _connection.Open();
        RunScript("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;");

        var version = Number($"PRAGMA user_version");
        if (version == 0)
            RunScript($"BEGIN; {Tables.Create} PRAGMA user_version = {Tables.Version}; COMMIT;");
        else if (version != Tables.Version)
            throw new InvalidDataException($"It has format {version}, and this server reads format {Tables.Version}.");
    }

    private void RunScript(string sql)
    {
        using var command = new SqliteCommand(sql, _connection);
        command.ExecuteNonQuery();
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

using System.Runtime.CompilerServices;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Nelvora.Backend.Storage;

/// <summary>A single file for everything. Values in a statement are passed as parameters, never as text.</summary>
internal sealed class Database(BackendOptions options) : IDisposable
{
    private const UnixFileMode OnlyOwner = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>The library's error numbers.</summary>
    private const int Busy = 5, DiskError = 10, Damaged = 11, Full = 13, NoDatabase = 26;

    /// <summary>In bytes. Limits everything that anybody can write.</summary>
    private const int LargestTable = 16 << 20;

    private readonly Lock _lock = new();
    private readonly SqliteConnection _connection = new(new SqliteConnectionStringBuilder
    {
        DataSource = Path.Combine(options.DataFolder, "backend.db"),
        Pooling = false,
    }.ToString());

    private string DataFile => _connection.DataSource;
    private string Broken => DataFile + ".broken";

    /// <summary>The disk or another program is to blame, and not the statement: the same may succeed later.</summary>
    public static bool MayPass(Exception error) => error is SqliteException { SqliteErrorCode: Busy or DiskError or Damaged or Full };

    public void Open()
    {
        if (!OperatingSystem.IsWindows() && !File.Exists(DataFile))
            new FileStream(DataFile, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = OnlyOwner })
                .Dispose();
        try
        {
            OpenWhole();
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Damaged or NoDatabase)
        {
            _connection.Close();
            foreach (var end in (string[])["", "-wal", "-shm"])
            {
                File.Delete(Broken + end);
                if (File.Exists(DataFile + end))
                    File.Move(DataFile + end, Broken + end);
            }
            Open();
        }
    }

    private void OpenWhole()
    {
        _connection.Open();
        Run($"pragma journal_mode = wal");
        Run($"pragma synchronous = full");
        if (Text($"pragma integrity_check") is not "ok" and var complaint)
            throw new SqliteException(complaint, Damaged);
        // In one transaction. If the start is interrupted here, the file is empty, and the next start repeats the rescue.
        Together(() =>
        {
            var isNew = Text($"select name from sqlite_schema") == null;
            NewColumns.AddTo(this);
            Run(FormattableStringFactory.Create(Schema.Text));
            if (isNew && File.Exists(Broken))
            {
                using var rescue = new Rescue(Broken);
                rescue.Bring(this);
            }
            return isNew;
        });
    }

    /// <summary>Saves everything or nothing. Inside another transaction, it can fail separately.</summary>
    public T Together<T>(Func<T> work)
    {
        lock (_lock)
        {
            Run($"savepoint step");
            try
            {
                var result = work();
                Run($"release step");
                return result;
            }
            // Unless a full disk has taken all back already: an error here would hide the first.
            catch when (raw.sqlite3_get_autocommit(_connection.Handle) == 0)
            {
                Run($"rollback to step");
                Run($"release step");
                throw;
            }
        }
    }

    public int Run(FormattableString statement)
    {
        lock (_lock)
        {
            using var command = Command(statement);
            return command.ExecuteNonQuery();
        }
    }

    public List<T> Read<T>(FormattableString query, Func<SqliteDataReader, T> row)
    {
        lock (_lock)
        {
            using var command = Command(query);
            using var reader = command.ExecuteReader();
            var rows = new List<T>();
            while (reader.Read())
                rows.Add(row(reader));
            return rows;
        }
    }

    public string? Text(FormattableString query) => Read(query, row => row.IsDBNull(0) ? null : row.GetString(0)).FirstOrDefault();

    /// <summary>Deletes the oldest rows of a table, so that data which anybody can send doesn't fill the disk.</summary>
    public int MakeRoom(string table, string age, int rows) => Run(FormattableStringFactory.Create($$"""
        delete from {{table}} where rowid in
            (select row from (select rowid as row, row_number() over newest as place, sum({{SizeOf(table)}}) over newest as size from {{table}} window newest as (order by {{age}} desc, rowid desc))
            where place > {0} or size > {1})
        """, rows, LargestTable));

    public void Dispose() => _connection.Dispose();

    private string SizeOf(string table) => string.Join(
        '+',
        Read($"select name from pragma_table_info({table}) where lower(type) = 'text'", static row => $"octet_length({row.GetString(0)})"));

    private SqliteCommand Command(FormattableString text)
    {
        var command = _connection.CreateCommand();
        var names = new object[text.ArgumentCount];
        for (var i = 0; i < names.Length; i++)
        {
            names[i] = $"$p{i}";
            command.Parameters.AddWithValue($"$p{i}", text.GetArgument(i) ?? DBNull.Value);
        }
        command.CommandText = string.Format(null, text.Format, names);
        return command;
    }
}

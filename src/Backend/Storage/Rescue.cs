using System.Runtime.CompilerServices;
using Microsoft.Data.Sqlite;

namespace Nelvora.Backend.Storage;

/// <summary>Brings each row that can still be read of a damaged database into a new one.</summary>
internal sealed class Rescue : IDisposable
{
    private readonly SqliteConnection _damaged;

    public Rescue(string damaged)
    {
        _damaged = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = damaged, Pooling = false }.ToString());
        _damaged.Open();
        // Otherwise it refuses a file that was cut off, and one whose list of tables is damaged.
        Read("pragma writable_schema = on", static _ => { });
    }

    public void Bring(Database target)
    {
        foreach (var table in target.Read(
            $"select name from sqlite_schema where type = 'table' and name not like 'sqlite_%'", static row => row.GetString(0)))
        {
            // If a page of the table is damaged, its index may still have the row numbers, and the other way round.
            var numbers = new SortedSet<long>();
            Read($"select rowid from {table} not indexed", row => numbers.Add(row.GetInt64(0)));
            Read($"select rowid from {table} indexed by sqlite_autoindex_{table}_1", row => numbers.Add(row.GetInt64(0)));
            foreach (var number in numbers)
                Read($"select * from {table} where rowid = {number}", row => Put(target, table, row));
        }
    }

    public void Dispose() => _damaged.Dispose();

    private static void Put(Database target, string table, SqliteDataReader row)
    {
        var columns = Enumerable.Range(0, row.FieldCount).ToArray();
        target.Run(FormattableStringFactory.Create(
            $"insert or ignore into {table} ({string.Join(',', columns.Select(column => $"[{row.GetName(column)}]"))}) values ({string.Join(',', columns.Select(static column => $"{{{column}}}"))})",
            [.. columns.Select(row.GetValue)]));
    }

    /// <summary>Reads as many rows as possible.</summary>
    private void Read(string query, Action<SqliteDataReader> each)
    {
        try
        {
            using var command = _damaged.CreateCommand();
            command.CommandText = query;
            using var reader = command.ExecuteReader();
            while (reader.Read())
                each(reader);
        }
        catch (SqliteException)
        {
            // The remaining rows of this table are lost.
        }
    }
}

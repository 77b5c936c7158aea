/*
 * Builds the current schema in an empty in-memory database, lists each column there with its type,
 * null rule and default, and adds to the older database those that its existing tables lack.
 * Tables that are missing altogether are skipped.
 */
using System.Runtime.CompilerServices;
using Microsoft.Data.Sqlite;

namespace Nelvora.Backend.Storage;

/// <summary>Adds what an older database lacks: "create table if not exists" leaves its tables as they are.</summary>
internal static class NewColumns
{
    private const string Query = """
        select m.name, c.name, c.type || iif(c."notnull", ' not null', '') || ifnull(' default ' || c.dflt_value, '')
        from sqlite_schema m join pragma_table_info(m.name) c where m.type = 'table'
        """;

    public static void AddTo(Database older)
    {
        // The query has no values to bind, so the factory only wraps the plain text in the type
        // that Read takes.
        var known = older.Read(FormattableStringFactory.Create(Query), static row => (Table: row.GetString(0), Column: row.GetString(1)))
            .ToLookup(static one => one.Table, static one => one.Column);
        using var current = new SqliteConnection("Data Source=:memory:");
        current.Open();
        using var command = new SqliteCommand(Schema.Text + Query, current);
        using var columns = command.ExecuteReader();
        while (columns.Read())
        {
            var (table, column) = (columns.GetString(0), columns.GetString(1));
            // For "since" in "states", the third value reads "integer not null default 0". SQL
            // can't bind names or types as parameters, so they are put into the text first.
            if (known.Contains(table) && !known[table].Contains(column))
                older.Run(FormattableStringFactory.Create($"alter table {table} add column {column} {columns.GetString(2)}"));
        }
    }
}

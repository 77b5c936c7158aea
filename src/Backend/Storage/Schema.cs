/*
 * Holds the SQL that creates the tables and indexes of the backend's SQLite database. Each
 * statement can run again on a database that has been set up, since it creates only what is
 * missing or drops only what is there. NewColumns runs the text in an empty in-memory database to
 * learn which columns an older database lacks, and Rescue copies rows into the tables by column
 * name. The upserts of StateShelf depend on the primary keys: in "turns" a repeated player is the
 * conflict that they handle, in "states" a repeated pair of player and name.
 */
namespace Nelvora.Backend.Storage;

/// <summary>
/// Databases of older versions get new tables and columns when they are opened. A new column stands behind the others of its table,
/// and has a default or may be null. A deleted player's rows go from each table that has a column "player", and from no other.
/// </summary>
internal static class Schema
{
    /// <summary>
    /// Keep the semicolon at the end and add no statement that returns rows: NewColumns appends its
    /// query to this text and reads the first result. It passes on only type, null rule and
    /// default, so a key or unique rule on a new column wouldn't reach older tables, and SQLite
    /// refuses a "not null" column without a default where rows exist. For example, old rows of
    /// "states" get 0 for "since", which StateShelf.Reached turns into the days since 1970 plus
    /// one. Don't declare a table "without rowid", since Rescue finds and fetches rows by that
    /// number.
    /// </summary>
    public const string Text = """
        create table if not exists settings (name text primary key, value text not null);
        create table if not exists players (id text primary key, name text, seen integer not null);
        create table if not exists devices (id text primary key, player text, facts text not null);
        create table if not exists guests (device text primary key, player text not null);
        create table if not exists beginners (player text primary key);
        create table if not exists emptied (device text primary key, former text not null);
        create table if not exists identities (provider text, subject text, player text not null, primary key (provider, subject));
        create table if not exists states
            (player text, name text, version integer not null, body text not null, since integer not null default 0, primary key (player, name));
        drop table if exists holders;
        create table if not exists turns (player text primary key, device text not null, number integer not null);
        create table if not exists sessions (player text, id text, received integer not null, seen integer not null, device text, primary key (player, id));
        create table if not exists answers
            (player text, session text, number integer, request text, frames text not null, primary key (player, session, number));
        create table if not exists events (player text, id text, status text not null, noted integer not null default 0, primary key (player, id));
        create table if not exists calendar (name text primary key, id text not null, start integer not null, end integer not null);
        create table if not exists promotion_starts (player text, id text, level integer not null, primary key (player, id));
        create table if not exists promotion_ends (player text, id text, level integer not null, primary key (player, id));
        create table if not exists puzzles (player text, month text, day integer, won integer not null, primary key (player, month, day));
        create table if not exists rounds
            (player text, event text, number integer, round integer not null, began integer not null, score integer not null, ended integer, closed integer not null,
            ahead integer not null default 0, primary key (player, event, number));
        create table if not exists streaks (player text, event text, step integer not null, primary key (player, event));
        create table if not exists tracks (player text, event text, points integer not null, changed integer not null, primary key (player, event));
        create table if not exists told_wins (player text primary key, count integer not null);
        create table if not exists trips
            (player text, event text, points integer not null, lives integer not null, paid integer not null, changed integer not null, primary key (player, event));
        create table if not exists rewards (id text primary key, player text not null, gifts text not null, source text not null);
        create table if not exists gifts (player text, id text, body text not null, primary key (player, id));
        create table if not exists friendships
            (player text, friend text, account text, since integer not null, invited integer not null, level_left integer, primary key (player, friend));
        create index if not exists friendships_by_account on friendships (account);
        create table if not exists invite_links (player text primary key, token text unique not null);
        create table if not exists invite_news (player text, news text, primary key (player, news));
        create table if not exists ages (player text primary key, status text not null);
        create table if not exists deletions (player text primary key);
        create table if not exists happenings
            (number integer primary key autoincrement, id text unique not null, name text not null, time integer not null, player text not null, body text not null);
        create index if not exists happenings_by_time on happenings (time);
        create table if not exists happening_minutes (minute integer primary key, count integer not null);
        create table if not exists happening_counts (name text primary key, count integer not null, last integer not null);
        create table if not exists troubles
            (id text primary key, tag text not null, severity text not null, message text not null, count integer not null, last integer not null, body text not null);
        create index if not exists answers_by_request on answers (player, request);
        """;
}

using Nelvora.Backend.Accounts;
using Nelvora.Backend.Storage;
using Newtonsoft.Json;

namespace Nelvora.Backend.Sockets;

/// <summary>Remembers the last message number of each session, and the answers to its latest messages.</summary>
internal sealed class SessionBook(Database database, TimeProvider clock)
{
    /// <summary>A session that this server doesn't remember: any first number is accepted.</summary>
    public const int Unknown = -1;

    /// <summary>
    /// The number of replies that are kept. It is larger than a device ever needs, since a device would wait forever for a deleted one.
    /// </summary>
    private const int AnswersKept = 2000;

    /// <summary>Larger than the number of messages that a device sends while it waits for a reply.</summary>
    private const int RequestsOnTheirWay = 100;

    private const long Month = 30 * 24 * 3600;

    /// <summary>Returns the number of the last message received, or 0. If the session was another player's, it starts again from 0.</summary>
    public int Open(Caller caller, string session, bool isNew) => database.Together(() =>
    {
        var (player, device, now) = (caller.Player, caller.Device, clock.GetUtcNow().ToUnixTimeSeconds());
        // A device may continue its last session after any time, and must not repeat it.
        database.Run(
            $"delete from sessions where id = {session} and player <> {player} or seen < {now - Month} and seen < (select max(last.seen) from sessions last where last.device = sessions.device)");
        database.Run($"delete from answers where (player, session) not in (select player, id from sessions)");
        database.Run(
            $"insert into sessions (player, id, received, seen, device) values ({player}, {session}, {(isNew ? 0 : Unknown)}, {now}, {device}) on conflict do update set seen = excluded.seen, device = excluded.device");
        return Received(player, session) is > 0 and var received ? received : 0;
    });

    /// <summary>Returns the number of the last received message, or null if the session doesn't exist any more.</summary>
    public int? Received(string player, string session) =>
        database.Read($"select received from sessions where player = {player} and id = {session}", row => (int?)row.GetInt32(0)).SingleOrDefault();

    public void Advance(SocketLine line, Letter letter, List<Frame> answers)
    {
        database.Run($"update sessions set received = {letter.Number} where player = {line.Player} and id = {line.Session}");
        if (answers.Count > 0)
            database.Run(
                $"insert or replace into answers (player, session, number, request, frames) values ({line.Player}, {line.Session}, {letter.Number}, {letter.Request}, {JsonConvert.SerializeObject(answers)})");
        database.Run($"delete from answers where player = {line.Player} and session = {line.Session} and number <= {letter.Number - AnswersKept}");
    }

    /// <summary>
    /// Deletes answers that the device has received. It says which was the first request without an answer. Of older ones, it can only repeat
    /// those that were on their way just then, so their answers are kept.
    /// </summary>
    public void Forget(SocketLine line, int first) => database.Run($"""
        delete from answers where rowid in
            (select a.rowid from answers a join sessions s on s.player = a.player and s.id = a.session
            where s.device = {line.Caller.Device} and not (a.session = {line.Session} and a.number >= {first}) order by a.rowid desc limit -1 offset {RequestsOnTheirWay})
        """);

    public List<Frame> Answers(SocketLine line, int number) =>
        Frames(database.Text($"select frames from answers where player = {line.Player} and session = {line.Session} and number = {number}")) ?? [];

    /// <summary>The reply to this request if it was answered before, even under another message number.</summary>
    public List<Frame>? Reply(string player, string request) =>
        Frames(database.Text($"select frames from answers where player = {player} and request = {request}"))?.FindAll(frame => frame.Id == request);

    private static List<Frame>? Frames(string? text) => text == null ? null : Json.Parse<List<Frame>>(text);
}

using Nelvora.Backend.Accounts;
using Nelvora.Backend.Events;
using Nelvora.Backend.Leaderboards;
using Nelvora.Backend.MissionTracks;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tournaments;

/// <summary>
/// Knows who is in which round, and the standings. The opponents are competitors as on the leaderboards; only the
/// player's own points and start are stored.
/// </summary>
internal sealed class TournamentDesk(
    EventCalendar calendar, Database database, LeaderboardDesk players, MissionTrackMessages tracks, TimeProvider clock)
{
    public const string PushTopic = "game-tournament";

    private const int MostStars = 3;

    public DateTimeOffset Now => clock.GetUtcNow();

    /// <summary>Includes events that are over, as long as their prizes can be claimed.</summary>
    private IEnumerable<TournamentEvent> Contests =>
        calendar.Events.Concat(calendar.Paying).Where(static timed => Contest.Knows(timed.Type)).Select(timed => new TournamentEvent(timed, this));

    public static string NameOf(string player) => LeaderboardDesk.HashOf(player);

    /// <summary>Adds the rounds and standings to a tournament. Returns other events unchanged.</summary>
    public TimedEvent Dress(TimedEvent timed) => Contest.Knows(timed.Type) ? new TournamentEvent(timed, this) : timed;

    public bool Knows(string id) => Contests.Any(timed => timed.Id == id);

    /// <summary>Whether the next round begins as soon as the player has seen the result of the last one.</summary>
    public bool GoesOn(string id) => Find(id).Contest.GoesOnByItself;

    /// <summary>Lets the player into the next round, unless there is one that isn't closed yet.</summary>
    public JObject Enroll(string player, string id)
    {
        var timed = Find(id);
        var last = EntryOf(player, id);
        if (last is null or { IsClosed: true } && Now < timed.EndOfPlay && !Waits(timed, last))
            Keep(player, id, new Entry((last?.Number ?? 0) + 1, NextRound(player, timed, last), Now, last?.Ahead ?? 0, Ended: null, IsClosed: false));
        return StateOf(player, timed);
    }

    /// <summary>Call it when the player has seen the result. A round that still runs goes on.</summary>
    public JObject Claim(string player, string id)
    {
        var timed = Find(id);
        if (EntryOf(player, id) is { IsClosed: false } last && (Now >= timed.EndOfPlay || BoardOf(player, timed, last).IsOver))
            Keep(player, id, last with { IsClosed = true });
        return StateOf(player, timed);
    }

    /// <summary>Counts a played level in every event that the player has joined.</summary>
    /// <param name="player">Who has played the level.</param>
    /// <param name="stars">0 for a lost level.</param>
    public List<(string Topic, JObject Told)> Count(string player, int stars)
    {
        var told = new List<(string, JObject)>();
        var streaks = new List<JObject>();
        foreach (var timed in Contests.Where(one => one.Start <= Now && Now < one.EndOfPlay && IsIn(player, one)))
        {
            var step = StepOf(player, timed.Id);
            var points = timed.Plan.PointsFor(Math.Clamp(stars, 1, MostStars), step);
            if (EntryOf(player, timed.Id) is { IsClosed: false } entry && !BoardOf(player, timed, entry).IsOver)
            {
                Keep(player, timed.Id, stars > 0 ? timed.Contest.Win(entry, points, Now) : timed.Contest.Lose(entry, Now));
                told.Add((PushTopic, StateOf(player, timed)));
            }
            else if (stars > 0 && timed.Contest.GoesOnByItself && EntryOf(player, timed.Id) is { } last)
            {
                Keep(player, timed.Id, last with { Ahead = last.Ahead + points });
                // A lost round has no prize to claim, so it ends when the player plays on.
                if (!last.IsClosed && !BoardOf(player, timed, last).Own.IsWinner)
                    told.AddRange([(PushTopic, Claim(player, timed.Id)), (PushTopic, Enroll(player, timed.Id))]);
            }
            if (!timed.Plan.HasMultiplier)
                continue;
            KeepStep(player, timed.Id, stars > 0 ? Math.Min(step + 1, timed.Plan.LastStep) : 0);
            streaks.Add(new JObject { ["state"] = StreakOf(player, timed) });
        }
        return streaks.Count == 0 ? told : [.. told, ("clientActionsResponses", tracks.Create(streaks))];
    }

    /// <summary>The player's boards that have ended, or that others have changed, since the player last heard of them.</summary>
    public IEnumerable<(string Id, bool IsOver, int Rank)> BoardsOf(string player)
    {
        foreach (var timed in Contests.Where(one => IsIn(player, one)))
            if (EntryOf(player, timed.Id) is { IsClosed: false } entry && BoardOf(player, timed, entry) is { IsOpen: true } board)
                yield return (timed.Id, board.IsOver, board.Rank);
    }

    public JObject StateOf(string player, string id) => StateOf(player, Find(id));

    /// <summary>Devices ignore a state that isn't newer than theirs.</summary>
    public JObject StateOf(string player, TournamentEvent timed)
    {
        var state = new JObject { ["EventId"] = timed.Id, ["Version"] = tracks.Next() };
        var last = EntryOf(player, timed.Id);
        if (last is null or { IsClosed: true })
        {
            var own = Row(players.Own(player), "pre-enroll", last?.Round ?? 0, NextRound(player, timed, last), last?.Number ?? 0, 0, 0);
            own["cooldownExpireTime"] = EndOfWait(timed, last).ToUnixTimeMilliseconds();
            state["states"] = new JArray(own);
            return state;
        }
        var board = BoardOf(player, timed, last);
        var status = !board.IsOpen ? "before-lb" : board.IsOver ? "completed" : "started";
        state["StartTime"] = last.Began.ToUnixTimeMilliseconds();
        state["states"] = new JArray(
            board.Places.Select((place, index) => RowOf(player, timed, last, board, place, status, board.IsOpen ? index + 1 : 0)));
        return state;
    }

    public JObject StreakOf(string player, TournamentEvent timed)
    {
        var now = tracks.Next();
        var step = StepOf(player, timed.Id);
        return new()
        {
            ["eventId"] = timed.Id,
            ["missionIndex"] = step,
            ["currentAmount"] = step,
            ["completed"] = false,
            ["metaData"] = new JObject { ["unclaimedMissions"] = new JArray(), ["lastTimeUpdate"] = now },
        };
    }

    private JObject RowOf(string player, TournamentEvent timed, Entry entry, Board board, Place place, string status, int rank)
    {
        var who = place.Rival is { } rival
            ? new JObject
            {
                ["userId"] = rival.Id,
                ["Nickname"] = rival.Name,
                ["IconType"] = rival.IconType,
                ["FrameIndex"] = rival.FrameIndex,
                ["AvatarUrl"] = "",
            }
            : players.Own(player);
        // In a quest, all players who reach the top share the first place.
        var row = Row(who, status, entry.Round, entry.Round, entry.Number, place.Score, timed.Type == Quest.Type && place.IsWinner ? 1 : rank);
        row["IsFinal"] = board.IsOver;
        row["IsWinner"] = place.IsWinner;
        row["IsLoser"] = place.IsLoser;
        if (place.Rival == null && place.IsLoser)
            row["cooldownExpireTime"] = EndOfWait(timed, entry).ToUnixTimeMilliseconds();
        return row;
    }

    private static JObject Row(JObject who, string status, int round, int nextRound, int played, long score, int rank) => new()
    {
        ["Status"] = status,
        ["hUserId"] = who["userId"],
        ["NextRound"] = nextRound,
        ["UserMetadata"] = new JObject
        {
            ["nickName"] = who["Nickname"],
            ["profilePicture"] = who["IconType"],
            ["frameIndex"] = who["FrameIndex"],
            ["avatarUrl"] = who["AvatarUrl"],
        },
        ["Score"] = score,
        ["Round"] = round,
        ["PlayedRounds"] = played,
        ["Rank"] = rank,
        ["IsFinal"] = false,
        ["IsWinner"] = false,
        ["IsLoser"] = false,
        ["cooldownExpireTime"] = 0,
    };

    private Board BoardOf(string player, TournamentEvent timed, Entry entry)
    {
        var end = timed.Contest.EndOf(entry, timed.EndOfPlay);
        // If the event was ended by hand, its end may lie before the player's start.
        if (end < entry.Began)
            end = entry.Began;
        var rivals = Rivals.For(
            $"{player}/{timed.Id}/{entry.Number}", timed.Plan.Round(entry.Round).LeaderboardSize - 1,
            entry.Began, timed.Contest.EndOf(entry, timed.PlannedEndOfPlay), players.Names);
        Rivals.Dress(rivals, (int)players.Own(player)["IconType"]!);
        return timed.Contest.BoardAt(rivals, entry, Now < end ? Now : end, end);
    }

    private int NextRound(string player, TournamentEvent timed, Entry? last) =>
        last == null ? 1 : timed.Contest.Next(last, BoardOf(player, timed, last));

    private bool Waits(TournamentEvent timed, Entry? last) => Now < EndOfWait(timed, last);

    /// <summary>After an attempt at the beanstalk has ended, the player has to wait before the next one.</summary>
    private static DateTimeOffset EndOfWait(TournamentEvent timed, Entry? last) =>
        timed.Type == Quest.Type && last?.Ended is { } ended ? ended + timed.Plan.Cooldown : DateTimeOffset.UnixEpoch;

    private TournamentEvent Find(string id) =>
        Contests.FirstOrDefault(timed => timed.Id == id) ?? throw Refusal.Malformed($"There is no tournament \"{id}\".");

    private bool IsIn(string player, TournamentEvent timed) =>
        database.Text($"select status from events where player = {player} and id = {timed.Id}") == EventDesk.Active;

    private Entry? EntryOf(string player, string id) => database.Read($"""
        select number, round, began, score, ended, closed, ahead from rounds where player = {player} and event = {id} order by number desc limit 1
        """, static row => new Entry(
            row.GetInt32(0), row.GetInt32(1), At(row.GetInt64(2)), row.GetInt32(3),
            row.IsDBNull(4) ? null : At(row.GetInt64(4)), row.GetInt32(5) > 0, row.GetInt32(6)))
                .FirstOrDefault();

    private void Keep(string player, string id, Entry entry) => database.Run($"""
        insert or replace into rounds (player, event, number, round, began, score, ended, closed, ahead)
        values ({player}, {id}, {entry.Number}, {entry.Round}, {entry.Began.ToUnixTimeMilliseconds()}, {entry.Score}, {entry.Ended?.ToUnixTimeMilliseconds()}, {(entry.IsClosed ? 1 : 0)}, {entry.Ahead})
        """);

    private int StepOf(string player, string id) =>
        database.Read($"select step from streaks where player = {player} and event = {id}", static row => row.GetInt32(0)).FirstOrDefault();

    private void KeepStep(string player, string id, int step) =>
        database.Run($"insert or replace into streaks (player, event, step) values ({player}, {id}, {step})");

    private static DateTimeOffset At(long milliseconds) => DateTimeOffset.FromUnixTimeMilliseconds(milliseconds);
}

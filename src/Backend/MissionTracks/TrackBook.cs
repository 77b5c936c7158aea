using Nelvora.Backend.Events;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.MissionTracks;

/// <param name="Changed">When points came last, in milliseconds.</param>
internal sealed record TrackProgress(int Points, long Changed);

/// <summary>An event whose missions are reached by winning levels.</summary>
internal sealed record TrackEvent : TimedEvent
{
    private readonly Func<string, string, TrackProgress> _progressOf;

    public TrackEvent(TimedEvent plain, Func<string, string, TrackProgress> progressOf) : base(plain) => _progressOf = progressOf;

    public int PointsForWin => (int?)Template.SelectToken("analytics.actions.attempt_win.points") ?? 1;

    public override JObject Data(string player, string status)
    {
        var data = base.Data(player, status);
        data["state"] = StateOf(player);
        return data;
    }

    public JObject StateOf(string player)
    {
        var (missions, (points, changed)) = ((JArray)Template["config"]!["missions"]!, _progressOf(player, Id));
        return new JObject
        {
            ["eventId"] = Id,
            ["eventType"] = Type,
            // When all missions are done, the last one stays the current one.
            ["missionIndex"] = Math.Min(missions.Count(mission => (int)mission["targetPoint"]! <= points), missions.Count - 1),
            ["bonusVaultFirstMissionIndex"] = Template.SelectToken("settings.bonusVaultFirstMissionIndex"),
            ["currentAmount"] = points,
            ["completed"] = points >= (int)missions[^1]!["targetPoint"]!,
            ["metaData"] = new JObject { ["lastTimeUpdate"] = changed },
        };
    }
}

/// <summary>How far each player is with the missions of events. An event of content/events has some if its "config" holds "missions".</summary>
internal sealed class TrackBook(EventCalendar calendar, Database database, MissionTrackMessages messages, TimeProvider clock)
{
    public TimedEvent Dress(TimedEvent plain) =>
        plain.Type != MissionTrip.Kind && plain.Template.SelectToken("config.missions") is JArray { Count: > 0 }
            ? new TrackEvent(plain, ProgressOf) : plain;

    /// <summary>A device reports a won level. Returns the messages for the player, one for each feature.</summary>
    public IEnumerable<JObject> Win(string player)
    {
        database.Run($"insert into told_wins (player, count) values ({player}, 1) on conflict do update set count = count + 1");
        return Add(player, 1);
    }

    /// <summary>
    /// The player's states have more progress. Returns how many of these levels no device has reported, since they were won offline.
    /// </summary>
    public int CountUntold(string player, int winsBefore, int wins)
    {
        var told = database.Read($"select count from told_wins where player = {player}", static row => row.GetInt32(0)).SingleOrDefault();
        var untold = wins - winsBefore - told;
        database.Run($"update told_wins set count = {Math.Max(-untold, 0)} where player = {player}");
        // Wins that were there when the first number was stored are old, and don't count.
        return winsBefore > 0 ? Math.Max(untold, 0) : 0;
    }

    /// <summary>Returns the messages for the player, one for each feature.</summary>
    public IEnumerable<JObject> Add(string player, int wins)
    {
        var now = clock.GetUtcNow();
        var counted = calendar.Events.Select(Dress).OfType<TrackEvent>().Where(track => track.Start <= now)
            .SelectMany(static track => track.AllRounds).Cast<TrackEvent>().Where(track => IsIn(player, track.Id)).ToList();
        foreach (var track in counted)
        {
            database.Run($"""
                insert into tracks (player, event, points, changed) values ({player}, {track.Id}, {wins * track.PointsForWin}, {now.ToUnixTimeMilliseconds()})
                on conflict do update set points = points + excluded.points, changed = max(changed + 1, excluded.changed)
                """);
        }
        return [
            .. counted.GroupBy(static track => track.Type)
                .Select(ofOne => messages.Create(ofOne.Select(track => new JObject { ["state"] = track.StateOf(player) })))];
    }

    private bool IsIn(string player, string id) =>
        database.Text($"select status from events where player = {player} and id = {id}") == EventDesk.Active;

    private TrackProgress ProgressOf(string player, string id) =>
        database.Read(
            $"select points, changed from tracks where player = {player} and event = {id}",
            static row => new TrackProgress(row.GetInt32(0), row.GetInt64(1)))
            .FirstOrDefault()
        ?? new TrackProgress(0, 0);
}

/*
 * Offers each month's puzzles as a timed event, with prizes for the number of days won. Months
 * builds configs from a prize plan and a level list, two content files, anew on each enumeration.
 * Progress lives only in the puzzles table: a PuzzleMonth carries a delegate to StateOf, which
 * reads the table whenever Data or Entrance is called. Win adds a row, then answers with the
 * states of the months that have begun.
 */
using Nelvora.Backend.Events;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.MissionTracks;

/// <summary>A month of puzzles, one for each day. It stays open for one more month, so that players can catch up on missed days.</summary>
internal sealed record PuzzleMonth(string Id, DateTimeOffset First, JObject Config, Func<string, JObject> StateOf)
    : TimedEvent(Id, DailyPuzzles.Type, First, First.AddMonths(2), [])
{
    public override JObject Data(string player, string status) => new()
    {
        ["startDate"] = Start.ToUnixTimeMilliseconds(),
        ["endDate"] = End.ToUnixTimeMilliseconds(),
        ["status"] = status,
        ["name"] = Type,
        ["month"] = First.Month,
        ["year"] = First.Year,
        ["selectedLevelsAlgo"] = "DailyPuzzle",
        ["config"] = Config,
        ["state"] = StateOf(player),
    };

    public override JObject Entrance(string player) => new() { ["state"] = StateOf(player), ["config"] = Config, ["analytics"] = new JObject() };
}

/// <summary>The puzzles of the running month, those of the one before, and of the next, so that devices have it when it begins.</summary>
internal sealed class DailyPuzzles(BackendOptions options, Database database, MissionTrackMessages tracks, TimeProvider clock)
{
    public const string Type = "daily_puzzle";

    private const int Week = 7;

    /// <summary>
    /// Read once, at first use, so edits need a restart. Lazy keeps a failure, too, and throws it
    /// again.
    /// </summary>
    private readonly Lazy<Plan> _plan = new(
        () => Json.Parse<Plan>(File.ReadAllText(Path.Combine(options.ContentFolder, "configuration", "dailyPuzzle.json"))));
    private readonly Lazy<List<JToken>> _levels = new(() =>
        [
            .. Json.Parse(File.ReadAllText(Path.Combine(options.ContentFolder, "levels", "daily.json")))["levelData"]!
                .Select(static level => level["uniqTileBoardModels"]![0]!),
        ]);

    private sealed record Mission(int Days, JArray RewardsV2);
    /// <summary>
    /// Missions need at least one entry, in ascending order of Days: each starts at the target of
    /// the one before, and the last target decides whether the month is completed.
    /// </summary>
    private sealed record Plan(int Difficulty, int LevelsFurtherEachMonth, JArray Rewards, JArray RewardsOfEachSeventhDay, List<Mission> Missions);

    public IEnumerable<PuzzleMonth> Months
    {
        get
        {
            var now = clock.GetUtcNow();
            var first = new DateTimeOffset(now.Year, now.Month, 1, 0, 0, 0, TimeSpan.Zero);
            return from month in (int[])[-1, 0, 1] select MonthFrom(first.AddMonths(month));
        }
    }

    /// <summary>Returns the player's new state. Days in the future don't count, and no day counts twice.</summary>
    public JObject? Win(string player, string id, int day)
    {
        var now = clock.GetUtcNow();
        var months = Months.Where(month => month.Start <= now).ToList();
        // The upper limit matters for last month: day 31 of a 30-day month would otherwise pass as
        // the first of this one. Days begin at midnight UTC.
        if (months.Find(month => month.Id == id) is not { } month || day < 1 || day > DaysOf(month.First) || month.First.AddDays(day - 1) > now)
            return null;
        // The time in won grows with each win, even if the clock goes back: after 5000, a win at
        // 4990 is stored as 5001. StateOf sorts by it and sends the last one.
        database.Run($"""
            insert or ignore into puzzles (player, month, day, won)
            values ({player}, {id}, {day}, max({now.ToUnixTimeMilliseconds()}, 1 + (select coalesce(max(won), 0) from puzzles where player = {player} and month = {id})))
            """);
        // Select is lazy, so Create takes its timestamp before the states are read, as Next
        // demands. A list made here would turn that order around.
        return tracks.Create(months.Select(known => known.Entrance(player)));
    }

    private static int DaysOf(DateTimeOffset first) => DateTime.DaysInMonth(first.Year, first.Month);

    private PuzzleMonth MonthFrom(DateTimeOffset first)
    {
        var (id, days) = ($"dailyPuzzle-{first:yyyy-MM}", DaysOf(first));
        // The last prize is for winning every day, so its target depends on the length of the month.
        var targets = _plan.Value.Missions.ConvertAll(mission => Math.Min(mission.Days, days));
        var missions = _plan.Value.Missions.Select((mission, index) => new JObject
        {
            ["missionIndex"] = index,
            ["startPoint"] = index == 0 ? 0 : targets[index - 1],
            ["targetPoint"] = targets[index],
            ["rewardsV2"] = mission.RewardsV2,
        });
        var config = new JObject
        {
            ["levels"] = new JArray(Enumerable.Range(1, days).Select(day => DayOf(day, first.Month))),
            ["missions"] = new JArray(missions),
        };
        return new PuzzleMonth(id, first, config, player => StateOf(player, id, first, targets));
    }

    private JObject DayOf(int day, int month)
    {
        var (plan, levels) = (_plan.Value, _levels.Value);
        // Each month begins further on in the list, which wraps around at its end. With 20 levels
        // further and 50 in all, 5 March takes index (5 + 3 * 20) % 50 = 15. The year plays no
        // part.
        var board = levels[(day + month * plan.LevelsFurtherEachMonth) % levels.Count];
        return new JObject
        {
            ["day"] = day,
            ["duration"] = board["duration"],
            ["levelModel"] = new JArray(new JObject { ["levelId"] = ((string)board["levelId"]!).Split('_')[^1], ["difficulty"] = plan.Difficulty }),
            ["rewardsV2"] = day % Week == 0 ? plan.RewardsOfEachSeventhDay : plan.Rewards,
        };
    }

    private JObject StateOf(string player, string id, DateTimeOffset first, List<int> targets)
    {
        var won = database.Read(
            $"select day, won from puzzles where player = {player} and month = {id} order by won",
            static row => (Day: row.GetInt32(0), At: row.GetInt64(1)));
        // With targets 7, 14 and 30, 14 wins give index 2, the third mission; 30 wins would give
        // 3, so the last index is the limit.
        return new JObject
        {
            ["eventId"] = id,
            ["eventType"] = Type,
            ["missionIndex"] = Math.Min(targets.Count(target => target <= won.Count), targets.Count - 1),
            ["currentAmount"] = won.Count,
            ["completed"] = won.Count >= targets[^1],
            ["metaData"] = new JObject
            {
                ["unclaimedMissions"] = new JArray(),
                ["lastTimeUpdate"] = won.Count > 0 ? won[^1].At : first.ToUnixTimeMilliseconds(),
            },
            ["isMigrated"] = false,
            ["dynamicDataPerEvent"] = new JArray(won.Select(static day => day.Day)),
        };
    }
}

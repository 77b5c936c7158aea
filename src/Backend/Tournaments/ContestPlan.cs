using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tournaments;

/// <summary>One round, as the event's file describes it.</summary>
internal sealed record RoundPlan(int Index, int LeaderboardSize, int Winners, int PointGoal, int FixedDurationMinutes);

/// <summary>The whole event, as its file describes it.</summary>
internal sealed class ContestPlan
{
    /// <summary>Multiplies the strength of the rivals.</summary>
    private const double UsualPace = 1;

    private readonly Dictionary<int, int> _points;
    private readonly List<int> _multipliers;

    public ContestPlan(JObject data)
    {
        var (state, settings) = (data["state"]!, data["Settings"]!);
        Rounds =
        [
            .. state["LeaderboardStateAndConfig"]!["Data"]!["roundsConfig"]!
                .Select(static round => round.ToObject<RoundPlan>(JsonSerializer.CreateDefault())!)
                .OrderBy(static round => round.Index),
        ];
        Threshold = (int?)state["LeaderboardStateAndConfig"]!["Data"]!["settings"]?["leaderboardThresholdPoints"] ?? 0;
        _multipliers =
            [.. (state["StreakStateAndConfig"]?["Config"]?["Missions"] ?? new JArray()).Select(static mission => (int)mission["pointsMultiplier"]!)];
        _points = (settings["ClientPayTable"]?["AttemptWin"] ?? new JArray())
            .ToDictionary(static entry => (int)entry["Value"]!, static entry => (int)entry["Earn"]!);
        TimeToLook = TimeSpan.FromHours((double?)settings["RewardExpirationHours"] ?? 0);
        Cooldown = TimeSpan.FromMinutes((double?)settings["CooldownMinutes"] ?? 0);
        RivalPace = (double?)settings["RivalPace"] ?? UsualPace;
    }

    public List<RoundPlan> Rounds { get; }

    /// <summary>The number of points that a player needs before a board opens.</summary>
    public int Threshold { get; }

    /// <summary>How long the lobby shows the result after the end of play. Then the next event may begin.</summary>
    public TimeSpan TimeToLook { get; }

    /// <summary>How long a player must wait after one try before the next.</summary>
    public TimeSpan Cooldown { get; }
    public double RivalPace { get; }
    public bool HasMultiplier => _multipliers.Count > 0;
    public int LastStep => _multipliers.Count - 1;

    public RoundPlan Round(int index) => Rounds.Find(round => round.Index == index) ?? Rounds[^1];

    /// <summary>The points for a win with this number of stars, after this number of wins in a row.</summary>
    public int PointsFor(int stars, int step) =>
        _points.GetValueOrDefault(stars, 1) * (HasMultiplier ? _multipliers[Math.Clamp(step, 0, LastStep)] : 1);
}

/*
 * Turns a timed event into a contest: the constructor reads a plan from the template and builds
 * the contest from it. Data takes the base's JSON for one player and fills in what depends on
 * play, namely the end dates, the streak and the board, with the help of the desk.
 */
using Nelvora.Backend.Events;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tournaments;

/// <summary>A tournament, a race or a quest, as each player stands in it.</summary>
internal sealed record TournamentEvent : TimedEvent
{
    private const string Compensation = "COMPENSATION_PERIOD";

    private readonly TournamentDesk _desk;

    public TournamentEvent(TimedEvent plain, TournamentDesk desk) : base(plain)
    {
        _desk = desk;
        Plan = new ContestPlan(plain.Template);
        Contest = Contest.Of(Type, Plan);
    }

    public ContestPlan Plan { get; }
    public Contest Contest { get; }

    /// <summary>After this, players can only claim their prizes.</summary>
    public DateTimeOffset EndOfPlay => End < PlannedEndOfPlay ? End : PlannedEndOfPlay;

    /// <summary>The rivals play as if the event weren't ended early.</summary>
    public DateTimeOffset PlannedEndOfPlay => Start + Lasts - Plan.TimeToLook;

    /// <summary>
    /// If an event runs from hour 0 to hour 48 with 2 hours to look, play ends at hour 46. From
    /// then on, a player only gets it with the active status.
    /// </summary>
    public override bool IsFor(string status, DateTimeOffset now) => now < EndOfPlay || status == EventDesk.Active;

    public override JObject Data(string player, string status)
    {
        var isOver = _desk.Now >= EndOfPlay;
        var data = base.Data(player, isOver ? Compensation : status);
        data["EndDate"] = EndOfPlay.ToUnixTimeMilliseconds();
        data["Settings"]!["SchedulerEndDate"] = data["EndDate"];
        var state = data["state"]!;
        if (state["StreakStateAndConfig"] is JObject streak)
            streak["State"] = _desk.StreakOf(player, this);
        // The streak is optional, but the board isn't: the base's data must have it, or this line
        // throws.
        var board = (JObject)state["LeaderboardStateAndConfig"]!["Data"]!;
        board["hUserId"] = TournamentDesk.NameOf(player);
        board["eventState"] = _desk.StateOf(player, this);
        return data;
    }
}

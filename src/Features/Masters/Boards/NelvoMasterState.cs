/*
 * Keeps the event, the player's league and the rows of the tables in memory. Apply takes in a
 * league's answer, and the league's flags are worked out from that answer and the device's clock
 * at each reading. They can therefore change as time passes, without a call to any method. The
 * world and country tables live apart from the league, in NelvoMasterLeaderboardState.
 */
using Core;
using Nelvora.Core.Texts;
using Quillfen.Nelvora.Network;

namespace Nelvora.Features.Masters.Boards;

/// <summary>
/// The masters' event and its league. No service updates them at present, so the event counts as over, and no player is in a league.
/// </summary>
public sealed class NelvoMasterState
{
    /// <summary>
    /// Starting at the current time makes the seconds left 0 from the beginning.
    /// </summary>
    private DateTime _finishTime = DeviceClock.UtcNow, _leagueFinishTime = DeviceClock.UtcNow;
    /// <summary>
    /// The error stands for having no league, so HasValidLeague is false before the first Apply.
    /// </summary>
    private GetLeagueLeaderboardHttpResponse _league = new() { ErrorType = ErrorType.DataNotFound };

    public EventStatus Status { get; set; }
    public string NelvoBlock { get; set; } = "";
    public string NelvoMastersId { get; set; } = "";
    public string LeagueNelvoMastersId { get; private set; } = "";
    public long StartUnixTime { get; set; }
    public long EndUnixTime { get; set; }
    public List<NelvoMasterLeaderBoardParticipantModel> Participants { get; } = [];

    public int SecondsLeft => SecondsTo(_finishTime);
    public int LeagueSecondsLeft => SecondsTo(_leagueFinishTime);
    public bool HasValidLeague => _league.ErrorType == ErrorType.Empty;
    /// <summary>
    /// SecondsTo cuts off fractions, so a league with 0.9 seconds left already counts as finished.
    /// </summary>
    public bool LeagueFinished => HasValidLeague && LeagueSecondsLeft < 1;
    /// <summary>
    /// A claim counts only once the league has finished. If the flag comes while time is left,
    /// HasJoined stays true until the end.
    /// </summary>
    public bool LeagueClaimed => LeagueFinished && _league.IsRewardClaimed;

    /// <summary>True if the player is in a league. Rounds can be played without one.</summary>
    public bool HasJoined => HasValidLeague && !LeagueClaimed;

    public NelvoMasterLeaderBoardParticipantModel? GetPlayerParticipantModel() => Participants.Find(static row => row.IsPlayer);

    /// <summary>
    /// Replaces the answer, its id, the finish time and the rows together, so that they all
    /// describe the same league.
    /// </summary>
    public void Apply(GetLeagueLeaderboardHttpResponse reply, IEnumerable<NelvoMasterLeaderBoardParticipantModel> rows)
    {
        _league = reply;
        LeagueNelvoMastersId = reply.NelvoMastersId ?? "";
        _leagueFinishTime = DeviceClock.UtcNow.AddSeconds(reply.LeaderboardSecondsLeft);
        // The old rows go before the new ones are read, so the argument must not be Participants
        // itself or a lazy query over it, which would be empty by now.
        Participants.Clear();
        Participants.AddRange(rows);
    }

    /// <summary>Returns the rank in the league.</summary>
    public bool TryGetPlayerRank(string userId, out int rank) =>
        (rank = (int)(_league.Players?.Find(player => player.HashUserId == userId)?.Rank ?? 0)) > 0;

    /// <summary>
    /// The id is built from both times, and 0 means that a time isn't known. Without both times and
    /// a joined league the id is empty and the result false.
    /// </summary>
    public bool TryGetEventId(out string id)
    {
        id = HasJoined && StartUnixTime != 0 && EndUnixTime != 0
            ? StringUtils.GenerateEventId("nelvo_masters", DateTime.UnixEpoch.AddSeconds(StartUnixTime), DateTime.UnixEpoch.AddSeconds(EndUnixTime))
            : "";
        return id.Length > 0;
    }

    public override string ToString() =>
        $"NelvoBlock: {NelvoBlock}\nJXID:{NelvoMastersId}\nLeagueJXID:{LeagueNelvoMastersId}\n{Status}\nTime:{LeagueSecondsLeft}\nJoined:{HasJoined}\nClaimed:{LeagueClaimed}";

    /// <summary>
    /// A moment in the past gives 0, never a negative number.
    /// </summary>
    private static int SecondsTo(DateTime moment) => (int)Math.Max((moment - DeviceClock.UtcNow).TotalSeconds, 0);
}

/// <summary>The tables as they are shown.</summary>
public sealed class NelvoMasterLeaderboardState
{
    public List<NelvoMasterLeaderBoardParticipantModel> WorldPlayers { get; } = [];
    public List<NelvoMasterLeaderBoardParticipantModel> CountryPlayers { get; } = [];

    public bool TryGetPlayerInWorld(out NelvoMasterLeaderBoardParticipantModel? player) =>
        (player = WorldPlayers.Find(static row => row.IsPlayer)) != null;
    public bool TryGetPlayerInCountry(out NelvoMasterLeaderBoardParticipantModel? player) =>
        (player = CountryPlayers.Find(static row => row.IsPlayer)) != null;
}

/// <summary>New rows have come, or the own one has moved.</summary>
public sealed class LeaderboardsChangedSignal : Signal;

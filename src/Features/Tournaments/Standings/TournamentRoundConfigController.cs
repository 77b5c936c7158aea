/*
 * Keeps one event's round configs by round index and answers what each round asks for and pays.
 * Initialize replaces the whole set, and OnRoundRewardsUpdated later changes the rewards of a
 * single known round.
 */
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The goals and rewards of each round.</summary>
public interface ITournamentRoundConfigController
{
    void Initialize(string eventId, List<TournamentRoundConfigData>? roundsConfig);
    TournamentRoundConfigData? GetRoundConfig(int round);
    List<TournamentRoundConfigData> GetAllRoundsConfig();
    void OnRoundRewardsUpdated(int round, TournamentRoundRewardsData roundRewards);
    GenericRewardsData? GetRoundRewardsForRank(int round, int rank);
}

public sealed class TournamentRoundConfigController(ILogger logger) : ITournamentRoundConfigController
{
    private readonly Dictionary<int, TournamentRoundConfigData> _rounds = [];
    private string _eventId = "";

    public void Initialize(string eventId, List<TournamentRoundConfigData>? roundsConfig)
    {
        _eventId = eventId;
        // Rounds of an earlier event must not remain. A null list leaves no rounds, and of two
        // with the same index the later one wins.
        _rounds.Clear();
        foreach (var round in roundsConfig ?? [])
            _rounds[round.Index] = round;
    }

    public TournamentRoundConfigData? GetRoundConfig(int round) => _rounds.GetValueOrDefault(round);
    public List<TournamentRoundConfigData> GetAllRoundsConfig() => [.. _rounds.Values];

    public void OnRoundRewardsUpdated(int round, TournamentRoundRewardsData roundRewards)
    {
        // Changes the stored object itself, so whoever already holds this config sees the new
        // rewards too.
        if (GetRoundConfig(round) is { } known)
        {
            known.RoundRewards = roundRewards.RoundRewards;
            known.CompensationRewards = roundRewards.CompensationRewards;
        }
        else
            logger.Error($"Not found config of round {round} in event {_eventId}", TournamentLiveOpConst.Tag);
    }

    /// <summary>
    /// A rank without its own reward gets the compensation: with rewards for ranks 1 to 3, rank 7
    /// gets CompensationRewards.
    /// </summary>
    public GenericRewardsData? GetRoundRewardsForRank(int round, int rank) =>
        rank == TournamentLiveOpConst.NoneRank || GetRoundConfig(round) is not { } config
            ? null
            : config.RoundRewards?.Find(reward => reward.Rank == rank)?.Rewards ?? config.CompensationRewards;
}

/*
 * Works out what a win of the running level would bring in an event and what a loss would cost,
 * for a confirmation shown to the player. ShouldDisplay tells whether the event has anything to
 * say, and ContentData packs Amount, the target, the round and the kind of loss into a new record.
 * The amounts are computed on each read from the progress service and the round's states, so they
 * follow the game without a refresh.
 */
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Tournament.Runtime;

public sealed record TournamentAreYouSureContentItemData(string EventId, int Amount, int Total, int CurrentRound) : IAreYouSureContentItemData
{
    public AreYouSureLoss Loss { get; init; }
}

/// <summary>The progress that a win of the running level would bring in this event.</summary>
public sealed class TournamentLiveOpAreYouSureAchievement(
    string eventId, TournamentLiveOpData data, IAsset contentAsset,
    IGenericProgressService progress, ITournamentStatesProvider states, IOfflineService offline)
    : IAreYouSureAchievement
{
    public string Type => data.EventType ?? "";
    public string SubType => data.EventSubType ?? "";
    public IAsset ContentAsset => contentAsset;
    public SceneObject? ContentPrefab { get; set; }
    public IAreYouSureContentItemData ContentData =>
        new TournamentAreYouSureContentItemData(eventId, Amount, states.TargetPoint, states.CurrentRoundIndex)
        {
            Loss = IsLost ? AreYouSureLoss.Streak : AreYouSureLoss.Unnamed,
        };

    /// <summary>
    /// For a race or a quest this is the score after one more point, capped at the target. A score
    /// of 4 gives 5 with a target of 5, and stays 4 with a target of 4.
    /// </summary>
    public int Amount => Type switch
    {
        TournamentLiveOpConst.Tournament => NextMultiplier,
        TournamentLiveOpConst.Race or TournamentLiveOpConst.StreakQuest => (int)Math.Min(states.CurrentScore + 1, states.TargetPoint),
        _ => 0,
    };

    /// <summary>A lost level ends a streak and a climb. In a race it only costs time.</summary>
    private bool IsLost => Type switch
    {
        TournamentLiveOpConst.Tournament => progress.GetData(eventId)?.State?.MissionIndex > 0,
        TournamentLiveOpConst.StreakQuest => states.CurrentScore > 0,
        _ => false,
    };

    /// <summary>
    /// The index counts from 0, and the last multiplier is kept. With three missions, index 0 gives
    /// the multiplier of missions[1] and index 2 that of missions[2]. Missing data, or an index of
    /// 3, gives 1.
    /// </summary>
    private int NextMultiplier =>
        progress.GetData(eventId) is { Config.Missions: { } missions, State: { } state } && state.MissionIndex < missions.Count
            ? missions[Math.Min(state.MissionIndex + 1, missions.Count - 1)].PointsMultiplier
            : 1;

    public bool ShouldDisplay() =>
        !offline.IsOffline && states.CurrentUserLeaderboardStateData?.Status == LeaderboardUserStatus.Started && !states.IsEndRound && Type switch
        {
            TournamentLiveOpConst.Tournament => progress.GetData(eventId) is { Config: not null, State.MissionIndex: >= 0 },
            TournamentLiveOpConst.Race or TournamentLiveOpConst.StreakQuest => Amount > 0,
            _ => false,
        };
}

/*
 * Keeps a list of registered events and works out whether each may show itself before a level.
 * Register stores an entry together with a callback, and callers fetch entries by id or by type.
 * The callback runs ShouldShowPreLevel, which reads the offline state, the standing and the server
 * time at the moment of the call.
 */
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.PlayerUIPublicInfo;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Races and quests that may show themselves before a level.</summary>
public sealed class TournamentPreLevelProvider(IOfflineService offline, IPlayerUIPublicInfoService player, ITimeProvider time)
    : ITournamentPreLevelProvider
{
    private readonly List<PreLevelProviderData> _activeEvents = [];

    /// <summary>
    /// The callback holds on to the standings provider and not to a result, so an entry registered
    /// once keeps giving current answers.
    /// </summary>
    public void Register(
        string eventId, string eventType, int priority, ITournamentStandings tournamentViewDataController,
        ITournamentLook viewController, object tournamentLiveOpModel) =>
        _activeEvents.Add(new(eventId, eventType, priority, tournamentViewDataController, viewController, tournamentLiveOpModel, () =>
            ShouldShowPreLevel(tournamentViewDataController)));

    public void UnRegister(string eventId)
    {
        if (GetEventById(eventId) is { } known)
            _activeEvents.Remove(known);
    }

    public PreLevelProviderData? GetEventById(string eventId) => _activeEvents.Find(one => one.EventId == eventId);

    /// <summary>
    /// The lowest Priority comes first, and equal ones keep their order of registration because
    /// OrderBy is stable. No match gives null, not an empty list.
    /// </summary>
    public List<PreLevelProviderData>? GetActiveEvents(params string[] eventTypes) =>
        _activeEvents.Where(one => eventTypes.Contains(one.EventType)).OrderBy(static one => one.Priority).ToList() is { Count: > 0 } found
            ? found : null;

    /// <summary>
    /// A missing cooldown counts as 0 and so has already passed, while one equal to the server time
    /// still blocks.
    /// </summary>
    private bool ShouldShowPreLevel(ITournamentStandings standings) =>
        !offline.IsOffline
        && standings.GetStanding(TournamentLiveOpConst.PreLevelStanding) is TournamentLeaderboardViewData data
        && data.EventType switch
        {
            TournamentLiveOpConst.Race => data.CurrentUserStatus != LeaderboardUserStatus.Completed && IsRaceWanted(data)
                && (player.CredentialsIsUpdated || data.EventSubType == TournamentLiveOpConst.RushRace),
            TournamentLiveOpConst.StreakQuest => !data.ForceJoinToggle
                && data.PreLevelStartToggle
                && player.CredentialsIsUpdated
                && data.CurrentUserStatus == LeaderboardUserStatus.PreEnroll
                && (data.LeaderboardUserStateData?.CooldownExpireTime ?? 0) < time.ServerTimeInMilliseconds,
            _ => false,
        };

    /// <summary>
    /// ForceJoinToggle alone is enough. Without it, the player's status decides which of the other
    /// two toggles counts.
    /// </summary>
    private static bool IsRaceWanted(TournamentLeaderboardViewData data) =>
        data.ForceJoinToggle || (data.CurrentUserStatus == LeaderboardUserStatus.Started ? data.PreLevelLeaderboardToggle : data.PreLevelStartToggle);
}

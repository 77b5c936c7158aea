/*
 * Holds the world and country tables and the player's league as ranked rows. RefreshLeaderboard
 * either ranks the kept lists again, when offline, or runs the update command. New lists come in
 * through UpdateWorld and UpdateCountry, which keep them and rebuild the rows in LeaderboardState;
 * the league goes through UpdateLeague into State. The ticker is started only by PlanNextRefresh:
 * the offline path calls it here, while after an online update the caller has to.
 */
using Core.Signal;
using Data;
using FeatureToggles.Runtime;
using Modules.HoleGame.Runtime.Balance;
using Modules.LiveEvent.Scripts;
using Modules.NelvoMaster.Scripts.Data;
using Modules.NelvoPass.Scripts;
using Modules.NelvoRoyale.Scripts.Logic;
using Nelvora.Features.Masters.Journeys;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.SocialProfile.Runtime.Signals;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Features.Masters.Boards;

/// <summary>Keeps the masters' tables up to date: every few minutes, when the player comes back to the game, and after each win.</summary>
public sealed class NelvoMasterController(
    IUserInfo user, IPlayerCredentialsService credentials, INelvoMasterProgressService progress,
    IOfflineService offline, IOfflineStorageService storage, IHoleGameDataModel stars, NelvoMasterRepository repository,
    NelvoMasterNotificationController notifications, Lazy<UpdateLeaderBoardsCommand> update,
    Lazy<NelvoMasterSocialService> social, IConfigDefaultsService defaults, ILogger logger)
    : GameService, INelvoMasterExpireTime, IDisposable
{
    private const int UsualSeconds = 300;

    private readonly Ticker _leaderboardTicker = new();
    /// <summary>
    /// Null until a first list comes. They are kept so that rows can be built again without a
    /// request, and offline the player's score in them is overwritten.
    /// </summary>
    private List<NelvoMastersPlayerData>? _world, _country;

    public NelvoMasterState State { get; } = new();
    public NelvoMasterLeaderboardState LeaderboardState { get; } = new();
    public bool HasWorldPlayers => _world is { Count: > 0 };

    int INelvoMasterExpireTime.SecondsLeft => State.SecondsLeft;

    public override Task InitializeAsync()
    {
        _leaderboardTicker.OnTimeUp = RefreshLeaderboard;
        Listen<AppLoadedSignal>(RefreshLeaderboard);
        Listen<OnApplicationFocusSignal>(OnComeBack);
        Listen<OnApplicationPauseSignal>(OnPause);
        Listen<LevelWonSignal>(OnWin);
        Listen<WeeklyPassChangedSignal>(UpdateLeaderBoardWithoutWaitingResponse);
        Listen<SocialProfileUpdateSignal>((SocialProfileUpdatePayload _) => UpdateLeaderBoardWithoutWaitingResponse());
        return Task.CompletedTask;
    }

    public void Dispose() => _leaderboardTicker.Dispose();

    /// <summary>Without a connection, the player's own row is placed by its stars.</summary>
    public void RefreshLeaderboard()
    {
        // Offline without a world list there is nothing to rank, so the update command is tried as
        // if online. Without a user id nothing happens, and no next refresh is planned here.
        if (offline.IsOffline && _world != null)
        {
            RefreshLeaderboardInOfflineMode();
            PlanNextRefresh();
        }
        else if (user.UserId.Length > 0)
        {
            update.Value.Execute();
        }
    }

    /// <summary>Uses the latest data from the backend.</summary>
    public void UpdateLeaderBoardWithoutWaitingResponse()
    {
        // Ranked reads the player's name and pictures anew, so a changed profile shows up without
        // a request. A table that hasn't come yet is skipped.
        if (_world is { } world)
            Rebuild(world, LeaderboardState.WorldPlayers);
        if (_country is { } country)
            Rebuild(country, LeaderboardState.CountryPlayers);
    }

    /// <summary>
    /// The interval is in seconds and falls back to 300, which is five minutes.
    /// </summary>
    public void PlanNextRefresh() => _leaderboardTicker.Start(defaults.GetClientDefault("nelvomasters-leaderboards-refresh-interval", UsualSeconds));

    /// <summary>
    /// The new list replaces the kept one as a whole, together with a score that was written into
    /// it offline.
    /// </summary>
    public void UpdateWorld(List<NelvoMastersPlayerData> players) => Rebuild(_world = players, LeaderboardState.WorldPlayers);
    public void UpdateCountry(List<NelvoMastersPlayerData> players) => Rebuild(_country = players, LeaderboardState.CountryPlayers);

    private void RefreshLeaderboardInOfflineMode() => RecalculatePlayerRankInOfflineMode(stars.TotalStarsAmount);

    public void RecalculatePlayerRankInOfflineMode(int score)
    {
        if (!offline.IsOffline)
            return;
        foreach (var (players, rows) in new[] { (_world, LeaderboardState.WorldPlayers), (_country, LeaderboardState.CountryPlayers) })
        {
            // A table without the player's own row stays as it is; no row is added for them.
            if (players?.Find(IsPlayer) is not { } own)
                continue;
            // Written into the kept list and not into a row, because Rebuild makes new rows from
            // that list. With scores of 50, 40 and 30 and the player last, a new score of 45 puts
            // them second.
            own.TotalScore = score;
            Rebuild(players, rows);
        }
    }

    /// <summary>An empty one never takes the place of a useful one.</summary>
    public void CacheLeaderboardForOffline(GetLeaderboardHttpResponse reply)
    {
        // Only the Global users decide this: without them nothing is written, and what was stored
        // before stays.
        if (reply.Global?.Users is { Count: > 0 })
            storage.SaveDataAsync(OfflineStorageType.Leaderboard, reply).Forget();
    }

    public void UpdateLeague(GetLeagueLeaderboardHttpResponse reply)
    {
        // Without players the old league stays in State, and neither the notifications nor the
        // signal follow.
        if (reply.Players is not { Count: > 0 } players)
            return;
        // League rows are matched by the plain user id, while the tables use its hash, so IsPlayer
        // doesn't fit here.
        var rows = Ranked(players, player => player.HashUserId == user.UserId);
        // Must come after Ranked, which sets the rank that the reward is looked up by. A rank
        // without a reward gets the amount of an empty gift.
        foreach (var row in rows)
            row.CoinReward = GetRewardForRank(row.Rank).amount;
        State.Apply(reply, rows);
        notifications.UpdateNotificationsByNelvoMasterSate(State);
        SignalBus.Get<NelvoMasterPlayerProgressUpdatedSignal>().Invoke();
    }

    /// <summary>Returns an empty gift for a player without a place in the league.</summary>
    public GiftData GetReward(string userId) => TryGetPlayerRank(userId, out var rank) ? GetRewardForRank(rank) : new GiftData();
    public GiftData GetRewardForRank(int rank) => NelvoMasterRewardConfigData.Instance.model.rewards?.GetValueOrDefault(rank) ?? new GiftData();
    public bool TryGetMyPlayerRank(out int rank) => TryGetPlayerRank(user.UserId, out rank);

    /// <summary>
    /// The saved id goes first; State is asked only if that one is null or empty.
    /// </summary>
    public bool GetSavedNelvoMastersEventId(out string id) =>
        (id = repository.Model.nelvoMastersEventId ?? "").Length > 0 || State.TryGetEventId(out id);

    private bool TryGetPlayerRank(string userId, out int rank)
    {
        rank = 0;
        // Before the player has joined, the answer is false with rank 0, whatever State holds.
        return progress.HasJoined() && State.TryGetPlayerRank(userId, out rank);
    }

    private bool IsPlayer(NelvoMastersPlayerData player) => player.HashUserId == user.UserIdHash;

    private void Rebuild(List<NelvoMastersPlayerData> players, List<NelvoMasterLeaderBoardParticipantModel> rows)
    {
        // The list object stays the same and only its content changes, so those who hold
        // LeaderboardState's rows see the new ones. The signal comes last, when the rows are
        // complete.
        rows.Clear();
        rows.AddRange(Ranked(players, IsPlayer));
        SignalBus.Get<LeaderboardsChangedSignal>().Invoke();
    }

    /// <summary>Sorted by score. For equal scores, keeps the backend's order.</summary>
    private List<NelvoMasterLeaderBoardParticipantModel> Ranked(List<NelvoMastersPlayerData> players, Func<NelvoMastersPlayerData, bool> isPlayer)
    {
        var rows = players.Select(player => new NelvoMasterLeaderBoardParticipantModel(player, isPlayer(player)))
            .OrderByDescending(static row => row.TotalScore)
            .ToList();
        // Equal scores don't share a rank: 50, 40 and 40 become 1, 2 and 3.
        foreach (var (index, row) in rows.Index())
        {
            row.Rank = index + 1;
            if (!row.IsPlayer)
                continue;
            // The player's own name and picture may be newer than the backend's.
            row.Name = CredentialsUtils.GetPlayerUsername();
            row.IconType = credentials.GetPlayerIconId();
            row.SocialAvatarUrl = credentials.GetSocialAvatarUrlToShow();
        }
        return rows;
    }

    private void OnComeBack(bool hasFocus)
    {
        if (hasFocus)
            RefreshLeaderboard();
    }

    /// <summary>
    /// The end of a pause counts as getting the focus back, so it refreshes too.
    /// </summary>
    private void OnPause(bool isPaused) => OnComeBack(!isPaused);

    private void OnWin()
    {
        if (progress.HasJoined())
            UpdateAfterWin().Forget();
    }

    private async Task UpdateAfterWin()
    {
        // Only starts the tables' refresh; the league is asked for right after, without waiting
        // for its result.
        RefreshLeaderboard();
        try
        {
            if (await social.Value.GetLeagueLeaderboardAsync() is { IsSuccessful: true } league)
                UpdateLeague(league);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // OnWin doesn't wait for this task, so a failed league request is logged here.
            // Cancellation isn't caught, and an unsuccessful reply is passed over without a log
            // entry.
            logger.Exception(error);
        }
    }
}

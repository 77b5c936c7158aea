/*
 * Sends the player's position and streaks to the backend over the websocket after authentication,
 * on a new profile version and on RequestLevelStateSignal. Those three triggers meet in one
 * method, which loads the stored list instead when the game is offline. Nothing here waits for the
 * answer: LevelStateService receives it and raises LevelsDataFetchedSignal, which this service
 * uses for analytics. Other code can also fetch the same payload directly and send it itself.
 */
using Core.Signal;
using Levels.Signals;
using Modules.Level.Scripts.Service;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Levels;

public interface ILevelStateRequestService
{
    /// <summary>Only returns a value for a normal level, and only if the backend chooses the levels.</summary>
    RequestLevelPayloadData? GetRequestLevelPayloadData(GameState gameState, int levelStreak);
}

/// <summary>Asks the backend for the player's levels. They come as a message on the same topic.</summary>
public sealed class LevelStateRequestService(
    IWebsocketRequestService requests, ILevelAttemptNumberService levelAttemptNumberService, IPlayerProgress playerProgress,
    ILevelStateService levelStateService, ISuperBoosterService superBoosterService, IOfflineService offlineService, Container container)
    : GameService, ILevelStateRequestService
{
    private const string Action = "getProgression", Regular = "regular", NelvoMaster = "nelvomaster";

    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(OnAuthenticationFinished);
        Listen<OnProfileVersionUpdatedSignal>(OnProfileVersionUpdated);
        Listen<RequestLevelStateSignal>(RequestsLevelStateData);
        Listen<LevelsDataFetchedSignal>(OnLevelsDataFetched);
        return Task.CompletedTask;
    }

    public RequestLevelPayloadData? GetRequestLevelPayloadData(GameState gameState, int levelStreak) =>
        gameState == GameState.NORMALSEQUENCE ? Describe(isSessionStart: false, levelStreak) : null;

    private void RequestsLevelStateData(bool sessionStart)
    {
        // This check comes before the offline branch, so with the toggle off neither the stored
        // nor the shipped list is loaded from here.
        if (!levelStateService.SegmentedLevelsEnabled)
            return;
        if (offlineService.IsOffline)
            levelStateService.LoadCachedLevelStateDataAsync().Forget();
        else
            requests.Send(
                LevelStateService.Topic,
                Action,
                Describe(sessionStart, container.TryResolve<ILevelWinStreakService>()?.GetCurrentStep() ?? 0));
    }

    private RequestLevelPayloadData? Describe(bool isSessionStart, int levelStreak)
    {
        if (!levelStateService.SegmentedLevelsEnabled)
            return null;
        var (regular, masters) = levelStateService.CalculateOfflineLevelDistribution(playerProgress.GetProgress);
        // The regular count turns negative once progress has passed the last content level: with a
        // maximum of 100, progress 103 and a look-ahead of 50, the pair is (-3, 53). Both counts
        // are then sent as 0, not just the negative one.
        var isKept = offlineService.IsEnable && regular >= 0 && masters >= 0;
        return new RequestLevelPayloadData
        {
            ProgressionsLevel = [new(Regular, playerProgress.GetProgress), new(NelvoMaster, Math.Max(playerProgress.GetRound, 0))],
            DlbParams = DescribePlayer(levelStreak),
            SessionStart = isSessionStart,
            RegularLevelsCount = isKept ? regular : 0,
            NelvoMasterLevelsCount = isKept ? masters : 0,
        };
    }

    private DlbPayload DescribePlayer(int levelStreak)
    {
        var superBooster = superBoosterService.IsFeatureActiveAndUnlocked() ? superBoosterService.GetAccumulationData() : default;
        // A negative round means that the player is still in the regular levels. Round -1 gives
        // "regular" here while the payload's master index is clamped to 0; round 0 already gives
        // "nelvomaster".
        return new DlbPayload
        {
            ProgressionType = playerProgress.GetRound < 0 ? Regular : NelvoMaster,
            AttemptNumber = levelAttemptNumberService.GetLevelAttemptNumber(),
            LastActiveTime = SessionDurationTrackerData.LastActiveMilliseconds,
            LevelStreak = levelStreak,
            SuperboosterStreak = superBooster.Streak,
            SuperboosterRequiredStreak = superBooster.MaxStreak,
            WinStreak = container.TryResolve<IGeneralLevelWinStreakService>()?.GetGeneralLevelWinStreak() ?? 0,
        };
    }

    private void OnAuthenticationFinished()
    {
        // Unsubscribing limits the session start request to the first authentication; later
        // requests from a profile update carry false.
        SignalBus.Get<OnAuthenticationFinishedSignal>().Unsubscribe(OnAuthenticationFinished);
        RequestsLevelStateData(sessionStart: true);
    }

    private void OnProfileVersionUpdated(long version) => RequestsLevelStateData(sessionStart: false);

    /// <summary>Updates the data for reports once the balancing of the player's level is known.</summary>
    private void OnLevelsDataFetched(LevelStateData data)
    {
        // Only the first list triggers the analytics update. A stored or shipped list counts too,
        // because it raises the same signal.
        SignalBus.Get<LevelsDataFetchedSignal>().Unsubscribe(OnLevelsDataFetched);
        container.Create<UpdateDlbAnalyticsDataCommand>().Execute();
    }
}

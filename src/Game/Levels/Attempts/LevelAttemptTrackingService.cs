/*
 * Reports attempts at levels to the backend over the websocket as openAttempt, winAttempt,
 * failAttempt and repairAttempt. AttemptStarted sets attemptProgressData, with a new id or the one
 * kept in a recovery snapshot, and End clears it once the report has been handed over. Describe
 * fills the payload and Hand wraps it, catching and logging exceptions. A won calendar day goes
 * through UnsentDays, so that it can be sent again after the connection returns. InitializeAsync
 * connects the signals that open, cancel and resend.
 */
using Core.Event;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Levels.Difficulty;
using Modules.Level.Scripts.Service;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels.Recovery;
using Nelvora.Game.Masters;
using Nelvora.Game.Streaks;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;
using Quillfen.Nelvora.TriggerResolver.Signals;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.Message;
using RealtimeNotification.Runtime.Signals;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Modules.Level.Scripts;

/// <summary>Tells in which row of levels an attempt counts.</summary>
public interface IProgressionLevelStrategy
{
    GameState GameState { get; }
    string GetProgressionType();
    int GetProgressionLevel();
}

public sealed class RegularProgressionLevelStrategy : IProgressionLevelStrategy
{
    public GameState GameState => GameState.NORMALSEQUENCE;
    public string GetProgressionType() => "regular";
    public int GetProgressionLevel() => PlayerData.Progress;
}

public sealed class NelvoMasterProgressionLevelStrategy(IPlayerProgress progress) : IProgressionLevelStrategy
{
    public GameState GameState => GameState.NORMALSEQUENCE;
    public string GetProgressionType() => "nelvomaster";
    public int GetProgressionLevel() => progress.GetRound;
}

public sealed record AttemptProgressData(string AttemptId, IProgressionLevelStrategy ProgressionLevelStrategy);

/// <summary>The backend's answer to a report. The game itself has no listener for it.</summary>
public sealed class OnReceivedAttemptTrackResponseSignal : Signal<JToken>;

/// <summary>Reports each attempt at a level from its beginning to its end. A resumed attempt keeps its id.</summary>
public sealed class LevelAttemptTrackingService(
    IWebsocketRequestService requests, IWebSocketChannelService channels, ILogger logger, IConfigDefaultsService defaults,
    ILevelAttemptNumberService attempts, IMultiplierService multiplier, ILevelRecoveryModeStateProvider recovery,
    ILevelStateRequestService levelRequests, IOfflineService offline, UnsentDays unsentDays, INelvoMasterProgressService masters,
    IPlayerProgress progress, IGameStateManager gameState, ILevelDifficultyDataService difficulty, IStateReplicator states,
    ILevelWinStreakService? levelStreak = null, IGeneralLevelWinStreakService? winStreak = null, IDailyPuzzleController? dailyPuzzle = null)
    : GameService, ILevelAttemptTrackingService, ILevelRecoveryStateCustomData
{
    private const string Topic = "client-actions", Action = "clientAction", ResponseTopic = "clientActionsResponses", Domain = "LevelAttemptTracking";

    /// <summary>
    /// Null while no attempt is open. The id can also be empty, when a snapshot was taken with none
    /// open.
    /// </summary>
    private AttemptProgressData? attemptProgressData;

    public int CurrentDailyPuzzleDay { get; set; }
    public string LevelRecoveryDomain => Domain;

    private bool IsEnabled => defaults.GetToggle("enable_attempt_tracking_service");

    public override Task InitializeAsync()
    {
        channels.Subscribe<WebSocketIncomingMessage>(ResponseTopic, OnResponse);
        Listen<LevelPreAttemptSignal>(OnLevelInitialized);
        Listen<OfflineModeSyncSignal>(SendUnsent);
        Listen<WebSocketConnectedSignal>(SendUnsent);
        Listen<AllAcknowledgedSignal>(unsentDays.Forget);
        Listen<WebSocketResetSessionSignal>((string _) => unsentDays.KeepForNextStart());
        EventManager.LevelCancelledEvent += OnLevelCancelled;
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        channels.Unsubscribe<WebSocketIncomingMessage>(ResponseTopic, OnResponse);
        EventManager.LevelCancelledEvent -= OnLevelCancelled;
        return base.DeinitializeAsync();
    }

    /// <summary>
    /// Null while the toggle is off, and an empty string while no attempt is open. AttemptStarted
    /// gets the string back from the snapshot.
    /// </summary>
    public JToken? Serialize() => IsEnabled ? attemptProgressData?.AttemptId ?? "" : null;

    public void AttemptStarted(IProgressionLevelStrategy progressionLevelStrategy)
    {
        // A resumed attempt continues under its stored id, without a second openAttempt. This is
        // decided before the toggle is checked.
        if (recovery.IsSnapshotLoaded && recovery.TryLoadGameStateData<string>(Domain, out var id))
        {
            attemptProgressData = new(id, progressionLevelStrategy);
            return;
        }
        if (!IsEnabled)
            return;
        // An attempt that is still open is closed as failed before its id is replaced. The length
        // check passes over an empty id from a snapshot.
        if (attemptProgressData is { AttemptId.Length: > 0 })
            AttemptFailedOrCancelLevel(null);
        attemptProgressData = new($"{Guid.NewGuid()}", progressionLevelStrategy);
        // Offline the id is still set, but nothing is sent. If there is no level request data, the
        // payload holds only the fields that Describe adds.
        if (!offline.IsOffline)
            Send("openAttempt", () => Describe(
                levelRequests.GetRequestLevelPayloadData(progressionLevelStrategy.GameState, Step) is { } wanted ? JObject.FromObject(wanted) : []));
    }

    public void AttemptSucceedLevel(JObject? payload, int score)
    {
        payload ??= [];
        // Metadata that the caller brought is kept and extended; if it is missing or not an
        // object, a new one takes its place. The three keys set here overwrite earlier values.
        var metadata = payload["metadata"] as JObject ?? [];
        metadata["levelDifficulty"] = $"{difficulty.GetLevelDifficultyForProgress()}";
        metadata["multiplyBy2"] = multiplier.GetMultiplier();
        metadata["score"] = score;
        payload["metadata"] = metadata;
        End("winAttempt", payload);
    }

    /// <summary>
    /// The payload must already contain a features object. UnsentDays.Of reads the month and day
    /// back from the same keys, so both sides must change together.
    /// </summary>
    public void AttemptDailyPuzzleSucceedLevel(JObject payload, int dayCompleted)
    {
        // Another device's states may have replaced these before the message arrives, together with the day's
        // prize. The turn lets the backend notice that.
        payload["features"]![UnsentDays.Puzzle] =
            new JObject { [UnsentDays.Month] = dailyPuzzle?.GetCurrentEventId(), [UnsentDays.Day] = dayCompleted, ["turn"] = states.Turn };
        // Must come before End, which clears the attempt when offline, while Describe still needs
        // its id. Online this is skipped, and SendDay stores the day instead.
        if (IsEnabled && offline.IsOffline)
            Hand("winAttempt", () => Describe(payload), unsentDays.Add);
        End("winAttempt", payload, SendDay);
    }

    public void AttemptFailedOrCancelLevel(JObject? payload) => End("failAttempt", payload);

    /// <summary>
    /// Level and progression come from the caller and the id is empty, so no open attempt is needed
    /// and attemptProgressData stays as it is.
    /// </summary>
    public void RepairAttempt(RepairAttemptData data)
    {
        if (IsEnabled && !recovery.IsSnapshotLoaded && !offline.IsOffline)
            Send("repairAttempt", () => Describe([], data.LevelIndex, data.ProgressionType, ""));
    }

    private int Step => levelStreak?.GetCurrentStep() ?? 0;

    private static void OnResponse(WebSocketIncomingMessage message)
    {
        if (message.Payload is { } response)
            SignalBus.Get<OnReceivedAttemptTrackResponseSignal>().Invoke(response);
    }

    /// <summary>A day of the calendar begins its attempt itself.</summary>
    private void OnLevelInitialized()
    {
        // Other game states open nothing here. A snapshot from an expired egt counts as masters
        // even if HasJoined is false.
        if (gameState.GameState == GameState.NORMALSEQUENCE)
            AttemptStarted(
                masters.HasJoined() || recovery.IsSnapshotFromExpiredEgt
                    ? new NelvoMasterProgressionLevelStrategy(progress)
                    : new RegularProgressionLevelStrategy());
    }

    /// <summary>A level that couldn't be entered is neither won nor lost.</summary>
    private void OnLevelCancelled(LevelCancelParams cancelled)
    {
        if (!cancelled.WasPlayed)
            attemptProgressData = null;
        else if (attemptProgressData != null)
            AttemptFailedOrCancelLevel(null);
    }

    private void End(string action, JObject? payload, Action<JObject>? sender = null)
    {
        if (!IsEnabled)
            return;
        // Offline a win or failure is dropped, not queued. Only calendar days are kept, by
        // AttemptDailyPuzzleSucceedLevel before it gets here.
        if (offline.IsOffline)
        {
            attemptProgressData = null;
            return;
        }
        // With offline mode enabled a missing attempt passes this check, and Describe then throws
        // inside Hand, which logs it and returns false.
        if (!offline.IsEnable && attemptProgressData == null)
        {
            logger.Error("It is not possible to send a fail or win attempt before an openAttempt has been sent", Topic);
            return;
        }
        if (Hand(action, () => Describe(payload ?? []), sender ?? SendReport))
            attemptProgressData = null;
    }

    /// <summary>The connection may be gone before the game notices, so the day is kept until the backend has it.</summary>
    private void SendDay(JObject report)
    {
        unsentDays.Add(report);
        SendUnsent();
    }

    /// <summary>
    /// The strategy reads the progress now, so the level index is that of the moment of the report,
    /// not of the attempt's start.
    /// </summary>
    private JObject Describe(JObject payload)
    {
        var (id, strategy) = attemptProgressData ?? throw new InvalidOperationException("no attempt is open");
        return Describe(payload, strategy.GetProgressionLevel(), strategy.GetProgressionType(), id);
    }

    /// <summary>
    /// Writes into the given payload and returns the same object; keys of these names that the
    /// caller set are overwritten.
    /// </summary>
    private JObject Describe(JObject payload, int level, string progression, string id)
    {
        payload["levelIndex"] = level;
        payload["progression"] = progression;
        payload["attemptCount"] = attempts.GetLevelAttemptNumber();
        payload["levelStreak"] = Step;
        payload["winStreak"] = winStreak?.GetGeneralLevelWinStreak() ?? 0;
        payload["attemptId"] = id;
        return payload;
    }

    private void SendUnsent()
    {
        if (!offline.IsOffline)
            unsentDays.Take().ForEach(SendReport);
    }

    private void SendReport(JObject report) => requests.Send(Topic, Action, report);
    private bool Send(string action, Func<JObject> describe) => Hand(action, describe, SendReport);

    /// <summary>A report that fails never stops the level.</summary>
    private bool Hand(string action, Func<JObject> describe, Action<JObject> receiver)
    {
        // The payload is built inside the try as well, so an exception from Describe is logged
        // here too. True means only that the receiver returned, not that the backend got the
        // report.
        try
        {
            receiver(new JObject { ["action"] = action, ["payload"] = describe() });
            return true;
        }
        catch (Exception error)
        {
            logger.Error($"Something went wrong sending of {Topic}: {error}", Topic);
            return false;
        }
    }
}

[RootInstaller]
public sealed class LevelAttemptTrackingServiceInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<UnsentDays>().Single();
        container.Bind<LevelAttemptTrackingService>().AsInterfaces().Single();
    }
}

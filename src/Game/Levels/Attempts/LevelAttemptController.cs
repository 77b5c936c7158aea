using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Core.Foundation;
using Nelvora.Game.GameLoop;
using Newtonsoft.Json.Linq;

namespace Modules.Level.Scripts;

/// <summary>A feature that has something to report of a won level.</summary>
public interface ILevelWinPayloadGenerator
{
    bool TryGetLevelWinPayload(out LevelWinPayload? payload);
}

/// <summary>Tells the backend of each attempt at a level.</summary>
public interface ILevelAttemptTrackingService
{
    /// <summary>The day of the month, while a daily level is played.</summary>
    int CurrentDailyPuzzleDay { get; set; }
    void AttemptStarted(IProgressionLevelStrategy progressionLevelStrategy);
    void AttemptSucceedLevel(JObject? payload, int score);

    /// <summary>The payload must contain the features.</summary>
    void AttemptDailyPuzzleSucceedLevel(JObject payload, int dayCompleted);
    void AttemptFailedOrCancelLevel(JObject? payload);

    /// <summary>Reports an attempt during which the game was closed.</summary>
    void RepairAttempt(RepairAttemptData data);
}

/// <param name="ProgressionType">"regular" or "nelvomaster".</param>
public sealed record RepairAttemptData(int LevelIndex, string ProgressionType);

public interface ILevelAttemptController
{
    void SaveAttemptStartedTime();
    void SendAttemptSucceedLevel(int score);
}

/// <summary>Reports a won level: when it began and ended, how long it was played, and what features add.</summary>
public sealed class LevelAttemptController(
    ILevelUpdateRunner levelUpdateRunner, ITimeProvider timeProvider, IGameStateManager gameStateManager,
    IConfigDefaultsService configDefaultsService, Container container) : ILevelAttemptController
{
    private long _attemptStartTime;

    public void SaveAttemptStartedTime() => _attemptStartTime = timeProvider.ServerTimeInMilliseconds;

    public void SendAttemptSucceedLevel(int score)
    {
        var payload = new JObject
        {
            ["attemptStart"] = _attemptStartTime,
            ["attemptEnd"] = timeProvider.ServerTimeInMilliseconds,
            ["attemptDurationSec"] = levelUpdateRunner.TimeSinceLevelStart,
            ["features"] = Features(),
        };
        var tracking = container.TryResolve<ILevelAttemptTrackingService>();
        if (gameStateManager.GameState == GameState.NORMALSEQUENCE)
            tracking?.AttemptSucceedLevel(payload, score);
        else if (gameStateManager.GameState == GameState.DAILYQUEST && configDefaultsService.GetToggle("new_daily_puzzle"))
            tracking?.AttemptDailyPuzzleSucceedLevel(payload, tracking.CurrentDailyPuzzleDay);
    }

    private JObject Features()
    {
        var features = new JObject();
        foreach (var generator in container.ResolveAll<ILevelWinPayloadGenerator>())
        {
            if (generator.TryGetLevelWinPayload(out var part) && part != null)
                features[part.Source] = part.Payload;
        }
        return features;
    }
}

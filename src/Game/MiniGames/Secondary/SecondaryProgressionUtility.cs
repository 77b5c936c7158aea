/*
 * Checks a progression config and wraps it in the data of an active event, made on the client.
 * These are two separate steps: building reads the stages without checking them, so a config
 * should pass the validation first. The stages go over one by one, each with a goal of 1, and the
 * whole config travels beside them as JSON.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using DeviceClock = Core.DeviceClock;

namespace Quillfen.Nelvora.SecondaryProgression.Runtime;

public static class SecondaryProgressionUtility
{
    /// <summary>
    /// The claim period is 100 times 365 days, so apart from leap days it lasts as long as the
    /// event.
    /// </summary>
    private const int Years = 100, Priority = 2, DaysToClaim = 36500;

    public static bool TryValidateConfig(SecondaryProgressionConfig? config, out string error)
    {
        // The first check that fails names the error, so the later ones can rely on a config that
        // isn't null. A missing list or duration fails just as an empty or zero one does.
        error = config == null ? "Config is null"
            : config.Stages is not { Count: > 0 } ? "Empty stages"
            : config.LevelDuration is not { Value: > 0 } ? "Level duration cannot be negative or zero"
            : "";
        return error.Length == 0;
    }

    /// <summary>Creates an event that wasn't announced and never ends.</summary>
    public static MiniGameLiveOpData CreateMiniGameData(string eventType, string eventSubType, string eventId, SecondaryProgressionConfig config) =>
        new()
        {
            EventType = eventType,
            EventSubType = eventSubType,
            EventId = eventId,
            Status = LiveOpConst.Active,
            Priority = Priority,
            IsFirstActivation = true,
            EndDate = new DateTimeOffset(DeviceClock.UtcNow).AddYears(Years).ToUnixTimeMilliseconds(),
            Settings = new MiniGameLiveOpSettings(DaysToClaim),
            Config = new MiniGameLiveOpConfig(
                new MiniGameGeneralSettings
                {
                    MiniGameFtue = true,
                    Stages = config.Stages!
                        .ConvertAll(static stage => new MiniGameStageConfig { Index = stage.Index, Goal = 1, Rewards = stage.Rewards }),
                },
                JToken.FromObject(config)),
        };
}

/*
 * Adds the state of streaks, golden tiles, the masters, the island and the current level to an
 * analytics event. PlayerKeys calls AddStreak and AddTo separately, so that other keys can be
 * added in between. Optional services may be null and then count as not running. The level's id is
 * kept between calls, since looking it up is needed again only when the player's progress changes.
 */
using Core.Analytics;
using Data.DataBaseNS;
using Levels;
using Modules.RewardMultiplier;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Masters;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.VanityIsland.Runtime;

namespace Nelvora.Game.Reports;

/// <summary>Adds the player's progress in the running events: streaks, quests, the masters. Events that don't run add nothing.</summary>
public sealed class RunningEventKeys(
    INelvoMasterProgressService masters, ILevelProgressService levelProgress, IContentBlockService contentBlocks,
    IRewardMultiplierService multiplier, ILevelWinStreakService? levelWinStreak = null, IGeneralLevelWinStreakService? generalStreak = null,
    IGoldenTileService? goldenTiles = null, IVanityIslandActiveEvent? island = null)
{
    /// <summary>
    /// Belongs to the progress in the field below; the two are set together, and one without the
    /// other would report the id of a different level.
    /// </summary>
    private string? _levelIds;
    /// <summary>
    /// Starts at -1, which no progress from 0 upwards equals, so the first call looks the level up.
    /// </summary>
    private int _progressOfLevelData = -1;

    /// <summary>During a level the streak counts as it was before: it may be lost any moment.</summary>
    private static bool IsInLevel => LevelHistoryData.GetLastLevelHistory() is { levelState: LevelState.InLevel };

    public void AddStreak(IAnalyticsEvent analyticsEvent)
    {
        // A missing service gives null, which isn't true, so the key is left out as it is for an
        // inactive feature.
        if (levelWinStreak?.GetFeatureActiveState() == true)
            analyticsEvent.AddParam("bubble_streak", IsInLevel ? levelWinStreak.InitialProgress : levelWinStreak.GetCurrentStep());
    }

    public void AddTo(IAnalyticsEvent analyticsEvent)
    {
        if (goldenTiles?.IsActive() == true)
            AddGoldenTiles(analyticsEvent, goldenTiles);
        // Without the service both branches give null, and the key is left out rather than
        // reported as 0.
        analyticsEvent.AddParamIfNotNull("current_streak", IsInLevel ? generalStreak?.InitialProgress : generalStreak?.GetGeneralLevelWinStreak());
        // Written as 0, too, when no multiplier runs. "is_in_jx" and "is_in_eoc" below are
        // likewise written in both cases, so their absence doesn't stand for "no".
        analyticsEvent.AddParam("is_in_x2", multiplier.TryGetRemainingSeconds(out _) ? 1 : 0);
        if (masters.HasJoined())
            analyticsEvent.AddParam("jx_level_acc", masters.GetProgress())
                .AddParam("jx_level", levelProgress.GetNelvoMastersLoopingLevel(masters.GetProgress()));
        analyticsEvent.AddParamIfNotNull("level_id", GetLevelProperty()).AddParam("is_in_jx", masters.HasJoined());
        // The payload's values are widened to object? because AddParams takes them in that form;
        // the keys come from the island itself.
        if (island?.IsActive == true)
            analyticsEvent.AddParams(
                island.GetDefaultAnalyticsPayload().ToDictionary(static entry => entry.Key, static entry => (object?)entry.Value));
        analyticsEvent.AddParam("is_in_eoc", contentBlocks.IsAlreadyEnteredEGT);
    }

    /// <summary>
    /// The step index counts from 0 and the reported mission from 1: index 2 becomes mission 3.
    /// AddTo has checked that the event is active before this asks for its ids and target.
    /// </summary>
    private static void AddGoldenTiles(IAnalyticsEvent analyticsEvent, IGoldenTileService goldenTiles) => analyticsEvent
        .AddParam("gae_mission", goldenTiles.GetCurrentGoldenTileQuestStepIndex() + 1)
        .AddParam("gae_event_id", goldenTiles.GenerateEventId())
        .AddParam("gae_configuration_id", goldenTiles.GenerateConfigurationId())
        .AddParam("gae_current_mission_progress", goldenTiles.GetGoldenTile())
        .AddParam("gae_current_mission_target", goldenTiles.GetCurrentStepTargetGoldenTileCount());

    /// <summary>Looked up once for each level, but again as long as the level isn't known.</summary>
    private string? GetLevelProperty()
    {
        // The sum changes with a win in either sequence. With 40 normal levels and 3 of the
        // masters it is 43; a further win makes it 44, and the kept id is no longer used.
        var progress = PlayerData.Progress + (masters.HasJoined() ? masters.GetProgress() : 0);
        if (progress == _progressOfLevelData)
            return _levelIds;
        // Returns before the fields are set, so null isn't remembered for this progress and
        // "level_id" is missing from this event alone.
        if (levelProgress.GetCurrentLevelProperty() is not { } level)
            return null;
        (_levelIds, _progressOfLevelData) = (level.GetLevelId(), progress);
        return _levelIds;
    }
}

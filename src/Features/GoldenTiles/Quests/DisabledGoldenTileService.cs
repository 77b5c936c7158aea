/*
 * Answers for the quest when there is none: commands do nothing, and questions get false, zero,
 * empty or null. Callers can therefore use IGoldenTileService without asking whether the feature
 * exists. The lobby's bar, for one, hides itself because IsActive and ShouldShowLockedGoldenTile
 * are both false.
 */
using Modules.Gift;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.GoldenTiles.Quests;

/// <summary>The player's game has no golden tiles.</summary>
public sealed class DisabledGoldenTileService(ITimeProvider time) : IGoldenTileService
{
    public void Initialize() { }
    public bool CheckShouldShowCurrentLevel() => false;
    public bool IsActive() => false;
    public void CheckStarted() { }
    public void CompleteCurrentGoldenTileQuestStep() { }
    public int GetRemainingDurationAsSeconds() => 0;
    public int GetCurrentGoldenTileQuestStepIndex() => 0;
    public int GetCurrentStepTargetGoldenTileCount() => 0;
    /// <summary>
    /// An object and not null, unlike the generic rewards below, where callers have to expect null.
    /// </summary>
    public RewardData GetCurrentGoldenTileQuestStepGiftData() => NoReward.Create();
    public GenericRewardsData? GetCurrentGoldenTileQuestStepGenericRewardsData() => null;
    public void AddToGoldenTileQueue(int amount) { }
    /// <summary>
    /// Equal to the empty queue, so a test such as "queue &gt;= remaining" holds with 0 &gt;= 0.
    /// The lobby's bar asks IsActive first for that reason to matter not at all.
    /// </summary>
    public int GetRemainingGoldenTileToCompleteStep() => 0;
    public void ClaimGoldenTileForGameStart() { }
    public void GetFromGoldenTileQueue(int amount) { }
    public int GetGoldenTile() => 0;
    public GoldenTileDataForLevel GetGoldenTileDataForLevel() => new(CountType.Random, 0);
    public int GetGoldMeltingStep() => 0;
    public int GetStatus() => 0;
    public int GetGoldenTileQueue() => 0;
    public int GetGoldenTileQuestStepsCount() => 0;
    public int GetTotalCollectedGoldenTileCountInEvent() => 0;
    public void ResetGoldenTileQueue() { }
    public void PreventQuestFinish(bool state) { }
    public void SendGaeEventPointsGrantedStat(int amount) { }
    public void TryActivateGoldenTileOnFirstLevelToShow() { }
    public string GenerateEventId() => "";
    public string GenerateConfigurationId() => "";
    public bool ShouldShowLockedGoldenTile() => false;
    public int? GetFirstLevelToShow() => null;
    public List<GoldenItemInLevel>? GetGoldenItemsDataForLevel() => null;

    /// <summary>
    /// Gives a filled object so that it can be passed on to a reporter. Start and end are both the
    /// present moment, and fields not named here keep their defaults.
    /// </summary>
    public OnlineGaeEvent CreateGaeEventStat(string action, string creativeTheme) => new()
    {
        eventName = GoldenTileQuestReporter.Type,
        action = action,
        themeName = creativeTheme,
        startTime = time.Now,
        endTime = time.Now,
    };
}

/*
 * Runs a quest on the player's own clock: its start is stored when the player first qualifies, and
 * its end is that start plus the configured days. CheckStarted, CheckShouldShowCurrentLevel and
 * ClaimGoldenTileForGameStart each make sure that the quest has begun. A quest whose time is up is
 * restarted by CheckStarted, and so at game start too, but not by the level check. The counters
 * live in the saved model, and the base class changes them through the ref properties.
 */
using Modules.Gift;
using Modules.Gift.Scripts;
using Modules.GoldenTileQuest.Scripts;

namespace Nelvora.Features.GoldenTiles.Quests;

/// <summary>A quest that begins when the player first sees it, lasts some days, and then begins again. Only used if <c>gaeKind</c> is 1.</summary>
public sealed class GoldenTileService(QuestServices services, GoldenTileQuestDataSaveLoad data, GoldenTileQuestConfigDataSaveLoad configuration)
    : GoldenTileServiceBase(services)
{
    private GoldenTileQuestDataModel Data => data.Load();
    private GoldenTileQuestConfigDataModel Config => configuration.Load();

    /// <summary>
    /// The refs point into the model that Load returns, and Save passes Load's result back, so Load
    /// must keep returning the same object or changes would be lost.
    /// </summary>
    protected override ref int StepStreak => ref Data.currentStreak;
    protected override ref int Queue => ref Data.goldenTileQueue;
    protected override ref int Tiles => ref Data.goldenTile;
    protected override ref int Total => ref Data.totalCollectedGoldenTileCountInEvent;
    protected override bool HasQuest => StepsCount > 0;
    protected override int StepsCount => Config.goldenTileQuestSteps.Count;
    protected override int LevelFrequency => Config.levelFrequency;
    protected override int FirstLevelToShow => Config.firstLevelToShow;
    protected override DateTime StartTime => DateTime.SpecifyKind(Data.questStartedDateTime, DateTimeKind.Utc);
    /// <summary>
    /// Computed from the present configuration, so a changed duration also moves the end of a
    /// running quest.
    /// </summary>
    protected override DateTime EndTime => StartTime.AddDays(Config.targetQuestDurationAsDays);

    public override bool IsActive() => HasQuest && Services.TotalProgress >= FirstLevelToShow;
    public override int GetGoldMeltingStep() => Config.goldMeltingStep;

    public override void CheckStarted()
    {
        StartFirstTime();
        if (!IsActive() || GetRemainingDurationAsSeconds() >= 0)
            return;
        // Must come before the reset, which overwrites the start that the report's dates are
        // computed from.
        ReportEnded();
        ResetGoldenTileQuest();
    }

    public override bool CheckShouldShowCurrentLevel()
    {
        StartFirstTime();
        return base.CheckShouldShowCurrentLevel();
    }

    /// <summary>Returns -1 if the device's clock was turned back. Then a new quest begins.</summary>
    public override int GetRemainingDurationAsSeconds()
    {
        var now = Services.Time.UtcNow;
        // The cast drops fractions: 0.4 seconds after the end would give 0, which CheckStarted
        // takes as still running. Min turns that into -1.
        return now < StartTime ? -1 : now > EndTime ? Math.Min(-1, (int)(EndTime - now).TotalSeconds) : (int)(EndTime - now).TotalSeconds;
    }

    public override RewardData GetCurrentGoldenTileQuestStepGiftData() =>
        HasQuest && Config.goldenTileQuestSteps[GetCurrentGoldenTileQuestStepIndex()].GetGiftData() is { } gift
            ? new RewardData(ChestType.None, [gift])
            : NoReward.Create();

    public override void ClaimGoldenTileForGameStart()
    {
        // Comes first because restarting an expired quest empties the queue, so its waiting tiles
        // don't count for the new one.
        CheckStarted();
        if (IsActive())
            ClaimQueue();
    }

    protected override int TargetOf(int step) => Config.goldenTileQuestSteps[step].targetGoldenTileCount;
    protected override void OnNextStep() => Data.rewardedCount++;
    protected override void Save() => data.Save(Data);

    protected override void GrantStep()
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.GoldenCollection, isWithCachedDefaults: false);
        foreach (var gift in GetCurrentGoldenTileQuestStepGiftData().giftDataList)
            Services.Gifts.ClaimGiftData(gift, payload, productID: null);
    }

    private void StartFirstTime()
    {
        if (!IsActive() || Data.started)
            return;
        // Set before the reset, whose Save then stores it together with the start time.
        Data.started = true;
        ResetGoldenTileQuest();
    }

    private void ResetGoldenTileQuest()
    {
        Data.questStartedDateTime = Services.Time.UtcNow;
        ClearCounters();
        Save();
        ReportActivated(StartTime, EndTime);
        ReportMissionStarted();
    }
}

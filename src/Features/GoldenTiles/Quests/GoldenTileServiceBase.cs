/*
 * Holds the tile counting that the kinds of quest share, while subclasses supply the stored
 * counters, the dates, the targets and the prizes. Tiles first wait in the queue; ClaimQueue then
 * lets GoldenTileSteps move them into the current step. For a full step, Pay grants the prize, and
 * only then does CompleteCurrentGoldenTileQuestStep move on to the next one. Reports read the live
 * counters and dates, so their place among the changes matters.
 */
using Data;
using Modules.Gift;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core.Texts;
using Nelvora.Game.Masters;
using Nelvora.Game.Rewards;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Rewards.Runtime;
using ChestType = Modules.GoldenTileQuest.Scripts.ChestType;

namespace Nelvora.Features.GoldenTiles.Quests;

/// <summary>The services that every kind of quest needs.</summary>
public sealed record QuestServices(
    IPlayerProgress Progress, INelvoMasterProgressService Masters, IGiftManager Gifts,
    GoldenTileSteps Steps, GoldenTileQuestReporter Reporter, ITimeProvider Time, ILogger Logger)
{
    /// <summary>The number of won levels, with those of the masters mode, which follows after the last level.</summary>
    public int TotalProgress => Progress.GetProgress + (Masters.HasJoined() ? Masters.GetProgress() : 0);
}

/// <summary>The rules that all kinds of the quest share: the queue, the steps and their rewards.</summary>
public abstract class GoldenTileServiceBase(QuestServices services) : IGoldenTileService
{
    /// <summary>How many steps are done; they come again and again.</summary>
    protected abstract ref int StepStreak { get; }
    /// <summary>
    /// Tiles that were added but don't count for a step yet.
    /// </summary>
    protected abstract ref int Queue { get; }

    /// <summary>The tiles of the current step.</summary>
    protected abstract ref int Tiles { get; }
    /// <summary>
    /// Grows as tiles leave the queue and, unlike Tiles, isn't emptied when a step is completed.
    /// </summary>
    protected abstract ref int Total { get; }

    protected QuestServices Services => services;
    protected abstract bool HasQuest { get; }
    protected abstract int StepsCount { get; }
    protected abstract int LevelFrequency { get; }
    protected abstract int FirstLevelToShow { get; }

    /// <summary>In UTC.</summary>
    protected abstract DateTime StartTime { get; }
    protected abstract DateTime EndTime { get; }

    /// <summary>When the quest itself runs, of all the time that its event has.</summary>
    protected virtual (DateTime Start, DateTime End) Slot => (StartTime, EndTime);
    protected virtual string Segment => "";

    /// <summary>The part of the step's reward that is reported to the statistics.</summary>
    protected virtual List<GiftData> ReportedGifts => [.. GetCurrentGoldenTileQuestStepGiftData().giftDataList.Take(1)];

    public void Initialize() { }
    public abstract bool IsActive();
    public virtual void CheckStarted() { }
    public abstract int GetRemainingDurationAsSeconds();
    public abstract RewardData GetCurrentGoldenTileQuestStepGiftData();
    public virtual GenericRewardsData? GetCurrentGoldenTileQuestStepGenericRewardsData() => null;
    public abstract void ClaimGoldenTileForGameStart();
    public virtual GoldenTileDataForLevel GetGoldenTileDataForLevel() => new(CountType.Random, 0);
    public abstract int GetGoldMeltingStep();
    public virtual void PreventQuestFinish(bool state) { }
    public virtual void TryActivateGoldenTileOnFirstLevelToShow() { }
    public virtual string GenerateConfigurationId() => GenerateEventId();
    public virtual bool ShouldShowLockedGoldenTile() => false;
    public virtual int? GetFirstLevelToShow() => null;
    public virtual List<GoldenItemInLevel>? GetGoldenItemsDataForLevel() => null;

    public virtual bool CheckShouldShowCurrentLevel()
    {
        var levels = services.TotalProgress - FirstLevelToShow;
        // With first level 20 and frequency 3, the quest shows at 20, 23 and 26; with frequency 0
        // only at 20, which also avoids a division by zero. Below the first level the remainder
        // can be 0 too (17 - 20 = -3), so IsActive has to rule those levels out.
        return IsActive() && (LevelFrequency == 0 ? levels == 0 : levels % LevelFrequency == 0);
    }

    /// <summary>
    /// With 3 steps and a streak of 7 the index is 1. The -1 without a quest is what stops the loop
    /// in GoldenTileSteps.
    /// </summary>
    public int GetCurrentGoldenTileQuestStepIndex() => HasQuest ? StepStreak % StepsCount : -1;
    public int GetCurrentStepTargetGoldenTileCount() => HasQuest ? Target(GetCurrentGoldenTileQuestStepIndex()) : 0;
    public int GetRemainingGoldenTileToCompleteStep() => HasQuest ? GetCurrentStepTargetGoldenTileCount() - Tiles : -1;
    public int GetGoldenTileQuestStepsCount() => HasQuest ? StepsCount : 0;
    public int GetGoldenTile() => Tiles;
    public int GetGoldenTileQueue() => Queue;
    public int GetTotalCollectedGoldenTileCountInEvent() => Total;
    public int GetStatus() => HasQuest && GetCurrentStepTargetGoldenTileCount() == Tiles ? 1 : 0;

    public void AddToGoldenTileQueue(int amount)
    {
        // Only stores the tiles; they fill no step until the queue is claimed.
        Queue += amount;
        Save();
    }

    public void ResetGoldenTileQueue()
    {
        Queue = 0;
        Save();
    }

    public void GetFromGoldenTileQueue(int amount)
    {
        // Keeps the queue from going below zero: if 8 are asked for and 5 wait, 5 move.
        var taken = Math.Min(amount, Queue);
        Queue -= taken;
        Tiles += taken;
        Total += taken;
        Save();
    }

    public void CompleteCurrentGoldenTileQuestStep()
    {
        // Sent first, since it describes the finished step: the index, the gifts and the tile
        // count all change below.
        services.Reporter.SendGaeMissionCompletedStat(this, StartTime, EndTime, Segment, ReportedGifts, GetFinalOverflowAmountAndStepIndex());
        Tiles = 0;
        StepStreak++;
        // Runs after the streak has grown, so that an override sees the new step's index, and
        // before Save, so that its changes are stored along with the counters.
        OnNextStep();
        Save();
        ReportMissionStarted();
    }

    public virtual string GenerateEventId() => StringUtils.GenerateEventId(GoldenTileQuestReporter.Type, StartTime, EndTime);

    public virtual OnlineGaeEvent CreateGaeEventStat(string action, string creativeTheme) => new()
    {
        eventName = GoldenTileQuestReporter.Type,
        eventId = GenerateEventId(),
        action = action,
        themeName = creativeTheme,
        totalMissionsCount = GetGoldenTileQuestStepsCount(),
        startTime = StartTime,
        endTime = EndTime,
        segment = Segment,
        missionIndex = GetCurrentGoldenTileQuestStepIndex(),
        currentMissionTarget = GetCurrentStepTargetGoldenTileCount(),
        currentMissionProgress = Tiles,
    };

    public void SendGaeEventPointsGrantedStat(int amount) =>
        services.Reporter.SendGaeEventPointsGrantedStat(
            this, Slot.Start, Slot.End, Segment, amount, ReportedGifts, GetFinalOverflowAmountAndStepIndex());

    protected abstract int TargetOf(int step);
    protected abstract void Save();
    protected virtual void OnNextStep() { }

    /// <summary>Pays the current step without a show.</summary>
    protected abstract void GrantStep();

    /// <summary>
    /// Count calls Pay after the tiles are taken but before the step is completed, so GrantStep
    /// still sees the step that was filled.
    /// </summary>
    protected void ClaimQueue() => services.Steps.Count(this, Pay);

    /// <summary>
    /// Doesn't save; the caller does that once its other changes are made.
    /// </summary>
    protected void ClearCounters() => StepStreak = Queue = Tiles = Total = 0;

    protected void ReportMissionStarted() => services.Reporter.SendGaeMissionStartedStat(this, StartTime, EndTime, Segment, ReportedGifts);

    protected void ReportActivated(DateTime start, DateTime end, string? configurationName = null) =>
        services.Reporter.SendSpecialEventActivatedStat(this, start, end, Segment, configurationName);

    protected void ReportEnded() => services.Reporter.SendGaeEventEndedStat(this, StartTime, EndTime, Segment);

    private void Pay(bool isFull)
    {
        if (!isFull)
            return;
        GrantStep();
        // Count reports before it takes the tiles; this second report shows the step while it is
        // full, before it is emptied.
        services.Reporter.SendGoldenBarOnLobby(this);
    }

    /// <summary>Without a target, a step would always be full.</summary>
    private int Target(int step) => Math.Max(TargetOf(step), 1);

    /// <summary>Returns the player's position after the whole queue is counted.</summary>
    private (int Overflow, int StepIndex) GetFinalOverflowAmountAndStepIndex()
    {
        if (!HasQuest)
            return default;
        // With targets 10 and 20, 8 tiles in step 0 and 25 waiting, 33 are left: minus 10 is 23,
        // minus 20 is 3, so the result is overflow 3 at step 0. If the tiles don't fill even the
        // current step, the overflow is 0. The loop ends because Target is at least 1.
        var (step, left) = (GetCurrentGoldenTileQuestStepIndex(), Tiles + Queue);
        if (left < Target(step))
            return (0, step);
        for (; left >= Target(step); step = (step + 1) % StepsCount)
            left -= Target(step);
        return (left, step);
    }
}

/// <summary>An empty prize.</summary>
internal static class NoReward
{
    /// <summary>
    /// Makes a new object each time, so a caller that changes its list doesn't affect others.
    /// </summary>
    public static RewardData Create() => new(ChestType.None, []);
}

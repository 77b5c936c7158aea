/*
 * Decides when a player who is stuck on a level is reminded and rewarded, from the saved
 * configuration, the saved reward data and the player's current figures. The cycle hangs on one
 * saved flag: TryMarkIsNotificationReceived sets it after a long enough absence, ShouldGiveRewards
 * requires it, and MarkRewardGiven clears it and counts the reward. While the flag is set,
 * ShouldSendNotification returns false, so no further reminder is due until the reward has been
 * given.
 */
using Data.DataBaseNS;
using DefaultNamespace;
using Modules.Level.Scripts.Service;
using Modules.NotifyRewardSystem.Scripts;
using Modules.UI.Chest.Scripts;
using Nelvora.Game.Masters;

namespace Nelvora.Game.Reminders;

/// <summary>Brings players back who gave up on a level: a reminder while they are away, a chest when they return.</summary>
public interface IStuckAtOneLevelNotifyRewardService
{
    bool ShouldSendNotification();
    bool IsNotificationReceived();

    /// <summary>Runs at the start of the program. After a long enough absence, the reward is due.</summary>
    void TryMarkIsNotificationReceived();

    bool ShouldGiveRewards(NotifySystemRewardCondition condition);
    ChestData? GetRewards();
    void MarkRewardGiven();
    int GetNotificationTextId();
    int GetRemainingSecondsToSendNotification();
}

public interface IStuckAtOneLevelNotifyPlayerDataService
{
    int GetCurrentRetryCount();
    int GetCurrentProgress();
    DateTime GetLastSession();
    DateTime GetCurrentSession();
    bool HasJoinedNelvoMaster();
}

public sealed class StuckAtOneLevelNotifyPlayerDataService(ILevelAttemptNumberService attempts, INelvoMasterProgressService masters)
    : IStuckAtOneLevelNotifyPlayerDataService
{
    public int GetCurrentRetryCount() => attempts.GetLevelAttemptNumber();
    public int GetCurrentProgress() => PlayerData.Progress;
    public DateTime GetLastSession() => PlayerData.LastSession;
    public DateTime GetCurrentSession() => PlayerData.CurrentSession;
    public bool HasJoinedNelvoMaster() => masters.HasJoined();
}

public sealed class StuckAtOneLevelNotifyRewardService(
    ISaveLoadData<StuckAtOneLevelConfig> configuration, ISaveLoadData<StuckAtOneLevelData> data, IStuckAtOneLevelNotifyPlayerDataService player)
    : IStuckAtOneLevelNotifyRewardService
{
    private const int SecondsADay = 86_400;

    private StuckAtOneLevelConfig Config => configuration.Load();

    public bool IsNotificationReceived() => data.Load().isNotificationReceived;
    public ChestData? GetRewards() => Config.chestInfo;
    public int GetNotificationTextId() => Config.notifyTextId;
    public int GetRemainingSecondsToSendNotification() => Config.churnedForYDays * SecondsADay;

    /// <summary>
    /// With the default configuration, a retry count of 3 is enough, and a given count of 3 rules
    /// the reminder out for good.
    /// </summary>
    public bool ShouldSendNotification() =>
        !player.HasJoinedNelvoMaster() && Config.isActive && !IsNotificationReceived()
        && player.GetCurrentRetryCount() >= Config.xAttemptAtOneLevel && data.Load().givenRewardCount < Config.maxGivenRewardCount;

    public void TryMarkIsNotificationReceived()
    {
        // The conditions for the reminder must still hold on return, so this has to run before the
        // retry count changes. TotalDays has fractions: with a threshold of 1, sessions 23 hours
        // apart give about 0.96 and aren't enough, while 24 hours are.
        if (!ShouldSendNotification() || player.GetCurrentSession().Since(player.GetLastSession()).TotalDays < Config.churnedForYDays)
            return;
        var stuck = data.Load();
        stuck.isNotificationReceived = true;
        // The mark that a normal win has to pass: with 40 stored here, ShouldGiveRewards accepts
        // such a win only from progress 41 on. The other conditions don't look at it.
        stuck.stuckAtProgress = player.GetCurrentProgress();
        data.Save(stuck);
    }

    /// <summary>After a normal level, returns true only if the hard one was won.</summary>
    public bool ShouldGiveRewards(NotifySystemRewardCondition condition) =>
        condition != NotifySystemRewardCondition.NotInitialized && Config.isActive
        && (condition != NotifySystemRewardCondition.OnLevelWinNormalSequence || player.GetCurrentProgress() > data.Load().stuckAtProgress)
        && IsNotificationReceived() && Config.notifySystemRewardCondition == condition;

    /// <summary>
    /// Call it once for each reward, since every call raises the count that ShouldSendNotification
    /// holds against the maximum.
    /// </summary>
    public void MarkRewardGiven()
    {
        var stuck = data.Load();
        stuck.isNotificationReceived = false;
        stuck.givenRewardCount++;
        data.Save(stuck);
    }
}

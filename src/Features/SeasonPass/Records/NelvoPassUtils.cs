using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Calculations about a pass. Unknown numbers are -1.</summary>
public static class NelvoPassUtils
{
    private const int Unknown = -1;

    public static int GetNumberOfRegularMissions(NelvoPassLiveOpData? data) =>
        data?.Config.Missions.Count(static mission => !mission.IsBonusVault) ?? Unknown;
    public static int GetNumberOfVaultMissions(NelvoPassLiveOpData? data) =>
        data?.Config.Missions.Count(static mission => mission.IsBonusVault) ?? Unknown;

    /// <summary>Below zero once it is passed.</summary>
    public static int GetRequiredPointsForMissionComplete(NelvoPassLiveOpData? data, int missionIndex) =>
        MissionAt(data, missionIndex) is { } mission ? mission.TargetPoint - data!.State.CurrentAmount : Unknown;

    /// <summary>Never beyond the vault's first.</summary>
    public static int GetMissionIndex(NelvoPassLiveOpData? data) =>
        data == null ? Unknown : Math.Min(data.State.MissionIndex, data.Settings.VaultFirstMissionIndex);

    /// <summary>1 while the vault is being filled, otherwise 0.</summary>
    public static int GetLastMissionInd(NelvoPassLiveOpData? data) =>
        data == null ? Unknown : MissionAt(data, data.State.MissionIndex)?.IsBonusVault == true ? 1 : 0;

    /// <summary>Without the vault.</summary>
    public static int GetRequiredPointsForEventComplete(NelvoPassLiveOpData data) =>
        Math.Max(GetMissionPointsTarget(data, data.Settings.VaultFirstMissionIndex - 1) - data.State.CurrentAmount, 0);

    public static int GetMissionPointsTarget(NelvoPassLiveOpData? data, int missionIndex) => MissionAt(data, missionIndex)?.TargetPoint ?? Unknown;

    /// <summary>How many single rewards the player has reached.</summary>
    public static int GetEligibleRewards(NelvoPassLiveOpData? data, bool isPurchased) => data?.Config.Missions
        .Where(mission => !mission.IsBonusVault && mission.MissionIndex <= data.State.MissionIndex)
        .Sum(mission => (mission.FreeRewards?.Rewards.Count ?? 0) + (isPurchased ? mission.PaidRewards?.Rewards.Count ?? 0 : 0)) ?? Unknown;

    /// <summary>The action that brings points, for reports: in every pass it is a won level.</summary>
    public static string GetActionType(NelvoPassLiveOpData? _) => "level";

    public static int GetCurrentMissionProgress(NelvoPassLiveOpData? data) =>
        data != null && MissionAt(data, data.State.MissionIndex) is { } mission ? data.State.CurrentAmount - mission.StartPoint : Unknown;

    public static bool HasPerks(NelvoPassLiveOpData? data) => data?.Settings.Perks.Count > 0;

    public static GenericRewardsData? GetFreeRewardsForMissionIndex(NelvoPassLiveOpData? data, int missionIndex) =>
        MissionAt(data, missionIndex)?.FreeRewards;
    public static GenericRewardsData? GetPaidRewardsForMissionIndex(NelvoPassLiveOpData? data, int missionIndex) =>
        MissionAt(data, missionIndex)?.PaidRewards;

    /// <summary>The coins in the vault: each of its missions pays when its target is reached.</summary>
    public static int GetAccumulatedBonusVault(NelvoPassLiveOpData data)
    {
        var last = data.State.MissionIndex;
        if (data.State.CurrentAmount < MissionAt(data, last)?.TargetPoint)
            last--;
        return data.Config.Missions.Where(mission => mission.IsBonusVault && mission.MissionIndex <= last)
            .Sum(static mission => mission.BonusVaultPoints);
    }

    /// <summary>The vault is full, too.</summary>
    public static bool IsNelvoPassCompleted(NelvoPassLiveOpData? data) =>
        data is { Config.Missions: [.., var last] } && data.State.CurrentAmount >= last.TargetPoint;

    /// <summary>Returns true if the vault can be claimed before it is full.</summary>
    public static bool IsPartialBonusVaultCollectionAllowed(NelvoPassLiveOpData data) => data.Settings.AllowPartialVaultCollection;

    /// <summary>The last moment at which something can be fetched.</summary>
    public static long GetRewardsTtl(NelvoPassLiveOpData data) => data.EndDate + data.Settings.RewardsExpirationDays * TimeSpan.MillisecondsPerDay;

    public static bool IsEventEnded(NelvoPassLiveOpData? data, ITimeProvider time) => data != null && time.ServerTimeInMilliseconds >= data.EndDate;

    /// <summary>Returns true while nothing more can be earned, but earned rewards can still be claimed.</summary>
    public static bool IsInPendingRewardsPeriod(NelvoPassLiveOpData? data, ITimeProvider time) =>
        IsEventEnded(data, time) && time.ServerTimeInMilliseconds <= GetRewardsTtl(data!);

    public static NelvoPassMission? MissionAt(NelvoPassLiveOpData? data, int index) => data?.Config.Missions.ElementAtOrDefault(index);
}

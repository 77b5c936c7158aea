/*
 * Offers and grants one list of gifts per cycle, measured by the server's time against a saved
 * cycle end. UpdateLocalData has to set that end first, since without it no reward is due. Offer
 * then opens the popup, whose claim comes back to OnClaimReward, which grants the gifts and moves
 * the end forward. Each save also copies the settings, so gifts and cycle length stay fixed until
 * the next one.
 */
using Core.Analytics;
using Core.Signal;
using Data;
using Data.DataBaseNS;
using Modules.DailyReward.Scripts;
using Modules.Gift.Scripts;
using Modules.NewLiveEvents.Scripts.SchedularNS;
using Nelvora.Core.Contracts;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Returning;

/// <summary>A present each day, from midnight on by the server's clock.</summary>
public sealed class DailyRewardService(EventMaker events, ITimeProvider time) : ILocalDataUpdate
{
    private const int MinutesAnHour = 60;

    private static DailyRewardConfigDataModel Config => DailyRewardConfigData.Instance.model;
    private static DailyRewardDataModel Data => DailyRewardData.Instance.model;
    private DateTime CurrentDateTime => time.ServerTimeDate;

    /// <summary>The configuration of this cycle.</summary>
    private static DailyRewardConfigDataModel Current => Data.dailyRewardConfigDataModelRecord?.dailyRewardConfigDataModel ?? Config;

    private static int CycleInMinutes => Current.rewardCycleInHours * MinutesAnHour;
    /// <summary>
    /// Reads the live settings and not the cycle's copy, so switching the feature off also stops a
    /// running cycle. A server time of DateTime.MinValue blocks it too.
    /// </summary>
    private bool CanBegin => Config.isActive && PlayerData.Progress >= Config.firstLevelToShow && CurrentDateTime != DateTime.MinValue;

    public LocalDataPlace Place => LocalDataPlace.DailyReward;

    /// <summary>Runs once at each start. The first reward is due at once.</summary>
    public void UpdateLocalData()
    {
        if (!Config.isActive)
        {
            // The fresh model has no cycle end, so a later start with the feature switched on
            // begins anew.
            DailyRewardData.Instance.model = new();
            DailyRewardData.SaveData();
        }
        else if (CanBegin && Data.lastClaimedCycleEndDateTime == DateTime.MinValue)
            SaveCycleEnd(CurrentDateTime == CurrentDateTime.Date ? CurrentDateTime.AddMinutes(-CycleInMinutes) : CurrentDateTime.Date);
        else if ((Data.lastClaimedCycleEndDateTime - CurrentDateTime).TotalMinutes > Math.Max(CycleInMinutes, 1))
        {
            // The clock ran ahead at the last claim: the next present comes when a cycle ends by today's.
            SaveCycleEnd(GetCurrentSchedule().startDateTime);
        }
    }

    /// <summary>
    /// The comparison is strict: at exactly the cycle end nothing is due yet. That is why
    /// UpdateLocalData goes back a whole cycle when it begins at midnight sharp.
    /// </summary>
    public bool IsEligibleToGetReward() =>
        CanBegin && Data.lastClaimedCycleEndDateTime != DateTime.MinValue && CurrentDateTime > Data.lastClaimedCycleEndDateTime;
    public List<GiftData> GetGiftDataList() => Current.giftDataList;

    public Schedule GetCurrentSchedule()
    {
        var (length, first) = (Math.Max(CycleInMinutes, 1), Data.lastClaimedCycleEndDateTime);
        // Whole cycles since the saved end, rounded toward zero. With a length of 1440 and an end
        // 63 hours ago, 3780 / 1440 gives 2: the cycle began 15 hours ago, and missed ones are
        // skipped. With an end 60 hours ahead it gives -2, so the start lies 12 hours ahead.
        var passed = (int)(CurrentDateTime - first).TotalMinutes / length;
        return new Schedule(first.AddMinutes((double)length * passed), length);
    }

    public Task Offer()
    {
        if (!IsEligibleToGetReward())
            return Task.CompletedTask;
        Report("daily_reward_welcome_back_impression");
        return Presents.Open(DailyRewardPopUp.ScreenName, new());
    }

    /// <summary>Gives the reward once in each cycle, however often it is asked for.</summary>
    public bool OnClaimReward()
    {
        if (!IsEligibleToGetReward())
            return false;
        // Must come before the grant, which saves the next cycle end; the event would otherwise
        // describe the next cycle.
        Report("daily_reward_welcome_back_claimed");
        // The list is fetched before the callback runs, because the callback replaces the record
        // that the list is read from.
        Presents.Grant(GetGiftDataList(), InventoryUpdateReason.DailyRewardWelcomeBack, () => SaveCycleEnd(GetCurrentSchedule().endDateTime));
        SignalBus.Get<RefreshPlayButtonUISignal>().Invoke();
        return true;
    }

    private static void SaveCycleEnd(DateTime end)
    {
        Data.lastClaimedCycleEndDateTime = end;
        Data.dailyRewardConfigDataModelRecord = new()
        {
            dailyRewardConfigDataModel = new()
            {
                isActive = Config.isActive,
                firstLevelToShow = Config.firstLevelToShow,
                rewardCycleInHours = Config.rewardCycleInHours,
                giftDataList = [.. Config.giftDataList],
            },
            cheatRewardCycleInMinutes = Data.cheatRewardCycleInMinutes,
        };
        DailyRewardData.SaveData();
    }

    private void Report(string what)
    {
        var cycle = GetCurrentSchedule();
        events.CreateEvent(what).AddParam("start_date", Milliseconds(cycle.startDateTime)).AddParam("end_date", Milliseconds(cycle.endDateTime))
            .AddParam("time_interval", cycle.GetDurationInHours()).AddRewards(GetGiftDataList()).Send();
    }

    private static long Milliseconds(DateTime time) => (long)(time - DateTime.UnixEpoch).TotalMilliseconds;
}

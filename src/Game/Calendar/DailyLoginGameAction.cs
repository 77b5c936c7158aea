using Data;
using Data.DataBaseNS;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Calendar;

/// <summary>Opens the calendar of the week once a day, by the device's clock. A day that was left out begins the week anew.</summary>
public sealed class DailyLoginGameAction(int priority) : GameAction(priority)
{
    public const int DaysOfTheWeek = 7;

    public override void Run()
    {
        base.Run();
        if (ShouldDisplay())
            UIContainer.Instance?.screenManager?.OpenScreen(DailyLoginPopUp.ScreenName, new DailyLoginScreenArguments(DailyLoginRewardData.Variables.streakCount, DailyLoginRewardData.GetGiftDataDictionary(), Complete));
        else
            Complete();
    }

    /// <summary>The first time that it is asked on a day it counts the day.</summary>
    public static bool ShouldDisplay()
    {
        if (PlayerData.SessionCount <= 1 || !DailyLoginRewardData.Config.isEnabled || PlayerData.Progress + 1 < DailyLoginRewardData.Config.firstLevelToShow)
            return false;
        var (today, known) = (TimeProvider.Current.Now.Date, DailyLoginRewardData.Variables);
        if (known.lastRewardedDay != DateTime.MinValue && today < known.lastRewardedDay.AddDays(1))
        {
            // A clock that ran ahead has counted that day: the week goes on tomorrow, instead of when that day comes.
            if (today.AddDays(1) < known.lastRewardedDay)
                DailyLoginRewardData.Variables = new() { lastRewardedDay = today, streakCount = known.streakCount };
            return false;
        }
        var isNextDay = known.lastRewardedDay != DateTime.MinValue && today < known.lastRewardedDay.AddDays(2);
        DailyLoginRewardData.Variables = new() { lastRewardedDay = today, streakCount = isNextDay ? known.streakCount % DaysOfTheWeek + 1 : 1 };
        return true;
    }
}

public sealed class DailyLoginScreenArguments(int currentDay, Dictionary<int, List<GiftData>> gifts, Action? dailyLoginGameActionComplete) : ScreenArguments(dailyLoginGameActionComplete)
{
    public int currentDay { get; } = currentDay;
    public Dictionary<int, List<GiftData>> Gifts { get; } = gifts;
}

using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Returning;

/// <summary>Gives the week's next gift once a day, at the player's midnight. If a day is missed, the week starts again.</summary>
public sealed class DailyLoginGameAction(int priority, ITimeProvider time) : GameAction(priority)
{
    public const int DaysOfTheWeek = 7;

    /// <summary>Today hasn't been counted yet.</summary>
    public static bool IsDue(DateTime today) => PlayerData.SessionCount > 1 && DailyLoginRewardData.Config.isEnabled
        && PlayerData.Progress + 1 >= DailyLoginRewardData.Config.firstLevelToShow && today.Date > DailyLoginRewardData.Variables.lastRewardedDay;

    /// <summary>The date by the server's clock, once it is known: changing the device's clock then brings no further gift.</summary>
    public static DateTime Today(ITimeProvider time) => TimeProvider.DateTimeFromLong(time.ServerTimeInMilliseconds);

    public override void Run() => RunToTheEnd(Give);

    /// <summary>The first time that it is asked on a day it counts the day.</summary>
    public static bool ShouldDisplay(DateTime now)
    {
        // A day has no time zone. With one, it would be the day before for players who travel westwards.
        var (isDue, today, known) = (IsDue(now), DateTime.SpecifyKind(now.Date, DateTimeKind.Unspecified), DailyLoginRewardData.Variables);
        var time = new DateTimeOffset(now).ToUnixTimeMilliseconds();
        if (isDue)
            Count(today < known.lastRewardedDay.AddDays(2) ? known.streakCount % DaysOfTheWeek + 1 : 1);
        // The clock ran ahead at the last present: the week goes on tomorrow, instead of when that day comes. The time is compared, too, since a
        // player who travels west gets an earlier date, but no earlier time.
        else if (today.AddDays(1) < known.lastRewardedDay && time < known.countedAt)
            Count(known.streakCount);
        return isDue;

        void Count(int streak) => DailyLoginRewardData.Variables = new() { lastRewardedDay = today, countedAt = time, streakCount = streak };
    }

    /// <summary>The player gets it before seeing it.</summary>
    private Task Give()
    {
        var (isDue, gifts) = (false, DailyLoginRewardData.GetGiftDataDictionary());
        BaseData.SaveOrUndo(() =>
        {
            isDue = ShouldDisplay(Today(time));
            if (isDue && gifts.TryGetValue(DailyLoginRewardData.Variables.streakCount, out var today))
                Presents.Grant(today, InventoryUpdateReason.DailyRewardWelcomeBack);
        });
        return isDue
            ? Presents.Open(DailyLoginPopUp.ScreenName, new DailyLoginScreenArguments(DailyLoginRewardData.Variables.streakCount, gifts))
            : Task.CompletedTask;
    }
}

public sealed class DailyLoginScreenArguments(int currentDay, Dictionary<int, List<GiftData>> gifts) : ScreenArguments
{
    public int currentDay { get; } = currentDay;
    public Dictionary<int, List<GiftData>> Gifts { get; } = gifts;
}

/*
 * Answers questions about daily quests from shared static state. Today's quest is available while
 * quests are unlocked and it isn't completed; a notification is due once the last pop-up is over a
 * day away, before or after now.
 */
using Core.QuestNS;

namespace Data.DataBaseNS;

public partial class QuestData
{
    public static DailyQuestPlayerData FindDailyQuestPlayerData(DailyQuestModel quest) =>
        FindDailyQuestPlayerData(quest.day, quest.month, quest.year);
    public static bool IsDailyQuestOfTodayCompleted() => IsDayCompleted(Now);
    public static bool IsDailyQuestOfTodayAvailable() => IsDailyQuestUnlocked() && !IsDailyQuestOfTodayCompleted();
    public static bool IsTimer() => NewMonthlyQuests.isTimerOn;

    /// <summary>Once a day.</summary>
    public static bool ShouldShowNotification() => (Now - Model.lastPopUpOpenTime).Duration().TotalDays > 1;
}

using Nelvora.Game.GameLoop;

namespace Core.QuestNS;

/// <summary>The level of one day, and what winning it brings.</summary>
public sealed class DailyQuestModel
{
    public int id, day = 1, month = 1, year = 2021;
    public LevelModel? levelModel;
    public global::Data.GiftData? giftData;

    public DateTime GetDateTime() => new(year, month, day);
}

public sealed class MonthlyQuestModel
{
    public List<DailyQuestModel> dailyQuests = [];
    public bool isTimerOn = true;
}

/*
 * Turns a configured daily quest into the game's own model with its date, level and gift, and
 * groups such days into a month.
 */
using Modules.Gift.Scripts;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Configuration.Configuration.Runtime.DailyModels;

namespace Core.QuestNS;

/// <summary>The level of one day, and what winning it brings.</summary>
public sealed class DailyQuestModel
{
    public int id, day = 1, month = 1, year = 2021;
    public LevelModel? levelModel;
    public global::Data.GiftData? giftData;

    /// <summary>
    /// The shipped daily levels use this and set only the level, so they share the default date, 1
    /// January 2021.
    /// </summary>
    public DailyQuestModel() { }

    public DailyQuestModel(DailyQuest quest)
    {
        id = quest.Id;
        day = quest.Day;
        month = quest.Month;
        year = quest.Year;
        levelModel = new LevelModel(quest.DailyLevelModel);
        giftData = new(quest.GiftData.Amount, quest.GiftData.Type, (GiftType)quest.GiftData.GiftType);
    }

    /// <summary>
    /// Throws for a date that doesn't exist, such as 30 February.
    /// </summary>
    public DateTime GetDateTime() => new(year, month, day);
}

public sealed class MonthlyQuestModel
{
    public List<DailyQuestModel> dailyQuests = [];
    public bool isTimerOn = true;
}

/*
 * Decides which days of the calendar are open and turns a day's quest into a playable level.
 * GetOriginDateTime sets how far back the calendar goes, and FindOpenDay walks from today towards
 * it, asking QuestData which days are won; the offered day and the check for completion both rest
 * on that walk. Play announces the chosen date and then starts the level through the lobby.
 * UpdateLocalData repairs the stored days.
 */
using Core.QuestNS;
using Core.Signal;
using Data.DataBaseNS;
using Data.PlantDataNS;
using FeatureToggles.Runtime;
using Levels;
using Nelvora.Core;
using Nelvora.Core.Contracts;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby;
using UI.Plant;

namespace Nelvora.Game.Calendar;

/// <summary>Chooses the next day's level, and how far back the player can go.</summary>
public sealed class DailyQuestService(ILevelProgressService levels, IConfigDefaultsService defaults, ITimeProvider time, ILobbyPlay lobby)
    : IPlantQuest, ILocalDataUpdate
{
    private const int TryCounts = 100;

    private static readonly DateTime FirstOfAll = new(2021, 6, 1);

    private DateTime Now => time.Now;

    public LocalDataPlace Place => LocalDataPlace.DailyQuests;

    public void UpdateLocalData()
    {
        // Conversion comes first, so that old records that were neither won nor had their video
        // watched are cleared in the same run.
        QuestData.ConvertDailyQuestPlayerDataArrayToDailyQuestPlayerDataDictionary();
        QuestData.ClearNotInitialisedDailyQuestData();
    }

    public DailyQuestModel GetDailyQuestOfToday() => levels.GetDailyQuestModel(Now, out _);

    /// <summary>The first day that can still be played.</summary>
    public DateTime GetOriginDateTime()
    {
        // This toggle goes before the number of months, which is read only when it is off.
        if (defaults.GetToggleWithDefaultValueTrue("enable_all_previous_months"))
            return FirstOfAll;
        // The current month counts as one: with 3 months, the 15th of June gives the 15th of
        // April, and with 1 it gives today.
        var first = Now.AddMonths(1 - defaults.GetClientDefault("availableDailyPuzzleMonths", 1)).Date;
        // A number of 0 or less would give a day after today. That falls back to FirstOfAll, as
        // does a day before it.
        return first > FirstOfAll && first <= Now.Date ? first : FirstOfAll;
    }

    /// <summary>The last day up to today that is still to be won; the very first is never offered.</summary>
    public DateTime GetClosestAvailableDateTime() => FindOpenDay() ?? Now;

    public bool IsAllDaysCompleted() => FindOpenDay() == null;

    /// <summary>A developer may have set one board for every day.</summary>
    public LevelProperty? GetLevelProperty(DailyQuestModel quest) => TestOptionsData.Instance.model switch
    {
        { IsTest: true } test => new LevelProperty([new BoardProperty { id = test.TestBoardId }], 0, test.TestDuration, isDailyQuiz: true),
        _ => quest.levelModel == null ? null : new LevelProperty(quest.levelModel, isDailyQuiz: true, GameRandom.Shared.Range(0, TryCounts)),
    };

    /// <summary>
    /// 0 if the month has no plant data.
    /// </summary>
    public int GetTargetPlantId(DateTime date) =>
        PlantYearDataContainer.GetPlantMonthDataContainer(date.Year, date.Month)?.PlantStageContainerId ?? 0;

    public PlantProgressData GetPlantProgressData(DateTime date) => QuestData.GetPlantProgressData(date);
    public bool IsDayCompleted(DateTime date) => QuestData.IsDayCompleted(date);

    public void Play(DateTime date)
    {
        // The date is sent before the lobby is asked to play, so that listeners already have it
        // when the level starts.
        SignalBus.Get<OnDailyDateTimeChangedSignal>().Invoke(date);
        lobby.Play(GameState.DAILYQUEST);
    }

    private DateTime? FindOpenDay()
    {
        var (day, origin) = (Now, GetOriginDateTime().Date);
        // Now has a time of day, so only the dates are compared. With the 10th as today, the 5th
        // as origin, and the 10th and 9th won, the result is the 8th; once the 6th to the 10th are
        // all won it is null, whatever the state of the 5th.
        while (day.Date > origin && QuestData.IsDayCompleted(day))
            day = day.AddDays(-1);
        return day.Date > origin ? day : null;
    }
}

[RootInstaller]
public sealed class CalendarInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<TicketService>().AsInterfaces().Single();
        container.Bind<DailyQuestService>().AsInterfaces().AsSelf().Single();
    }
}

/*
 * Checks how daily puzzle days are stored and which day is offered next. The clock stands in the
 * middle of March and serves both as the current time provider and as the service's own. The quest
 * data is shared, so it is reset before the service is built.
 */
using Core.QuestNS;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Calendar;
using Nelvora.Game.Tests.Persistence;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Tests.Calendar;

public sealed class QuestDataTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly ConfigDefaultsService _defaults = new(new Container());
    private readonly DailyQuestService _quest;

    public QuestDataTests()
    {
        var clock = new StandingTime { Time = new DateTime(2025, 3, 15, 9, 0, 0) };
        TimeProvider.Current = clock;
        QuestData.Instance.Reset();
        _quest = new DailyQuestService(null!, _defaults, clock, lobby: null!);
    }

    public void Dispose()
    {
        // The provider is static, and later tests would otherwise live in this March.
        TimeProvider.ResetToDefault();
        _host.Dispose();
    }

    /// <summary>The days are stored under these numbers on every device.</summary>
    [Theory]
    [InlineData(2024, 2, 29, 4099)]
    [InlineData(2021, 12, 31, 1451)]
    public void ADayKeepsItsKey(int year, int month, int day, int key) => Assert.Equal(key, new QuestDateTime(year, month, day).Key);

    [Fact]
    public void TheLastDayThatIsStillOpenIsOffered()
    {
        _defaults.Init(new() { ["enable_all_previous_months"] = false }, new() { ["availableDailyPuzzleMonths"] = "2" });
        // Two open months are the current one and the one before, so the origin lies one month
        // back.
        Assert.Equal(new DateTime(2025, 2, 15), _quest.GetOriginDateTime());
        for (var day = 13; day <= 15; day++)
            QuestData.CompleteDailyChallenge(day, 3, 2025);
        // With the 13th to the 15th done, the search goes back from today to the 12th and keeps
        // the time of day.
        Assert.Equal((new DateTime(2025, 3, 12, 9, 0, 0), false), (_quest.GetClosestAvailableDateTime(), _quest.IsAllDaysCompleted()));
        // Runs from 16 February to 12 March. That is enough for all days to be completed, so the
        // origin day itself isn't asked for.
        for (var day = new DateTime(2025, 2, 16); day.Month == 2 || day.Day <= 12; day = day.AddDays(1))
            QuestData.CompleteDailyChallenge(day.Day, day.Month, day.Year);
        Assert.True(_quest.IsAllDaysCompleted());
    }

    [Fact]
    public void DaysOfTheFirstVersionsAreKeptAndEmptyOnesAreNot()
    {
        var old = new DailyQuestPlayerData?[396];
        (old[33 * 2 + 28], old[33 * 2 + 27]) = (new() { completed = true }, new());
        QuestData.Instance.model.dailyQuestPlayerData = old;
        QuestData.ConvertDailyQuestPlayerDataArrayToDailyQuestPlayerDataDictionary();
        // Works on the dictionary, so the conversion has to come first.
        QuestData.ClearNotInitialisedDailyQuestData();
        Assert.Equal([new QuestDateTime(2021, 2, 28).Key], QuestData.DailyQuestPlayerDataDictionary.Keys);
    }
}

/*
 * Builds the daily puzzle calendar from the shipped level catalogue instead of a configured event.
 * Each request for a month makes a new live op through MonthAt, which picks a level for each day
 * and lets DayOf add its duration and prize. Only the times of the running level are kept between
 * calls; whoever runs the level writes them through SetTimeValues.
 */
using Core.Signal;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;
using Data;
using Levels;
using Levels.ConfigSource;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>Every day of the year has one of the shipped daily levels; each month begins with another. The calendar of an event will take its place.</summary>
public sealed class ShippedDailyPuzzles : IDailyPuzzleController
{
    private const int Months = 12, LaterEachMonth = 5, WeekLength = 7;
    private const int UsualCoins = 20, EndOfWeekCoins = 50, Difficulty = 3;

    /// <summary>
    /// The converter has to be given here, because JToken.FromObject would otherwise write the
    /// rewards with the default serializer.
    /// </summary>
    private static readonly JsonSerializer Rewards = JsonSerializer.Create(new JsonSerializerSettings { Converters = [new GenericRewardsJsonConverter()] });

    public bool IsVorlandaAlgo => false;
    /// <summary>
    /// The month comes from a date, so it lies within 1 to 12 and the null of GetMonthConfiguration
    /// can't occur.
    /// </summary>
    public DailyPuzzleLiveOp CurrentLiveOp => GetMonthConfiguration(SignalBus.Get<OnDailyDateTimeChangedSignal>().GetLast(Core.TimeProvider.Current.Now).Month)!;

    /// <summary>Of the running level, in whole seconds.</summary>
    public (int Total, int Remaining) Times { get; private set; }

    public List<DailyPuzzleLiveOp> GetAllMonthsConfiguration() => [.. Enumerable.Range(1, Months).Select(MonthAt)];
    public DailyPuzzleLiveOp? GetMonthConfiguration(int month) => month is >= 1 and <= Months ? MonthAt(month) : null;
    /// <summary>
    /// The casts cut off fractions: 59.9 seconds become 59.
    /// </summary>
    public void SetTimeValues(float total, float remaining) => Times = ((int)total, (int)remaining);

    /// <summary>
    /// The level's index is the day plus five for each month, wrapped at the catalogue's size: with
    /// 100 levels, 1 January takes index 6 and 1 February 11. The catalogue must not be empty, and
    /// the first board of the level stands for the day.
    /// </summary>
    private static DailyPuzzleLiveOp MonthAt(int month)
    {
        var (levels, year) = (LevelCatalogue.DailyLevels, Core.TimeProvider.Current.Now.Year);
        return new DailyPuzzleLiveOp(new DailyPuzzleLiveOpData
        {
            Month = month,
            Year = year,
            SelectedLevelsAlgo = $"{LevelAlgorithm.DailyPuzzle}",
            Config = new GenericDailyPuzzleConfig
            {
                Levels = [.. Enumerable.Range(1, DateTime.DaysInMonth(year, month)).Select(day => DayOf(day, levels[(day + month * LaterEachMonth) % levels.Count].UniqTileBoardModels[0]))],
            },
        });
    }

    /// <summary>
    /// Days 7, 14, 21 and 28 of the month, whatever their weekday, give 50 coins and a magnet; the
    /// others give 20 coins. The level's id is reduced to its number, so "Level_12" becomes "12".
    /// </summary>
    private static Level DayOf(int day, TileBoardModel board) => new()
    {
        Day = day,
        Duration = board.Duration,
        LevelModel = [new LevelModel { LevelId = $"{LevelIdParser.Parse(board.LevelId!)}", Difficulty = Difficulty }],
        RewardsV2 = JToken.FromObject(GenericRewardsData.FromGifts(day % WeekLength == 0
            ? [new GiftData(EndOfWeekCoins, 0, GiftType.Coin), new GiftData(1, (int)BoosterType.Magnet, GiftType.Booster)]
            : [new GiftData(UsualCoins, 0, GiftType.Coin)]), Rewards),
    };
}

[RootInstaller]
public sealed class ShippedDailyPuzzlesInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<ShippedDailyPuzzles>().AsInterfaces().Single();
}

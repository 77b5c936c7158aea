/*
 * Injects an invented month into the live-ops flow as if it had been received like other events.
 * Opening the tool raises DataUpdated on the shared DailyPuzzleDataAsset, the handler from the
 * constructor pushes an empty response into the base registry, and ParseResponse supplies the
 * asset's month whatever the response holds. Once the puzzle controller reports that this month is
 * registered, its month module is initialised again.
 */
using Nelvora.Game.Gallery.Developers;
using Nelvora.Game.HoleGame.Composing;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Quillfen.Nelvora.DailyPuzzle.Cheats;

/// <summary>Brings a month of which the backend knows nothing. All its days are over, so that each can be played.</summary>
public sealed class DailyPuzzleCheatRegistry : LiveOpRegistry<DailyPuzzleLiveOp, DailyPuzzleLiveOpData>, IDeveloperTool
{
    public const int GENERIC_PROGRESS_PRIORITY_MIN = 1001, GENERIC_PROGRESS_PRIORITY_MAX = 1010;
    /// <summary>
    /// Serves both as the id of the event and as the EventId in its state, so the two agree.
    /// </summary>
    public const string TestMonthId = "daily_puzzle_cheat_event_id";

    /// <summary>The backend also sends the month before this one.</summary>
    private const int MonthsBack = 2;
    private const int Seconds = 120;

    private readonly DailyPuzzleDataAsset _dailyPuzzleDataAsset;

    public DailyPuzzleCheatRegistry(
        IMetricsReporter metrics, ILiveOpsService liveOpsService, IJsonSerializer json,
        DailyPuzzleDataAsset dailyPuzzleDataAsset, DailyPuzzleController puzzle)
        : base(DailyPuzzleStateService.EventType, liveOpsService, json, metrics)
    {
        _dailyPuzzleDataAsset = dailyPuzzleDataAsset;
        dailyPuzzleDataAsset.DataUpdated += _ => OnPushedLiveOpsEvent(new LiveOpsResponse { events = [] });
        puzzle.DailyPuzzleLiveOpRegistered += (_, month) =>
        {
            // DailyPuzzleLiveOpData defines no equality of its own, so this matches only the very
            // object that the asset holds, not a month with the same values.
            if (month == dailyPuzzleDataAsset.DailyPuzzleLiveOpData)
                puzzle.InitMonthModule();
        };
    }

    public string Name => "Puzzle: test month";
    protected override int MinPriority => GENERIC_PROGRESS_PRIORITY_MIN;
    protected override int MaxPriority => GENERIC_PROGRESS_PRIORITY_MAX;

    public static DailyPuzzleLiveOpData MakeTestMonth(DateTimeOffset now)
    {
        // Counting back from the first of the month avoids clamped days and handles the turn of
        // the year: 15 January 2025 gives 1 November 2024, with 30 days.
        var first = new DateTimeOffset(now.Year, now.Month, 1, 0, 0, 0, TimeSpan.Zero).AddMonths(-MonthsBack);
        var days = DateTime.DaysInMonth(first.Year, first.Month);
        // The values let DailyPuzzleLiveOp start without the backend: the active status skips
        // activation, and State and Config satisfy VerifyData. The end lies a year ahead, so
        // HasCollectionTimeOver stays false. The remainder makes levels repeat if there are fewer
        // plans than days, and the single mission needs as many wins as the month has days.
        return new()
        {
            Name = "Test month",
            Year = first.Year,
            Month = first.Month,
            StartDate = first.ToUnixTimeMilliseconds(),
            EndDate = now.AddYears(1).ToUnixTimeMilliseconds(),
            Status = LiveOpConst.Active,
            SelectedLevelsAlgo = $"{LevelAlgorithm.DailyPuzzle}",
            State = new(TestMonthId, MissionIndex: 0, CurrentAmount: 0, DailyPuzzleStateService.EventType, Completed: false, MetaData: null),
            Config = new()
            {
                Levels = [.. Enumerable.Range(1, days).Select(static day => new Level
                {
                    Day = day,
                    Duration = Seconds,
                    LevelModel = [new() { LevelId = $"{LevelBook.FirstDaily + day % LevelPlans.Daily.Count}" }],
                    RewardsV2 = JArray.Parse("""[{ "type": "basic", "rewardType": 0, "subType": 4, "amount": 1 }]"""),
                })],
                Missions = [new() { MissionIndex = 0, StartPoint = 0, TargetPoint = days }],
            },
        };
    }

    public void Open(SceneObject place) => _dailyPuzzleDataAsset.InvokeDataUpdated();

    protected override List<LiveOpData<DailyPuzzleLiveOpData>> ParseResponse(LiveOpsResponse backendResponse) =>
        [new(TestMonthId, "dailyPuzzle", _dailyPuzzleDataAsset.DailyPuzzleLiveOpData)];
}

/*
 * Keeps the months of the daily puzzle and decides which one the calendar and the progress bar
 * show. Months arrive by registration; a month module then triggers InitMonthModule, which checks,
 * sorts and trims them and shows the latest. UpdateMonth makes a month current, and page turns,
 * returns to the lobby and Tick redraw the view. CurrentLiveOp is null until then, which the other
 * methods take as a sign that no calendar was opened.
 */
using Core.Analytics;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Level.Scripts;
using Nelvora.Core;
using Nelvora.Game.Calendar;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.UI.Runtime;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>Knows the months that have begun, and shows one of them.</summary>
public sealed partial class DailyPuzzleController(
    DailyPuzzleVisualConfig visuals, IDailyPuzzleRewardService rewards, ILogger logger, IDailyPuzzleFtueDataProvider firstSteps,
    IConfigDefaultsService defaults, ITimeProvider time, IGameStateManager gameState, IUIContainerService screens, UnsentDays unsentDays)
    : GameService, IDailyPuzzleController, IDailyPuzzleStanding, ITickable
{
    public const int DailyPuzzleMenuIndex = 3;

    private readonly HashSet<ICalendarButton> _dailyPuzzleButtons = [];
    private IDailyPuzzleProgressView? _dailyPuzzleProgressView;
    private IMonthModule? _monthModule;
    private int _duration, _timeLeft;

    /// <summary>The day for which the calendar was built, and the latest month that there was.</summary>
    private (DateTime Day, string? Month) _shown;

    /// <summary>True while the player returns from a daily level. If it was won, its month stays until the progress was shown there.</summary>
    private bool _isComingBack;

    public event Action<int, DailyPuzzleLiveOpData>? DailyPuzzleLiveOpRegistered;

    /// <summary>By the month's number, in the order of time.</summary>
    public Dictionary<int, DailyPuzzleLiveOp> DailyPuzzleLiveOps { get; private set; } = [];
    /// <summary>
    /// The key of CurrentLiveOp in DailyPuzzleLiveOps; UpdateMonth sets both together.
    /// </summary>
    public int CurrentMonth { get; private set; }

    /// <summary>The month in sight; none before the calendar was opened.</summary>
    public DailyPuzzleLiveOp? CurrentLiveOp { get; private set; }
    public DateTime CurrentSelectedDay { get; set; }

    public bool IsVorlandaAlgo => CurrentLiveOp?.LevelAlgorithm == LevelAlgorithm.Vorlanda;
    public string AnalyticsGameState => IsVorlandaAlgo ? "VORLANDA" : "DAILYQUEST";

    /// <summary>Once a day, all are available again, even before the button for them has noted it.</summary>
    public int AvailableAds => DailyPuzzleAdsData.Instance.model is var videos && CurrentDate.Ticks >= videos.resetTime
        ? BlueHeartsSystemData.AdsCapping : videos.amountOfAvailableAds;
    public int GetAdsWatched() => BlueHeartsSystemData.AdsCapping - AvailableAds;
    /// <summary>
    /// Null without a month, state or config, and also when the index is past the last mission. The
    /// second value is the length of the mission: from start point 5 to target point 12 it is 7.
    /// </summary>
    public DailyPuzzleMission? Mission =>
        CurrentLiveOp?.Data is { State: { } state, Config: { } config } month && config.Missions.ElementAtOrDefault(state.MissionIndex) is { } mission
            ? new(state.MissionIndex, mission.TargetPoint - mission.StartPoint, month.CurrentMilestoneProgress, state.CurrentAmount)
            : null;

    internal IReadOnlyCollection<ICalendarButton> DailyPuzzleButtons => _dailyPuzzleButtons;
    internal IDailyPuzzleProgressView? ProgressView => _dailyPuzzleProgressView;

    private DateTime CurrentDate => time.ServerTimeDate;
    /// <summary>
    /// Compares starting dates instead of keys, so January counts as later than the December before
    /// it. It is null without months, so callers first make sure that there is one.
    /// </summary>
    private DailyPuzzleLiveOp Latest => DailyPuzzleLiveOps.Values.MaxBy(static month => month.StartingMonth)!;

    public override Task InitializeAsync()
    {
        Listen<ReturnToLobbyScreenSignal>(OnReturnToLobby);
        // Progress may arrive before a calendar was opened. It is then held, and UpdateMonth takes
        // it up.
        Listen<DailyPuzzleStateUpdateSignal>(UpdateProgressData);
        Listen<UpdateDailyPuzzleProgressViewSignal>(OnCheckMarkArrived);
        return Task.CompletedTask;
    }

    public IAnalyticsEvent AddDailyPuzzleMissionParams(IAnalyticsEvent stat)
    {
        if (CurrentLiveOp?.Data.Config is { } config)
            stat.AddParam("total_missions_count", config.Missions.Count);
        return Mission?.AddTo(stat) ?? stat;
    }

    public string? GetCurrentEventId() => CurrentLiveOp?.Id;
    public DailyPuzzleLiveOpData? GetLiveOpData(int month) => DailyPuzzleLiveOps.GetValueOrDefault(month)?.Data;
    public IReadOnlyList<IDailyPuzzleMonth> GetAllMonthsConfiguration() => [.. DailyPuzzleLiveOps.Values];

    /// <summary>
    /// An unknown month is logged as an error here, while GetLiveOpData returns null for it without
    /// a word.
    /// </summary>
    public IDailyPuzzleMonth? GetMonthConfiguration(int month)
    {
        if (DailyPuzzleLiveOps.TryGetValue(month, out var known))
            return known;
        // Error reports are searched for this tag as it is spelt.
        logger.Error($"Cant find a live op configuration for given month: {month}.", "DailYyPuzzleV2");
        return null;
    }

    /// <summary>
    /// Having no current month counts as the normal sequence too.
    /// </summary>
    public string GetAnalyticsValueForSelectedLevelsAlgo() =>
        CurrentLiveOp is null or { LevelAlgorithm: LevelAlgorithm.NormalSequence } ? "normal_sequence" : "daily_puzzle";

    public void SetTimeValues(float duration, float timeLeft)
    {
        _duration = (int)duration;
        _timeLeft = (int)timeLeft;
    }

    public Dictionary<string, string> AddTimeRelatedParameters(int status)
    {
        const int start = 2;
        var parameters = new Dictionary<string, string> { ["daily_puzzle_time"] = $"{_duration}" };
        if (status != start)
            parameters["time_left"] = $"{_timeLeft}";
        return parameters;
    }

    /// <summary>A month has begun.</summary>
    public void RegisterDailyPuzzleLiveOp(DailyPuzzleLiveOp liveOp)
    {
        // The key is the month's number without the year, so a later month with the same number
        // replaces the earlier one.
        DailyPuzzleLiveOps[liveOp.Data.Month] = liveOp;
        DailyPuzzleLiveOpRegistered?.Invoke(liveOp.Data.Month, liveOp.Data);
        // Pays for milestones that the month's state has already reached. Without a state it does
        // nothing.
        TakeWonDays(liveOp);
    }

    public void RegisterCalendarButton(ICalendarButton button) => _dailyPuzzleButtons.Add(button);
    public void RemoveCalendarButton(ICalendarButton button) => _dailyPuzzleButtons.Remove(button);
    public void RegisterProgressBarView(IDailyPuzzleProgressView view) => _dailyPuzzleProgressView = view;

    public void RegisterMonthModule(IMonthModule module)
    {
        _monthModule = module;
        module.NextMonthPress += OnNextMonthPressed;
        module.PreviousMonthPress += OnPreviousMonthPressed;
        // Has to follow the assignment above, because the calendar is drawn through that field.
        InitMonthModule();
    }

    /// <summary>Whether there is a calendar that could be shown.</summary>
    public bool ValidateDailyPuzzle()
    {
        if (DailyPuzzleLiveOps.Count == 0)
        {
            SignalBus.Get<DailyPuzzleFaultyDataSignal>().Invoke("missing_events");
            return false;
        }
        // UpdateMonth hands the state to the progress bar as if it were always there, so one month
        // without it keeps the calendar from being built.
        if (DailyPuzzleLiveOps.Values.Any(static month => month.Data.State == null))
            return false;
        // Too few months are only reported; the calendar is shown all the same.
        if (DailyPuzzleLiveOps.Count < defaults.GetClientDefault("availableDailyPuzzleV2Months", 1))
            SignalBus.Get<DailyPuzzleFaultyDataSignal>().Invoke("missing_month");
        return true;
    }

    public void InitMonthModule()
    {
        if (!ValidateDailyPuzzle())
            return;
        var latest = Latest;
        // The arrows find their neighbours by the order of the dictionary, so it must be sorted
        // before UpdateMonth draws them.
        SortLiveOps();
        // Months before the migrated one are already part of the older calendar's progress.
        if (GetMirgatedMonth() is { } migrated)
            foreach (var (number, month) in DailyPuzzleLiveOps.ToList())
                if (number < migrated.Data.Month && month.StartingMonth.Year == migrated.StartingMonth.Year)
                    DailyPuzzleLiveOps.Remove(number);
        // Runs after the removal, so that the arrows can't lead to a removed month. With a
        // migrated May, months 1 to 4 of that year are gone by now, but December of the year
        // before would remain.
        UpdateMonth(latest.Data.Month);
    }

    public bool IsMonthCompleted(int year, int month) => GetLiveOpData(month)?.State?.IsFull(new DateTime(year, month, 1)) == true;

    /// <summary>The last won day has reached a prize.</summary>
    public bool IsMilestoneCompleted() =>
        CurrentLiveOp?.Data is { State: { } state, Config: { } config } && config.Missions.ElementAtOrDefault(state.MissionIndex) is { } mission
        && (state.CurrentAmount == mission.TargetPoint || state.CurrentAmount == mission.StartPoint);

    /// <summary>If the game stays open, the next day and the next month appear when they begin.</summary>
    public void Tick()
    {
        // Once set, this stops the redraw below until OnReturnToLobby drops it or a finished claim
        // clears it.
        _isComingBack |= gameState.GameState == GameState.DAILYQUEST;
        if (CurrentLiveOp == null || gameState.GameState != GameState.LOBBY || _isComingBack || _isClaiming)
            return;
        // A new latest month, or the end of the shown one, rebuilds the calendar. The last
        // condition matters: without it, a latest month whose collection time is over would cause
        // a rebuild on each tick.
        if (_shown.Month != Latest.Id || (CurrentLiveOp.HasCollectionTimeOver && CurrentLiveOp != Latest))
            InitMonthModule();
        else if (_shown.Day != CurrentDate.Date)
            UpdateMonthViewCurrentLiveOp();
    }

    private void SortLiveOps() => DailyPuzzleLiveOps = DailyPuzzleLiveOps.OrderBy(static month => month.Value.StartingMonth).ToDictionary();

    /// <summary>
    /// The number must be a key of the dictionary, or the lookup throws. The current month is set
    /// first because the steps after it read it. Held progress comes last, since without a current
    /// month it would only be held again.
    /// </summary>
    private void UpdateMonth(int month)
    {
        CurrentMonth = month;
        CurrentLiveOp = DailyPuzzleLiveOps[month];
        _dailyPuzzleProgressView?.InitData(CurrentLiveOp.Data.Config?.Missions, CurrentLiveOp.Data.State!, visuals);
        UpdateMonthViewCurrentLiveOp();
        TakeHeldProgress();
    }

    private void UpdateMonthViewCurrentLiveOp()
    {
        var (first, today) = (CurrentLiveOp!.StartingMonth, CurrentDate);
        var isCurrent = (first.Year, first.Month) == (today.Year, today.Month);
        // Notes the latest month even when an older one is in sight, so that Tick doesn't take a
        // turned page for a new month.
        _shown = (today.Date, Latest.Id);
        // The current month passes today as its date, any other month its first day.
        _monthModule?.UpdateCalendarView(
            isCurrent ? today : first, isCurrent || first > today,
            TryGetNewMonth(isNext: true, out _), TryGetNewMonth(isNext: false, out _));
    }

    /// <summary>
    /// Looks only among months whose collection time isn't over. With 4, 5 and 6, next from 5 gives
    /// 6; from 6 the place is 3, which is outside, so the result is false and the month stays 6. If
    /// the current month is itself over, its index is -1 and next leads to the first open month.
    /// </summary>
    private bool TryGetNewMonth(bool isNext, out int month)
    {
        var months = DailyPuzzleLiveOps.Where(known => !known.Value.HasCollectionTimeOver).Select(static known => known.Key).ToList();
        var place = months.IndexOf(CurrentMonth) + (isNext ? 1 : -1);
        var isThere = place >= 0 && place < months.Count;
        month = isThere ? months[place] : CurrentMonth;
        return isThere;
    }

    private void OnNextMonthPressed() => Turn(isNext: true, DailyPuzzleViewClickType.Next_month);
    private void OnPreviousMonthPressed() => Turn(isNext: false, DailyPuzzleViewClickType.Prev_month);

    private void Turn(bool isNext, DailyPuzzleViewClickType click)
    {
        if (!TryGetNewMonth(isNext, out var month))
            return;
        UpdateMonth(month);
        // Sent after the turn, so it carries the start of the month now in sight.
        SignalBus.Get<DailyPuzzleScreenClickSignal>().Invoke(new(click, CurrentLiveOp!.StartingMonth));
    }

    private void OnReturnToLobby(int pageIndex)
    {
        var month = _shown.Month;
        // Stays true only after a win while a newer month has begun. Tick then waits until the
        // claim has been shown in the old month.
        _isComingBack &= CurrentLiveOp != null && month != Latest.Id && LevelManager.Instance is { levelState: LevelState.LevelWon };
        if (CurrentLiveOp == null)
            return;
        UpdateMonthViewCurrentLiveOp();
        // The redraw has just noted the latest month as seen. Putting the former id back lets Tick
        // still find the new month and switch to it.
        _shown.Month = month;
        SignalBus.Get<PlayCompleteLevelScenarioSignal>().Invoke();
    }
}

using System.Globalization;
using System.Numerics;
using DefaultNamespace;
using FeatureToggles.Runtime;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using UI.Sorvander;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

/// <summary>The days of a month. One of them is chosen, and can be played.</summary>
public sealed class DailyPuzzleCalendarController : GameView
{
    private const float ColumnWidth = 132, RowHeight = 138, WeekdaysHeight = 64, FlightSeconds = 0.75f, Bend = 1.3f;
    private const int RowsWithRoom = 5;

    private readonly LocalizedText _calenderText, _playDate;
    private readonly DailyPuzzlePlayButton _playButton;
    private readonly DailyPuzzleProgressController _bar;
    private readonly List<DailyPuzzleDayButton> _dayButtons = [];
    private readonly LocalizedText[] _weekdays;
    private readonly SceneObject _days, _checkMark;
    private readonly ScenarioBase _departure, _arrival;
    private DailyPuzzleController? _puzzle;
    private IConfigDefaultsService? _toggles;
    private Movement? _flight;

    /// <param name="title">Names the month.</param>
    /// <param name="playButton">Plays the chosen day.</param>
    /// <param name="playDate">Says which one that is.</param>
    /// <param name="bar">Where the check mark of a won day flies.</param>
    public DailyPuzzleCalendarController(LocalizedText title, DailyPuzzlePlayButton playButton, LocalizedText playDate, DailyPuzzleProgressController bar)
    {
        (_calenderText, _playButton, _playDate, _bar) = (title, playButton, playDate, bar);
        _weekdays = [.. Enumerable.Range(0, DailyPuzzleCalenderData.DaysOfWeek).Select(static _ => Label("", SmallInk, ColumnWidth))];
        Group(DailyPuzzleCalenderData.DaysOfWeek * ColumnWidth, WeekdaysHeight + RowsWithRoom * RowHeight,
            _days = Group(0, 0).Top(WeekdaysHeight), _checkMark = Icon("tick", 120).SceneObject.Off()).With(this);
        foreach (var (column, label) in _weekdays.Index())
            SceneObject.Add(label.Top(0, PlaceOf(column)));
        for (var i = 0; i < DailyPuzzleCalenderData.DaysOfWeek * DailyPuzzleCalenderData.Weeks; i++)
        {
            var button = new DailyPuzzleDayButton(this);
            _dayButtons.Add(button);
            _days.Add(button.SceneObject.Top(i / DailyPuzzleCalenderData.DaysOfWeek * RowHeight, PlaceOf(i % DailyPuzzleCalenderData.DaysOfWeek)));
        }
        (_departure, _arrival) = ([Show(_checkMark), Pop(_checkMark, 0.2f)], [Hide(_checkMark)]);
    }

    [Inject]
    public void Construct(DailyPuzzleController? puzzle = null, IConfigDefaultsService? toggles = null) => (_puzzle, _toggles) = (puzzle, toggles);

    /// <param name="dateTime">Today, or the last day of another month.</param>
    /// <param name="isRealTimeCurrentMonth">Days that are still to come can't be played.</param>
    /// <param name="month">Knows which days were won.</param>
    public void InitializeData(DateTime dateTime, bool isRealTimeCurrentMonth, DailyPuzzleLiveOpData? month)
    {
        var data = new DailyPuzzleCalenderData(dateTime, isRealTimeCurrentMonth, month);
        foreach (var (button, day) in _dayButtons.Zip(data.Days))
            button.UpdateDayButtonData(day);
        // A month may begin so late in the week that it needs one row more.
        _days.Transform.LocalScale = new Vector3(MathF.Min(1, RowsWithRoom / (float)data.WeeksInUse));
        ShowTitle(dateTime);
        if (FindOpenDay() is { } open)
            OnDateButtonDown(open);
    }

    public void OnDateButtonDown(DailyPuzzleDayButton chosen)
    {
        _dayButtons.ForEach(static button => button.UpdateState());
        chosen.Select();
        var day = chosen.dayButtonData.dateTime;
        _playButton.SelectedDateTime = day;
        _playDate.SetNonLocalizedText(LocalizationUtil.GetTranslation("DAY_OF_MONTH", true)
            .Replace("{[MONTH]}", MonthOf(day)).Replace("{[DAY]}", day.Day.ToString(CultureInfo.InvariantCulture)));
    }

    /// <summary>From a day that was won to the bar, which then fills. If that brings a prize, the lobby waits for it.</summary>
    public async Task Fly(SceneObject from)
    {
        var (start, target) = (from.Transform.Position, _bar.FlyingTarget.Transform.Position);
        var isThere = false;
        if (_puzzle?.IsMilestoneCompleted() == true)
            _puzzle.HoldLobby();
        try
        {
            _checkMark.Transform.Position = start;
            await _departure.ExecuteCommandsSafe();
            var side = start.X < target.X ? -Bend : Bend;
            await (_flight = _checkMark.Transform.Along(MotionPath.CatmullRom(start, (start + target) / 2 + new Vector3(side, 0, 0), target), FlightSeconds).Ease(Ease.InOutQuad));
            isThere = (_checkMark.Transform.Position - target).Length() < 0.1f;
        }
        finally
        {
            _arrival.ExecuteSafe();
            if (isThere)
                SignalBus.Get<UpdateDailyPuzzleProgressViewSignal>().Invoke();
            else
                _puzzle?.ReleaseLobby();
        }
    }

    protected override void OnWake() => Listen<OnDailyPuzzleScreenDeselectedSignal>(CancelFlight);

    private static float PlaceOf(int column) => (column - (DailyPuzzleCalenderData.DaysOfWeek - 1) / 2f) * ColumnWidth;
    private static string MonthOf(DateTime date) => LocalizationUtil.GetTranslation(date.GetMonthLocalizationKey(), true);

    private void CancelFlight() => _flight?.Kill();

    /// <summary>The last one up to today, or the first of the month.</summary>
    private DailyPuzzleDayButton? FindOpenDay() => _toggles?.GetToggle("Is_first_uncompleted_day_should_be_selected") == true
        ? _dayButtons.Find(static button => button.dayButtonData.IsOpen)
        : _dayButtons.FindLast(static button => button.dayButtonData.IsOpen);

    private void ShowTitle(DateTime date)
    {
        _calenderText.SetNonLocalizedText(LocalizationUtil.GetTranslation("MONTH_YEAR", true)
            .Replace("{[MONTH]}", MonthOf(date)).Replace("{[YEAR]}", date.Year.ToString(CultureInfo.InvariantCulture)));
        foreach (var (label, letters) in _weekdays.Zip(LocalizationUtil.GetTranslation("WEEKDAYS").Split(' ')))
            label.SetNonLocalizedText(letters);
    }
}

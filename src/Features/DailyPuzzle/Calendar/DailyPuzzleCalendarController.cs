using FeatureToggles.Runtime;
using Nelvora.Engine.Motion;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using UI.Sorvander;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

/// <summary>The days of a month. One of them is chosen, and can be played.</summary>
public sealed class DailyPuzzleCalendarController : DayButtonGroup<DailyPuzzleDayButton>
{
    private const float FlightSeconds = 0.75f, Bend = 1.3f;

    private readonly LocalizedText _playDate;
    private readonly DailyPuzzlePlayButton _playButton;
    private readonly DailyPuzzleProgressController _bar;
    private readonly SceneObject _checkMark;
    private readonly ScenarioBase _departure, _arrival;
    private DailyPuzzleController _puzzle = null!;
    private IConfigDefaultsService _toggles = null!;
    private Movement? _flight;

    /// <param name="title">Names the month.</param>
    /// <param name="playButton">Plays the chosen day.</param>
    /// <param name="playDate">Says which one that is.</param>
    /// <param name="bar">The target of the flying check mark of a won day.</param>
    public DailyPuzzleCalendarController(
        LocalizedText title, DailyPuzzlePlayButton playButton, LocalizedText playDate, DailyPuzzleProgressController bar)
        : base(title)
    {
        _playButton = playButton;
        _playDate = playDate;
        _bar = bar;
        Group(Width, Height).With(this);
        GenerateDayButtons(() => new DailyPuzzleDayButton(this));
        SceneObject.Add(_checkMark = Icon("tick", 120).SceneObject.Off());
        _departure = [Show(_checkMark), Pop(_checkMark, 0.2f)];
        _arrival = [Hide(_checkMark)];
    }

    [Inject]
    public void Construct(IConfigDefaultsService toggles, DailyPuzzleController puzzle) => (_puzzle, _toggles) = (puzzle, toggles);

    /// <param name="dateTime">Today, or the last day of another month.</param>
    /// <param name="isRealTimeCurrentMonth">Days that are still to come can't be played.</param>
    /// <param name="progress">Knows which days were won.</param>
    public void InitializeData(DateTime dateTime, bool isRealTimeCurrentMonth, DailyPuzzleProgressStateData? progress)
    {
        SetButtonData(new DailyPuzzleCalenderData(dateTime, isRealTimeCurrentMonth, day => progress?.DynamicDataPerEvent.Contains(day.Day) == true));
        if (FindFirstUncompletedDayButton() is { } open)
            OnDateButtonDown(open);
    }

    public void OnDateButtonDown(DailyPuzzleDayButton chosen)
    {
        DeselectAllButtons();
        chosen.Select();
        var day = chosen.dayButtonData.dateTime;
        _playButton.SelectedDateTime = day;
        _playDate.SetNonLocalizedText(LocalizationUtil.GetLocalizedDay(day));
    }

    /// <summary>A check mark flies from a won day to the bar, which then fills. If that gives a prize, the lobby waits for it.</summary>
    public async Task Fly(SceneObject from)
    {
        var (start, target) = (from.Transform.Position, _bar.FlyingTarget.Transform.Position);
        var isThere = false;
        if (_puzzle.IsMilestoneCompleted())
            _puzzle.HoldLobby();
        try
        {
            _checkMark.Transform.Position = start;
            await _departure.ExecuteCommandsSafe();
            var side = start.X < target.X ? -Bend : Bend;
            await (_flight = _checkMark.Transform.Along(
                MotionPath.CatmullRom(start, (start + target) / 2 + new Vector3(side, 0, 0), target), FlightSeconds)
                .Ease(Ease.InOutQuad));
            isThere = (_checkMark.Transform.Position - target).Length() < 0.1f;
        }
        finally
        {
            _arrival.ExecuteSafe();
            if (isThere)
                SignalBus.Get<UpdateDailyPuzzleProgressViewSignal>().Invoke();
            else
                _puzzle.ReleaseLobby();
        }
    }

    private bool IsFirstUncompletedDayShouldBeSelected => _toggles.GetToggle("Is_first_uncompleted_day_should_be_selected");

    protected override void OnWake() => Listen<OnDailyPuzzleScreenDeselectedSignal>(CancelScenarios);

    private void CancelScenarios() => _flight?.Kill();

    /// <summary>The last one up to today, or the first of the month.</summary>
    private DailyPuzzleDayButton? FindFirstUncompletedDayButton() => IsFirstUncompletedDayShouldBeSelected
        ? DayButtons.Find(static button => button.dayButtonData.IsOpen)
        : DayButtons.FindLast(static button => button.dayButtonData.IsOpen);
}

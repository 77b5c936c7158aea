/*
 * Shows one day of the month and passes taps on to the calendar, which decides what is selected.
 * The puzzle controller reaches it through its registration and reports results with UpdateData. A
 * win is celebrated when two facts have met: the player came back from winning this day, and the
 * saved progress ends with it. Either may come first, so both paths end in CelebrateOnceKnown.
 */
using Core.Signal;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace UI.Sorvander;

/// <summary>A day of the calendar. When it was won, its check mark flies to the bar.</summary>
public sealed class DailyPuzzleDayButton : GameView, ICalendarButton, IDayOfCalendar
{
    private readonly DayFace _face;
    private readonly DailyPuzzleCalendarController _calendar;
    private DailyPuzzleController _puzzle = null!;
    /// <summary>
    /// Remembers a win until the progress confirms it. Celebrating, leaving the page or disabling
    /// the button clears it.
    /// </summary>
    private bool _isJustWon;

    public DailyPuzzleDayButton(DailyPuzzleCalendarController calendar)
    {
        _calendar = calendar;
        _face = new DayFace(OnClickDown);
        _face.SceneObject.With(this);
    }

    public DailyPuzzleDayButtonData dayButtonData { get; private set; } = null!;
    public bool IsActive => dayButtonData.DayState != DayState.None;
    public int Day { get => dayButtonData.Day; set => dayButtonData.Day = value; }

    [Inject]
    public void Construct(DailyPuzzleController puzzle)
    {
        _puzzle = puzzle;
        puzzle.RegisterCalendarButton(this);
        // Pairs with the registration above, so the controller doesn't keep a button that has
        // ended.
        AtEnd(() => puzzle.RemoveCalendarButton(this));
    }

    public void UpdateDayButtonData(DailyPuzzleDayButtonData data)
    {
        dayButtonData = data;
        UpdateState();
    }

    public void UpdateState() => _face.Show(dayButtonData);
    public void Deselect() => UpdateState();

    /// <summary>
    /// Without force, days of other months and future days stay as they are. An open day becomes
    /// NotCompleted even if it was Today; IsOpen holds for both.
    /// </summary>
    public void UpdateData(bool completed, bool force)
    {
        if (!force && dayButtonData.DayState is DayState.None or DayState.Passive)
            return;
        dayButtonData.DayState = completed ? DayState.Completed : DayState.NotCompleted;
        UpdateState();
        // Drawing the state anew also deselects, so the chosen day has to be marked again while it
        // is still open.
        if (dayButtonData.IsOpen && _puzzle.CurrentSelectedDay == dayButtonData.dateTime)
            _face.Select();
        CelebrateOnceKnown();
    }

    public void Select()
    {
        _puzzle.CurrentSelectedDay = dayButtonData.dateTime;
        _face.Select();
    }

    protected override void OnEnable()
    {
        Listen<PlayCompleteLevelScenarioSignal>(OnBackInLobby);
        // The next visit shows the prize.
        Listen<OnDailyPuzzleScreenDeselectedSignal>(Forget);
    }

    protected override void OnDisable() => Forget();

    private void Forget() => _isJustWon = false;

    private void OnClickDown()
    {
        if (dayButtonData.IsOpen)
            _calendar.OnDateButtonDown(this);
        // Sent for days that can't be played, too.
        SignalBus.Get<DailyPuzzleScreenClickSignal>().Invoke(new(DailyPuzzleViewClickType.Day_clicked, dayButtonData.dateTime));
    }

    private void OnBackInLobby()
    {
        _isJustWon = LevelManager.Instance is { levelGameState: GameState.DAILYQUEST, levelState: LevelState.LevelWon }
            && SignalBus.Get<OnDailyDateTimeChangedSignal>().GetLast(default).Date == dayButtonData.dateTime;
        CelebrateOnceKnown();
    }

    /// <summary>The backend may answer only when the player is back.</summary>
    private void CelebrateOnceKnown()
    {
        // Only the newest entry counts: with 9, 10, 11 in the list, day 11 celebrates and day 10
        // doesn't. A missing or empty list leaves the flag set for a later UpdateData.
        if (!_isJustWon || _puzzle.CurrentLiveOp?.Data.State?.DynamicDataPerEvent is not [.., var last] || last != Day)
            return;
        // Cleared before the flight, so another update can't start a second one.
        _isJustWon = false;
        _face.CelebrateWin();
        _calendar.Fly(SceneObject).Forget();
    }
}

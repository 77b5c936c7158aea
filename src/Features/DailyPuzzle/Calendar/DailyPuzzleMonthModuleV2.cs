/*
 * Lays out a month's title, scenery, progress bar, chests, calendar and buttons, and refreshes
 * most of them together. It registers with the puzzle controller on start and receives the month
 * to show through UpdateCalendarView. The arrows only raise events and don't change the month
 * themselves. Each refresh ends by choosing between the play buttons and one of two messages.
 */
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using UI.ScreenNS.DailyQuestLobbyScreenNS.DailyPuzzleV2;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>Shows one month with everything that belongs to it. The puzzle decides which month.</summary>
public sealed class DailyPuzzleMonthModuleV2 : GameView, IMonthModule
{
    private readonly DailyPuzzleCalendarController calenderController;
    private readonly DailyPuzzleProgressController _bar = new();
    private readonly DailyPuzzleRewardsContainer _dailyPuzzleRewardsContainer = new();
    private readonly MonthScenery _scenery = new();
    /// <summary>
    /// The two messages and _buttons share the bottom of the page; CheckCompletionState keeps
    /// exactly one of them visible.
    /// </summary>
    private readonly SceneObject monthCompletedText, allDaysCompletesText, _nextButton, _previousButton, _buttons;
    private DailyPuzzleController _puzzle = null!;
    private ITimeProvider _time = null!;

    public DailyPuzzleMonthModuleV2(DailyPuzzleInfoPopUp info)
    {
        // Declared ahead because the button's action needs it, while the object itself can only be
        // added once the button exists. The action reads the variable at the tap, when it is set.
        DailyPuzzlePlayButton? play = null;
        var (title, date) = (Ribbon("", 760, Orange, 130), Label("", Words.On(Green).At(56), 560));
        var playButton = PlayButton("Play", date, () => play!.StartGame());
        play = playButton.SceneObject.Add(new DailyPuzzlePlayButton());
        // Needs the title, play button, date label and bar, so it comes after them and before the
        // layout that places it.
        calenderController = new DailyPuzzleCalendarController(title, play, date, _bar);
        Group(0, 0,
            Panel(1010, 1470,
                _scenery.Top(12),
                _bar.Top(530), _dailyPuzzleRewardsContainer.Top(466),
                calenderController.Top(690)).Top(284),
            title.Top(PageStrip.Below),
            _previousButton = IconButton("back", DisplayPrevMonth, Blue, 112).Top(340, -420).SceneObject,
            _nextButton = IconButton("next", DisplayNextMonth, Blue, 112).Top(340, 420).SceneObject,
            IconButton("info", info.Show, Blue, 112).Top(PageStrip.Below + 14, PageStrip.Menu),
            _buttons = Group(1085, 240, playButton.At(0, 0), AdsHolder.Fill()).Top(1800),
            monthCompletedText = Told("The month is full. Wonderful!"),
            allDaysCompletesText = Told("All done! A new puzzle comes tomorrow.")).Fill().With(this);
        calenderController.SceneObject.Add(new TutorialObject(TutorialIdMap.DailyPuzzleFtueStep1));
        _dailyPuzzleRewardsContainer.SceneObject.Add(new TutorialObject(TutorialIdMap.DailyPuzzleFtueStep2));
    }

    /// <summary>
    /// Raised by the right arrow, as PreviousMonthPress is by the left one. Without a subscriber a
    /// tap changes nothing here.
    /// </summary>
    public event Action? NextMonthPress;
    public event Action? PreviousMonthPress;

    /// <summary>Ways to another ticket.</summary>
    public DailyPuzzleAdsHolder AdsHolder { get; } = new(DailyPuzzleAdsButton.ReasonState.ThroughButton);

    [Inject]
    public void Construct(ITimeProvider time, DailyPuzzleController puzzle) => (_puzzle, _time) = (puzzle, time);

    public void UpdateCalendarView(DateTime date, bool currentMonth, bool nextMonthAvailable, bool previousMonthAvailable)
    {
        // The date says which month to draw, the server's time what today is. Completion is judged
        // by comparing the two.
        Show(date, currentMonth, _puzzle.GetLiveOpData(date.Month), _time.ServerTimeDate);
        _nextButton.Active = nextMonthAvailable;
        _previousButton.Active = previousMonthAvailable;
    }

    public void DisplayNextMonth()
    {
        // Raised before the signal, so subscribers have handled the change of month by the time
        // the view is reported as opened.
        NextMonthPress?.Invoke();
        SignalBus.Get<DailyPuzzleScreenViewOpenedSignal>().Invoke();
    }

    public void DisplayPrevMonth()
    {
        PreviousMonthPress?.Invoke();
        SignalBus.Get<DailyPuzzleScreenViewOpenedSignal>().Invoke();
    }

    /// <summary>Used in the gallery.</summary>
    internal void Show(DailyPuzzleLiveOpData month, DateTime today)
    {
        // The gallery fills the bar by hand; UpdateCalendarView leaves the bar alone.
        _bar.InitData(month.Config?.Missions, month.State!, new());
        Show(today, isCurrentMonth: true, month, today);
    }

    protected override void OnStart() => _puzzle.RegisterMonthModule(this);

    private static SceneObject Told(string text) => Card(Cream, 860, 170, Label(text, LargeInk, 780, lines: 2)).Top(1836).Off();

    private void Show(DateTime date, bool isCurrentMonth, DailyPuzzleLiveOpData? month, DateTime now)
    {
        // With the last day as reference, no day of the month counts as future. For June the date
        // becomes the 30th, so all thirty days can be played or show as won.
        if (!isCurrentMonth)
            date = new DateTime(date.Year, date.Month, DateTime.DaysInMonth(date.Year, date.Month));
        _scenery.Show(date.Month);
        _dailyPuzzleRewardsContainer.UpdateMonth(month);
        // Worked out once, so that the calendar and the completion check agree on the won days.
        // Without a state it is null, and no day counts as won.
        var progress = month?.State is { } known ? _puzzle.WithUnsentDays(known) : null;
        calenderController.InitializeData(date, isCurrentMonth, progress);
        CheckCompletionState(date, progress, now);
    }

    /// <summary>If all days are won, there is no button.</summary>
    private void CheckCompletionState(DateTime shown, DailyPuzzleProgressStateData? state, DateTime now)
    {
        // One win for each day so far: on the 12th, twelve entries. The last day of the month is
        // left out, because then the month is full and no new puzzle of it comes tomorrow. A null
        // state never matches.
        var isUpToDate = shown.Month == now.Month
            && now.Day != DateTime.DaysInMonth(shown.Year, shown.Month)
            && now.Day == state?.DynamicDataPerEvent.Count;
        // Asked only if the first message doesn't apply, so the two can't appear together.
        var isFull = !isUpToDate && state?.IsFull(shown) == true;
        allDaysCompletesText.Active = isUpToDate;
        monthCompletedText.Active = isFull;
        // The way to play stays for a month with days left to win, and also when the progress is
        // unknown.
        _buttons.Active = !isUpToDate && !isFull;
    }
}

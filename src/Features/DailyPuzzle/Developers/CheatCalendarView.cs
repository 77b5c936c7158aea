/*
 * Shows a month of buttons with which a developer marks days as won or not won. Init fills the
 * grid from a month's data, and a tap recolours its button at once and reaches the outside through
 * CheatDayCompleted. The view stores nothing in the puzzle itself: whoever listens to its events
 * has to do that, and calls ResetAllButtons or ShowLocalDataOnly to bring the view up to date.
 */
using Nelvora.Engine;
using Nelvora.Engine.Views;
using Nelvora.Game.Gallery.Developers;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Localization;
using UI.ScreenNS.DailyQuestLobbyScreenNS;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.DailyPuzzle.Cheats;

/// <summary>The days of a month: green ones are won, and a tap changes it.</summary>
public sealed class CheatCalendarView : Component
{
    private const float Pitch = 130;

    private readonly LocalizedText _eventIdText = Label("", LargeInk, 860), _localDataOnly = ButtonLabel(Grey, 860, 116);
    private readonly List<CalendarCheatButton> _buttons =
        [.. Enumerable.Range(0, DailyPuzzleCalenderData.DaysOfWeek * DailyPuzzleCalenderData.Weeks).Select(static _ => new CalendarCheatButton())];
    /// <summary>
    /// Null until Construct has run, and Init needs it for a known month.
    /// </summary>
    private ITimeProvider _time = null!;

    public CheatCalendarView()
    {
        var days = Group(DailyPuzzleCalenderData.DaysOfWeek * Pitch, DailyPuzzleCalenderData.Weeks * Pitch);
        // Column 3 is the middle of the week, so column 0 stands at -390 and column 6 at 390.
        foreach (var (i, button) in _buttons.Index())
            days.Add(button.SceneObject.Top(i / DailyPuzzleCalenderData.DaysOfWeek * Pitch, (i % DailyPuzzleCalenderData.DaysOfWeek - 3) * Pitch));
        ToolPopup.Make("Win days", 1420, Close,
            _eventIdText.Top(130), days.Top(230),
            Button("All open", () => AllDaysUnlocked?.Invoke(), Blue, 860, 116).Bottom(190),
            Button(_localDataOnly, () => LocalDataOnlyToggled?.Invoke(), Grey, 860, 116).Bottom(50))
            .With(this);
        // The label is made without a text, so it gets its first one here.
        ShowLocalDataOnly(false);
    }

    /// <summary>A day, and whether it is won now.</summary>
    public event Action<int, bool>? CheatDayCompleted;
    /// <summary>
    /// The buttons raise these and change nothing in the view. The listener has to report the new
    /// setting through ShowLocalDataOnly.
    /// </summary>
    public event Action? AllDaysUnlocked, LocalDataOnlyToggled;

    [Sample("puzzleCheats")]
    public static SceneObject July()
    {
        var view = new CheatCalendarView().Served();
        view.Init(new DateTime(CalendarSample.July.Year, CalendarSample.July.Month, 1), CalendarSample.July);
        return view.SceneObject;
    }

    [Inject]
    public void Construct(ITimeProvider time) => _time = time;

    /// <summary>No month is known before the calendar was opened.</summary>
    public void Init(DateTime? firstOfMonth, DailyPuzzleLiveOpData? month)
    {
        _eventIdText.SetNonLocalizedText(month == null ? "Open the daily page first" : $"{month.Name} {firstOfMonth:MMMM yyyy}");
        // Counts the days placed so far. It stays 0 over the blank places before the first day.
        var day = 0;
        // DayOfWeek starts with Sunday as 0, and (d + 6) % 7 makes that Monday. For a month
        // beginning on Wednesday, (3 + 6) % 7 = 2, so two places are hidden and the third is day
        // 1. For Sunday it is 6.
        foreach (var (place, button) in _buttons.Index())
        {
            // Replaces the previous callback, so repeated calls of Init don't report a tap twice.
            button.Init((day, isWon) => CheatDayCompleted?.Invoke(day, isWon));
            // The first column is Monday.
            if (firstOfMonth is not { } first
                || month == null
                || place < ((int)first.DayOfWeek + 6) % 7
                || day >= DateTime.DaysInMonth(first.Year, first.Month))
            {
                button.SetActive(false);
                continue;
            }
            button.SetDay(++day);
            button.SetCompleted(month.IsDayCompleted(day));
            // Comes after SetCompleted, whose red or green it covers with grey for a day still to
            // come. Day 1 is the first itself, hence day - 1.
            button.SetInteractable(first.AddDays(day - 1) <= _time.ServerTimeDate);
            button.SetActive(true);
        }
    }

    /// <summary>
    /// Makes the shown days open and not won, later days of the month included. No event is raised,
    /// and hidden places stay hidden.
    /// </summary>
    public void ResetAllButtons()
    {
        foreach (var button in _buttons.Where(static button => button.IsActive))
        {
            button.SetDay(button.Day);
            button.SetCompleted(false);
            button.SetInteractable(true);
            button.SetActive(true);
        }
    }

    public void ShowLocalDataOnly(bool isOn) => _localDataOnly.SetNonLocalizedText(isOn ? "Backend isn't told" : "Backend is told");

    public void Close() => SceneObject.Active = false;
}

/// <summary>
/// One day of the grid, which keeps its own number and won state. Only a tap calls the callback;
/// the setters just change the look and the state, so Init can fill a month without reporting wins.
/// </summary>
public sealed class CalendarCheatButton : Component
{
    private const float Size = 120;

    private static readonly Color _notCompletedColor = new(1, 0, 0, 1),
        _completedColor = new(0, 1, 0, 1),
        _nonInteractableColor = new(0.5f, 0.5f, 0.5f, 1);

    private readonly Button _button;
    private readonly LocalizedText _text = Label("", Number, Size);
    private Action<int, bool>? _completeDayCallback;

    public CalendarCheatButton()
    {
        _button = Pressable(TintedPlate(_notCompletedColor, Size, Size, _text.At(0, 0)), "day", OnClick);
        _button.SceneObject.With(this);
    }

    public bool Completed { get; private set; }
    public bool IsActive { get; private set; }
    public int Day { get; private set; }

    public void Init(Action<int, bool> completeDayCallback) => _completeDayCallback = completeDayCallback;

    public void SetDay(int day)
    {
        Day = day;
        _text.SetNonLocalizedText($"{day}");
    }

    public void SetCompleted(bool isCompleted)
    {
        Completed = isCompleted;
        Paint(isCompleted ? _completedColor : _notCompletedColor);
    }

    /// <summary>
    /// Turning it on doesn't bring a colour back, so SetCompleted has to be called first.
    /// </summary>
    public void SetInteractable(bool isInteractable)
    {
        _button.Interactable = isInteractable;
        if (!isInteractable)
            Paint(_nonInteractableColor);
    }

    public void SetActive(bool isActive) => SceneObject.Active = IsActive = isActive;

    private void OnClick()
    {
        // The state changes before the callback, which therefore gets the new value: a tap on a
        // red day reports true.
        SetCompleted(!Completed);
        _completeDayCallback?.Invoke(Day, Completed);
    }

    private void Paint(Color color) => SceneObject.Get<Image>()!.Tint = color;
}

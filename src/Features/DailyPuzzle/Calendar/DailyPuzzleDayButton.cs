using Core.Signal;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.Sorvander;

/// <summary>A day of the calendar. When it was won, its check mark flies to the bar.</summary>
public sealed class DailyPuzzleDayButton : GameView, ICalendarButton
{
    private const float Size = 118, ChosenSize = 128;

    private readonly LocalizedText currentDayText = Label("", Title.On(Blue).At(66), ChosenSize);
    private readonly LocalizedText uncompletedDayText = Label("", LargeInk, Size), unavailableDayText = Label("", LargeInk, Size);
    private readonly ScenarioBase disabledDayScenario, notCompletedDayScenario, completedDayScenario, currentDayScenario, unavailableDayScenario, completedDayAnimationScenario;
    private readonly DailyPuzzleCalendarController _calendar;
    private DailyPuzzleController? _puzzle;

    public DailyPuzzleDayButton(DailyPuzzleCalendarController calendar)
    {
        SceneObject won, open, chosen, coming, check;
        _calendar = calendar;
        Pressable(Group(Size, Size,
            won = Card(Gold, Size, Size, check = Icon("tick", 76).At(0, 0).SceneObject).At(0, 0),
            open = Card(Sky, Size, Size, uncompletedDayText.At(0, 2)).At(0, 0),
            chosen = Group(ChosenSize, ChosenSize, Card(Blue, ChosenSize, ChosenSize, currentDayText.At(0, 2)).At(0, 0)).At(0, 0),
            coming = Card(Cream, Size, Size, unavailableDayText.At(0, 2)).At(0, 0)), "day", OnClickDown).SceneObject.With(this);
        Placing.RectOf(coming).MotionAlpha = 0.5f;
        (disabledDayScenario, notCompletedDayScenario, completedDayScenario) = ([Hide(won, open, chosen, coming)], [Only(open)], [Only(won)]);
        (currentDayScenario, unavailableDayScenario) = ([Only(chosen), Pulse(chosen, 1.12f, 0.2f)], [Only(coming)]);
        completedDayAnimationScenario = [Only(won), Pop(check)];
    }

    public DailyPuzzleDayButtonData dayButtonData { get; private set; } = null!;
    public bool IsActive => dayButtonData.DayState != DayState.None;
    public int Day { get => dayButtonData.Day; set => dayButtonData.Day = value; }

    [Inject]
    public void Construct(DailyPuzzleController? puzzle = null)
    {
        _puzzle = puzzle;
        puzzle?.RegisterCalendarButton(this);
        AtEnd(() => puzzle?.RemoveCalendarButton(this));
    }

    public void UpdateDayButtonData(DailyPuzzleDayButtonData data)
    {
        dayButtonData = data;
        UpdateState();
    }

    public void UpdateState()
    {
        SceneObject.Name = IsActive ? $"day {Day}" : "";
        var text = $"{Day}";
        unavailableDayText.SetNonLocalizedText(text);
        uncompletedDayText.SetNonLocalizedText(text);
        (dayButtonData.DayState switch
        {
            DayState.None => disabledDayScenario,
            DayState.Passive => unavailableDayScenario,
            DayState.Completed => completedDayScenario,
            DayState.NotCompleted or DayState.Today => notCompletedDayScenario,
        }).ExecuteSafe();
    }

    public void UpdateData(bool completed, bool force)
    {
        if (!force && dayButtonData.DayState is DayState.None or DayState.Passive)
            return;
        dayButtonData.DayState = completed ? DayState.Completed : DayState.NotCompleted;
        UpdateState();
    }

    public void Select()
    {
        _puzzle?.CurrentSelectedDay = dayButtonData.dateTime;
        currentDayText.SetNonLocalizedText($"{Day}");
        currentDayScenario.ExecuteSafe();
    }

    protected override void OnEnable() => Listen<PlayCompleteLevelScenarioSignal>(OnBackInLobby);

    private void OnClickDown()
    {
        if (dayButtonData.IsOpen)
            _calendar.OnDateButtonDown(this);
        SignalBus.Get<DailyPuzzleScreenClickSignal>().Invoke(new(DailyPuzzleViewClickType.Day_clicked, dayButtonData.dateTime));
    }

    /// <summary>Only the day that was just won, and only if the backend knows of it.</summary>
    private void OnBackInLobby()
    {
        var isWon = LevelManager.Instance is { levelState: LevelState.LevelWon, levelGameState: GameState.DAILYQUEST };
        if (!isWon || SignalBus.Get<OnDailyDateTimeChangedSignal>().GetLast(default).Date != dayButtonData.dateTime || _puzzle?.CurrentLiveOp?.Data.State?.DynamicDataPerEvent is not [.., var last] || last != Day)
            return;
        completedDayAnimationScenario.ExecuteSafe();
        _calendar.Fly(SceneObject).Forget();
    }
}

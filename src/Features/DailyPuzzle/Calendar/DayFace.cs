/*
 * Stacks the cards for the looks of a day in one pressable place and switches between them with
 * scenarios prepared in the constructor. Show picks the look from the day's state, while Select
 * and CelebrateWin play another look over it. Nothing is remembered here, so the caller has to
 * call Show again to take a choice back.
 */
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.Sorvander;

/// <summary>How a day looks: won, open, chosen or still to come.</summary>
internal sealed class DayFace : Component
{
    private const float Size = 118, ChosenSize = 128;

    private readonly LocalizedText _currentDayText = Label("", Title.On(Blue).At(66), ChosenSize);
    private readonly LocalizedText _uncompletedDayText = Label("", LargeInk, Size), _unavailableDayText = Label("", QuietInk.At(52), Size);
    private readonly ScenarioBase _disabledDayScenario, _notCompletedDayScenario, _completedDayScenario,
        _currentDayScenario, _unavailableDayScenario, _completedDayAnimationScenario;

    public DayFace(Action clicked)
    {
        SceneObject won, open, chosen, coming, check;
        // The cards are assigned while the group is built, because the scenarios below refer to
        // them.
        Pressable(Group(Size, Size,
            won = Card(Gold, Size, Size, check = Icon("tick", 76).At(0, 0).SceneObject).At(0, 0),
            open = Card(Sky, Size, Size, _uncompletedDayText.At(0, 2)).At(0, 0),
            chosen = Group(ChosenSize, ChosenSize, Card(Blue, ChosenSize, ChosenSize, _currentDayText.At(0, 2)).At(0, 0)).At(0, 0),
            coming = Card(Lilac, Size, Size, _unavailableDayText.At(0, 2)).At(0, 0)), "day", clicked).SceneObject.With(this);
        Placing.RectOf(coming).MotionAlpha = 0.9f;
        _disabledDayScenario = [Hide(won, open, chosen, coming)];
        _notCompletedDayScenario = [Only(open)];
        _completedDayScenario = [Only(won)];
        _currentDayScenario = [Only(chosen), Pulse(chosen, 1.12f, 0.2f)];
        _unavailableDayScenario = [Only(coming)];
        // The won card comes first, as the tick that pops lies inside it.
        _completedDayAnimationScenario = [Only(won), Pop(check)];
    }

    /// <summary>
    /// Today looks like any other open day until it is selected. A state without an arm in the
    /// switch would throw.
    /// </summary>
    public void Show(DailyPuzzleDayButtonData data)
    {
        SceneObject.Name = data.DayState == DayState.None ? "" : $"day {data.Day}";
        // All three numbers are written whatever the state, so that Select finds the right one on
        // its card. The won card has a tick and no number.
        var text = $"{data.Day}";
        _unavailableDayText.SetNonLocalizedText(text);
        _uncompletedDayText.SetNonLocalizedText(text);
        _currentDayText.SetNonLocalizedText(text);
        (data.DayState switch
        {
            DayState.None => _disabledDayScenario,
            DayState.Passive => _unavailableDayScenario,
            DayState.Completed => _completedDayScenario,
            DayState.NotCompleted or DayState.Today => _notCompletedDayScenario,
        }).ExecuteSafe();
    }

    /// <summary>
    /// Doesn't look at the day's state: a won day, too, gets the chosen card.
    /// </summary>
    public void Select() => _currentDayScenario.ExecuteSafe();
    public void CelebrateWin() => _completedDayAnimationScenario.ExecuteSafe();
}

using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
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

    private readonly LocalizedText currentDayText = Label("", Title.On(Blue).At(66), ChosenSize);
    private readonly LocalizedText uncompletedDayText = Label("", LargeInk, Size), unavailableDayText = Label("", QuietInk.At(52), Size);
    private readonly ScenarioBase disabledDayScenario, notCompletedDayScenario, completedDayScenario, currentDayScenario, unavailableDayScenario, completedDayAnimationScenario;

    public DayFace(Action clicked)
    {
        SceneObject won, open, chosen, coming, check;
        Pressable(Group(Size, Size,
            won = Card(Gold, Size, Size, check = Icon("tick", 76).At(0, 0).SceneObject).At(0, 0),
            open = Card(Sky, Size, Size, uncompletedDayText.At(0, 2)).At(0, 0),
            chosen = Group(ChosenSize, ChosenSize, Card(Blue, ChosenSize, ChosenSize, currentDayText.At(0, 2)).At(0, 0)).At(0, 0),
            coming = Card(Slot, Size, Size, unavailableDayText.At(0, 2)).At(0, 0)), "day", clicked).SceneObject.With(this);
        Placing.RectOf(coming).MotionAlpha = 0.65f;
        (disabledDayScenario, notCompletedDayScenario, completedDayScenario) = ([Hide(won, open, chosen, coming)], [Only(open)], [Only(won)]);
        (currentDayScenario, unavailableDayScenario) = ([Only(chosen), Pulse(chosen, 1.12f, 0.2f)], [Only(coming)]);
        completedDayAnimationScenario = [Only(won), Pop(check)];
    }

    public void Show(DailyPuzzleDayButtonData data)
    {
        SceneObject.Name = data.DayState == DayState.None ? "" : $"day {data.Day}";
        var text = $"{data.Day}";
        unavailableDayText.SetNonLocalizedText(text);
        uncompletedDayText.SetNonLocalizedText(text);
        currentDayText.SetNonLocalizedText(text);
        (data.DayState switch
        {
            DayState.None => disabledDayScenario,
            DayState.Passive => unavailableDayScenario,
            DayState.Completed => completedDayScenario,
            DayState.NotCompleted or DayState.Today => notCompletedDayScenario,
        }).ExecuteSafe();
    }

    public void Select() => currentDayScenario.ExecuteSafe();
    public void CelebrateWin() => completedDayAnimationScenario.ExecuteSafe();
}

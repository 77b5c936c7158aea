/*
 * Plays one tutorial as a list of steps on a canvas in the tutorial layer. InitializeWithId has to
 * come first: it loads the steps, shows the first and starts taking taps. Each tap on the glass
 * then goes to ActivateNextStep, which changes to the next step or, after the last, completes the
 * tutorial and saves that under its id. The fades share one canvas group and the _fade field, so
 * starting one kills the one before.
 */
using Core.Event;
using Nelvora.Engine.Motion;
using Tutorial.UIHighlighter.Scripts.Data;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Tutorial.UIHighlighter.Scripts;

/// <summary>Lies over the whole screen and takes all taps while one of the built-in tutorials runs; each tap leads on.</summary>
public sealed class TutorialModule : Component
{
    private const float fadeTime = 0.5f, DimmedBetweenSteps = 0.4f;

    private readonly TutorialHighlighterModule highlighterModule = new();
    private readonly CanvasGroup canvasGroup = new() { Alpha = 0, BlocksRaycasts = false };
    private List<TutorialStepData> _steps = [];
    private int currentTutorialId, currentTutorialStepId;
    private Movement? _fade;
    private bool isTutorialOn;

    public TutorialModule()
    {
        var root = Screen(Pressable(Glass(), "next", CaptureTutorialNextStepActivator), highlighterModule).With(this);
        root.Add(canvasGroup);
        var canvas = root.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Tutorial;
    }

    public void InitializeWithId(int id)
    {
        EventManager.InvokeTutorialActivated();
        var tutorial = TutorialData.GetTutorialDataWithId(id) ?? throw new KeyNotFoundException($"there is no tutorial {id}");
        // The query is lazy and would fetch the steps again at each use; the list fixes them once
        // for the whole run.
        _steps = [.. tutorial.tutorialStepDatas];
        currentTutorialId = id;
        currentTutorialStepId = 0;
        isTutorialOn = true;
        canvasGroup.Alpha = 0;
        // Taps are taken at once, while the step is still invisible during its delay.
        canvasGroup.BlocksRaycasts = true;
        FadeTo(1, _steps[0].delay);
        highlighterModule.ShowStep(_steps[0]);
    }

    public void CaptureTutorialNextStepActivator() => ActivateNextStep();

    public void ActivateNextStep()
    {
        if (!isTutorialOn)
            return;
        // With three steps, the taps make this 1, 2 and then 3, which equals the count and
        // completes the tutorial.
        currentTutorialStepId++;
        if (currentTutorialStepId < _steps.Count)
            ChangeTo(_steps[currentTutorialStepId]).Forget();
        else
            Complete().Forget();
    }

    private async Task ChangeTo(TutorialStepData step)
    {
        canvasGroup.BlocksRaycasts = true;
        _fade?.Kill();
        _fade = Move.Sequence()
            .For(SceneObject)
            .Append(canvasGroup.FadeTo(DimmedBetweenSteps, fadeTime))
            .Append(canvasGroup.FadeTo(1, fadeTime))
            .Unscaled();
        // The sequence dims for half a second and brightens for another half; the wait ends at the
        // dimmest moment, so the step is swapped there.
        await Wait.RealSeconds(fadeTime, Token);
        highlighterModule.ShowStep(step);
    }

    private async Task Complete()
    {
        // Cleared before the wait, so a call to ActivateNextStep during the fade returns early and
        // the tutorial can't complete twice.
        isTutorialOn = false;
        canvasGroup.BlocksRaycasts = false;
        FadeTo(0, 0);
        await Wait.RealSeconds(fadeTime, Token);
        highlighterModule.Hide();
        TutorialData.SetIsTutorialCompleted(currentTutorialId, true);
        EventManager.InvokeTutorialDisabled();
    }

    private void FadeTo(float alpha, float delay)
    {
        _fade?.Kill();
        _fade = canvasGroup.FadeTo(alpha, fadeTime).Delay(delay).Unscaled();
    }
}

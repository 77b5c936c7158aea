/*
 * Runs a tutorial as a row of steps inside a popup view. OnStart shows the view and then starts
 * step 0; after that, each NextStep call completes the current step and starts the next, or closes
 * the view after the last. Signals announce each start and end. Closing the view, a
 * TutorialExceptionSignal and the object's destruction all lead to Kill, after which nothing more
 * is started.
 */
using Core.Signal;
using Logger.Services;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Tutorial.Signals;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.Tutorial;

/// <summary>One step of a tutorial: a text, or something at which it points.</summary>
public sealed class TutorialStep(ScenarioBase? startScenario = null) : Component
{
    public async Task StartStep(ILogger logger)
    {
        try
        {
            // A step without a scenario is just its scene object being shown.
            if (startScenario != null)
                await startScenario.ExecuteCommands();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Something went wrong with starting a tutorial step: {error.Message}", "GenericTutorial");
        }
    }
}

/// <summary>The frame around a tutorial's steps: the part that darkens the game, and the part in front of it.</summary>
public class TutorialView(Canvas? backgroundCanvas, Canvas? tutorialCanvas) : PopupViewBase
{
    public Canvas? BackgroundCanvas => backgroundCanvas;
    public Canvas? TutorialCanvas => tutorialCanvas;

    public void SetScenarios(ScenarioBase? show, ScenarioBase? hide) => (_showScenario, _hideScenario) = (show, hide);
}

/// <summary>Plays the steps one after another; each ends when the player does what it asks for.</summary>
public sealed class TutorialController(TutorialView tutorialView, params TutorialStep[] steps) : GameView
{
    private ILogger _logger = null!;
    /// <summary>
    /// Counts from 0. With three steps, the third NextStep raises it to 3, which ends the tutorial.
    /// </summary>
    private int _currentIndex;
    private bool _isKilled;

    [Inject]
    public void Receive(ILogger logger) => _logger = logger;

    /// <summary>Called by the tutorial's own buttons.</summary>
    public void NextStep()
    {
        if (_isKilled)
            return;
        // Sent before the index goes up, so it names the step that has just ended.
        SignalBus.Get<TutorialStepCompletedSignal>().Invoke(new TutorialStepData(_currentIndex));
        _currentIndex++;
        if (_currentIndex < steps.Length)
        {
            StartStep();
            return;
        }
        SignalBus.Get<TutorialCompletedSignal>().Invoke();
        tutorialView.Close();
    }

    protected override void OnWake()
    {
        tutorialView.OnClosed += Kill;
        Listen<TutorialExceptionSignal>(OnTutorialException);
    }

    protected override void OnStart() => Begin().Forget();
    protected override void OnDestroy() => Kill();

    private async Task Begin()
    {
        await tutorialView.ShowAsync();
        // The view may have been closed, or an exception reported, while it was still appearing.
        if (_isKilled)
            return;
        SignalBus.Get<TutorialStartedSignal>().Invoke();
        StartStep();
    }

    /// <summary>
    /// Needs _currentIndex to be within steps, so there must be at least one step when Begin calls
    /// this.
    /// </summary>
    private void StartStep()
    {
        // Exactly one step is active at a time, and it is switched on before its scenario runs.
        for (var i = 0; i < steps.Length; i++)
            steps[i].SceneObject.Active = i == _currentIndex;
        // Not awaited: a scenario may still be playing when the started signal goes out, and
        // NextStep doesn't wait for it either.
        steps[_currentIndex].StartStep(_logger).Forget();
        SignalBus.Get<TutorialStepStartedSignal>().Invoke(new TutorialStepData(_currentIndex));
    }

    private void OnTutorialException(string reason)
    {
        if (_isKilled || string.IsNullOrEmpty(reason))
            return;
        CoreLogger.LogError($"Tutorial force finished because of exception: {reason}", "Tutorial");
        // Ends without TutorialCompletedSignal, so listeners don't take a broken tutorial for a
        // finished one.
        Kill();
    }

    private void Kill()
    {
        if (_isKilled)
            return;
        // Set before Destroy, because that leads to OnDestroy, which calls Kill again.
        _isKilled = true;
        tutorialView.OnClosed -= Kill;
        if (SceneObject.Alive())
            SceneObject.Destroy();
    }
}

/*
 * Runs the overlay of a stage from opening to leaving. Activate checks the arguments, hands the
 * stage state to the HUD, chooses the look of the hint button and subscribes to the signals of the
 * attempt. Drawing, or a hint that was shown, removes the hint button and the way out; the attack
 * brings the cheer, and a win or loss clears it. Each way of closing ends in Leave, which detaches
 * the HUD and stops the pending hint hand.
 */
using Core.Event;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <param name="stageState">The state of the attempt.</param>
/// <param name="canShowHint">True if a video for the hint is available.</param>
/// <param name="hintAnimation">The number of seconds after which a hand points at the hint.</param>
public sealed class SaveThePiggyGameScreenArguments(SaveThePiggyStageState stageState, bool canShowHint, float? hintAnimation) : ScreenArguments
{
    public SaveThePiggyStageState StageState => stageState;
    public bool CanShowHint => canShowHint;
    public float? HintAnimation => hintAnimation;
}

/// <summary>Lies over a stage: the way out, what the line still may cost, the time, and the hint.</summary>
public sealed partial class SaveThePiggyGameScreen : PlayScreenBase
{
    public const string ScreenName = "SaveThePiggyGameScreen";

    /// <summary>
    /// Governs the wait before the hand appears: PointAtHint begins a turn and CancelHintAnimation
    /// ends it.
    /// </summary>
    private readonly Turn _pointing = new();
    private ISaveThePiggyGameController _gameController = null!;

    [Inject]
    public void Inject(ISaveThePiggyGameController gameController) => _gameController = gameController;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        // Returns before the base activation, so with wrong arguments nothing is shown by the HUD
        // and no signal is listened to.
        if (screenArguments is not SaveThePiggyGameScreenArguments arguments)
        {
            Log.Error("[SaveThePiggyGameScreen] Invalid arguments type!");
            return;
        }
        base.Activate(screenArguments);
        _hud.Initialize(arguments.StageState);
        // Undoes what an earlier attempt may have left behind: OnDrawingStarted hides the back
        // button, and nothing but this line shows it again.
        _closeButton.Active = true;
        _cheer.Active = false;
        ShowHintButton(arguments);
        _hint.Activate();
        ListenWhileOpen<SaveThePiggyShowHintSignal>(OnHintShown);
        ListenWhileOpen<SaveThePiggyDrawingStartedSignal>(OnDrawingStarted);
        ListenWhileOpen<SaveThePiggyAttackStartedSignal>(_cheerScenario.Execute);
        // A win also removes the clock, whereas a loss leaves it standing.
        ListenWhileOpen<SaveThePiggyWinSignal>((ISignal _) =>
        {
            _hud.HideTimer();
            OnEnd();
        });
        ListenWhileOpen<SaveThePiggyLoseSignal>((ISignal _) => OnEnd());
        ListenWhileOpen<SaveThePiggyHintButtonClickedSignal>(CancelHintAnimation);
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        Leave();
    }

    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        base.DeactivateNow(closeScreenArguments);
        Leave();
    }

    /// <summary>
    /// Nothing to do here, as this screen learns of a loss from SaveThePiggyLoseSignal.
    /// </summary>
    public override void LevelFail(LevelLostEventParams levelLostEventParams) { }
    public override void LevelRevive(FailReason failReason) { }

    protected override void OnDestroy() => Leave();

    /// <summary>
    /// May run more than once, for example on Deactivate and again on OnDestroy. The HUD allows for
    /// this by skipping the unsubscribing when it holds no state.
    /// </summary>
    private void Leave()
    {
        _hud.Deinitialize();
        CancelHintAnimation();
        _hint.Deactivate();
    }

    /// <summary>
    /// The tutorial comes first and hides the button even if a video is available. Without a video
    /// the button is disabled rather than hidden. Only a usable button can get the pointing hand.
    /// </summary>
    private void ShowHintButton(SaveThePiggyGameScreenArguments arguments)
    {
        if (arguments.StageState.IsTutorialActive)
        {
            _hint.HideHintButton();
            return;
        }
        if (!arguments.CanShowHint)
        {
            _hint.DisableHintButton();
            return;
        }
        _hint.ShowHintButton();
        // Null means that no hand appears; 0 is still a value and takes the waiting path.
        if (arguments.HintAnimation is { } seconds)
            PointAtHint(seconds).Forget();
    }

    private async Task PointAtHint(float seconds)
    {
        await Wait.Seconds(seconds, _pointing.Begin());
        _hint.SetHintHandAnimation(true);
    }

    /// <summary>
    /// Does two things because the wait may be in either phase: ending the turn stops a hand that
    /// is still to come, and the second call removes one already showing.
    /// </summary>
    private void CancelHintAnimation()
    {
        _pointing.End();
        _hint.SetHintHandAnimation(false);
    }

    /// <summary>
    /// A hint that was shown counts as the start of drawing. After a failed one the button and the
    /// way out stay as they are.
    /// </summary>
    private void OnHintShown(bool success)
    {
        if (success)
            OnDrawingStarted();
    }

    private void OnDrawingStarted()
    {
        CancelHintAnimation();
        _hint.HideHintButton();
        _closeButton.Active = false;
    }

    /// <summary>
    /// Hides the hint button again because an attempt can end without OnDrawingStarted having run.
    /// The back button is left as it is.
    /// </summary>
    private void OnEnd()
    {
        _cheer.Active = false;
        CancelHintAnimation();
        _hint.HideHintButton();
    }

    private void OnCloseButtonClicked()
    {
        // Reported before the stage closes, while the stage that the player is leaving is still
        // the current one.
        SignalBus.Get<SaveThePiggyButtonClickedSignal>().Invoke("x_clicked", "in_level");
        _gameController.CloseStage();
    }
}

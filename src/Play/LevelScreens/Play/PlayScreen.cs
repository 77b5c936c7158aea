/*
 * Runs the play screen through its life: opening, failing, reviving and closing. Activate
 * refreshes the boosters and slides their tray in, LevelFail slides it out, LevelRevive brings it
 * back, and Deactivate or DeactivateNow ends the screen with or without animation. These motions
 * share the inherited sequence and boosterHolderPosition, the tray's place at rest, which OnWake
 * records before anything moves it. OnEnable and OnDisable register and unregister the clock, the
 * pause popup and the raycast detector with their services.
 */
using Core.Event;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Nelvora.Core.Views;
using Nelvora.Engine.Motion;
using Nelvora.Game.Boosters;
using Nelvora.Game.Levels;
using Nelvora.Game.Screens;

namespace Nelvora.Game.LevelScreens.Play;

/// <summary>The clock, the boosters and the way out of a running level. The boosters slide in from below, and out when it is lost.</summary>
public partial class PlayScreen : PlayScreenBase, IClosedByBackKey
{
    /// <summary>The player touches the play screen.</summary>
    public sealed class PlayscreenPressed : Signal;

    /// <summary>
    /// Seconds: the first passes before the button positions are cached, the second before the tray
    /// returns after a revival.
    /// </summary>
    private const float StartDelay = 0.5f, ReviveDelay = 0.5f;

    private ITimeBaseLevelViewProvider _timeViews = null!;
    private ILevelRaycastDetectorController _raycastDetectors = null!;
    private IBoosterButtonPositionService _boosterPositions = null!;
    private IBoosterInventoryService _boosterInventory = null!;
    private IBoosterTutorialTriggerService _boosterTutorials = null!;
    private IConfigDefaultsService _toggles = null!;

    /// <summary>For screens on which something can be skipped: hidden until then.</summary>
    protected SceneObject? skipAnimationButton { get; init; }

    protected RectTransform boosterHolderRectTransform => (RectTransform)_boosterTray.Transform;
    /// <summary>
    /// The end point of the slides in and the starting point of the slides out. It is read once, in
    /// OnWake; reading it again during a slide would shift the tray's place for good.
    /// </summary>
    protected System.Numerics.Vector2 boosterHolderPosition { get; private set; }

    [Inject]
    public void Construct(
        ITimeBaseLevelViewProvider timeViews, ILevelRaycastDetectorController raycastDetectors, IBoosterButtonPositionService boosterPositions,
        IBoosterInventoryService boosterInventory, IBoosterTutorialTriggerService boosterTutorials, IConfigDefaultsService toggles) =>
        (_timeViews, _raycastDetectors, _boosterPositions, _boosterInventory, _boosterTutorials, _toggles) =
        (timeViews, raycastDetectors, boosterPositions, boosterInventory, boosterTutorials, toggles);

    public override string GetName() => "PlayScreen";
    public PlayOnScreenDarkenerController GetDarkener() => _playOnScreenDarkenerController;
    public TopUISelectorInLevel? GetTopUISelectorInLevel() => topUISelectorInLevel;

    /// <summary>A key doesn't leave a running level, but opens the pause. A won level has none.</summary>
    public void OnExitButtonDown()
    {
        // Both must hold: the canvas group takes touches, which SetInteractable governs on a loss,
        // and nothing blocks the raycast detector.
        if (canvasGroup.BlocksRaycasts && !levelRaycastDetector.IsBlocked())
            settingsButton.OnSettingsButtonDown();
    }

    public override void Activate(ScreenArguments? screenArguments)
    {
        boosterButtonsHolder.Activate();
        base.Activate(screenArguments);
        UpdateBoosterButtons();
        // UpdateBoosterButtons sets whether the undo and magnet buttons are visible, but not this
        // one, so it is done here.
        currentShuffleButton.SceneObject.Active = BoosterData.BoosterConfigModel.isShuffleOn;
        topUISelectorInLevel?.SetLevelText();
        // Needs the sequence to exist, so it stays behind base.Activate. The tray waits for the
        // screen's own fade to finish before it comes up.
        SlideBoostersIn(fadeAnimationOpenDuration);
        // Appended rather than inserted, so it runs after the slide and a further half second,
        // when the buttons stand still. Cached any earlier, their positions would be those of
        // buttons on the move.
        sequence!.Delay(StartDelay).AppendCall(boosterButtonsHolder.CacheButtonPositions);
        // Missing arguments count as no timer, since a null compared with true gives false.
        if (screenArguments?.isTimerOn == true)
            topUISelectorInLevel?.ActivateTimer();
        else
            topUISelectorInLevel?.DeActivateTimer();
        skipAnimationButton?.Active = false;
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        StopTopUI();
        // Ends an opening that is still running, which would otherwise pull at the same tray and
        // alpha as the closing.
        sequence?.Kill();
        ResetScreen();
        SlideBoostersOut(0, 5);
        // With this toggle the screen vanishes at once, and the fade below has nothing left to
        // show.
        if (_toggles.GetToggle("should_skip_curtain"))
            canvasGroup.Alpha = 0;
        // The fade is inserted at 0 and so runs alongside the tray's slide. The canvas is switched
        // off only after both, and the requested delay comes last.
        sequence!
            .Insert(0, canvasGroup.FadeTo(0, fadeAnimationCloseDuration))
            .AppendCall(() => canvas.Enabled = false)
            .Delay(closeScreenArguments.delay);
        // Sent as soon as the closing starts, so listeners can't take it to mean that the fade is
        // over.
        SignalBus.Get<PlayScreenDeactivatedSignal>().Invoke();
    }

    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        base.DeactivateNow(closeScreenArguments);
        StopTopUI();
        // Leaves the tray where the animated closing would have left it.
        boosterHolderRectTransform.AnchoredPosition = Below(5);
    }

    /// <summary>
    /// Subscribes the bar to the board events again, which StopTopUI removed when the screen was
    /// closed.
    /// </summary>
    public override void LevelInitialize() => topUISelectorInLevel?.Initialize();

    public override void LevelFail(LevelLostEventParams levelLostEventParams)
    {
        // Touches are cut off before the animation begins, so no booster can be tapped while the
        // tray is leaving.
        SetInteractable(false);
        _playOnScreenDarkenerController.EnableInput(false);
        StartNewSequence();
        SlideBoostersOut(UiAnimationCurveData.Default.otherBoostersDisapearTime, 3);
    }

    public override void LevelRevive(FailReason failReason)
    {
        SetInteractable(true);
        // The same place to which LevelFail sends the tray. Setting it directly gives the same
        // start even if that slide hadn't finished, and killing the old sequence keeps it from
        // moving the tray further.
        boosterHolderRectTransform.AnchoredPosition = Below(3);
        sequence?.Kill();
        StartNewSequence();
        sequence!.Insert(ReviveDelay, boosterHolderRectTransform.AnchoredTo(boosterHolderPosition, buttonShowUpDuration).Ease(buttonAnimationCurve));
    }

    /// <summary>Not every game has the magnet.</summary>
    public void TryActivateMagnet() => magnetButton.SceneObject.Active = _boosterInventory.IsBoosterOn(BoosterType.Magnet);

    public void EnabLeSkipButton() => skipAnimationButton?.Active = true;

    protected override void OnWake()
    {
        // Has to happen before the first Activate, which moves the tray below its place.
        boosterHolderPosition = boosterHolderRectTransform.AnchoredPosition;
        _boosterPositions.RegisterButtonHolder(boosterButtonsHolder);
    }

    protected override void OnEnable()
    {
        // Each registration here has its counterpart in OnDisable; add or remove them in pairs, or
        // a service keeps a view of a screen that is no longer shown.
        _timeViews.RegisterPausePopUp(timeBaseLevelPausePopUp);
        _timeViews.RegisterTimer(timeBaseLevelTimerView);
        _raycastDetectors.Register(levelRaycastDetector);
        timeBaseLevelPausePopUp.Initialize();
        timeBaseLevelTimerView.Initialize();
        levelRaycastDetector.Initialize();
    }

    protected override void OnDisable()
    {
        _timeViews.UnRegisterPausePopUp(timeBaseLevelPausePopUp);
        _timeViews.UnRegisterTimer(timeBaseLevelTimerView);
        _raycastDetectors.Unregister(levelRaycastDetector);
    }

    /// <summary>Updates which boosters the player can use in this level, and how many there are.</summary>
    protected void UpdateBoosterButtons()
    {
        _boosterTutorials.ResetAndUpdateTutorialUnlockState();
        currentHintButton.UpdateBoosterButtonUi();
        currentUndoButton.UpdateBoosterButtonUi();
        magnetButton.UpdateBoosterButtonUi();
        currentShuffleButton.UpdateBoosterButtonUi();
        currentUndoButton.SceneObject.Active = BoosterData.BoosterConfigModel.isUndoOn;
        TryActivateMagnet();
    }

    protected void SlideBoostersIn(float at)
    {
        // Starts from below wherever the tray is now, so a repeated call shows the whole slide
        // again.
        boosterHolderRectTransform.AnchoredPosition = Below(5);
        sequence!.Insert(at, boosterHolderRectTransform.AnchoredTo(boosterHolderPosition, buttonShowUpDuration).Ease(buttonAnimationCurve));
    }

    private void SlideBoostersOut(float at, float part)
    {
        // Puts the tray back at rest first, even if a slide was interrupted, so that the way down
        // has the same length each time.
        boosterHolderRectTransform.AnchoredPosition = boosterHolderPosition;
        sequence!.Insert(at, boosterHolderRectTransform.AnchoredTo(Below(part), buttonShowUpDuration).Ease(buttonAnimationCloseCurve));
    }

    /// <summary>
    /// A smaller part goes further down: with a height of 2400, 3 lowers the tray by 800 and 5 by
    /// 480. Zero is not a usable value.
    /// </summary>
    private System.Numerics.Vector2 Below(float part) => boosterHolderPosition with { Y = boosterHolderPosition.Y - height / part };

    /// <summary>
    /// Used by both ways of closing, so that the bar no longer reacts to board events afterwards.
    /// Screens without a top bar pass through unharmed.
    /// </summary>
    private void StopTopUI()
    {
        topUISelectorInLevel?.DeActivateTimer();
        topUISelectorInLevel?.DeactivateBoardProgress();
    }
}

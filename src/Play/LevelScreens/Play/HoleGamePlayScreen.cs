/*
 * Runs the play screen through the life of a level. Activate releases a level that is still held,
 * stores the new one, lines up the opening animations on one sequence, binds timers and boosters,
 * and subscribes to the level's signals. While it is open, signals drive the freeze effect, the
 * trackers and the end of the tutorial. Both ways of closing end in Leave, which unbinds timers,
 * destroys trackers and drops the references to the level.
 */
using Core.ObjectPool;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core;
using Nelvora.Engine.Motion;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Masters;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Play;

/// <summary>Lies over the board of the hole game: clock and stars, goals, boosters, and what works on the hole.</summary>
[ScreenPlace(State = UIState.NORMALSEQUENCE)]
public sealed partial class HoleGamePlayScreen : PlayScreen, ITimeAddedEffect
{
    /// <summary>
    /// At most two trackers are visible at once, and the canvas gets order -1 while the screen
    /// closes.
    /// </summary>
    private const int TrackerLimit = 2, Behind = -1;
    private const float OpensAfter = 0.5f;

    private readonly List<HoleGameGoalBlockerTrackerView> _goalBlockerTrackersViews = [];
    /// <summary>
    /// Set from Activate until Leave. A value that is not null therefore tells Activate that the
    /// previous level was never released.
    /// </summary>
    private HoleGameLevelView? _levelView;
    private bool _isBonusLevel;
    private IHoleGameExtraXpPreBoosterController _extraXp = null!;
    private ILevelRecoveryModeStateProvider _recovery = null!;
    private INelvoMasterProgressService _masters = null!;
    private IGameStateManager _game = null!;
    private IObjectPool _pool = null!;

    [Inject]
    public void Receive(
        IHoleGameExtraXpPreBoosterController extraXp, ILevelRecoveryModeStateProvider recovery,
        INelvoMasterProgressService masters, IGameStateManager game, IObjectPool pool) =>
        (_extraXp, _recovery, _masters, _game, _pool) = (extraXp, recovery, masters, game, pool);

    public override string GetName() => "HoleGamePlayScreen";

    /// <summary>
    /// Arguments of another type are ignored without any change. The order matters below: level and
    /// sequence must be set before the calls that use them.
    /// </summary>
    public override void Activate(ScreenArguments? screenArguments)
    {
        if (screenArguments is not HoleGamePlayScreenArguments level)
            return;
        // A level that is begun again opens it without having closed it.
        if (_levelView != null)
            Leave();
        _screenArguments = level;
        _levelView = level.LevelView;
        _isBonusLevel = level.LevelState.IsBonusLevel;
        // Gives the flying items the hole of this level. Leave clears it again.
        _flyingItems.Hole = level.LevelView.PlayerView;
        StartNewSequence();
        SetCurrencyPanelVisibility();
        SetInteractable(true);
        canvas.Enabled = true;
        // In a bonus level the booster buttons aren't activated, the super booster is told not to
        // work, and SetUpLevelTutorial hides the tray.
        if (!_isBonusLevel)
            boosterButtonsHolder.Activate();
        sequence!.Append(canvasGroup.FadeTo(1, fadeAnimationOpenDuration));
        _extraXp.RegisterView(_extraXPPreBoosterView);
        // Also switched off in the daily quest, where the ordinary boosters are still activated.
        _superBoosterInLevelController.Initialize(works: !_isBonusLevel && _game.GameState != GameState.DAILYQUEST);
        // Puts the super booster among the other buttons by the level that unlocks it. The holder
        // already contains it, so only its sibling index changes.
        _superBoosterInLevelController.Whole.SiblingIndex = boosterButtonsHolder.PlaceOf(_superBoosterInLevelController.UnlockLevel);
        UpdateBoosterButtons();
        SlideBoostersIn(fadeAnimationOpenDuration);
        SlideTopIn(fadeAnimationOpenDuration);
        // Appended after the fade and both slides have been put on the sequence, so listeners hear
        // of the opening half a second later than those steps.
        sequence.Delay(OpensAfter).AppendCall(static () => SignalBus.Get<HoleGamePlayScreenActivateCompleted>().Invoke());
        _idleScenario.ExecuteSafe();
        ShowLevel(level.LevelLayout.LevelId);
        // Both timers follow the same remaining time, so the frozen one already shows the right
        // value when a freeze reveals it.
        levelTimer.BindTimer(level.LevelState.TimeLeft);
        _frozenTimer.BindTimer(level.LevelState.TimeLeft);
        _compassBoosterView.OnLevelStarted(level.LevelView, level.LevelState);
        SetUpLevelTutorial();
        CreateGoalBlockerTrackers(level.LevelLayout);
        // The booster type restricts this to the time freeze, so other boosters don't start the
        // frost.
        ListenWhileOpen<HoleGameBoosterActivationStateUpdateSignal>(OnFreezeBoosterActivationStateUpdate, BoosterType.TimeFreeze);
        ListenWhileOpen<HoleGameAllGoalsShownSignal>(() => timeBaseLevelTimerView.PlayWin(level.LevelState.TimeLeft.Value));
        ListenWhileOpen<HoleGameTogglePauseBoostersSignal>(_frost.TogglePauseResumeCurrentAnimation);
    }

    /// <summary>Lets the header come down, as the boosters come up. Before, the player sees the whole board.</summary>
    private void SlideTopIn(float at)
    {
        // Moves the parts away at once. The tween starts only at the given time, and until then
        // they would stand in their final places.
        Place(1);
        // Runs from 1, one header and one goal item away, through half that distance at 0.5, to 0,
        // the resting place.
        sequence!.Insert(at, Move.Value(1, 0, buttonShowUpDuration, Place).Ease(Ease.OutCubic));

        void Place(float away) => Array.ForEach(
            _top,
            part => Placing.RectOf(part).MotionOffset = new System.Numerics.Vector2(0, away * (HeaderHeight + HoleGameGoalProgressItemView.Height)));
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        // New screens open in front of it.
        canvas.Order = Behind;
        // Waits its turn on the sequence after the base class has run, while Leave below releases
        // the level at once.
        sequence!.AppendCall(_superBoosterInLevelController.DeActivateAll);
        Leave();
    }

    /// <summary>
    /// Closes without animation: the canvas goes off directly, and the signal is sent last, when
    /// the level has been released.
    /// </summary>
    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        base.DeactivateNow(closeScreenArguments);
        canvas.Enabled = false;
        Leave();
        SignalBus.Get<PlayScreenDeactivatedSignal>().Invoke();
    }

    /// <summary>Shows how many seconds are added. The clock takes them when the player has seen them.</summary>
    public async Task OnTimeAdded(float seconds)
    {
        _alarm.Active = false;
        // Fractions are cut off and not rounded: 5.9 seconds show "+5".
        _timeAddedText.SetNonLocalizedText($"+{MathF.Floor(seconds):0}");
        // The task ends with the scenario, so a caller that awaits it can hold back the clock
        // until then.
        await _addTimeScenario.ExecuteCommandsSafe();
    }

    /// <summary>
    /// The returned task lets the scenario take the flight as one of its steps.
    /// </summary>
    private Task FlyToClock() => _pool.FlyGoalItem(_flyingItems.SceneObject, Pieces.Picture("clock"), levelTimer.SceneObject);

    /// <summary>Shows the level's number in the player's progress, or its day. In the gallery, a level has only its own number.</summary>
    private void ShowLevel(int number) => _levelText.SetNonLocalizedText(_game.GameState switch
    {
        GameState.NOTINITIALIZED => LocalizationUtil.GetLocalizedLevelText(number),
        GameState.DAILYQUEST => LocalizationUtil.GetLocalizedDay(SignalBus.Get<OnDailyDateTimeChangedSignal>().SelectedDay),
        _ when _recovery.IsSnapshotFromExpiredEgt => LocalizationUtil.GetTranslation(LevelName.ExpiredRound),
        _ => LevelName.Next(_masters),
    });

    /// <summary>
    /// Reached from both ways of closing and from Activate. A second call finds no trackers and no
    /// level view, and has nothing more to release.
    /// </summary>
    private void Leave()
    {
        levelTimer.UnBindTimer();
        _frozenTimer.UnBindTimer();
        _compassBoosterView.OnLevelUnloaded();
        foreach (var tracker in _goalBlockerTrackersViews)
            tracker.SceneObject.Destroy();
        // The list must be emptied along with the objects, or the next level would sort and update
        // destroyed trackers.
        _goalBlockerTrackersViews.Clear();
        // The level view may be gone before the screen closes, so it is checked before its
        // joystick is switched off.
        if (_levelView.Alive())
            _levelView.SetJoystickActive(false);
        _levelView = null;
        _flyingItems.Hole = null;
    }

    /// <summary>Hides everything that a new player doesn't need yet.</summary>
    private void SetUpLevelTutorial()
    {
        // Progress of zero means a new player: no booster tray, settings button, stars or
        // joystick. The settings button returns with the tutorial's completion signal, while the
        // tray stays hidden for this level.
        var knowsTheGame = PlayerData.Progress > 0;
        ListenWhileOpen<HoleGameLevelTutorialCompletedSignal>(OnLevelTutorialCompleted);
        // Experienced players don't get the tray in a bonus level either, but they do keep the
        // settings button.
        _boosterTray.Active = knowsTheGame && !_isBonusLevel;
        settingsButton.SceneObject.Active = knowsTheGame;
        (knowsTheGame ? _timeOnScenario : _timeOffScenario).ExecuteSafe();
        _levelView!.SetJoystickActive(knowsTheGame);
    }

    private void OnLevelTutorialCompleted()
    {
        settingsButton.SceneObject.Active = true;
        // Once is enough, though the signal can come again with each goal that is reached.
        SignalBus.Get<HoleGameLevelTutorialCompletedSignal>().Unsubscribe(OnLevelTutorialCompleted);
    }

    private void OnFreezeBoosterActivationStateUpdate(HoleGameBoosterActivationStateUpdateData data)
    {
        // The countdown takes the current and the total duration, so it can begin partway through
        // a freeze. The end of a freeze only needs the other scenario.
        if (data.IsActive)
            _frost.PlayAnimationCountdown(data.CurrentDuration, data.TotalDuration);
        (data.IsActive ? _freezeScenario : _unfreesScenario).ExecuteSafe();
    }

    /// <summary>Creates the counters of gates and chests, the easiest ones first.</summary>
    private void CreateGoalBlockerTrackers(HoleGameLevelLayout layout)
    {
        // Without blocker data there is nothing to count, and the signal that updates trackers
        // isn't listened to.
        if (layout.BlockersConfigurationData?.GoalBlockerDataByType is not { } blockers)
            return;
        foreach (var group in blockers.Values.SelectMany(static groups => groups.Values))
        {
            // Skips groups that ask for nothing and those whose completion has already been shown.
            // A completed group whose animation is still due gets a tracker.
            if (group.BlockerGoalAmount < 1 || group is { IsCompleted: true, AnimationShown: true })
                continue;
            var tracker = new HoleGameGoalBlockerTrackerView(group.BlockerType == HoleGameBlockerType.Chest ? "chest" : "lock");
            _trackersHolder.Add(tracker);
            tracker.Initialize(group);
            _goalBlockerTrackersViews.Add(tracker);
        }
        Alike(_goalBlockerTrackersViews.Select(static tracker => tracker.Words));
        // The sort uses the trackers' own comparison. Its order sets the places in the row below
        // and also decides which ones UpdateTrackersView shows first.
        _goalBlockerTrackersViews.Sort();
        for (var i = 0; i < _goalBlockerTrackersViews.Count; i++)
            _goalBlockerTrackersViews[i].SceneObject.SiblingIndex = i;
        UpdateTrackersView();
        ListenWhileOpen<GoalBlockerTrackerShowHideScenarioSignal>(UpdateTrackersView);
    }

    private void UpdateTrackersView()
    {
        var shown = 0;
        foreach (var tracker in _goalBlockerTrackersViews)
        {
            // Completed trackers don't use up a place. Of four with the first completed, the
            // second and third are shown and the fourth waits; when the second is completed, the
            // next update brings the fourth in.
            var isShown = !tracker.IsCompleted && shown < TrackerLimit;
            shown += isShown ? 1 : 0;
            tracker.UpdateTrackerView(isShown);
        }
    }
}

/*
 * Turns the level's signals into changes of the hole: input locks, camera moves, effects and
 * scenarios. Subscribe registers the handlers in _signals, and Unsubscribe ends them together.
 * Movement can be forbidden for several reasons at once, so LockInput and UnlockInput share a
 * counter, and PlayerTouchMovement is enabled again when that reaches zero. The handlers for items
 * and powers lead on to ShowSwallow, UpdateLevel and Play.
 */
using Core.Signal;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class HoleGamePlayerView
{
    private readonly Listeners _signals = new();
    private int _inputLockCounter;

    private void Subscribe()
    {
        _signals.Listen<LevelPauseSignal>(LockInput);
        _signals.Listen<LevelContinueSignal>(UnlockInput);
        _signals.Listen<HoleGameLostSignal>(OnLost);
        _signals.Listen<HoleGameGoalsReachedSignal>(OnGoalsReached);
        _signals.Listen<HoleGameAllGoalsShownSignal>(LeapForJoy);
        _signals.Listen<LevelWonSignal>(LockInput);
        _signals.Listen<HoleGameSetJoystickVisualActiveSignal>(SetJoystickActive);
        _signals.Listen<TimeBaseLevelTimeStartedSignal>(OnTimeStarted);
        _signals.Listen<HoleGameExtraXPPreBoosterDeactivatedSignal>(OnExtraXpEnded);
        _signals.Listen<HoleGameSetJoystickMovementActiveSignal>(OnMovementAllowed);
        _signals.Listen<HoleGameItemConsumedSignal>(OnItemConsumed);
        _signals.Listen<TimeBaseLevelInputDetectedSignal>(OnMovementDetected);
        _signals.Listen<PowerItemStartedSignal>(OnPowerStarted);
        _signals.Listen<PowerItemEndedSignal>(OnPowerEnded);
        _signals.Listen<HoleGameBlockerTutorialsCompletedSignal>(OnTutorialCompleted);
    }

    private void Unsubscribe() => _signals.End();

    private void LockInput()
    {
        _inputLockCounter++;
        PlayerTouchMovement.Enabled = false;
    }

    private void UnlockInput()
    {
        // With two locks, the first unlock leaves 1 and the hole stays still; the second leaves 0
        // and frees it. An unlock without a lock stays at 0, so it can't cancel a lock that comes
        // later.
        _inputLockCounter = Math.Max(_inputLockCounter - 1, 0);
        if (_inputLockCounter == 0)
            PlayerTouchMovement.Enabled = true;
    }

    private void OnMovementAllowed(bool isAllowed)
    {
        if (isAllowed)
            UnlockInput();
        else
            LockInput();
    }

    private void OnMovementDetected()
    {
        _isMovementDetected = true;
        _shape.IsWaiting = false;
    }

    /// <summary>
    /// Takes LockInput off the pause signal alone, so LevelWonSignal can still lock the hole
    /// afterwards.
    /// </summary>
    private void OnGoalsReached(float secondsUntilWinScreen)
    {
        // The level's manager gets this signal after the hole, and pauses the level. The hole must not stop then, so that late prizes still fall in.
        SignalBus.Get<LevelPauseSignal>().Unsubscribe(LockInput);
        if (secondsUntilWinScreen > 0)
            Feast();
    }

    private void OnSizeIncreaseChanged(bool isOn) => (isOn ? _expandBoosterOnScenario : _expandBoosterOffScenario).ExecuteSafe();
    private void OnMagnetChanged(bool isOn) => (isOn ? _magnetOnScenario : _magnetOffScenario).ExecuteSafe();
    private void OnExtraXpEnded() => _xpExtraOffScenario.ExecuteSafe();

    private void OnLost(HoleGameLoseReason reason)
    {
        if (reason == HoleGameLoseReason.BombExploded)
            _bombExplodeScenario.ExecuteSafe();
    }

    private void OnItemConsumed(int itemIndex, string itemId)
    {
        // Without a level view, or when the item is no longer found, the size is zero and the
        // swallow is shown with strength 0.
        var size = _gameController.LevelView?.ItemsView.GetSpawnedItem(itemIndex)?.GetWorldBounds().Size ?? default;
        // The item's mean edge divided by the hole's diameter: (sum / 3) / (2 * radius). A cube
        // with edges of 1.63 in a hole of radius 1.63 gives 4.89 / 9.78 = 0.5.
        ShowSwallow((size.X + size.Y + size.Z) / (6 * HoleRadius));
        if (_gameConfiguration.IsItemExist(itemId) && _gameConfiguration.TryGetConfig(itemId, out var config))
            Play(config!.VisualItemConfig.OnConsumeEffectId);
    }

    private void OnPowerStarted(HoleGameItemPowerType power)
    {
        // The level itself hasn't changed. It is passed again so that the hole's size is worked
        // out anew, now that the power counts.
        if (power == HoleGameItemPowerType.SizeDecrease)
            UpdateLevel(_levelState!.PlayerLevel.Value, animate: true, ignoreZoom: false);
        // The effect's id is built from the enum member's name, as in "SizeDecrease_start", so
        // renaming a member changes the id that is looked up.
        Play($"{power}_start");
    }

    private void OnPowerEnded(HoleGameItemPowerType power)
    {
        if (power == HoleGameItemPowerType.SizeDecrease)
            UpdateLevel(_levelState!.PlayerLevel.Value, animate: true, ignoreZoom: false);
        Play($"{power}_end");
    }

    /// <summary>A player who has moved the hole between two lessons is already playing.</summary>
    private void OnTutorialCompleted(bool hadNone)
    {
        // During the intro, the camera's place depends on whether there were lessons. After it,
        // the camera's look is released only if there were some.
        if (_isIntroAnimationPlaying)
            SetCameraPosition(!hadNone).Forget();
        else if (!hadNone)
            CameraFollow.ReleaseLookAt(LookSeconds, Ease.Linear).Forget();
    }
}

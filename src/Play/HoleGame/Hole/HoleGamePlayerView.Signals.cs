using Core.Signal;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class HoleGamePlayerView
{
    private int _inputLockCounter;

    private void Subscribe()
    {
        SignalBus.Get<LevelPauseSignal>().Subscribe(LockInput);
        SignalBus.Get<LevelContinueSignal>().Subscribe(UnlockInput);
        SignalBus.Get<HoleGameLostSignal>().Subscribe(OnLost);
        SignalBus.Get<HoleGameGoalsReachedSignal>().Subscribe(OnGoalsReached);
        SignalBus.Get<LevelWonSignal>().Subscribe(LockInput);
        SignalBus.Get<HoleGameSetJoystickVisualActiveSignal>().Subscribe(SetJoystickActive);
        SignalBus.Get<TimeBaseLevelTimeStartedSignal>().Subscribe(OnTimeStarted);
        SignalBus.Get<HoleGameExtraXPPreBoosterDeactivatedSignal>().Subscribe(OnExtraXpEnded);
        SignalBus.Get<HoleGameSetJoystickMovementActiveSignal>().Subscribe(OnMovementAllowed);
        SignalBus.Get<HoleGameItemConsumedSignal>().Subscribe(OnItemConsumed);
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Subscribe(OnMovementDetected);
        SignalBus.Get<PowerItemStartedSignal>().Subscribe(OnPowerStarted);
        SignalBus.Get<PowerItemEndedSignal>().Subscribe(OnPowerEnded);
        SignalBus.Get<HoleGameBlockerTutorialsCompletedSignal>().Subscribe(OnTutorialCompleted);
    }

    private void Unsubscribe()
    {
        SignalBus.Get<LevelPauseSignal>().Unsubscribe(LockInput);
        SignalBus.Get<LevelContinueSignal>().Unsubscribe(UnlockInput);
        SignalBus.Get<HoleGameLostSignal>().Unsubscribe(OnLost);
        SignalBus.Get<HoleGameGoalsReachedSignal>().Unsubscribe(OnGoalsReached);
        SignalBus.Get<LevelWonSignal>().Unsubscribe(LockInput);
        SignalBus.Get<HoleGameSetJoystickVisualActiveSignal>().Unsubscribe(SetJoystickActive);
        SignalBus.Get<TimeBaseLevelTimeStartedSignal>().Unsubscribe(OnTimeStarted);
        SignalBus.Get<HoleGameExtraXPPreBoosterDeactivatedSignal>().Unsubscribe(OnExtraXpEnded);
        SignalBus.Get<HoleGameSetJoystickMovementActiveSignal>().Unsubscribe(OnMovementAllowed);
        SignalBus.Get<HoleGameItemConsumedSignal>().Unsubscribe(OnItemConsumed);
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Unsubscribe(OnMovementDetected);
        SignalBus.Get<PowerItemStartedSignal>().Unsubscribe(OnPowerStarted);
        SignalBus.Get<PowerItemEndedSignal>().Unsubscribe(OnPowerEnded);
        SignalBus.Get<HoleGameBlockerTutorialsCompletedSignal>().Unsubscribe(OnTutorialCompleted);
    }

    private void LockInput()
    {
        _inputLockCounter++;
        PlayerTouchMovement.Enabled = false;
    }

    private void UnlockInput()
    {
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

    private void OnMovementDetected() => _isMovementDetected = true;

    private void OnGoalsReached(float secondsUntilWinScreen)
    {
        SignalBus.Get<LevelPauseSignal>().Unsubscribe(LockInput);
        if (secondsUntilWinScreen > 0)
            Rejoice().Forget();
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
        ShowSwallow();
        if (_gameConfiguration.IsItemExist(itemId) && _gameConfiguration.TryGetConfig(itemId, out var config))
            Play(config!.VisualItemConfig.OnConsumeEffectId);
    }

    private void OnPowerStarted(HoleGameItemPowerType power)
    {
        if (power == HoleGameItemPowerType.SizeDecrease)
            UpdateLevel(_levelState!.PlayerLevel.Value, animate: true, ignoreZoom: false);
        Play($"{power}_start");
    }

    private void OnPowerEnded(HoleGameItemPowerType power)
    {
        if (power == HoleGameItemPowerType.SizeDecrease)
            UpdateLevel(_levelState!.PlayerLevel.Value, animate: true, ignoreZoom: false);
        Play($"{power}_end");
    }

    private void OnTutorialCompleted(bool isImmediate) => SetCameraPosition(animate: !isImmediate).Forget();
}

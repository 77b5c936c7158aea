/*
 * Runs attempts at a stage and decides what follows each one. StartGame enters the stage
 * environment, and Begin builds a StageAttempt whose Won and Lost events lead to ShowWinPopup and
 * ShowLosePopup. Closing the win popup returns to the lobby; closing the lose popup ends in
 * OnLosePopupClosed, where two flags choose between a restart, the lobby and a wait for the store.
 * EndAttempt clears what the attempt holds, DeinitializeStage also returns to the lobby, and
 * CloseStage first announces that the player leaves.
 */
using Modules.MiniGameLiveOp.MiniGames.SaveThePiggy.Runtime;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SecondaryProgression.Runtime;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>Shows an attempt at a stage and its result. Then the player can try again or return to the lobby.</summary>
public sealed class SaveThePiggyGameController(
    ISaveThePiggyStageController[] stageControllers, ISecondaryProgressionEnvironmentService environment,
    ISaveThePiggyDataProvider dataProvider, ISaveThePiggyCooldownController cooldown, ISaveThePiggyTutorialController tutorial,
    ISaveThePiggyHintController hint, ISaveThePiggyBalance balance, IOfflineService offline, IPopupService popups, ILogger logger)
    : ISaveThePiggyGameController
{
    private readonly Listeners _whileLost = new();
    /// <summary>
    /// Its token lasts from one call of Show to the next or to EndAttempt, and is also given to a
    /// video started from the lose popup.
    /// </summary>
    private readonly Turn _popup = new();
    private StageAttempt? _attempt;
    private SaveThePiggyStageData? _stageData;
    private string _currentEventId = "";
    private IPopupView? _losePopup;
    /// <summary>
    /// Both must be set before the lose popup closes, because OnLosePopupClosed reads them.
    /// ShowLosePopup resets them, or a retry chosen after one loss would close the popup of the
    /// next.
    /// </summary>
    private bool _skipSucceeded, _isTempClose;

    public GameState CurrentState => CurrentStageState?.CurrentState.Value ?? GameState.End;
    public SaveThePiggyStageState? CurrentStageState => _attempt?.State;
    public SaveThePiggyAttackerConfig AttackerConfig { get; } = new();

    private static ScreenManager Screens => UIContainer.Instance?.screenManager ?? throw new InvalidOperationException("there are no screens yet");

    public void StartGame(SaveThePiggyStageData? stageData, string eventId, bool shouldNormalize)
    {
        if (stageData == null)
        {
            logger.Error("[SaveThePiggyGameController] StartGame called with null stageData!", SaveThePiggyStrategy.LOG_TAG);
            return;
        }
        // A restart passes here too, so it counts as another attempt; a call without stage data
        // doesn't.
        balance.IncrementAttemptNum();
        _stageData = stageData;
        _currentEventId = eventId;
        environment.EnterStage(SaveThePiggyGameScreen.ScreenName);
        try
        {
            Begin(stageData, shouldNormalize);
        }
        catch (Exception error)
        {
            // The player must not be left between lobby and stage.
            logger.Error($"[SaveThePiggyGameController] {error.Message}\n{error.StackTrace}", SaveThePiggyStrategy.LOG_TAG);
            CloseStage();
        }
    }

    public void CloseStage()
    {
        SignalBus.Get<SaveThePiggyCloseSignal>().Invoke();
        DeinitializeStage();
    }

    public void DeinitializeStage()
    {
        EndAttempt();
        environment.ReturnToLobby();
    }

    public void EndAttempt()
    {
        tutorial.CancelStep3();
        _whileLost.End();
        _popup.End();
        // With the field empty, OnLosePopupClosed does nothing if the popup closes later.
        _losePopup = null;
        _attempt?.End();
        _attempt = null;
    }

    private void Begin(SaveThePiggyStageData stageData, bool shouldNormalize)
    {
        var isTutorial = tutorial.ShouldShowStep3(stageData.StageIndex);
        // Kept in the field before the screen opens and the controllers start, so that if either
        // throws, CloseStage in StartGame can end the attempt.
        var attempt = _attempt = new StageAttempt(stageData, shouldNormalize, isTutorial, AttackerConfig, stageControllers);
        attempt.Won += () => ShowWinPopup(attempt.State).Forget();
        attempt.Lost += reason => ShowLosePopup(reason).Forget();
        attempt.State.IsShowingTutorial = isTutorial;
        dataProvider.IsHintEnabled = !isTutorial && hint.CanShowHint;
        // The value is passed from FromStage on: with FromStage 3, index 2 gives null and index 3
        // gives the value.
        var pointing = dataProvider.GetConfig()?.HintAnimation is { } hand && dataProvider.CurrentStageIndex >= hand.FromStage
            ? hand.Value : (float?)null;
        Screens.OpenScreen(SaveThePiggyGameScreen.ScreenName, new SaveThePiggyGameScreenArguments(attempt.State, hint.CanShowHint, pointing));
        attempt.Begin(this);
        if (isTutorial)
            tutorial.ShowStep3Async().Forget();
    }

    /// <summary>The stage is in the world's units already.</summary>
    private void RestartStage()
    {
        // The old attempt and its screen go before StartGame opens a screen of the same name.
        // There is no ReturnToLobby, as the player stays in the stage.
        EndAttempt();
        Screens.CloseScreenNow(SaveThePiggyGameScreen.ScreenName);
        SignalBus.Get<SaveThePiggyStageRestartedSignal>().Invoke();
        StartGame(_stageData, _currentEventId, shouldNormalize: false);
    }

    private async Task ShowWinPopup(SaveThePiggyStageState state)
    {
        var rewards = dataProvider.GetStageConfig(state.StageData.StageIndex)?.Rewards;
        if (await Show(SaveThePiggyWinScreen.Address, new SaveThePiggyWinScreenPopupData(state.Stars.Value, rewards)) is { } popup)
            popup.OnClosed += DeinitializeStage;
    }

    private async Task ShowLosePopup(LoseReason reason)
    {
        var scenario = cooldown.GetSkipScenarioType();
        if (scenario == CooldownSkipScenarioType.NoSkip)
        {
            DeinitializeStage();
            return;
        }
        _losePopup = null;
        _skipSucceeded = false;
        _isTempClose = false;
        var data = new SaveThePiggyLoseScreenPopupData(
            scenario, cooldown.CoinSkipCost, cooldown.CooldownRemaining, SkipWithAd, () => SkipWithCoins(reason), TryAgain, reason);
        // Heard from before the popup opens: if the pause ends meanwhile, TryAgain sets
        // _skipSucceeded but finds no popup to close, and the check after the wait closes it.
        _whileLost.Listen<SaveThePiggyCooldownEndedSignal>(TryAgain);
        if (await Show(SaveThePiggyLoseScreenView.Address, data) is not { } popup)
            return;
        _losePopup = popup;
        popup.OnClosed += OnLosePopupClosed;
        // Chosen while it still opened.
        if (_skipSucceeded)
            CloseLosePopup();
    }

    /// <summary>Without its popup, an attempt is over for good.</summary>
    private async Task<IPopupView?> Show<T>(string address, T data)
    {
        var token = _popup.Begin();
        var popup = await popups.ShowAsync(new AddressableAsset(address), data, token);
        // No popup and no cancellation means that it failed to open, so the player goes to the
        // lobby. After a cancellation nothing more is done here, and even a popup that did open is
        // withheld from the caller.
        if (popup == null && !token.IsCancellationRequested)
            DeinitializeStage();
        return token.IsCancellationRequested ? null : popup;
    }

    private void SkipWithAd()
    {
        // No callback is passed: a restart comes through SaveThePiggyCooldownEndedSignal, which
        // ShowLosePopup listens to.
        if (!offline.RefuseOffline(FloatingMessageType.SecondaryOffline))
            cooldown.SkipWatchAdWithCancellationToken(_popup.Token);
    }

    private void SkipWithCoins(LoseReason reason) => cooldown.SkipWithCoins(TryAgain, OnStoreOpen, () => ShowLosePopup(reason).Forget());

    /// <summary>Chosen by the player, or the pause is over: by itself, for coins or for a video.</summary>
    private void TryAgain()
    {
        _skipSucceeded = true;
        CloseLosePopup();
    }

    private void OnStoreOpen()
    {
        _isTempClose = true;
        CloseLosePopup();
    }

    private void CloseLosePopup() => _losePopup?.Close();

    private void OnLosePopupClosed()
    {
        if (_losePopup is not { } popup)
            return;
        popup.OnClosed -= OnLosePopupClosed;
        _losePopup = null;
        _whileLost.End();
        // The store was opened: the lost attempt stays in place, and the last callback given to
        // SkipWithCoins can show the lose popup again.
        if (_isTempClose)
            return;
        if (_skipSucceeded)
            RestartStage();
        else
            DeinitializeStage();
    }
}

/*
 * Keeps the waiting time between two attempts and offers ways to end it early. Activate saves the
 * end of the pause as a time on the server's clock, Tick turns it into the remaining time that
 * others can watch, and Reset clears both and sends the ended signal. Coins and a watched video
 * both lead to Reset, while the store only brings the player back to the list of stages.
 * Initialize has to come first, since the costs, the length and the saved pause depend on its
 * config. Deinitialize stops the work but leaves the saved end in place.
 */
using Modules.MiniGameLiveOp.MiniGames.SaveThePiggy.Runtime;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Storage;
using Nelvora.Game.Ads;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SecondaryProgression.Runtime;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;

/// <summary>How a player may shorten the pause between two attempts.</summary>
public enum CooldownSkipScenarioType
{
    /// <summary>
    /// Neither coins nor a video can be used now. This is also the answer without a pause, as
    /// GetSkipScenarioType checks it first.
    /// </summary>
    NoSkip = 0,
    CoinSkip = 1,
    AdSkip = 2,
    CombinedSkip = 3,

    /// <summary>There is no pause.</summary>
    NotEligible = 4,
}

public interface ISaveThePiggyCooldownController
{
    BindableProperty<TimeSpan> CooldownRemaining { get; }
    bool IsActive { get; }
    int CoinSkipCost { get; }
    bool HasRewardedAds { get; }
    void Initialize(SecondaryProgressionConfig config);
    void Deinitialize();
    CooldownSkipScenarioType GetSkipScenarioType();

    /// <param name="nextTimestamp">The time on the server's clock, in milliseconds, until which the next attempt has to wait.</param>
    void Activate(long nextTimestamp);

    /// <summary>Ends the waiting time before the next attempt. The signal is sent even if there was none.</summary>
    void Reset();

    /// <summary>Called from the list of stages.</summary>
    void SkipWithCoins();

    /// <summary>Called from a lost stage, which decides what happens then.</summary>
    void SkipWithCoins(Action? onSuccess, Action? onStoreOpen, Action? onStoreClose);
    void SkipWatchAdWithCancellationToken(CancellationToken token);
    void OpenStore();
    Task ShowCombinedPopup();
}

/// <summary>After an attempt there is a pause, which survives a restart. Coins or a video end it.</summary>
public sealed class SaveThePiggyCooldownController(
    ISaveThePiggyDataProvider dataProvider, ISaveThePiggyBalance balance, ITimeProvider timeProvider,
    IPlayerState playerState, IRewardedAdsService rewardedAds, IPopupService popups, ILogger logger)
    : ISaveThePiggyCooldownController, ITickable
{
    public const string PopupAddress = "STP_CooldownPopUp";
    private const string PopupName = "skip_cooldown_popup", MainPopup = "main_popup",
        Tag = SaveThePiggyStrategy.LOG_TAG, Placement = RewardedAdsConsts.SaveThePiggyCooldown;

    private readonly Listeners _signals = new(), _untilPopupOpens = new();
    /// <summary>
    /// Its token goes to the combined popup and to a video started from there, so Deinitialize ends
    /// both.
    /// </summary>
    private readonly Turn _popup = new();
    private SecondaryProgressionConfig? _config;
    /// <summary>
    /// Null until the combined popup has been shown, and again after it has closed.
    /// </summary>
    private IPopupView? _combinedPopupRef;
    /// <summary>
    /// In milliseconds of the server's clock, 0 for no pause. It can be earlier than the saved
    /// value, because GoOn limits it.
    /// </summary>
    private long _cachedCooldownResetAt;
    /// <summary>
    /// _isActive lets Tick run, while the public IsActive is read from the remaining time.
    /// _combinedPopupOpened remembers that the store was opened from the combined popup.
    /// </summary>
    private bool _isActive, _combinedPopupOpened;

    public BindableProperty<TimeSpan> CooldownRemaining { get; } = new();
    public bool IsActive => CooldownRemaining.Value > TimeSpan.Zero;
    public int CoinSkipCost => _config?.SkipCoins?.Value ?? 0;
    public bool HasRewardedAds => rewardedAds.CanShow(Placement);

    private int CooldownSeconds => _config?.CooldownSecs?.Value ?? 0;
    /// <summary>
    /// A cost above 0 proves that the config and its SkipCoins exist, so the second half may read
    /// them without a check.
    /// </summary>
    private bool HasCoinSkip => CoinSkipCost > 0 && dataProvider.CurrentStageIndex >= _config!.SkipCoins!.FromStage;
    /// <summary>
    /// Also needs a running pause, so that no coins are taken when there is nothing to skip.
    /// </summary>
    private bool CanSkipWithCoins => HasCoinSkip && _isActive;
    /// <summary>
    /// Without a configured stage the pause applies from stage 0.
    /// </summary>
    private bool HasPause => dataProvider.CurrentStageIndex >= (_config?.CooldownSecs?.FromStage ?? 0);

    /// <summary>The configured seconds and one more: what the player reads is rounded.</summary>
    private long EndOfOneThatBeginsNow => timeProvider.ServerTimeInMilliseconds + (CooldownSeconds + 1) * 1000L;

    public void Initialize(SecondaryProgressionConfig config)
    {
        _config = config;
        // Needs _config. Without it the length would count as 0, and a saved pause would be cut to
        // one second.
        GoOn();
        _signals.Listen<SaveThePiggyCooldownStartSignal>(OnCooldownStart);
        _signals.Listen<SaveThePiggyCooldownResetSignal>(Reset);
    }

    public void Deinitialize()
    {
        _signals.End();
        _untilPopupOpens.End();
        _popup.End();
        // Stops Tick. The saved end is not touched, so the next Initialize goes on with the same
        // pause.
        _isActive = false;
    }

    public void Tick()
    {
        if (!_isActive)
            return;
        var left = _cachedCooldownResetAt - timeProvider.ServerTimeInMilliseconds;
        // Reaching the end goes through Reset, so a pause that runs out sends the same signal as a
        // skipped one. Reset clears _isActive, and the following ticks do nothing.
        if (left < 1)
            Reset();
        else
            CooldownRemaining.Value = TimeSpan.FromMilliseconds(left);
    }

    public void Activate(long nextTimestamp)
    {
        try
        {
            // Saved before the fields are set: if this throws, the error is logged and no new
            // pause begins here.
            balance.SetCooldownResetAt(nextTimestamp);
            _cachedCooldownResetAt = nextTimestamp;
            _isActive = true;
            // Sets the remaining time at once, without waiting for the next frame. An end that has
            // already passed leads straight to Reset.
            Tick();
        }
        catch (Exception error)
        {
            logger.Error("Failed to start cooldown: " + error.Message, Tag);
        }
    }

    public void Reset()
    {
        // A reset paid with coins runs inside SaveOrUndo. If that is undone, GoOn reads the saved
        // end again and the pause continues.
        PlayerPrefs.Current.IfUndone(GoOn);
        // Reports that this causes still name the time that was left.
        SignalBus.Get<SaveThePiggyCooldownEndedSignal>().Invoke();
        _isActive = false;
        // With the pause over, a return from the store no longer needs to bring the combined popup
        // back.
        _combinedPopupOpened = false;
        _cachedCooldownResetAt = 0;
        balance.SetCooldownResetAt(0);
        CooldownRemaining.Value = TimeSpan.Zero;
    }

    /// <summary>
    /// The order matters: ways to skip are checked before the pause. With no pause but a video
    /// ready the answer is NotEligible; with a pause, a video and no coin skip it is AdSkip.
    /// </summary>
    public CooldownSkipScenarioType GetSkipScenarioType() =>
        !HasCoinSkip && !HasRewardedAds ? CooldownSkipScenarioType.NoSkip
        : !IsActive ? CooldownSkipScenarioType.NotEligible
        : !HasCoinSkip ? CooldownSkipScenarioType.AdSkip
        : HasRewardedAds ? CooldownSkipScenarioType.CombinedSkip
        : CooldownSkipScenarioType.CoinSkip;

    public void SkipWithCoins() => UseCoins(onSuccess: null, HandleStoreOpen, HandleStoreClosed);

    /// <summary>
    /// The caller's actions replace the handling of the combined popup and the list of stages. The
    /// signal about missing coins is still sent, and whether something was bought is not passed on.
    /// </summary>
    public void SkipWithCoins(Action? onSuccess, Action? onStoreOpen, Action? onStoreClose) => UseCoins(
        onSuccess,
        () =>
        {
            onStoreOpen?.Invoke();
            SignalBus.Get<SaveThePiggyOutOfCoinsSignal>().Invoke(CoinSkipCost);
        },
        () => onStoreClose?.Invoke());

    public void SkipWatchAdWithCancellationToken(CancellationToken token) => WatchAd(token).Forget();
    public void OpenStore() => new OpenStoreCallbackCommand(HandleStoreOpen, _ => HandleStoreClosed()).Execute();

    public async Task ShowCombinedPopup()
    {
        _combinedPopupRef = await popups.ShowAsync(
            new AddressableAsset(PopupAddress),
            new SaveThePiggyCooldownPopupData(CoinSkipCost, SkipWatchAd, SkipWithCoins),
            _popup.Begin());
        SignalBus.Get<SaveThePiggyPopupOpenedSignal>().Invoke(PopupName, MainPopup);
        // ShowAsync can give null when nothing was shown, and then there is nothing to subscribe
        // to.
        _combinedPopupRef?.OnClosed += OnCombinedPopupClose;
    }

    /// <summary>Continues with the saved pause.</summary>
    private void GoOn()
    {
        // The pause may have been set by a clock that was ahead.
        _cachedCooldownResetAt = Math.Min(balance.GetCooldownResetAt(), EndOfOneThatBeginsNow);
        // A saved 0, or an end that passed while the player was away, leaves the pause inactive
        // without a signal. With 60 configured seconds and a saved end ten minutes ahead, the
        // limit above makes it 61 seconds.
        _isActive = timeProvider.ServerTimeInMilliseconds < _cachedCooldownResetAt;
        if (_isActive)
            Tick();
    }

    private void UseCoins(Action? onSuccess, Action onStoreOpen, Action onStoreClosed)
    {
        if (!CanSkipWithCoins)
            return;
        new TryUseCoinsCommand(playerState, CoinSkipCost, () =>
        {
            // Before Reset, which sets the remaining time to zero. With 45.9 seconds left, the
            // report says 45.
            logger.Guard(ReportSpent, Tag);
            Reset();
            // Still inside the payment, so if this throws, the coins are given back as well.
            onSuccess?.Invoke();
        }, onStoreOpen, _ => onStoreClosed()).Execute();
    }

    private void ReportSpent() =>
        SignalBus.Get<SaveThePiggySpentCoinsSignal>().Invoke(new SaveThePiggySpentPayload(CoinSkipCost, (int)CooldownRemaining.Value.TotalSeconds));

    private void OnCooldownStart()
    {
        // The length is checked by itself because one second is added to it: a configured 0 would
        // otherwise make a pause of one second.
        if (HasPause && CooldownSeconds > 0)
            Activate(EndOfOneThatBeginsNow);
    }

    private void HandleStoreOpen()
    {
        SignalBus.Get<SaveThePiggyOutOfCoinsSignal>().Invoke(CoinSkipCost);
        // Read before Close, since closing clears the reference in OnCombinedPopupClose.
        _combinedPopupOpened = _combinedPopupRef is { IsClosed: false };
        _combinedPopupRef?.Close();
    }

    /// <summary>Returns to the popup that the player has left.</summary>
    private void HandleStoreClosed()
    {
        // Listens before the signal below asks for the list of stages, because the combined popup
        // comes back once that list has opened.
        if (_combinedPopupOpened)
            _untilPopupOpens.Listen<SaveThePiggyStagesPopupOpenedSignal>(OnStagesPopupOpened, dataProvider.EventId);
        SignalBus.Get<MiniGameShowPopupSignal>().Invoke(dataProvider.EventId, "StoreClosed");
    }

    private void OnStagesPopupOpened(string reason)
    {
        // Once is enough: later openings of the list must not bring the popup back.
        _untilPopupOpens.End();
        ShowCombinedPopup().Forget();
    }

    private void OnCombinedPopupClose()
    {
        // Unsubscribes while the reference is still there, then drops it, so that a store opened
        // later from the list doesn't count as opened from this popup.
        _combinedPopupRef?.OnClosed -= OnCombinedPopupClose;
        _combinedPopupRef = null;
        SignalBus.Get<SaveThePiggyPopupClosedSignal>().Invoke(PopupName, MainPopup);
    }

    private void SkipWatchAd()
    {
        if (HasRewardedAds)
        {
            WatchAd(_popup.Token).Forget();
            return;
        }
        // With no video ready the player gets a message, and the pause goes on.
        SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.SecondaryMaxCapping);
        SignalBus.Get<RewardedAdsNotShownSignal>().Invoke(Placement);
    }

    private async Task WatchAd(CancellationToken token)
    {
        SignalBus.Get<RewardedAdsButtonClickSignal>().Invoke(Placement);
        // Stays as it is if an exception comes before the service has named an error.
        var problem = RewardedAdsError.Unspecified;
        try
        {
            var (isShown, error) = await rewardedAds.ShowAd(Placement, token);
            if (isShown)
            {
                // The pause ends only after the service says that the video was shown.
                Reset();
                SignalBus.Get<SaveThePiggySkipCooldownUsingAdSignal>().Invoke(true);
                return;
            }
            problem = error;
            logger.Error($"Failed to show rewarded ad: {error}", Tag);
        }
        catch (Exception error)
        {
            logger.Error("Exception during rewarded ad: " + error.Message, Tag);
        }
        // Reached both when the video wasn't shown and after an exception, so both are reported
        // alike, with the pause left to run.
        SignalBus.Get<SaveThePiggySkipCooldownUsingAdSignal>().Invoke(false);
        SignalBus.Get<SaveThePiggyNoVideoSignal>().Invoke(problem);
        SignalBus.Get<RewardedAdsErrorTooltipShownSignal>().Invoke(
            new RewardedAdsErrorAnalyticsPayload { PlacementName = Placement, Type = $"{problem}" });
    }
}

/*
 * Decides whether an interstitial may be shown at a given moment and takes it from the request to
 * the end. A ShowInterstitialAdSignal puts one action into the sequencer, and Show runs TryShow,
 * which counts the attempt, asks CanShow, waits for a loaded ad and shows it. Times of ads and
 * purchases, attempts and the counter live in the shared state, where CanShow reads them for its
 * pauses. InitializeConfig has to come first; until then each request is refused as disabled.
 */
using Data.DataBaseNS;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.Texts;
using Nelvora.Game.Outside.Advertising;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.Ads;

public interface IInterstitialAdsService
{
    void InitializeConfig(InterstitialAdsConfig? config);
    bool CanShow(InterstitialAdTrigger trigger, out InterstitialAdsError error);

    /// <summary>Counts the attempt, and returns the reason if there was no advertisement. Never throws.</summary>
    Task<(bool IsShown, InterstitialAdsError Error)> Show(InterstitialAdTrigger trigger, CancellationToken token);
    void SetAnalyticsData();
    InterstitialAdsAnalyticsData GetAnalyticsData();
}

public sealed record InterstitialAdsAnalyticsData(
    string? ConfigurationName, int UnlockLevel, int InterstitialAdsCounter, int NoAdsPromotionIndication,
    int? InterstitialAdsIndication, bool InterstitialAdsActivated, bool ActivationAnalyticReported);

/// <summary>Decides whether an advertisement may come between two moments of the game, and shows it in its turn among the popups.</summary>
public sealed class InterstitialAdsService(
    ILogger logger, ITimeProvider time, IInternetService internet, IPopupService popups, IActionSequencerService actionSequencer,
    IInterstitialAdsDynamicCurrencyService noAds, IAdsManager ads, IInterstitialAdsState state) : GameService, IInterstitialAdsService
{
    private const string Tag = "interstitial_ads";
    /// <summary>
    /// Gives the player time to read the notice even if the ad is already loaded.
    /// </summary>
    private const float LeastSecondsOfTransition = 1;

    private readonly InterstitialAdsPopUpsController _adsPopUpsController = new(popups);
    private IInterstitialAdsConfig? _config;
    private ShowInterstitialAdAction? _showAdAction;

    private bool IsEnabled => _config?.Enabled == true;
    /// <summary>
    /// False without settings. Code that comes after this check may therefore use Settings without
    /// asking for null.
    /// </summary>
    private bool IsUnlocked => _config?.Settings is { } settings && PlayerData.Progress >= settings.InterstitialAdsUnlockLevel;
    private bool HasNoAds => noAds.CurrencyAmount > 0;

    public override Task InitializeAsync()
    {
        Listen<RewardedAdFinishedSignal>((AdInfo _, string _) => state.SetLastRewardedAdTime(time.UtcNow));
        Listen<InterstitialAdsInAppPurchaseSuccess>((string _) => state.SetLastPurchaseTime(time.UtcNow));
        Listen<ShowInterstitialAdSignal>(Queue);
        return Task.CompletedTask;
    }

    /// <summary>
    /// A missing configuration becomes an empty one, in which Enabled is false.
    /// </summary>
    public void InitializeConfig(InterstitialAdsConfig? config) => _config = config ?? new InterstitialAdsConfig();
    public void SetAnalyticsData() => state.SetAnalyticsData(true);

    public InterstitialAdsAnalyticsData GetAnalyticsData() => new(
        _config?.ConfigurationName, _config?.Settings?.InterstitialAdsUnlockLevel ?? 0, state.InterstitialAdsCounter, HasNoAds ? 1 : 0,
        !IsEnabled ? null : IsUnlocked ? 1 : 0, IsUnlocked, state.WasActivationAnalyticReported);

    public bool CanShow(InterstitialAdTrigger trigger, out InterstitialAdsError error)
    {
        // The first reason that applies is returned, so the order decides what is reported.
        // IsUnlocked must stay before the pauses, because it makes sure that Settings exists. With
        // a frequency of 3, attempt counts 0, 3 and 6 pass, while 1, 2 and 4 give FrequencyNotMet.
        error = !IsEnabled ? InterstitialAdsError.FeatureDisabled
            : HasNoAds ? InterstitialAdsError.NoAdsPack
            : !IsUnlocked ? InterstitialAdsError.BelowUnlockLevel
            : !_config!.HasTrigger(trigger) ? InterstitialAdsError.NotSupportedTrigger
            : _config.GetFrequency(trigger) is > 0 and var frequency && state.TriggerAttempts.GetValueOrDefault(trigger) % frequency != 0
                ? InterstitialAdsError.FrequencyNotMet
            : IsTooSoon(state.LastInterstitialAdTime, _config.Settings!.CooldownLastInterstitialAdMin) ? InterstitialAdsError.CooldownLastInterstitial
            : IsTooSoon(state.LastRewardedAdTime, _config.Settings.CooldownLastRewardedAdMin) ? InterstitialAdsError.CooldownLastRewarded
            : IsTooSoon(state.LastPurchaseTime, _config.Settings.CooldownLastPurchaseMin) ? InterstitialAdsError.CooldownLastPurchase
            : InterstitialAdsError.NoError;
        return error == InterstitialAdsError.NoError;
    }

    public async Task<(bool IsShown, InterstitialAdsError Error)> Show(InterstitialAdTrigger trigger, CancellationToken token)
    {
        try
        {
            var error = await TryShow(trigger, token);
            return (error == InterstitialAdsError.NoError, error);
        }
        catch (OperationCanceledException)
        {
            // A cancelled wait is expected, so it gets its own reason and isn't logged as an
            // error.
            return (false, InterstitialAdsError.Canceled);
        }
        catch (Exception error)
        {
            logger.Error($"Exception in Show: {error}", Tag);
            return (false, InterstitialAdsError.Unspecified);
        }
    }

    /// <summary>
    /// A pause of 1.5 minutes refuses after 80 seconds and allows again at exactly 90. A time that
    /// was never set lies so far back that it doesn't refuse.
    /// </summary>
    private bool IsTooSoon(DateTime last, float minutes) => minutes > 0 && (time.UtcNow - last).TotalMinutes < minutes;

    /// <summary>Only one waits at a time.</summary>
    private void Queue(InterstitialAdTrigger trigger, SequenceKind sequenceKind)
    {
        // Further requests are dropped, not kept for later, until the waiting action has completed
        // or been cancelled.
        if (_showAdAction != null)
            return;
        _showAdAction = new ShowInterstitialAdAction(this, trigger, priority: 0);
        // Subscribed before the action is handed over, so that one that ends at once still frees
        // the place for the next.
        _showAdAction.Completed += Forget;
        _showAdAction.Cancelled += Forget;
        actionSequencer.AddAction(sequenceKind, _showAdAction);

        void Forget(IAction action)
        {
            action.Completed -= Forget;
            action.Cancelled -= Forget;
            _showAdAction = null;
        }
    }

    private async Task<InterstitialAdsError> TryShow(InterstitialAdTrigger trigger, CancellationToken token)
    {
        // These two are checked before counting, so attempts don't add up while the feature is off
        // or the player is below the unlock level.
        if (!IsEnabled)
            return InterstitialAdsError.FeatureDisabled;
        if (!IsUnlocked)
            return InterstitialAdsError.BelowUnlockLevel;
        // A trigger that isn't configured falls back to LevelAttempt, if that one is. From here on
        // its frequency, its count and its name are used.
        if (!_config!.HasTrigger(trigger) && _config.HasTrigger(InterstitialAdTrigger.LevelAttempt))
            trigger = InterstitialAdTrigger.LevelAttempt;
        // Must come before CanShow, which compares this count with the frequency. The attempt
        // counts even if a pause or the player's right to see no ads then refuses it.
        if (_config.HasTrigger(trigger))
            state.SetTriggerAttempt(trigger);
        if (!CanShow(trigger, out var refusal))
            return refusal;
        // Checked before the wait, so that an offline player doesn't sit through the notice and
        // the timeout for nothing.
        if (!internet.IsConnected)
            return InterstitialAdsError.NoNetworkConnection;
        if (!await WaitUntilAdLoaded(_config.Settings!, token))
            return InterstitialAdsError.CantFindAd;
        var name = trigger.GetEnumMemberValue();
        var slot = new AdSlotCreatedSignalPayload(AdUnitTypeHelper.Interstitial, name);
        SignalBus.Get<AdSlotCreatedSignal>().Invoke(slot);
        SignalBus.Get<AdWatchButtonClickedSignal>().Invoke(slot);
        var (isShown, error) = await ads.ShowInterstitialAd(name);
        if (!isShown)
        {
            logger.Error($"Interstitial ad was not displayed (no user impact). Reason: {error}.", Tag);
            return InterstitialAdsError.AdShowFailed;
        }
        // Only an ad that was shown changes these, so a failed one starts no new pause and keeps
        // the attempts. The time is taken after the await, so the pause runs from when the call
        // has finished.
        state.SetInterstitialAdsCounter();
        state.SetLastInterstitialAdTime(time.UtcNow);
        state.ResetTrigger(trigger);
        return InterstitialAdsError.NoError;
    }

    private async Task<bool> WaitUntilAdLoaded(InterstitialAdsSettings settings, CancellationToken token)
    {
        // Comes before the start signal, so a request that is already cancelled sends neither
        // start nor end.
        token.ThrowIfCancellationRequested();
        SignalBus.Get<InterstitialAdsStartLoadingSignal>().Invoke();
        using var waits = CancellationTokenSource.CreateLinkedTokenSource(token);
        try
        {
            if (settings.TransitionScreenEnabled)
                await _adsPopUpsController.OpenTransitionPopUp();
            // Started before the race and awaited after it, so both run side by side. If the ad is
            // loaded after 0.2 seconds, the notice still stays for 1 second; if it takes 2,
            // nothing is added.
            var transition = settings.TransitionScreenEnabled ? Wait.Seconds(LeastSecondsOfTransition, waits.Token) : Task.CompletedTask;
            await Tasks.Race(Wait.Until(() => ads.IsInterstitialAdLoaded, waits.Token), Wait.Seconds(settings.Timeout, waits.Token));
            await transition;
        }
        finally
        {
            // Stops whichever wait is still running, or it would go on checking after the method
            // has ended.
            waits.Cancel();
            await EndTransition();
        }
        // The race doesn't tell which side won, so the ads are asked again. An ad that arrived
        // just after the timeout, during the rest of the transition, counts too.
        return ads.IsInterstitialAdLoaded;
    }

    /// <summary>Even after an error, nothing may keep covering the screen.</summary>
    private async Task EndTransition()
    {
        // The end signal goes out even if closing throws, so listeners that reacted to the start
        // of loading aren't left waiting.
        try
        {
            await _adsPopUpsController.CloseTransitionPopUp();
        }
        finally
        {
            SignalBus.Get<InterstitialAdsEndLoadingSignal>().Invoke();
        }
    }
}

[RootInstaller]
public sealed class InterstitialAdsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // One shared instance matters here: the configuration and the waiting action are kept in
        // its fields, and a second one would know neither.
        container.Bind<InterstitialAdsService>().AsInterfaces().AsSelf().Single();
        container.Bind<InterstitialAdsDynamicCurrencyService>().AsInterfaces().AsSelf().Single();
        container.Bind<InterstitialAdsAnalyticsService>().AsInterfaces().Single();
        container.Bind<ImpressionCounter>().AsInterfaces().Single();
    }
}

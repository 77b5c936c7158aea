/*
 * Runs one attempt at a time to show a video for a place that the derived class names. OnClick
 * starts TryToShowAd, which announces the click, keeps a way to cancel and waits for ShowAd. That
 * ends in AdShownSuccessfully or a tooltip with the reason, and the cleanup makes the button
 * usable again. Deactivating or disabling the view cancels the wait.
 */
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Nelvora.Game.Ads;

/// <summary>The button that offers a video. Its place decides on the reward. If a video fails, the button can be tapped again.</summary>
public abstract class RewardedAdsViewController : RewardedAdsViewBase
{
    private readonly Listeners _loading = new();
    private ILogger _logger = null!;
    /// <summary>
    /// Set only while an attempt runs; null means there is nothing to cancel.
    /// </summary>
    private Action? _cancel;
    private ScenarioBase? showLoaderScenario, hideLoaderScenario;
    private Button? _button;
    private bool _tryToShowAd;

    protected abstract string placementKey { get; }
    protected IRewardedAdsService RewardedAdsService { get; private set; } = null!;

    public bool IsRewardedAdEnabled => RewardedAdsService.CanShow(placementKey);

    [Inject]
    public void Inject(IRewardedAdsService rewardedAdsService, ILogger logger) => (RewardedAdsService, _logger) = (rewardedAdsService, logger);

    public virtual void OnClick()
    {
        // Taps during a running attempt are dropped, so one video can't be asked for twice.
        if (!_tryToShowAd)
            TryToShowAd().Forget();
    }

    /// <summary>The offer is gone. A video that is still awaited isn't wanted any more.</summary>
    public virtual void Deactivate() => Cancel();

    /// <summary>The one button of the offer, with its words.</summary>
    protected Button VideoButton(out LocalizedText words, float width = 620, float height = 160)
    {
        // The loader scenarios need the picture and the waiting sign made here, so a derived class
        // calls this while it builds its view.
        _button = Presentation.Theme.Pieces.VideoButton(OnClick, out words, out var picture, out var waiting, width, height);
        showLoaderScenario = [Hide(picture), Show(waiting)];
        hideLoaderScenario = [Hide(waiting), Show(picture)];
        TooltipAnchor = Placing.RectOf(_button);
        return _button;
    }

    protected virtual void AdShownSuccessfully() { }

    protected override void OnEnable()
    {
        HideLoader();
        SignalBus.Get<AdSlotCreatedSignal>().Invoke(new(AdUnitTypeHelper.Rewarded, placementKey));
    }

    protected override void OnDisable() => Cancel();

    protected virtual void Cancel()
    {
        // The loader is hidden at once and doesn't wait for the service to react to the cancelled
        // token.
        _cancel?.Invoke();
        HideLoader();
    }

    private void ShowLoader(string placement) => showLoaderScenario.ExecuteSafe();
    private void HideLoader() => hideLoaderScenario.ExecuteSafe();

    private async Task TryToShowAd()
    {
        // Set before the first await, so a second tap already finds it true.
        _tryToShowAd = true;
        SignalBus.Get<RewardedAdsButtonClickSignal>().Invoke(placementKey);
        SignalBus.Get<AdWatchButtonClickedSignal>().Invoke(new(AdUnitTypeHelper.Rewarded, placementKey));
        using var cancellation = new CancellationTokenSource();
        _cancel = cancellation.Cancel;
        try
        {
            await ShowAd(cancellation.Token);
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception error)
        {
            _logger.Error($"RewardedAdsViewController - Exception invoked. Exception message: {error}");
        }
        finally
        {
            // Runs after success, failure and cancellation alike. The listeners end here because
            // ShowAd adds them anew for each attempt, and _cancel is cleared before the source is
            // disposed, so a later Cancel can't touch it.
            _loading.End();
            _cancel = null;
            _tryToShowAd = false;
            HideLoader();
        }
    }

    private async Task ShowAd(CancellationToken token)
    {
        if (RewardedAdsService is not { } service)
            return;
        _loading.Listen<RewardedAdsLoadingSignal>(ShowLoader);
        _loading.Listen<RewardedAdsFinishedLoadingSignal>(HideLoader);
        // A cancelled wait that throws skips both branches: there is neither a reward nor a
        // message.
        var (isWatched, error) = await service.ShowAd(placementKey, token);
        if (isWatched)
            AdShownSuccessfully();
        else
            ShowErrorTooltip(error, placementKey);
    }
}

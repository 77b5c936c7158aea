using FeatureToggles.Runtime;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Modules.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.UI.Runtime;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Shows one step after another; when there is none left, the level is given up, or goes on.</summary>
public sealed partial class AreYouSurePopupViewController : PopupViewBase, IPopupDataInitializable<AreYouSureViewData>, IClosedByBackKey
{
    private const float BangSeconds = 0.6f;

    private readonly Listeners _signals = new();
    private AreYouSureViewData _viewData = new();
    private AreYouSureContentType _shownContentType;
    private int _nextStepToShow;
    private bool _isClosingPopup;
    private IConfigDefaultsService _toggles = null!;
    private IGameStateManager _game = null!;

    [Inject]
    public void Construct(IConfigDefaultsService toggles, IGameStateManager game) => (_toggles, _game) = (toggles, game);

    public void Initialize(AreYouSureViewData data)
    {
        SignalBus.Get<AreYouSureV2FlowStartedSignal>().Invoke();
        _viewData = data;
        _signals.Listen<BaseCoinVisualizer.CoinVisualizerClickedSignal>(OnCoinsClicked);
        _signals.Listen<AreYouSureNelvoPassPurchasedSignal>(OnPassPurchased);
        if (data.AnalyticsDataWrapper.Reason == AreYouSureReason.Bomb)
            ShowAfterTheBang().Forget();
        else
            ShowNextStep();
    }

    /// <summary>Lets the player see the explosion before the popup covers the board.</summary>
    private async Task ShowAfterTheBang()
    {
        _covers.Active = false;
        await Wait.Seconds(BangSeconds);
        if (_isClosingPopup)
            return;
        _covers.Active = true;
        ShowNextStep();
    }

    public void ShowNextStep()
    {
        // Hide both, since only some steps show an offer or the board.
        _bannerViewController.Clear();
        _tapToSeeTheBoard.SetActive(false);
        if (_nextStepToShow < _viewData.AreYouSureSteps?.Count)
        {
            foreach (var component in _viewData.AreYouSureSteps[_nextStepToShow++].ComponentsData)
                ShowComponent(component);
            return;
        }
        _viewData.SequenceEndedAction?.Invoke();
        CloseAsync().Forget();
    }

    public void OnMainButtonClicked()
    {
        if (_isClosingPopup)
            return;
        ReportClick(AreYouSureClickType.Unspecified);
        _viewData.MainButtonAction?.Invoke();
    }

    public void OnXButtonClicked()
    {
        if (_isClosingPopup)
            return;
        ReportClick(AreYouSureClickType.X);
        ShowNextStep();
    }

    /// <summary>The key declines an offer, or leads back to a running level. It never gives up a lost one, as a cross may.</summary>
    public void OnExitButtonDown()
    {
        var isLastStep = _nextStepToShow >= _viewData.AreYouSureSteps?.Count;
        if (_cross.ActiveInHierarchy && (!isLastStep || _viewData.AnalyticsDataWrapper.Reason == AreYouSureReason.Quit))
            OnXButtonClicked();
    }

    /// <summary>The player has watched a video to its end.</summary>
    public void OnAdsShown()
    {
        if (_isClosingPopup)
            return;
        _viewData.AnalyticsDataWrapper.PlayOnSource = AreYouSureConst.RewardedPlayOnSource;
        _viewData.AdsShownAction?.Invoke();
    }

    /// <summary>Closes the popup. The player's own click and the service may both do so, but the level is given back only once.</summary>
    public override Task CloseAsync()
    {
        if (!_isClosingPopup)
            SignalBus.Get<AreYouSureV2PopupClosedSignal>().Invoke();
        _isClosingPopup = true;
        Unsubscribe();
        return base.CloseAsync();
    }

    /// <summary>Places the popup among the screens, so that the store opens above it.</summary>
    public override void SetCanvasOrder(int sortingOrder)
    {
        base.SetCanvasOrder(sortingOrder);
        if (canvas != null && UIContainer.Instance is { } screens)
            (canvas.Layer, canvas.Order) = (SortingLayers.ScreenSpaceUI, screens.GetPopupIncrementedOrder());
    }

    protected override void OnDestroy() => Unsubscribe();

    private void ShowComponent(AreYouSureBaseComponentData component)
    {
        switch (component)
        {
            case AreYouSureStripComponentData strip: ShowStrip(strip).Forget(); break;
            case AreYouSurePopupComponentData popup: _popupComponent.SetupPopupComponent(popup); break;
            case AreYouSureButtonComponentData button: _buttonComponent.SetupButtonComponent(button); break;
            case AreYouSureContentComponentData content: ShowContent(content).Forget(); break;
            case AreYouSureBannerComponentData: _bannerViewController.InitializeBundle(_viewData); break;
            case AreYouSureTapToSeeTheBoardComponentData: EnableTapToSeeTheBoard(); break;
        }
    }

    private async Task ShowStrip(AreYouSureStripComponentData strip)
    {
        if (_toggles.GetToggle("level_fail_strip_impression_analytics"))
            SignalBus.Get<AreYouSureStripImpressionSignal>().Invoke(new AreYouSureStripImpressionPayload(_viewData.AnalyticsDataWrapper));
        await _stripComponent.ShowStrip(strip);
        // If the popup is already closing, the question is settled.
        if (!_isClosingPopup)
            ShowNextStep();
    }

    /// <summary>Shows the content of a step. A step that has nothing to show is left out.</summary>
    private async Task ShowContent(AreYouSureContentComponentData content)
    {
        if (!await _contentComponent.SetupContentComponent(content))
        {
            ShowNextStep();
            return;
        }
        _shownContentType = _viewData.AnalyticsDataWrapper.ContentType = content.ContentType;
        // A forgiven bomb has nothing to decide.
        _closeButton.Active = content.ContentType != AreYouSureContentType.HoleBombFree;
        ShowWayOut(content.ContentType);
        SignalBus.Get<AreYouSurePopupImpressionSignal>().Invoke(
            new AreYouSurePopupImpressionPayload(_viewData.AnalyticsDataWrapper, content.ContentType));
    }

    private void EnableTapToSeeTheBoard()
    {
        _tapToSeeTheBoard.EnableTapToSeeTheBoard();
        _signals.Listen<HoldToSeeTheBoardClickedSignal>(OnHoldToSeeTheBoard);
    }

    private void Unsubscribe() => _signals.End();

    private void OnCoinsClicked() =>
        SignalBus.Get<AreYouSureCoinBalanceClickedSignal>().Invoke(new AreYouSureCoinBalanceClickedPayload(_viewData.AnalyticsDataWrapper));

    private void OnHoldToSeeTheBoard() =>
        SignalBus.Get<AreYouSureHoldToSeeBoardSignal>().Invoke(new AreYouSureHoldToSeeBoardPayload(_viewData.AnalyticsDataWrapper));

    /// <summary>A pass that was bought here brings the player back into the level.</summary>
    private static void OnPassPurchased() => SignalBus.Get<AreYouSureReviveSignal>().Invoke();

    private void ReportClick(AreYouSureClickType type) =>
        SignalBus.Get<AreYouSurePopupClickedSignal>().Invoke(
            new AreYouSurePopupClickedPayload(_viewData.AnalyticsDataWrapper, _shownContentType, type));
}

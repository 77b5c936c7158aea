using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Offers;

/// <summary>One offer of the store below the question, if there is any.</summary>
public sealed class AreYouSureBannerViewController : AreYouSureBannerComponentView
{
    private readonly SceneObject _bundleControllerParent;
    private readonly Listeners _signals = new();
    private AreYouSureBannerService? _offers;
    private AreYouSureAnalyticsDataWrapper? _question;
    private FailScreenDynamicBundleData _bundleData = new();

    public AreYouSureBannerViewController() => _bundleControllerParent = Group(900, 200).With(this);

    [Inject]
    public void Inject(AreYouSureBannerService? offers = null) => _offers = offers;

    public override void InitializeBundle(AreYouSureViewData viewData) => Open(viewData.AnalyticsDataWrapper);

    /// <param name="question">What reports tell of the question; the older ones have nothing to tell.</param>
    public void Open(AreYouSureAnalyticsDataWrapper? question = null)
    {
        Clear();
        _question = question;
        if (_offers == null || !_offers.TryGetFailScreenBundleData(out var chosen))
            return;
        Show(chosen);
        _signals.Listen<FailScreenFunnelOfferPurchaseCompleteSignal>(OnBought);
        _signals.Listen<FailScreenPromotionBannerClickedSignal>(OnClicked);
    }

    public void Clear()
    {
        _signals.End();
        RemoveTile();
    }

    protected override void OnDestroy() => _signals.End();

    private void Show(FailScreenDynamicBundleData bundleData)
    {
        _bundleData = bundleData;
        _bundleControllerParent.Add(bundleData.CurrentInAppBundle!.CreateTile().At(0, 0));
        SignalBus.Get<AreYouSureBannerImpressionSignal>().Invoke(new(_question, bundleData.GetAnalyticsData()));
    }

    private void RemoveTile()
    {
        while (_bundleControllerParent.ChildCount > 0)
            _bundleControllerParent.Child(0).DestroyNow();
    }

    private void OnClicked() => SignalBus.Get<AreYouSureBannerClickedSignal>().Invoke(new(_question, _bundleData.GetAnalyticsData()));

    private void OnBought()
    {
        RemoveTile();
        if (_offers!.GoOn(_bundleData) is { CurrentInAppBundle: not null } next)
            Show(next);
        else
            Clear();
    }
}

/*
 * Shows a single store offer as a tile and replaces it with the next special offer once it is
 * bought. Open asks AreYouSureBannerService for an offer, shows it and starts listening for
 * purchases and presses; Clear undoes both. The two callbacks given to Open do the reporting, and
 * InitializeBundle is Open with callbacks that send the banner signals.
 */
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Offers;

/// <summary>One offer of the store below the question, if there is any.</summary>
public sealed class AreYouSureBannerViewController : AreYouSureBannerComponentView
{
    private readonly SceneObject _bundleControllerParent;
    private readonly Listeners _signals = new();
    private AreYouSureBannerService _offers = null!;
    private Action<FailScreenDynamicBundleData>? _shown, _clicked;

    public AreYouSureBannerViewController() => _bundleControllerParent = Group(900, 200).With(this);

    /// <summary>The last offer that was chosen.</summary>
    public FailScreenDynamicBundleData BundleData { get; private set; } = new();

    [Inject]
    public void Inject(AreYouSureBannerService offers) => _offers = offers;

    public override void InitializeBundle(AreYouSureViewData viewData) => Open(
        offer => SignalBus.Get<AreYouSureBannerImpressionSignal>().Invoke(new(viewData.AnalyticsDataWrapper, offer.GetAreYouSureAnalyticsData())),
        offer => SignalBus.Get<AreYouSureBannerClickedSignal>().Invoke(new(viewData.AnalyticsDataWrapper, offer.GetAreYouSureAnalyticsData())));

    /// <param name="shown">Reports each offer that comes.</param>
    /// <param name="clicked">Reports that it was pressed.</param>
    public void Open(Action<FailScreenDynamicBundleData> shown, Action<FailScreenDynamicBundleData> clicked)
    {
        // Opening twice without this would leave two tiles and report each press twice.
        Clear();
        _shown = shown;
        _clicked = clicked;
        // With nothing to offer, no signals are listened to, and BundleData keeps its earlier
        // value.
        if (!_offers.TryGetFailScreenBundleData(out var chosen))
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
        // Set before the report, because OnClicked and OnBought work from this value later.
        BundleData = bundleData;
        _bundleControllerParent.Add(bundleData.CurrentInAppBundle!.CreateTile().At(0, 0));
        _shown?.Invoke(bundleData);
    }

    private void RemoveTile()
    {
        // DestroyNow matters: the loop waits for the child count to fall, and a delayed removal
        // would keep it running forever.
        while (_bundleControllerParent.ChildCount > 0)
            _bundleControllerParent.Child(0).DestroyNow();
    }

    private void OnClicked() => _clicked?.Invoke(BundleData);

    private void OnBought()
    {
        RemoveTile();
        // GoOn looks only for special offers, so a pass that was bought is followed by one of
        // those too. If there is none, Clear also stops the listening.
        if (_offers.GoOn(BundleData) is { CurrentInAppBundle: not null } next)
            Show(next);
        else
            Clear();
    }
}

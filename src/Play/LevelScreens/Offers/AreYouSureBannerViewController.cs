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
    private LevelOfferChoice? _shown;

    public AreYouSureBannerViewController() => _bundleControllerParent = Group(900, 200).With(this);

    [Inject]
    public void Inject(AreYouSureBannerService? offers = null) => _offers = offers;

    public override void InitializeBundle(AreYouSureViewData viewData) => Open(viewData.AnalyticsDataWrapper);

    /// <param name="question">What reports tell of the question; the older ones have nothing to tell.</param>
    public void Open(AreYouSureAnalyticsDataWrapper? question = null)
    {
        Clear();
        _question = question;
        if (_offers?.Choose() is not { } choice)
            return;
        Show(choice);
        _signals.Listen<FailScreenPromotionBannerClickedSignal>(OnClicked);
        _signals.Listen<FailScreenFunnelOfferPurchaseCompleteSignal>(OnBought);
    }

    public void Clear()
    {
        _signals.End();
        _shown = null;
        while (_bundleControllerParent.ChildCount > 0)
            _bundleControllerParent.Child(0).DestroyNow();
    }

    protected override void OnDestroy() => _signals.End();

    private void Show(LevelOfferChoice choice)
    {
        _shown = choice;
        _bundleControllerParent.Add(choice.Offer.CreateTile().At(0, 0));
        SignalBus.Get<AreYouSureBannerImpressionSignal>().Invoke(new(_question, choice.GetAnalyticsData()));
    }

    private void OnClicked() => SignalBus.Get<AreYouSureBannerClickedSignal>().Invoke(new(_question, _shown!.GetAnalyticsData()));

    private void OnBought()
    {
        var toggle = _shown!.OfferToggle;
        while (_bundleControllerParent.ChildCount > 0)
            _bundleControllerParent.Child(0).DestroyNow();
        if (_offers?.NextSpecialOffer() is { } next)
            Show(new LevelOfferChoice(next, toggle));
        else
            Clear();
    }
}

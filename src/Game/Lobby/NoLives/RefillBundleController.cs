using Analytics.GameStats;
using Data.DataBaseNS;
using DefaultNamespace;
using Modules.Core.Scripts.Stats;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Game.Analytics;
using Nelvora.Game.Lives.RefillBundle;
using Newtonsoft.Json;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.NoLives;

/// <summary>Sometimes sells the bundle below the popup, if no life is left.</summary>
public sealed class RefillBundleController : Component, InAppPurchaseButton
{
    private readonly Action _bought, _seen;
    private readonly RefillBundle refillBundle;
    private RefillBundlePackService _service = null!;
    private IIapService _products = null!;
    private AppCycleAnalyticsService _analytics = null!;
    private ITimeProvider _time = null!;
    private InAppModel? _pack;

    /// <param name="bought">The goods are the player's.</param>
    /// <param name="seen">Called when the player has also read that the lives are full.</param>
    public RefillBundleController(Action bought, Action seen)
    {
        _bought = bought;
        _seen = seen;
        refillBundle = new RefillBundle(OnPurchaseButtonDown);
        Group(PopupWidth, RefillBundle.Height, refillBundle.Off()).With(this);
    }

    [Inject]
    public void Construct(RefillBundlePackService service, IIapService products, AppCycleAnalyticsService analytics, ITimeProvider time) =>
        (_service, _products, _analytics, _time) = (service, products, analytics, time);

    /// <summary>The ways to buy a full set of lives at present.</summary>
    public RefillOffer Offer =>
        _pack == null ? new(GameSettingsData.RefillGoldCost) : new(GameSettingsData.RefillGoldCost, GetCurrency(), GetPrice(), GetDollarEquivalent());

    public bool IsRefillBundleActive() => _pack != null;
    public string GetCurrency() => Sold?.isoCurrencyCode ?? "";
    public float GetPrice() => (float)(Sold?.localizedPrice ?? 0);
    public double GetDollarEquivalent() => _pack?.id is { } id ? _products.GetDollarEquivalent(id) : 0;

    /// <summary>The product from the store, with the price for the player's country.</summary>
    private InAppModel? Sold => _products.GetInAppModel(_pack?.id) ?? _pack;

    public void TryToActivate()
    {
        _pack = null;
        var now = _time.UtcNow.UtcToLosAngeles();
        if (_service.CanBeShown(now, PlayerData.Progress) && LifeSystemData.CurrentLifeCount < 1)
        {
            _service.ShowRefillBundlePack(now);
            GameStatsManager.RefillBundleSeen();
            _service.TryGetInAppModel(out _pack);
        }
        refillBundle.Whole.Active = _pack != null;
        if (_pack != null)
            refillBundle.Activate(_pack, Sold?.price ?? "");
    }

    public void OnPurchaseButtonDown()
    {
        if (_pack?.id is not { } id)
            return;
        GameStatsManager.RefillBundleChosen();
        _products.BuyProduct(GetPurchaseActions(), id);
    }

    public PurchaseActions GetPurchaseActions() => new(
        _pack?.id ?? "", Picture("heart"), OnPurchaseSuccessAction, OnPurchaseFailAction, OnPurchaseCompletedScreenClosedAction, new()
        {
            ["reward_items"] = JsonConvert.SerializeObject(RewardsUtil.GetCalculatedRewards(_pack?.ConvertInAppModelToGiftDataList())),
        });

    /// <summary>Full lives replace the unlimited hours in the product. Those are for purchases that arrive only at a later start.</summary>
    public void OnPurchaseSuccessAction()
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.IAP, isWithCachedDefaults: false);
        foreach (var gift in _pack?.ConvertInAppModelToGiftDataList().Where(static gift => gift.giftType != GiftType.LimitlessLife) ?? [])
            GiftManager.ClaimGiftData(gift, payload, _pack!.id);
        LifeSystemData.RefillLife();
        _bought();
    }

    public void OnPurchaseFailAction() { }

    public void OnPurchaseCompletedScreenClosedAction()
    {
        _analytics.SendOutOfLifePopupClose("bundle_purchased", Offer, LifeSystemData.GetTimeLeftForClaimLife());
        _seen();
    }
}

/// <summary>The store must know the bundle, or it can't sell it.</summary>
public sealed class RefillBundleProducts(RefillBundlePackService service) : IInAppProductSource
{
    public IEnumerable<InAppModel> Products => service.TryGetInAppModel(out var pack) ? [pack] : [];
}

[RootInstaller]
public sealed class RefillBundleSaleInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<RefillBundleProducts>().AsInterfaces().Single();
}

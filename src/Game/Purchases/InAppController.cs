/*
 * Connects the product table to the platform's store: it registers what is sold, starts purchases,
 * and takes the store's answers as its listener. Initialize must run first, because it sets the
 * manager that gives goods and shows failures. BuyProduct remembers one request, and
 * ProcessPurchase compares each delivery with it to tell an awaited purchase from an earlier one.
 * A purchase is confirmed only once DeliveredPurchases reports it as safe; until then it stays
 * pending, and background tasks finish the work. Without a connection, cached prices fill the
 * table instead.
 */
using System.Diagnostics.CodeAnalysis;
using Core.Event;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.OnlineOnlyMode.Service;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Platform;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.OfflineMode;

namespace Modules.InApp.Scripts;

/// <summary>The last known prices, for a start without a connection.</summary>
public sealed record CachedIAPProductData(List<CachedProductInfo>? products, long cachedAtTimestamp);

public sealed record CachedProductInfo(string productId, string price, bool availableToPurchase, string isoCurrencyCode, decimal localizedPrice);

/// <summary>Talks to the platform's store. Only one purchase runs at a time; everything else that the store delivers was paid for earlier.</summary>
public sealed class InAppController(
    IPlatformStore platform, IIapService products, IOfflineService offline, IOfflineStorageService storage,
    IConnectionCheckService connection, ILogger logger, Container container, ITimeProvider time)
    : IStoreListener
{
    private const string Tag = "IAP";

    private IStoreController? _storeController;
    private InAppManager? _manager;
    /// <summary>
    /// The request that waits for the store's answer, or null. BuyProduct sets it just before
    /// asking the store, and EndRequest clears it.
    /// </summary>
    private PurchaseActions? _lastPurchaseActions;
    private bool _isPurchasingInitialized;

    public void Initialize(InAppManager manager)
    {
        // Set before the early return, so that a later manager takes over even when the store is
        // already initialised.
        _manager = manager;
        if (IsInitialized())
            return;
        // The table must be filled before the store is asked, since InitializeEnginePurchasing
        // hands the platform the products known at that moment.
        GetInAppModels();
        if (offline.IsOffline)
            LoadCachedProductDataAsync().Forget();
        else
            InitializeEnginePurchasing();
    }

    [MemberNotNullWhen(true, nameof(_storeController))]
    public bool IsInitialized() => _storeController != null;

    public InAppModel? GetInApp(string? productId) => products.GetInAppModel(productId);
    public IReadOnlyDictionary<string, InAppModel> GetInAppModelDictionary() => products.InAppModels;

    /// <summary>Also called when the connection returns.</summary>
    public void InitializeEnginePurchasing()
    {
        if (_isPurchasingInitialized)
            return;
        // Marks that the store was asked, not that it answered; IsInitialized tells the latter.
        // Repeated calls, such as after each offline sync, therefore do nothing.
        _isPurchasingInitialized = true;
        platform.Initialize(
            products.InAppModels.Select(
                static sold => new ProductDefinition(sold.Key, sold.Value.productType, sold.Value.name ?? "", sold.Value.price ?? "")),
            this);
    }

    public void BuyProduct(PurchaseActions actions, string productId)
    {
        // The first check that fails decides the reason. None of these refusals touches the
        // remembered request, so a purchase already under way keeps its callbacks and its loading
        // bar.
        if (offline.IsOffline)
            Fail(PurchaseFailReason.NoInternetConnection, actions, productId);
        else if (connection.ConnectionLostView?.TryShowInternetConnectionLostPopup("InAppController_BuyProduct", onCompleteAction: null) == true)
            Fail(PurchaseFailReason.ProductUnavailable, actions, productId);
        else if (!IsInitialized())
            Fail(PurchaseFailReason.StoreUnInitialized, actions, productId);
        else if (_storeController.Products.FirstOrDefault(product => product.Id == productId) is not { AvailableToPurchase: true } product)
            Fail(PurchaseFailReason.InvalidPurchase, actions, productId);
        else if ((actions.IsBoughtOnce || product.Type == ProductType.NonConsumable) && _storeController.IsUnderWay(product))
            Fail(PurchaseFailReason.ExistingPurchasePending, actions, productId);
        else
        {
            // Hides the loading bar of an unanswered earlier request, whose actions would
            // otherwise be overwritten and could no longer be used to hide it.
            EndRequest();
            // Must be set before InitiatePurchase, because ProcessPurchase would treat an answer
            // without a remembered request as a restored purchase.
            _lastPurchaseActions = actions;
            ActivateLoadingBar(actions);
            _storeController.InitiatePurchase(product);
        }
    }

    public void OnInitialized(IStoreController storeController)
    {
        _storeController = storeController;
        foreach (var product in storeController.Products)
            InitializeProduct(
                new(product.Id, product.LocalizedPriceString, product.AvailableToPurchase, product.IsoCurrencyCode, product.LocalizedPrice));
        CacheProductDataAsync();
        NotifyOfProducts();
    }

    /// <summary>Confirms a purchase only when the player can't lose the goods any more.</summary>
    public PurchaseProcessingResult ProcessPurchase(PurchaseEventArgs args)
    {
        // Only the same product answers the request. If the player waits for "coins_2" and the
        // store delivers an old "coins_1", this is null: the old purchase is restored, and the
        // request goes on waiting.
        var answered = _lastPurchaseActions is { } asked && asked.productId == args.PurchasedProduct.Id ? asked : null;
        if (answered != null)
            EndRequest();
        try
        {
            if (answered != null)
                _manager!.OnPurchaseSuccess(answered, args);
            else
                _manager!.RestorePurchase(args, noPendingRequest: _lastPurchaseActions == null);
            // The goods are given by now, but perhaps not yet stored everywhere. Pending keeps the
            // purchase open at the store until ConfirmOnceSafe confirms it.
            if (DeliveredPurchases.IsSafe(args.TransactionId))
                return PurchaseProcessingResult.Complete;
            ConfirmOnceSafe(args).Forget();
        }
        catch (Exception error)
        {
            logger.Exception(error, Tag);
            // InAppManager throws this exception when no feature and no product data say what to
            // give. A retry makes sense only while that is the cause, hence the second check.
            if (error is KeyNotFoundException && !_manager!.IsKnown(args.PurchasedProduct.Id))
                DeliverOnceKnown(args).Forget();
            // A failure is shown only to a player who is waiting and got nothing. If the goods
            // were given before the error, a failure message would be wrong.
            if (answered == null || DeliveredPurchases.IsGiven(args.TransactionId))
                return PurchaseProcessingResult.Pending;
            // The player may buy the same product again before the store delivers this purchase the next time.
            logger.Guard(() => _manager!.KeepForLater(args.PurchasedProduct.Id, args.TransactionId), Tag);
            _manager!.OnPurchaseFailed(PurchaseFailReason.ExistingPurchasePending, answered, args.PurchasedProduct.Id);
        }
        return PurchaseProcessingResult.Pending;
    }

    public void OnPurchaseDeferred(StoreProduct product, string transactionId)
    {
        _manager!.KeepForLater(product.Id, transactionId);
        // The name is turned back into the same reason by Enum.TryParse in OnPurchaseFailed, which
        // also ends the request.
        OnPurchaseFailed(product, nameof(PurchaseFailReason.ExistingPurchasePending));
    }

    public void OnPurchaseFailed(StoreProduct product, string reason)
    {
        // Copied first, because EndRequest clears the field and the failure callback would be
        // lost.
        var actions = _lastPurchaseActions;
        EndRequest();
        // A reason that doesn't parse becomes Unknown, for which the manager runs the callback
        // without opening a popup.
        Fail(
            Enum.TryParse<PurchaseFailReason>(reason, out var known) ? known : PurchaseFailReason.Unknown,
            actions,
            actions?.productId ?? product.Id);
    }

    private async Task ConfirmOnceSafe(PurchaseEventArgs args)
    {
        // There is no time limit. If the game closes first, the purchase is still unconfirmed;
        // when the store delivers it again, GrantOnce doesn't give goods that are already
        // recorded.
        await Wait.Until(() => DeliveredPurchases.IsSafe(args.TransactionId));
        _storeController!.ConfirmPurchase(args);
    }

    /// <summary>Some products are only known once their event runs, and the store delivers before that.</summary>
    private async Task DeliverOnceKnown(PurchaseEventArgs args)
    {
        do
            await Wait.Seconds(1);
        while (!_manager!.IsKnown(args.PurchasedProduct.Id));
        // Runs the whole delivery again. No store call is waiting for this result, so Complete has
        // to be turned into a confirmation here; for Pending, ProcessPurchase has arranged what
        // follows.
        if (ProcessPurchase(args) == PurchaseProcessingResult.Complete)
            _storeController!.ConfirmPurchase(args);
    }

    private void Fail(PurchaseFailReason reason, PurchaseActions? actions, string productId) =>
        _manager!.OnPurchaseFailed(reason, actions, productId);

    /// <summary>Hides the loading bar, unless something else still needs it.</summary>
    private void EndRequest()
    {
        if (_lastPurchaseActions is { } actions)
            DeactivateLoadingBar(actions);
        _lastPurchaseActions = null;
    }

    private static void ActivateLoadingBar(PurchaseActions actions) => Nelvora.Game.Screens.LoadingBar.Instance?.Activate(actions);
    private static void DeactivateLoadingBar(PurchaseActions actions) => Nelvora.Game.Screens.LoadingBar.Instance?.Deactivate(actions);

    private void GetInAppModels()
    {
        foreach (var (id, model) in StoreData.NewInAppModels)
        {
            model.giftData = model.ConvertInAppModelToGiftDataList();
            products.RegisterInAppModel(id, model);
        }
        // The jar's gift is the number of coins it holds at this moment, and a jar without an id
        // isn't sold.
        if (PiggyBankData.Config.piggyBankInAppModel is { id: { Length: > 0 } piggyBank } jar)
        {
            jar.giftData = [new GiftData(PiggyBankData.Coins, 0, GiftType.Coin)];
            products.RegisterInAppModel(piggyBank, jar);
        }
        // Registered last, so a feature's product replaces an earlier one with the same id.
        foreach (var product in container.ResolveAll<IInAppProductSource>().SelectMany(static source => source.Products))
            if (product.id is { Length: > 0 } id)
                products.RegisterInAppModel(id, product);
    }

    private void InitializeProduct(CachedProductInfo product)
    {
        // The store or the cache may list a product that the table doesn't have; it is ignored,
        // not added.
        if (products.GetInAppModel(product.productId) is not { } model)
            return;
        model.price = product.price;
        model.availableToPurchase = product.availableToPurchase;
        model.isoCurrencyCode = product.isoCurrencyCode;
        model.localizedPrice = product.localizedPrice;
    }

    private void CacheProductDataAsync()
    {
        // A product without a currency code hasn't been described by the store, so the provisional
        // price from RegisterRemoteProduct isn't cached.
        var known = products.InAppModels.Where(static sold => sold.Value.isoCurrencyCode != null)
            .Select(static sold => new CachedProductInfo(
                sold.Key, sold.Value.price ?? "", sold.Value.availableToPurchase, sold.Value.isoCurrencyCode!, sold.Value.localizedPrice))
            .ToList();
        // An empty list isn't saved, which leaves the earlier cache in place.
        if (known.Count > 0)
            storage.SaveDataAsync(
                OfflineStorageType.IAPProducts, new CachedIAPProductData(known, new DateTimeOffset(time.UtcNow).ToUnixTimeSeconds()))
                .Forget();
    }

    private async Task LoadCachedProductDataAsync()
    {
        if (await storage.GetDataAsync<CachedIAPProductData>(OfflineStorageType.IAPProducts) is not { products: { } known })
            return;
        // This fills in prices only. The store controller stays null, so BuyProduct still refuses
        // until the store has answered.
        known.ForEach(InitializeProduct);
        NotifyOfProducts();
    }

    /// <summary>
    /// Runs after live and cached prices alike, so listeners can't conclude from it that the store
    /// is ready for a purchase.
    /// </summary>
    private void NotifyOfProducts()
    {
        EventManager.InvokeStoreControllerInitialized(products.InAppModels);
        SignalBus.Get<StoreProductsUpdatedSignal>().Invoke();
    }
}

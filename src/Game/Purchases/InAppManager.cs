using Core.Event;
using Core.Signal;
using Data;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Modules.Gift.Scripts;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Purchases.Popups;
using Nelvora.Game.Replication;
using Nelvora.Game.Screens;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Modules.InApp.Scripts;

/// <summary>Gives the player what was bought, and shows the result of a purchase.</summary>
public sealed class InAppManager : SceneSingleton<InAppManager>
{
    private const string Tag = "IAP";

    private InAppController _inAppController = null!;
    private IIapService _products = null!;
    private IStoreGrants _grants = null!;
    private IPurchaseRestorer[] _restorers = [];
    private PurchaseReporter _reporter = null!;
    private IOfflineService _offline = null!;
    private ILogger _logger = null!;
    private IConfigDefaultsService _toggles = null!;
    private IGameStateManager _game = null!;
    private ILevelStateService _levelState = null!;

    /// <summary>Purchases of an earlier run, for which the lobby still has to show a popup, one after another.</summary>
    private readonly Queue<PurchaseCompletedScreenArguments> _untoldPurchases = [];

    /// <summary>The gifts of the purchase that is being delivered.</summary>
    private readonly List<GiftData> _gifts = [];

    private static ScreenManager? Screens => UIContainer.Instance?.screenManager;

    [Inject]
    public void Construct(
        InAppController controller, IIapService products, IStoreGrants grants, IPurchaseRestorer[] restorers, PurchaseReporter reporter,
        IOfflineService offline, ILogger logger, IConfigDefaultsService toggles, IGameStateManager game, ILevelStateService levelState)
    {
        _inAppController = controller;
        _products = products;
        _grants = grants;
        _restorers = restorers;
        _reporter = reporter;
        _offline = offline;
        _logger = logger;
        _toggles = toggles;
        _game = game;
        _levelState = levelState;
    }

    public InAppController GetInAppController() => _inAppController;

    /// <summary>If the grant throws, so does this method, and the purchase stays open.</summary>
    public void OnPurchaseSuccess(PurchaseActions actions, PurchaseEventArgs args)
    {
        var (product, wasPaying) = (args.PurchasedProduct, PlayerData.PayingUser);
        var isNew = DeliveredPurchases.GrantOnce(args.TransactionId, () => GiveAndNote(args, actions.onPurchaseSuccessAction));
        if (!isNew)
            return;
        Dictionary<string, object?> parameters = [];
        Aside(() => parameters = Describe(args, "purchase", actions.AdditionalAnalyticParams));
        Aside(() => _reporter.Purchased(args, !wasPaying, parameters));
        Aside(() => ShowPurchase(isAwaited: true, purchase: new()
        {
            purchasedImageSprite = actions.onSuccessSprite,
            InAppModel = _inAppController.GetInApp(product.Id),
            Gifts = [.. _gifts],
            onCompleteAction = () =>
            {
                actions.onPurchaseCompletedScreenClosedAction?.Invoke();
                _reporter.Closed(args, !wasPaying, parameters);
            },
        }));
        Aside(() => ReportRevenue(args, isProductPurchase: true, wasPaying));
        Aside(SignalBus.Get<ReplicateStateToBackendSignal>().Invoke);
    }

    /// <param name="actions">Null if nobody is waiting for this purchase.</param>
    public void OnPurchaseFailed(PurchaseFailReason reason, PurchaseActions? actions, string productId)
    {
        if (reason == PurchaseFailReason.NoInternetConnection && _offline.IsOffline)
        {
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.PurchaseUnavailable);
            actions?.onPurchaseFailAction?.Invoke();
            return;
        }
        if (reason == PurchaseFailReason.Unknown)
            actions?.onPurchaseFailAction?.Invoke();
        else
            Screens?.OpenScreen(PurchaseFailedPopUp.ScreenName, new PurchaseFailedScreenArguments(reason, actions?.onPurchaseFailAction));
        _reporter.SendPurchaseFail(reason, productId, actions?.AdditionalAnalyticParams);
    }

    /// <summary>Delivers a purchase that nobody is waiting for now: it was paid for earlier, or on another device.</summary>
    public void RestorePurchase(PurchaseEventArgs args, bool noPendingRequest)
    {
        var (sku, wasPaying) = (args.PurchasedProduct.Id, PlayerData.PayingUser);
        var (restorer, enrichment) = (default(IPurchaseRestorer), default(Dictionary<string, object>));
        var isNew = DeliveredPurchases.GrantOnce(args.TransactionId, () =>
        {
            (restorer, enrichment) = DetermineLatestRestore(sku);
            GiveAndNote(args, () => Grant(sku, restorer), isNoted: sku != StoreData.NoAdsProduct);
        });
        if (!isNew)
            return;
        var isProductPurchase = args.PurchasedProduct.Type != ProductType.NonConsumable || !noPendingRequest;
        if (isProductPurchase)
            Aside(() => _reporter.Purchased(args, !wasPaying, Describe(args, "restore", enrichment)));
        Aside(() => ReportRevenue(args, isProductPurchase, wasPaying));
        Aside(() => EventManager.InvokeRestoredInAppPurchase(sku));
        if (sku != StoreData.NoAdsProduct
            && _inAppController.GetInApp(sku) is { inAppType: not (InAppType.PiggyBank or InAppType.NelvoPass) } model)
            Aside(() => ShowPurchase(
                new() { purchasedImageSprite = restorer?.PictureOf(sku), InAppModel = new InAppModel(model), Gifts = [.. _gifts] },
                isAwaited: false));
        Aside(() => _reporter.Restored(sku, restorer?.Source));
        Aside(SignalBus.Get<ReplicateStateToBackendSignal>().Invoke);
    }

    /// <summary>Stores what is known of the purchase. Until it is delivered, the same product may be bought again, even by another player.</summary>
    public void KeepForLater(string sku, string transactionId)
    {
        if (DetermineLatestRestore(sku).Restorer is { } restorer)
            restorer.KeepForLater(sku, transactionId);
        else
            _grants.KeepForLater(sku, transactionId);
    }

    /// <summary>True if a feature knows for what the product was bought.</summary>
    public bool IsKnown(string sku) => DetermineLatestRestore(sku).Restorer != null;

    protected override void OnStart()
    {
        Listen<LobbyReturnActionsEndSignal>(ShowNextPurchase);
        Listen<IAPCompletedPopupClosedSignal>(ShowNextPurchase);
        Listen<InventoryUpdatedSignal>(NoteGift);
        Listen<OfflineModeSyncSignal>(_inAppController.InitializeEnginePurchasing);
        _inAppController.Initialize(this);
    }

    private void NoteGift(InventoryUpdateRequest request, string? productId)
    {
        if (productId != null)
            _gifts.Add(request.GiftData);
    }

    private void Grant(string sku, IPurchaseRestorer? restorer)
    {
        if (restorer != null)
            restorer.RestorePurchase(sku);
        else if (sku == PiggyBankData.Config.piggyBankInAppModel.id)
            _grants.BreakPiggyBank();
        else if (_inAppController.GetInApp(sku) is { } product && HasGoods(product))
            _grants.ApplyPurchase(sku);
        else
            // A later configuration may know the product again. Until then, the store keeps the purchase.
            throw new KeyNotFoundException($"{sku} was paid for, and nobody knows what it is");
    }

    /// <summary>
    /// Whether the product itself contains anything. A pass doesn't: only the feature that sells it can give it. Free tickets don't
    /// count, since nothing can be done with them.
    /// </summary>
    private static bool HasGoods(InAppModel product) => product.id == StoreData.NoAdsProduct || product.ConvertInAppModelToGiftDataList().Count > 0;

    /// <summary>If the selling feature has already added the purchase to the history, don't add it again.</summary>
    private void GiveAndNote(PurchaseEventArgs args, Action? give, bool isNoted = true)
    {
        _gifts.Clear();
        _reporter.Remember(args);
        var noted = StoreData.PlayerActivityTrackRecord.buyHistory.Count;
        give?.Invoke();
        if (isNoted && StoreData.PlayerActivityTrackRecord.buyHistory.Count == noted)
            StoreData.AddInAppToBuyHistory(args.PurchasedProduct.Id);
        PlayerData.PayingUser = true;
    }

    /// <summary>The feature where the player last wanted to buy the product; for equal times, the first one. Null if that was a store tile.</summary>
    private (IPurchaseRestorer? Restorer, Dictionary<string, object>? Enrichment) DetermineLatestRestore(string sku)
    {
        var inStore = _grants.GetPurchaseTime(sku);
        var waiting = _restorers
            .Select(restorer => (Restorer: restorer, IsWaiting: restorer.IsQueuedForRestore(sku, out var enrichment), Enrichment: enrichment))
            .Where(found => found.IsWaiting && found.Restorer.GetPurchaseTime(sku) >= inStore);
        return waiting.OrderByDescending(found => found.Restorer.GetPurchaseTime(sku))
            .Select(static found => (found.Restorer, found.Enrichment))
            .FirstOrDefault()!;
    }

    /// <param name="isAwaited">If true, the player is told even during a level.</param>
    private void ShowPurchase(PurchaseCompletedScreenArguments purchase, bool isAwaited)
    {
        var mayTell = isAwaited || _game.GameState is GameState.LOBBY or GameState.NOTINITIALIZED;
        if (mayTell && Screens?.IsScreenActive(PurchaseCompletedPopUp.ScreenName) == false)
            Screens?.OpenScreen(PurchaseCompletedPopUp.ScreenName, purchase);
        else
            _untoldPurchases.Enqueue(purchase);
    }

    private void ShowNextPurchase()
    {
        if (_untoldPurchases.TryDequeue(out var purchase))
            ShowPurchase(purchase, isAwaited: false);
    }

    private void ReportRevenue(PurchaseEventArgs args, bool isProductPurchase, bool wasPaying)
    {
        if (isProductPurchase)
            _reporter.Revenue(args, !wasPaying);
        var product = args.PurchasedProduct.Id;
        SignalBus.Get<ProductPurchasedSignal>().Invoke(new(product, _products.GetDollarEquivalent(product), isProductPurchase));
    }

    private Dictionary<string, object?> Describe(PurchaseEventArgs args, string requestType, Dictionary<string, object>? more)
    {
        var parameters = new Dictionary<string, object?>((more ?? []).Select(static known => KeyValuePair.Create(known.Key, (object?)known.Value)))
        {
            ["request_type"] = requestType,
        };
        if (args.TransactionId.Length > 0)
            parameters["title_id"] = args.TransactionId;
        else
            SendMissingTransactionIdError();
        if (_levelState.GetCurrentLevelConfigurationName() is { Length: > 0 } configuration)
            parameters["configuration_name"] = configuration;
        return parameters;
    }

    private void SendMissingTransactionIdError()
    {
        if (_toggles.GetToggle("error_on_missing_transaction_id"))
            _logger.Error("transaction id is empty", Tag);
    }

    /// <summary>Runs a step that must not undo the purchase: the player already has the goods.</summary>
    private void Aside(Action what) => _logger.Guard(what, Tag);
}

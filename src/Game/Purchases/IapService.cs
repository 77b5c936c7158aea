/*
 * Holds the products sold for money, keyed by id, and forwards purchases and dollar prices to the
 * classes that handle them. InAppController registers the products from the game's own data, while
 * InitializeConfig adds those that the configuration lists. When the store or the cache answers,
 * InAppController writes prices into the same model objects, so readers of the table see them
 * without a new registration. A purchase goes from BuyProduct through InAppManager to the
 * controller.
 */
using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Modules.InApp.Scripts;
using Quillfen.Nelvora.Configuration;

namespace Quillfen.Nelvora.Iap;

/// <summary>The one table of everything that is sold for money.</summary>
public interface IIapService
{
    IReadOnlyDictionary<string, InAppModel> InAppModels { get; }
    InAppModel? GetInAppModel(string? id);
    void RegisterInAppModel(string id, InAppModel model);

    /// <summary>Adds a product that only the backend knows, with its price in dollars.</summary>
    void RegisterRemoteProduct(string sku, float price);
    ProductType DetermineProductType(string sku);
    void BuyProduct(PurchaseActions purchaseActions, string productId);
    double GetDollarEquivalent(string id);
}

public sealed class IapService(InAppConfigDataService inAppConfigDataService, ILogger logger) : IIapService, IConfigurationHolder
{
    private readonly Dictionary<string, InAppModel> _inAppModels = [];

    public IReadOnlyDictionary<string, InAppModel> InAppModels => _inAppModels;

    public InAppModel? GetInAppModel(string? id) => id == null ? null : _inAppModels.GetValueOrDefault(id);
    public void RegisterInAppModel(string id, InAppModel model) => _inAppModels[id] = model;

    public void RegisterRemoteProduct(string sku, float price)
    {
        // The price is provisional: 4.5 becomes "$4.5", and the product counts as unavailable
        // until InitializeProduct in InAppController overwrites both. A known id would lose its
        // whole model here, so InitializeConfig looks for one first.
        _inAppModels[sku] = new() { id = sku, price = $"${price}", availableToPurchase = false, productType = DetermineProductType(sku) };
        inAppConfigDataService.RegisterRemoteProduct(sku, price);
    }

    /// <summary>
    /// The match is case-sensitive and looks anywhere in the id: "pack_noads_1" is non-consumable,
    /// "pack_coins_1" is consumable.
    /// </summary>
    public ProductType DetermineProductType(string sku) => sku.Contains("noads") ? ProductType.NonConsumable : ProductType.Consumable;

    public void BuyProduct(PurchaseActions purchaseActions, string productId)
    {
        if (InAppManager.Instance is { } manager)
        {
            manager.GetInAppController().BuyProduct(purchaseActions, productId);
            return;
        }
        logger.Error(
            $"Can't purchase {productId} because the user attempted to purchase before InAppManager is initialised, which means in the loading screen.");
        // Without a manager no popup can open, so this callback is the only answer the caller
        // gets.
        purchaseActions.onPurchaseFailAction?.Invoke();
    }

    public double GetDollarEquivalent(string id) => inAppConfigDataService.GetDollarEquivalent(id);

    public void InitializeConfig(GameConfig config, IConfigDefaultsService defaults)
    {
        foreach (var product in config.HardCurrencyProducts?.RealCurrencyProducts?.Values ?? Enumerable.Empty<HardCurrencyProductConfig>())
        {
            if (product.SKU is not { Length: > 0 } sku)
                continue;
            // A known product keeps what the store has said of it.
            if (_inAppModels.ContainsKey(sku))
            {
                inAppConfigDataService.RegisterRemoteProduct(sku, product.Price);
                continue;
            }
            RegisterRemoteProduct(sku, product.Price);
            // The model that was just registered has no name yet, and InAppController passes the
            // name on to the platform.
            _inAppModels[sku].name = product.Description;
        }
    }
}

[RootInstaller]
public sealed class IapInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<InAppConfigDataService>().Single();
        container.Bind<IapService>().AsInterfaces().Single();
    }
}

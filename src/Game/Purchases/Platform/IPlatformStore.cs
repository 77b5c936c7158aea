using Modules.InApp.Scripts;

namespace Nelvora.Game.Purchases.Platform;

/// <summary>A product that the game wants to sell.</summary>
/// <param name="Price">As the game's own configuration has it; the store may ask another.</param>
public sealed record ProductDefinition(string Id, ProductType Type, string Name, string Price);

/// <summary>A product as the store sells it.</summary>
public sealed record StoreProduct(
    string Id, ProductType Type, string Name, string LocalizedPriceString,
    string IsoCurrencyCode, decimal LocalizedPrice, bool AvailableToPurchase);

/// <summary>A purchase that was paid for.</summary>
/// <param name="TransactionId">The store's own: the same whenever it delivers again.</param>
public sealed record PurchaseEventArgs(StoreProduct PurchasedProduct, string TransactionId, string Receipt);

public enum PurchaseProcessingResult
{
    /// <summary>The player has the goods: the store never delivers this purchase again.</summary>
    Complete,

    /// <summary>The store has to deliver this purchase once more.</summary>
    Pending,
}

/// <summary>Sells products for money. All its callbacks run on the game's thread.</summary>
public interface IPlatformStore
{
    /// <summary>
    /// Opens the store. Purchases that were paid for but never confirmed are delivered at once, and so are products that are bought once for ever.
    /// </summary>
    void Initialize(IEnumerable<ProductDefinition> products, IStoreListener listener);
}

public interface IStoreController
{
    IReadOnlyList<StoreProduct> Products { get; }
    void InitiatePurchase(StoreProduct product);

    /// <summary>The player has paid for it, and the purchase isn't complete yet.</summary>
    bool IsUnderWay(StoreProduct product);

    /// <summary>Completes a purchase that was left pending.</summary>
    void ConfirmPurchase(PurchaseEventArgs purchase);
}

public interface IStoreListener
{
    void OnInitialized(IStoreController controller);
    PurchaseProcessingResult ProcessPurchase(PurchaseEventArgs args);

    /// <summary>It was paid for, and is delivered at a later start.</summary>
    void OnPurchaseDeferred(StoreProduct product, string transactionId);

    /// <param name="reason">A name of <see cref="PurchaseFailReason"/>.</param>
    void OnPurchaseFailed(StoreProduct product, string reason);
}

using Nelvora.Engine.Drawing;

namespace Modules.InApp.Scripts;

/// <summary>A feature that sells something of its own.</summary>
public interface IInAppProductSource
{
    /// <summary>The products that exist when the store opens.</summary>
    IEnumerable<InAppModel> Products { get; }
}

/// <summary>A feature that knows more of a purchase than its product. It keeps that until the goods are given, also over a restart.</summary>
public interface IPurchaseRestorer
{
    /// <summary>Named in the statistics. Null if they don't count its deliveries.</summary>
    string? Source { get; }

    /// <summary>Whether the player wanted to buy this product here, and what the statistics are to know of it.</summary>
    bool IsQueuedForRestore(string sku, out Dictionary<string, object>? enrichment);
    long GetPurchaseTime(string sku);

    /// <summary>
    /// Called when the product is paid for: from now on, store what is known of the purchase under the store's transaction id. Not
    /// needed if the product's id says everything.
    /// </summary>
    void KeepForLater(string sku, string transactionId) { }

    /// <summary>A picture for the popup with the thanks. Null if the coins are enough.</summary>
    Sprite? PictureOf(string sku) => null;

    /// <summary>Gives the goods. What it throws leaves the purchase open.</summary>
    void RestorePurchase(string sku);
}

/// <summary>Every purchase button of the game.</summary>
public interface InAppPurchaseButton
{
    void OnPurchaseButtonDown();
    void OnPurchaseCompletedScreenClosedAction();
    void OnPurchaseSuccessAction();
    void OnPurchaseFailAction();
    PurchaseActions GetPurchaseActions();
}

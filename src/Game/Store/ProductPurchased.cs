namespace Nelvora.Game.Store;

/// <summary>Something was bought with money, and the player has it.</summary>
/// <param name="DollarEquivalent">Its price.</param>
/// <param name="IsProductPurchase">False for one that was bought earlier and only came back.</param>
public sealed record ProductPurchase(string ProductId, double DollarEquivalent, bool IsProductPurchase = true);

public sealed class ProductPurchasedSignal : Signal<ProductPurchase>;

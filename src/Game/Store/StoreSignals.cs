namespace Nelvora.Game.Store;

public sealed class OpenStoreSignal : Signal;
public sealed class CloseStoreSignal : Signal;

/// <summary>The player has seen the bought goods.</summary>
public sealed class StorePurchaseClaimedSignal : Signal;
public sealed class IAPCompletedPopupOpenedSignal : Signal;

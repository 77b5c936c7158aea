namespace Nelvora.Game.Ads;

/// <summary>The places of the backend's own offers.</summary>
public enum RVPlacementType { Lobby = 0, WinScreen = 1, Level = 2 }

public sealed record TriggerRvAdFailedPayload(RVPlacementType PlacementType, RewardedAdsError Error);

public sealed class TriggerRvAdFailedSignal : Signal<TriggerRvAdFailedPayload>;

using Nelvora.Core.Signals;

namespace Nelvora.Game.Rewards;

public sealed class RewardClaimFailedPopupViewSignal : Signal<Dictionary<string, object>?>;

public sealed class RewardClaimFailedPopupClosedSignal : Signal<Dictionary<string, object>?>;

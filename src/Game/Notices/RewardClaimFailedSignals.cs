/*
 * Declares two signals that share one payload type, a dictionary that may be null.
 */
namespace Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.Signals;

public sealed class RewardClaimFailedPopupViewSignal : Signal<Dictionary<string, object>?>;

public sealed class RewardClaimFailedPopupClosedSignal : Signal<Dictionary<string, object>?>;

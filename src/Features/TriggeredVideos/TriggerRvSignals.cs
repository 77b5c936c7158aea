using Nelvora.Core.Signals;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.TriggeredVideos;

public sealed record TriggerRvBadgePayload(GenericRewardsData RewardsData);

public sealed class TriggerRvBadgeShownSignal : Signal<TriggerRvBadgePayload>;
public sealed class TriggerRvBadgeClickedSignal : Signal<TriggerRvBadgePayload>;

/// <summary>With what it asks: "watch", "claim" or "continue".</summary>
public sealed class TriggerRvLevelPopupOpenedSignal : Signal<string>;

/// <summary>With the answer.</summary>
public sealed class TriggerRvLevelPopupClickedSignal : Signal<string>;

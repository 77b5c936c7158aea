using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.TriggeredVideos;

public sealed record TriggerRvBadgePayload(GenericRewardsData RewardsData);

public sealed class TriggerRvBadgeShownSignal : Signal<TriggerRvBadgePayload>;
public sealed class TriggerRvBadgeClickedSignal : Signal<TriggerRvBadgePayload>;

/// <summary>Carries the question: "watch", "claim" or "continue".</summary>
public sealed class TriggerRvLevelPopupOpenedSignal : Signal<string>;

/// <summary>Carries the player's answer.</summary>
public sealed class TriggerRvLevelPopupClickedSignal : Signal<string>;

using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

public sealed class GenericProgressStatesDataUpdatedSignal : Signal<GenericProgressServerStatesData>;

/// <summary>Sent for one track, before any listener could ask for it.</summary>
public sealed class GenericProgressDataUpdatedSignal : Signal<GenericProgressStateData>;

/// <summary>Rewards of an event wait: the event's id, and the missions that they are for.</summary>
public sealed class GenericProgressUnclaimedMissionsChangeSignal : Signal<string, List<int>>;
public sealed class GenericProgressClaimButtonClickedSignal : Signal<List<GenericRewardsPayloadData>>;

/// <summary>The event's id, and "icon" or "popup".</summary>
public sealed class GenericProgressShownSignal : Signal<string, string>;

/// <summary>The event's id, and the points that came together.</summary>
public sealed class GenericProgressAccumulationShownSignal : Signal<string, int>;

/// <summary>Carries the event's id.</summary>
public sealed class GenericProgressFtueShownSignal : Signal<string>;

/// <summary>The event's id and the mission.</summary>
public sealed class GenericProgressMissionClaimClickedSignal : Signal<string, int>;

/// <summary>The event's id and the mission.</summary>
public sealed class GenericProgressMissionCompletedShownSignal : Signal<string, int>;
public sealed class GenericProgressInfoButtonClickedSignal : Signal<string>;

using Modules.HoleGame.Runtime.Data;

namespace Modules.HoleGame.Runtime.Blockers.Signals;

public sealed record GoalBlockerProgressPayload(int BlockerGroupId, int NewProgress);

/// <summary>Something was swallowed that counts for a group.</summary>
public sealed class GoalBlockerProgressSignal : IdentitySignal<HoleGameBlockerType, GoalBlockerProgressPayload>;

/// <summary>The player has swallowed everything that a group of blockers asks for. The group opens when the player can see it.</summary>
public sealed class GoalBlockerProgressCompletedSignal : Signal<HoleGameBlockerType, int>;

/// <summary>The player has seen a group open.</summary>
public sealed class GoalBlockerShowCompletedAnimationSignal : Signal<HoleGameBlockerType, int>;

/// <summary>A group's counter leaves the play screen.</summary>
public sealed class GoalBlockerTrackerShowHideScenarioSignal : Signal;

/// <summary>A chest has given everything that was in it.</summary>
public sealed class ChestBlockerCompletedAnimationSignal : Signal;

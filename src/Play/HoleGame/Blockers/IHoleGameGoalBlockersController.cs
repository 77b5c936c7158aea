using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Recovery.Data;

namespace Nelvora.Game.HoleGame.Blockers;

/// <summary>Counts what is swallowed for gates and chests.</summary>
public interface IHoleGameGoalBlockersController
{
    /// <summary>The items that open something in the running level.</summary>
    HashSet<string> GoalTypesHashSet { get; }
    HoleGameGoalBlockerGroupData? GetGoalBlockerGroupData(HoleGameBlockerType blockerType, int blockerGroupId);
    HoleGameRecoveryBlockersData GetGoalBlockersRecoveryData();
    Dictionary<int, HoleGameGoalBlockerGroupData>? GetAllChestGroups();
}

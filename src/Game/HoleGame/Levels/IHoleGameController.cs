using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;

namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>The running level.</summary>
public partial interface IHoleGameController
{
    /// <summary>Nothing between levels.</summary>
    HoleGameLevelState? CurrentLevelState { get; }
    HoleGameLevelLayout? CurrentLevelLayout { get; }
    void StartLevel(HoleGameLevelLayout levelData, int levelDuration, int endTimeIndication, int levelId, bool isBonusLevel);
    void DeinitializeLevel();
    int GetInitialGoalItemAmount();
}

/// <summary>Has work to do in each level. Services are started and ended in the order of their bindings.</summary>
public interface IHoleGameService
{
    void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state);
    void DeinitializeLevel();
}

using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.View;
using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>The running level. Between levels, its state is null, and the view and the layout are those of the last one.</summary>
public interface IHoleGameController : IRunningLevel
{
    HoleGameLevelView? LevelView { get; }
    void StartLevel(HoleGameLevelLayout levelData, int levelDuration, int endTimeIndication, int levelId, bool isBonusLevel);
    void DeinitializeLevel();

    /// <summary>Puts something on the board that the level file doesn't know.</summary>
    HoleGameItemView CreateExternalItem(
        string itemId, Vector3 position, Quaternion rotation, float scale, bool isDynamicItem, bool isInLevelReward, bool isInFlight);

    int GetInitialGoalItemAmount();
    bool TryRemovePoolElement(string id);
    bool TryAddPoolElement(string id, Component element);
}

/// <summary>Has work to do in each level. Services are started and ended in the order of their bindings.</summary>
public interface IHoleGameService
{
    void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state);
    void DeinitializeLevel();
}

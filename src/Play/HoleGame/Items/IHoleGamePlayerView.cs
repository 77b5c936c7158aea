using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine;

namespace Modules.HoleGame.Runtime.View;

/// <summary>A thing over the hole that doesn't fit, the size that it needs, and the box around it.</summary>
public readonly record struct HoleCover(int ItemIndex, int Size, Bounds Box);

/// <summary>The hole, for all others in the level.</summary>
public interface IHoleGamePlayerView
{
    /// <summary>Called when the floor is there.</summary>
    void StartLevel(HoleGameLevelState levelState);
    void UnloadLevel();
    float HoleRadius { get; }
    float GetHoleRadius(int size);

    /// <summary>
    /// Returns the preferred item as long as it touches the hole; otherwise the item that will fit first, and of several such items the nearest.
    /// </summary>
    HoleCover? FindCover(int? preferredIndex = null);
    Vector3 PlayerPosition { get; }

    /// <summary>Lets the camera lean towards something for a moment, while it goes on with the hole.</summary>
    void Glance(Vector3 place);
    Vector3 StreakItemSpawnLocation { get; }
    SceneObject VisualHolder { get; }
    void SetJoystickActive(bool active);

    /// <summary>Moves the hole by this way; it slides along walls.</summary>
    void SetPlayerPosition(Vector3 movement);

    /// <summary>The items within reach of the hole's pull.</summary>
    IReadOnlySet<int> InRangeItemIndices { get; }
}

using System.Numerics;
using Nelvora.Engine.Scenes;

namespace Modules.HoleGame.Runtime.View;

/// <summary>The hole.</summary>
public interface IHoleGamePlayerView
{
    float HoleRadius { get; }
    float GetHoleRadius(int size);
    Vector3 PlayerPosition { get; }
    Vector3 StreakItemSpawnLocation { get; }
    SceneObject VisualHolder { get; }
    void SetJoystickActive(bool active);

    /// <summary>Those of the items that its pull reaches.</summary>
    IReadOnlySet<int> InRangeItemIndices { get; }
}

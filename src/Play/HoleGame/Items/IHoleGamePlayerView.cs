using System.Numerics;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine;
using Nelvora.Engine.Scenes;

namespace Modules.HoleGame.Runtime.View;

public interface IHoleGamePlayerView
{
    /// <summary>When the floor is there.</summary>
    void StartLevel(HoleGameLevelState levelState);
    void UnloadLevel();
    float HoleRadius { get; }
    float GetHoleRadius(int size);

    /// <summary>The size that the item needs which lies over the hole and doesn't fit.</summary>
    int? SizeForCover { get; }

    /// <summary>The box around that item.</summary>
    Bounds? Cover { get; }

    /// <summary>It would fall in if everything were shrunk once.</summary>
    bool CoverFitsOnceShrunk { get; }
    Vector3 PlayerPosition { get; }

    /// <summary>For what the player shall see at the hole, though he hasn't touched anything yet: one show after the other, once the camera is there.</summary>
    Task ShowAtHole(Func<Task> show);
    Vector3 StreakItemSpawnLocation { get; }
    SceneObject VisualHolder { get; }
    void SetJoystickActive(bool active);

    /// <summary>Carries the hole along by so much; it slides along walls.</summary>
    void SetPlayerPosition(Vector3 movement);

    /// <summary>Those of the items that its pull reaches.</summary>
    IReadOnlySet<int> InRangeItemIndices { get; }
}

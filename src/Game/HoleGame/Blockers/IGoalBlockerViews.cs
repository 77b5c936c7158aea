using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.HoleGame.Blockers;

/// <summary>A piece of floor that gives way when its goal is met.</summary>
public interface IGoalBlockerView : IPart
{
    HoleGameBlockerType BlockerType { get; }
}

/// <summary>Shows the progress of gates and chests, and their end when the player can see it.</summary>
public interface IGoalBlockerViews
{
    void AddBlockerView(IGoalBlockerView view, HoleGameBlockerType blockerType, int blockerGroupId);
    void Initialize(BoardCamera camera);
    void Dispose();
    Transform? GetBlockerIndicatorView(HoleGameBlockerType blockerType);
}

using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Physics;
using Quillfen.ScenarioEditor;

namespace Modules.HoleGame.Runtime.Blockers;

/// <summary>A piece of a gate or a chest, which gives way when its group has what it asks for.</summary>
public sealed class HoleGameGoalBlockerView : Component
{
    private readonly ScenarioBase? _nudgeScenario;
    private bool _isCompleted;

    public HoleGameGoalBlockerView(HoleGameBlockerType blockerType, Collider trigger, ScenarioBase? nudgeScenario = null)
    {
        BlockerType = blockerType;
        _nudgeScenario = nudgeScenario;
        trigger.TriggerEnter += other =>
        {
            if (!_isCompleted && IsHole(other))
                _nudgeScenario.ExecuteSafe();
        };
    }

    public HoleGameBlockerType BlockerType { get; }

    /// <summary>Carries the counter of the whole group; only one piece's is used.</summary>
    public SceneObject? BlockerIndicatorPivot { get; init; }
    public HoleGameGoalBlockerIndicatorView? BlockerIndicatorView { get; init; }
    public ScenarioBase? GoalCompletedScenario { get; init; }
    public bool ShouldWaitForCompletedScenario { get; init; }

    public void SetBlockerCompleted()
    {
        _isCompleted = true;
        _nudgeScenario.CancelExecutionSafe();
    }

    public Task ShowCompletedProgressAnimation()
    {
        if (ShouldWaitForCompletedScenario)
            return GoalCompletedScenario.ExecuteCommandsSafe();
        GoalCompletedScenario.ExecuteSafe();
        return Task.CompletedTask;
    }

    private static bool IsHole(Collider other) => (other.Owner?.Tag as SceneObject)?.GetInParents<IHoleGamePlayerView>() != null;
}

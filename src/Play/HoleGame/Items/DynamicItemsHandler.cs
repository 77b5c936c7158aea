using Modules.HoleGame.Runtime.Commands;
using Nelvora.Game.HoleGame.Items;

namespace Modules.ContentBlocks.Runtime;

/// <summary>Leads one item through the steps of its rule.</summary>
public sealed class DynamicItemsHandler
{
    private readonly HashSet<DynamicItemCommand> _initialized = [];
    private HoleGameItemView _itemView = null!;
    private DynamicItemsRules? _rule;
    private float _stepSeconds;
    private bool _collisionThisFrame;

    public int CurrentStepIndex { get; private set; }

    /// <summary>In seconds. It is kept while the item is out of sight, and with an interrupted level.</summary>
    public float StepProgress
    {
        get => MathF.Max(_stepSeconds, CurrentStep?.dynamicCommand?.SecondsDone ?? 0);
        set => _stepSeconds = value;
    }

    /// <summary>True while the movement runs. Once stopped, it never continues.</summary>
    public bool IsInitialized { get; private set; }

    private MovementStep? CurrentStep => _rule != null && (uint)CurrentStepIndex < _rule.steps.Length ? _rule.steps[CurrentStepIndex] : null;

    public void Initialize(HoleGameItemView itemView, DynamicItemsRules rule, int startStepIndex, float startStepProgress)
    {
        _itemView = itemView;
        _rule = rule.Clone();
        IsInitialized = true;
        _collisionThisFrame = false;
        CurrentStepIndex = startStepIndex;
        StepProgress = startStepProgress;
        if (CurrentStep is { } step)
            Enter(step);
    }

    /// <summary>Called in each physics step.</summary>
    public void UpdateMovement(float deltaTime, bool itemInHole)
    {
        if (!IsInitialized || CurrentStep is not { } step || !_itemView.IsPhysicsActive)
            return;
        if (itemInHole)
            step.dynamicCommand?.ItemInRangeOnHole();
        step.dynamicCommand?.Execute(_itemView, deltaTime);
        _stepSeconds += deltaTime;
        if (IsOver(step, deltaTime))
            GoOn(step);
        _collisionThisFrame = false;
    }

    /// <summary>The item has touched another item or the border.</summary>
    public void OnCollision()
    {
        _collisionThisFrame = true;
        if (_rule?.stopOnCollision != true)
            return;
        Stop();
        _itemView.Body.Velocity = Vector3.Zero;
    }

    public void Stop()
    {
        if (IsInitialized)
            CurrentStep?.dynamicCommand?.OnExit(_itemView);
        IsInitialized = false;
    }

    private bool IsOver(MovementStep step, float deltaTime)
    {
        if (!IsInitialized)
            return false;
        var skips = _rule!.nextStepOnCollision;
        return (skips && _collisionThisFrame)
            || step.dynamicItemTriggerEvaluator?.Evaluate(_itemView, deltaTime, _collisionThisFrame && !skips) == true;
    }

    private void GoOn(MovementStep step)
    {
        step.dynamicCommand?.OnExit(_itemView);
        var next = step.nextStepIndex;
        if ((uint)next >= _rule!.steps.Length)
        {
            if (!_rule.loopRule)
            {
                Stop();
                return;
            }
            next = 0;
        }
        // Only the first step can follow itself.
        if (next == CurrentStepIndex && next > 0)
            return;
        CurrentStepIndex = next;
        StepProgress = 0;
        Enter(_rule.steps[next]);
    }

    /// <summary>A command reads its speed when it is initialized, so each one is initialized once, whichever step it belongs to.</summary>
    private void Enter(MovementStep step)
    {
        if (step.dynamicCommand is { } command && _initialized.Add(command))
            command.Initialize(_itemView, _itemView.StartPosition);
        step.dynamicItemTriggerEvaluator?.Initialize(_itemView, _stepSeconds);
        if (_stepSeconds > 0)
            step.dynamicCommand?.OnReturn(_itemView, _stepSeconds);
        else
            step.dynamicCommand?.OnEnter(_itemView);
    }
}

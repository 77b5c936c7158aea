using Modules.HoleGame.Runtime.Commands;

namespace Modules.ContentBlocks.Runtime;

/// <summary>How an item moves by itself.</summary>
public class DynamicItemsRules
{
    public string ruleName = "New Movement Rule";
    public MovementStep[] steps = [];

    /// <summary>If true, the first step follows after the last.</summary>
    public bool loopRule = true;
    public bool stopOnConsume = true, stopOnCollision, nextStepOnCollision;

    /// <summary>The copy has its own commands and triggers.</summary>
    public DynamicItemsRules Clone()
    {
        var copy = (DynamicItemsRules)MemberwiseClone();
        copy.steps = [.. steps.Select(step => step.Clone())];
        return copy;
    }
}

public sealed class MovementStep
{
    public string stepName = "Step";
    public DynamicItemCommand? dynamicCommand;

    /// <summary>Ends the step. Without one only a collision can.</summary>
    public DynamicItemTriggerEvaluator? dynamicItemTriggerEvaluator;
    public int nextStepIndex = -1;

    public MovementStep Clone() => new()
    {
        stepName = stepName,
        nextStepIndex = nextStepIndex,
        dynamicCommand = dynamicCommand?.Clone(),
        dynamicItemTriggerEvaluator = dynamicItemTriggerEvaluator?.Clone(),
    };
}

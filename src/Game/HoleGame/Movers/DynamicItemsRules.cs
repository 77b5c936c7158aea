namespace Modules.ContentBlocks.Runtime;

/// <summary>How an item moves by itself.</summary>
public class DynamicItemsRules
{
    public string ruleName = "New Movement Rule";

    /// <summary>After the last step the first one follows again.</summary>
    public bool loopRule = true;
    public bool stopOnConsume = true, stopOnCollision, nextStepOnCollision;
}

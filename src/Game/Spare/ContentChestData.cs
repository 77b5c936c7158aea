/*
 * Answers where the player stands in the content chests. Blocks hold steps, and the model keeps
 * the index of the block and of the step within it. GetPreviousThemeBlockStep crosses into the
 * block before when the step index is 0, so some step must already be done.
 * GetNextNThemeIdsInclusive treats all blocks as one row: with two blocks of three steps, four
 * claimed and n = 3, it returns just the last two.
 */
namespace Nelvora.Game.Rewards.ContentChests;

public partial class ContentChestData
{
    public static int GetTotalBlockCount() => Blocks.Count;
    public static int GetContentBlockStepIndex() => Model.contentBlockStepIndex;
    public static int GetActiveThemeId() => Model.activeThemeId;
    /// <summary>
    /// Needs a first block with at least one step.
    /// </summary>
    public static ContentChestBlockStep GetInitialThemeBlockStep() => Blocks[0].contentChestBlockSteps[0];
    public static ContentChestBlockStep GetBasicContentChestBlockStep() => GetInitialThemeBlockStep();

    /// <summary>The step that was done last.</summary>
    public static ContentChestBlockStep GetPreviousThemeBlockStep() => Model.contentBlockStepIndex > 0
        ? Blocks[Model.contentBlock].contentChestBlockSteps[Model.contentBlockStepIndex - 1]
        : Blocks[Model.contentBlock - 1].contentChestBlockSteps[^1];

    public static List<ContentChestBlockStep> GetAllStepsClaimedInCurrentThemeBlock() =>
        ContentChestConfigData.GetAllStepsClaimedInCurrentBlock(Model.contentBlock, Model.contentBlockStepIndex);

    public static bool IsAllStepsClaimedEqualsTotalClaimedContentBlockStep() => GetAllStepsClaimed().Count == Model.totalClaimedContentBlockStep;

    /// <summary>Beginning with the present step.</summary>
    public static List<int> GetNextNThemeIdsInclusive(int n) =>
        [
            .. Blocks.SelectMany(static block => block.contentChestBlockSteps)
                .Skip(GetAllStepsClaimed().Count)
                .Take(n)
                .Select(static step => step.themeId),
        ];
}

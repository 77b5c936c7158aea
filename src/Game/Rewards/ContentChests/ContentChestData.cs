/*
 * Stores how far the player has come through the blocks and steps of the configuration, and moves
 * that position forward. A win raises the level count, a full count completes the step, and the
 * last step of a block leads to the next block. Past the last block, wins only move the off-season
 * counter. The private methods ending in Dirty change the model without saving, and their public
 * partners save once afterwards.
 */
using Data;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Nelvora.Game.Rewards.ContentChests;

/// <summary>The player's position in the collections.</summary>
public sealed class ContentChestDataModel : DataModel
{
    public int activeThemeId;
    public bool isContentClaimedForFirstTime;

    /// <summary>Past the last block there is only the chest of the off-season.</summary>
    public int contentBlock;
    /// <summary>
    /// The step index and level count are relative to the current block and step, and start again
    /// at 0 with each new one. The total runs on across blocks, so the position can be rebuilt from
    /// it when the hash of the configuration changes.
    /// </summary>
    public int contentBlockStepIndex, contentBlockStepLevelCount, totalClaimedContentBlockStep, offSeasonLevelProgress, chestConfigHash;
}

[LoadedAtStart(29)]
public sealed partial class ContentChestData : BaseData<ContentChestDataModel, ContentChestData>, RemoteDataParser
{
    private static ContentChestDataModel Model => Instance.model;
    private static List<ContentChestBlock> Blocks => ContentChestConfigData.Instance.model.contentChestBlocks;
    public static int GetContentBlockIndex() => Model.contentBlock;
    public static void SetActiveThemeId(int id) => Set(ref Model.activeThemeId, id);

    public static ContentChestBlock? GetCurrentContentBlock() => GetThemeBlockWithId(Model.contentBlock);
    public static ContentChestBlock? GetThemeBlockWithId(int id) => Blocks.ElementAtOrDefault(id);
    public static ContentChestBlockStep? GetThemeBlockStepWithId(int blockId, int stepId) =>
        GetThemeBlockWithId(blockId)?.contentChestBlockSteps.ElementAtOrDefault(stepId);
    /// <summary>
    /// Null once the position is past the last block.
    /// </summary>
    public static ContentChestBlockStep? GetCurrentThemeBlockStepIfItIsNotCompleted() =>
        GetThemeBlockStepWithId(Model.contentBlock, Model.contentBlockStepIndex);

    public static bool IsAllContentBlocksCompleted() => Model.contentBlock >= Blocks.Count;
    public static bool IsCurrentContentBlockCompleted() =>
        GetCurrentContentBlock() is not { } block || Model.contentBlockStepIndex >= block.contentChestBlockSteps.Count;
    /// <summary>
    /// False if there is no current step, so nothing can be completed past the last block.
    /// </summary>
    public static bool IsCurrentThemeBlockStepCompleted() =>
        GetCurrentThemeBlockStepIfItIsNotCompleted() is { } step && Model.contentBlockStepLevelCount >= step.levelCount;

    public static List<ContentChestBlockStep> GetAllStepsClaimed() =>
        ContentChestConfigData.GetAllStepsUnderPosition(Model.contentBlock, Model.contentBlockStepIndex);

    /// <summary>
    /// Needs at least one completed step, since indexing an empty list from its end throws. After
    /// ResetData, IncreaseOneStep must therefore come before this.
    /// </summary>
    public static int GetLastOpenedThemeId() => GetAllStepsClaimed()[^1].themeId;
    public static void ActivateLastClaimedTheme() => SetActiveThemeId(GetLastOpenedThemeId());

    /// <summary>Called after each win. Returns true if it belonged to the off-season.</summary>
    public static bool IncreaseOneLevelCount()
    {
        // Read before counting, because this win may complete the last block. It would then be
        // reported as off-season although it belonged to a step.
        var isOffSeason = IsAllContentBlocksCompleted();
        IncreaseOneLevelCountDirty();
        SaveData();
        return isOffSeason;
    }

    public static void IncreaseOneStep()
    {
        IncreaseOneStepDirty();
        SaveData();
    }

    /// <summary>For the bar after a win. It is full when there is something to open.</summary>
    public static (int Current, int Target) GetCompleteRatio(bool isOffSeason)
    {
        // A count of 0 means that the last win completed something, so the target comes from the
        // step just completed and the bar is shown full. With steps of 5 and 8 levels, the fifth
        // win resets the count and gives (5, 5), and the next win gives (1, 8).
        var (done, target) = isOffSeason
            ? (Model.offSeasonLevelProgress, ContentChestConfigData.GetOffSeasonConfig().chestPeriod)
            : (
                Model.contentBlockStepLevelCount,
                (Model.contentBlockStepLevelCount == 0 ? GetAllStepsClaimed()[^1] : GetCurrentThemeBlockStepIfItIsNotCompleted()!).levelCount);
        return (done == 0 ? target : done, target);
    }

    /// <summary>What the last step has paid, or a chest of the off-season.</summary>
    public static List<GiftData> GetPreviousBlockStepGiftData(bool isOffSeason) =>
        isOffSeason ? [ContentChestConfigData.GetOffSeasonConfig().giftData] : GetAllStepsClaimed().LastOrDefault()?.GetGiftDataList() ?? [];

    public static void ContentClaimedForFirstTime() => Set(ref Model.isContentClaimedForFirstTime, true);

    /// <summary>
    /// Keeps the first-claim flag, the hash and the off-season progress. The latter returns to 0
    /// when the last block is completed again.
    /// </summary>
    public static void ResetData()
    {
        Model.contentBlock = 0;
        Model.contentBlockStepIndex = 0;
        Model.contentBlockStepLevelCount = 0;
        Model.totalClaimedContentBlockStep = 0;
        Model.activeThemeId = 0;
        SaveData();
    }

    private static void IncreaseOneLevelCountDirty()
    {
        if (IsAllContentBlocksCompleted())
        {
            // Wraps to 0 when a chest is due: with a period of 10, the tenth win turns 9 into 0.
            // Math.Max prevents a division by zero if the period is 0.
            Model.offSeasonLevelProgress = (Model.offSeasonLevelProgress + 1) % Math.Max(ContentChestConfigData.GetOffSeasonConfig().chestPeriod, 1);
            return;
        }
        Model.contentBlockStepLevelCount++;
        if (IsCurrentThemeBlockStepCompleted())
            IncreaseOneStepDirty();
    }

    private static void IncreaseOneStepDirty()
    {
        if (IsAllContentBlocksCompleted())
            return;
        Model.contentBlockStepIndex++;
        Model.totalClaimedContentBlockStep++;
        Model.contentBlockStepLevelCount = 0;
        // The index has already moved on, so it equals the step count after the last step of a
        // block.
        if (IsCurrentContentBlockCompleted())
        {
            Model.contentBlock = Model.contentBlock + 1;
            Model.contentBlockStepIndex = 0;
        }
        // Reached only by the step that completes the last block, as later calls return at the
        // top. The off-season so starts from 0.
        if (IsAllContentBlocksCompleted())
            Model.offSeasonLevelProgress = 0;
    }
}

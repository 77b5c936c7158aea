using Data;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Nelvora.Game.Rewards.ContentChests;

/// <summary>Where the player is in the collections.</summary>
public sealed class ContentChestDataModel : DataModel
{
    public int activeThemeId;
    public bool isContentClaimedForFirstTime;

    /// <summary>Past the last block there is only the chest of the off-season.</summary>
    public int contentBlock;
    public int contentBlockStepIndex, contentBlockStepLevelCount, totalClaimedContentBlockStep, offSeasonLevelProgress, chestConfigHash;
}

[LoadedAtStart(29)]
public sealed class ContentChestData : BaseData<ContentChestDataModel, ContentChestData>, RemoteDataParser
{
    private static ContentChestDataModel Model => Instance.model;
    private static List<ContentChestBlock> Blocks => ContentChestConfigData.Instance.model.contentChestBlocks;

    public static int GetTotalBlockCount() => Blocks.Count;
    public static int GetContentBlockIndex() => Model.contentBlock;
    public static int GetContentBlockStepIndex() => Model.contentBlockStepIndex;
    public static int GetActiveThemeId() => Model.activeThemeId;
    public static void SetActiveThemeId(int id) => Set(ref Model.activeThemeId, id);

    public static ContentChestBlock? GetCurrentContentBlock() => GetThemeBlockWithId(Model.contentBlock);
    public static ContentChestBlock? GetThemeBlockWithId(int id) => Blocks.ElementAtOrDefault(id);
    public static ContentChestBlockStep? GetThemeBlockStepWithId(int blockId, int stepId) => GetThemeBlockWithId(blockId)?.contentChestBlockSteps.ElementAtOrDefault(stepId);
    public static ContentChestBlockStep GetInitialThemeBlockStep() => Blocks[0].contentChestBlockSteps[0];
    public static ContentChestBlockStep GetBasicContentChestBlockStep() => GetInitialThemeBlockStep();
    public static ContentChestBlockStep? GetCurrentThemeBlockStepIfItIsNotCompleted() => GetThemeBlockStepWithId(Model.contentBlock, Model.contentBlockStepIndex);

    /// <summary>The step that was done last.</summary>
    public static ContentChestBlockStep GetPreviousThemeBlockStep() => Model.contentBlockStepIndex > 0
        ? Blocks[Model.contentBlock].contentChestBlockSteps[Model.contentBlockStepIndex - 1]
        : Blocks[Model.contentBlock - 1].contentChestBlockSteps[^1];

    public static bool IsAllContentBlocksCompleted() => Model.contentBlock >= Blocks.Count;
    public static bool IsCurrentContentBlockCompleted() => GetCurrentContentBlock() is not { } block || Model.contentBlockStepIndex >= block.contentChestBlockSteps.Count;
    public static bool IsCurrentThemeBlockStepCompleted() => GetCurrentThemeBlockStepIfItIsNotCompleted() is { } step && Model.contentBlockStepLevelCount >= step.levelCount;

    public static List<ContentChestBlockStep> GetAllStepsClaimed() => ContentChestConfigData.GetAllStepsUnderPosition(Model.contentBlock, Model.contentBlockStepIndex);
    public static List<ContentChestBlockStep> GetAllStepsClaimedInCurrentThemeBlock() =>
        ContentChestConfigData.GetAllStepsClaimedInCurrentBlock(Model.contentBlock, Model.contentBlockStepIndex);
    public static bool IsAllStepsClaimedEqualsTotalClaimedContentBlockStep() => GetAllStepsClaimed().Count == Model.totalClaimedContentBlockStep;

    /// <summary>Beginning with the present step.</summary>
    public static List<int> GetNextNThemeIdsInclusive(int n) =>
        [.. Blocks.SelectMany(static block => block.contentChestBlockSteps).Skip(GetAllStepsClaimed().Count).Take(n).Select(static step => step.themeId)];

    public static int GetLastOpenedThemeId() => GetAllStepsClaimed()[^1].themeId;
    public static void ActivateLastClaimedTheme() => SetActiveThemeId(GetLastOpenedThemeId());

    /// <summary>For the bar after a win. It is full when there is something to open.</summary>
    public static (int Current, int Target) GetCompleteRatio(bool isOffSeason)
    {
        var (done, target) = isOffSeason
            ? (Model.offSeasonLevelProgress, ContentChestConfigData.GetOffSeasonConfig().chestPeriod)
            : (Model.contentBlockStepLevelCount, (Model.contentBlockStepLevelCount == 0 ? GetPreviousThemeBlockStep() : GetCurrentThemeBlockStepIfItIsNotCompleted()!).levelCount);
        return (done == 0 ? target : done, target);
    }

    public static List<GiftData> GetPreviousBlockStepGiftData(bool isOffSeason) =>
        isOffSeason ? [ContentChestConfigData.GetOffSeasonConfig().giftData] : GetPreviousThemeBlockStep().GetGiftDataList();

    /// <summary>After each win; tells whether it was one of the off-season.</summary>
    public static bool IncreaseOneLevelCount()
    {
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

    public static void ContentClaimedForFirstTime() => Set(ref Model.isContentClaimedForFirstTime, true);

    public static void ResetData()
    {
        (Model.contentBlock, Model.contentBlockStepIndex, Model.contentBlockStepLevelCount) = (0, 0, 0);
        (Model.totalClaimedContentBlockStep, Model.activeThemeId) = (0, 0);
        SaveData();
    }

    private static void IncreaseOneLevelCountDirty()
    {
        if (IsAllContentBlocksCompleted())
        {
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
        if (IsCurrentContentBlockCompleted())
            (Model.contentBlock, Model.contentBlockStepIndex) = (Model.contentBlock + 1, 0);
        if (IsAllContentBlocksCompleted())
            Model.offSeasonLevelProgress = 0;
    }
}

using Data;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Modules.Gift.Scripts;

namespace Nelvora.Game.Rewards.ContentChests;

/// <summary>Collections of new looks, one after the other. Won levels lead from step to step.</summary>
public sealed class ContentChestConfigDataModel : DataModel
{
    public OffSeasonConfig offSeasonConfig = new();
    public List<ContentChestBlock> contentChestBlocks = [];
}

/// <summary>For players who have everything.</summary>
public sealed class OffSeasonConfig
{
    /// <summary>Won levels between two chests.</summary>
    public int chestPeriod = 10;
    public GiftData giftData = new();
}

public sealed class ContentChestBlock
{
    public string collectionDisplayName = "theme block";
    public int collectionBackGroundColor;
    public List<ContentChestBlockStep> contentChestBlockSteps = [];
}

public sealed class ContentChestBlockStep
{
    public int levelCount, themeId;
    [RemoteDataIgnore] public int lotusAmount;
    public List<int> tileList = [];

    public List<GiftData> GetGiftDataList() =>
        [new(1, themeId, GiftType.Theme), .. tileList.Select(static tile => new GiftData(1, tile, GiftType.TileType))];
}

[LoadedAtStart(28), Configured("ContentChestConfigDataModel")]
public sealed class ContentChestConfigData : ConfigurationData<ContentChestConfigDataModel, ContentChestConfigData>
{
    private const int HashStart = 83, HashPrime = 89;

    private static List<ContentChestBlock> Blocks => Instance.model.contentChestBlocks;

    public static OffSeasonConfig GetOffSeasonConfig() => Instance.model.offSeasonConfig;

    /// <summary>Everything except names. If the hash changes, the player's position must be found again.</summary>
    public static int GetConfigHash()
    {
        var (season, hash) = (GetOffSeasonConfig(), HashStart);
        Fold(season.chestPeriod, season.giftData.amount, season.giftData.type, (int)season.giftData.giftType);
        foreach (var block in Blocks)
        {
            Fold(block.collectionBackGroundColor);
            foreach (var step in block.contentChestBlockSteps)
                Fold([step.levelCount, step.themeId, step.lotusAmount, .. step.tileList]);
        }
        return hash;

        void Fold(params ReadOnlySpan<int> values)
        {
            foreach (var value in values)
                hash = HashMultiply(hash, HashPrime, value);
        }
    }

    public static int HashMultiply(int currentHash, int multiplyPrime, int value) => unchecked(value + currentHash * multiplyPrime);

    public static List<ContentChestBlockStep> GetAllStepsUnderPosition(int blockId, int stepId) =>
        [.. Blocks.Take(blockId).SelectMany(static block => block.contentChestBlockSteps), .. StepsOf(blockId).Take(stepId)];

    /// <summary>At the beginning of a block, returns those of the block before.</summary>
    public static List<ContentChestBlockStep> GetAllStepsClaimedInCurrentBlock(int blockId, int stepId) =>
        stepId == 0 ? [.. StepsOf(Math.Min(blockId - 1, Blocks.Count - 1))] : [.. StepsOf(blockId).Take(stepId)];

    /// <summary>How many levels count for a player who starts late: the last block is always played.</summary>
    public static int GetMaximumClaimableProgress() => GetAllStepsUnderPosition(Blocks.Count - 1, 0).Sum(static step => step.levelCount);

    /// <summary>Tells after how many levels in all each step is done.</summary>
    public static List<int> GetClaimableStepsInLevels()
    {
        var levels = 0;
        return [.. Blocks.SelectMany(static block => block.contentChestBlockSteps).Select(step => levels += step.levelCount)];
    }

    private static List<ContentChestBlockStep> StepsOf(int blockId) => Blocks.ElementAtOrDefault(blockId)?.contentChestBlockSteps ?? [];
}

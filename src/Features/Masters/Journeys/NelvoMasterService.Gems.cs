using Modules.NelvoMaster.Scripts.Data;
using Nelvora.Game.Lobby.Masters;

namespace Nelvora.Features.Masters.Journeys;

/// <summary>A gem that the last win has completed, until the lobby has shown it.</summary>
public sealed class NelvoMasterCollectableRewardPopUpData
{
    public CollectableProgressData collectableProgressData { get; set; } = new();
    public bool ShouldShow() => collectableProgressData.collectableId != Empty;
    public void SetCollectableToEmpty() => collectableProgressData = new();

    private const int Empty = -1;
}

/// <summary>Each journey's gem grows with its levels.</summary>
public sealed partial class NelvoMasterService
{
    private const int Window = 100, SecondsADay = 86_400, SecondsAnHour = 3_600, SecondsAMinute = 60;

    public NelvoMasterCollectableRewardPopUpData CollectableRewardPopUpData { get; } = new();

    /// <summary>The completed ones, the present one, those to come, and the masters at the end.</summary>
    public List<CollectableProgressData> GetAllCollectableProgressData()
    {
        var (blocks, start) = (GetAllBlocks(), 0);
        var gems = new List<CollectableProgressData>();
        foreach (var (index, block) in blocks.Index())
        {
            gems.Add(GemOf(block, index, start + block.levelOffset));
            start += block.Length;
        }
        gems.Add(WithRest(new()
        {
            Type = CellType.NelvoMasters,
            collectableId = NelvoMasterCollectableItemSO.CROWN_COLLECTABLE_ID,
            startLevel = start + 1,
            endLevel = start + Window,
            indexInAllBlocks = blocks.Count,
        }));
        return gems;
    }

    public bool TryGetCurrentCollectableProgressData(out CollectableProgressData? gem) =>
        (gem = GetAllCollectableProgressData().Find(static gem => gem.Type == CellType.Current)) != null;

    public int GetCompletedGemCount() => GetAllCollectableProgressData().Count(static gem => gem.Type == CellType.Completed);

    /// <summary>
    /// Called before the win that may complete the gem is counted. False for masters' rounds: their journey doesn't
    /// advance, so it would pay again and again.
    /// </summary>
    public bool ShouldGiveGemReward(out CollectableProgressData? gem) =>
        TryGetCurrentCollectableProgressData(out gem) && player.GetRound < 0 && gem!.totalProgress == gem.currentProgress + 1;

    /// <param name="block">The block to which the gem belongs.</param>
    /// <param name="index">The block's position.</param>
    /// <param name="start">The first of the block's own levels.</param>
    private CollectableProgressData GemOf(NelvoBlock block, int index, int start)
    {
        var (progress, end, isWindow) = (player.GetProgress, start + block.levelCount, block.levelOffset > 0);
        var type = progress >= end ? CellType.Completed : progress >= start ? CellType.Current : CellType.Next;
        var total = type == CellType.Next || !isWindow ? block.levelCount : Window;
        return WithRest(new()
        {
            Id = block.collectableId,
            Type = type,
            startLevel = type != CellType.Next && isWindow ? end - Window + 1 : start + 1,
            endLevel = end,
            currentProgress = type switch
            {
                CellType.Completed => total,
                CellType.Current => progress - start + total - block.levelCount,
                _ => 0,
            },
            totalProgress = total,
            collectableId = block.collectableId,
            isSolid = block.isSolid,
            indexInAllBlocks = index,
            chestInfo = block.collectableReward,
        });
    }

    private CollectableProgressData WithRest(CollectableProgressData gem)
    {
        var seconds = time.SecondsLeft;
        gem.restingDays = seconds / SecondsADay;
        gem.restingHours = seconds / SecondsAnHour;
        gem.restingMinutes = seconds / SecondsAMinute;
        return gem;
    }
}

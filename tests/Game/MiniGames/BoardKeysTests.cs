/*
 * Checks which keys BoardKeys.AddTo writes into a report's dictionary for a given report name and
 * element payload. The tests go through Describe, which starts from an empty dictionary, so a key
 * found afterwards was put there by that one call.
 */
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.MiniGames;

public sealed class BoardKeysTests
{
    [Fact]
    public void OnlyAThrownAwayPrizeTellsHowMuchItWas()
    {
        // No rewards at all and an empty list of rewards are different cases: the first leaves the
        // key out, the second writes it as 0.
        Assert.DoesNotContain("amount", ThrowAway(new()));
        Assert.Equal(0, ThrowAway(new() { ItemRewards = new GenericRewardsData([]) })["amount"]);
    }

    [Fact]
    public void APrizeOfTwoPacksIsToldAsTwo()
    {
        // The list holds one entry of two packs, so 2 is the entry's own count and not the length
        // of the list.
        var told = Describe(MiniGameConst.MergeResourceClaimed, new() { ItemRewards = new([new GenericRewardPackData("blue", 2)]) });
        Assert.Equal(("pack", 2, 0), (told["type"], told["amount"], told["coins_amount"]));
    }

    [Theory]
    [InlineData(MiniGameConst.MergeBoardOpened, "board_tiles", "energy_spent")]
    [InlineData(MiniGameConst.MergeBoardClosed, "energy_spent", "producer_id")]
    [InlineData(MiniGameConst.MiniGameSpawnerBoardElementCreated, "energy_spent", "producer_id")]
    [InlineData(MiniGameConst.ChainCompletedEventName, "producer_id", "energy_spent")]
    public void EachReportTellsOnlyItsOwn(string report, string own, string foreign)
    {
        var told = Describe(report, new());
        Assert.Contains(own, told);
        Assert.DoesNotContain(foreign, told);
    }

    private static Dictionary<string, object?> ThrowAway(MiniGameElementAnalyticsPayload item) => Describe(MiniGameConst.ElementDeleted, item);

    private static Dictionary<string, object?> Describe(string report, MiniGameElementAnalyticsPayload item)
    {
        var told = new Dictionary<string, object?>();
        BoardKeys.AddTo(told, new(report, new() { ElementAnalyticsPayload = item }), "garden_1");
        return told;
    }
}

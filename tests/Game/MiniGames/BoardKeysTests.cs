using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.MiniGames;

public sealed class BoardKeysTests
{
    [Fact]
    public void OnlyAThrownAwayPrizeTellsHowMuchItWas()
    {
        Assert.DoesNotContain("amount", ThrowAway(new()));
        Assert.Equal(0, ThrowAway(new() { ItemRewards = new GenericRewardsData([]) })["amount"]);
    }

    private static Dictionary<string, object?> ThrowAway(MiniGameElementAnalyticsPayload item)
    {
        var told = new Dictionary<string, object?>();
        BoardKeys.AddTo(told, new(MiniGameConst.ElementDeleted, new() { ElementAnalyticsPayload = item }), "garden_1");
        return told;
    }
}

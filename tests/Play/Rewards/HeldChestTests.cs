using System.Text.Json.Nodes;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.Reward.Scripts.Service;
using Nelvora.Core.StartUp;
using Nelvora.Game.Boosters;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.PendingRewards.Runtime;

namespace Nelvora.Game.Tests.Rewards;

/// <summary>On the backend's page, somebody sends the player a chest inside a chest.</summary>
public sealed class HeldChestTests : IDisposable
{
    private readonly TestBackend _backend = new();
    private readonly WholeGame _game;

    public HeldChestTests() => _game = new WholeGame(static () => PlayerData.Progress = 4) { Backend = _backend.Address };

    public void Dispose()
    {
        _game.Dispose();
        _backend.Dispose();
    }

    [Fact]
    public void AChestInAChestOpensLayerByLayer_AndIsGoneAfterwards()
    {
        _game.OpenLobby();
        Send(NelvoApplication.RootContainer.Resolve<IUserInfo>().UserId, """
            {"type":"basic","rewardType":0,"subType":4,"amount":100},
            {"type":"chest","name":"red","gifts":[{"type":"dynamic","name":"play_offline","rewardType":0,"subType":19,"amount":3},
                {"type":"chest","name":"blue","gifts":[{"type":"basic","rewardType":4,"subType":0,"amount":2}]}]}
            """);
        var before = Owned;
        Restart();
        _game.Tap("Collect");
        // The first tap speeds up a chest. Between two chests, the lobby is free for a moment.
        var all = (before.Coins + 100, before.Rights + 3, before.Magnets + 2);
        _game.Until(() => !_game.TryTap("Tap to collect") && Owned == all);
        _game.Until(() => !_game.TryTap("Tap to collect") && _game.TryTap("Play"));
        Assert.Equal(all, Owned);

        Restart();
        Assert.Empty(Get<IAccumulatedRewardsService>().GetPendingRewardsBySource("mass-comp"));
        Assert.Equal(all, Owned);
        // Such a right never ends, although the state that the backend sends back still has the month that each currency lasts at first.
        Assert.True(Get<IDynamicCurrencyService>().IsCurrencyRegistered("play_offline", DynamicCurrencyBalanceData.LatestTtl));
    }

    private static (int Coins, int Rights, int Magnets) Owned => (
        PlayerData.Coin,
        Get<IDynamicCurrencyService>().GetCurrencyAmount("play_offline"),
        Get<IBoosterInventoryService>().GetBoosterHandler(BoosterType.Magnet).BoosterViewData.Amount.Value);

    private static T Get<T>() where T : class => NelvoApplication.RootContainer.Resolve<T>();

    private void Restart()
    {
        _game.End();
        _game.OpenLobby();
    }

    private void Send(string player, string gifts) => _backend.Post("rewards", JsonNode.Parse($$$"""
        {"player":"{{{player}}}","source":{"type":"mass-comp","data":{"title":"A present for you!","button":"Collect"}},"gifts":[{{{gifts}}}]}
        """)!);
}

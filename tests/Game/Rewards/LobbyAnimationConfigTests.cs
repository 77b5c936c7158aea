using Modules.Reward.Scripts.Animations.LobbyAnimationConfigs;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Tests.Rewards;

public sealed class LobbyAnimationConfigTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void AConfigurationChangesOnlyWhatItNames()
    {
        var service = new LobbyAnimationConfigService(new LobbyAnimationConfigSaveLoad(), null);
        var before = service.GetCoinLobbyAnimationConfig();
        LobbyAnimationConfigData.InitializeConfig("""{ "coinLobbyAnimationConfig": { "animationDuration": 1.2 } }""");
        var (coin, other) = (service.GetCoinLobbyAnimationConfig(), service.GetDefaultRewardAnimationConfig());
        Assert.Equal((0.6f, 1.2f, 0.1f), (before.animationDuration, coin.animationDuration, coin.delayBetweenSameRewardTypes));
        Assert.Equal((0.6f, 0.1f), (other.animationDuration, other.delayBetweenSameRewardTypes));
    }
}

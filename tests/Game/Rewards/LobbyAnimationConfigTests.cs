/*
 * Checks that a JSON configuration overrides just the values it names: the lotus duration goes
 * from 0.6 to 1.2, while its delay and the default configuration's values stay as they were.
 */
using Modules.Reward.Scripts.Animations.LobbyAnimationConfigs;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.Rewards;

public sealed class LobbyAnimationConfigTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void AConfigurationChangesOnlyWhatItNames()
    {
        var service = new LobbyAnimationConfigService(new LobbyAnimationConfigSaveLoad(), new FakeToggles());
        // Must be read before InitializeConfig, which changes static data. The later check for 0.6
        // also needs this object to keep its own value.
        var before = service.GetLotusLobbyAnimationConfig();
        LobbyAnimationConfigData.InitializeConfig("""{ "lotusLobbyAnimationConfig": { "animationDuration": 1.2 } }""");
        var (lotus, other) = (service.GetLotusLobbyAnimationConfig(), service.GetDefaultRewardAnimationConfig());
        Assert.Equal((0.6f, 1.2f, 0.1f), (before.animationDuration, lotus.animationDuration, lotus.delayBetweenSameRewardTypes));
        Assert.Equal((0.6f, 0.1f), (other.animationDuration, other.delayBetweenSameRewardTypes));
    }
}

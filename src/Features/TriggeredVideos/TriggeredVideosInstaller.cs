/*
 * Binds the services, the three placements and the data fetcher of the triggered videos under
 * their interfaces, and supplies sample rewards for the popup's gallery views.
 */
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.TriggeredVideos;

[RootInstaller]
public sealed class TriggerRvInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<TriggerRvService>().AsInterfaces().Single();
        container.Bind<TriggerRvCappingService>().AsInterfaces().Single();
        // TriggerRvService receives placements as an array of IRVPlacement and skips an offer
        // whose type none of them has.
        container.Bind<LevelRvPlacement>().AsInterfaces().Single();
        container.Bind<LobbyPlacement>().AsInterfaces().Single();
        container.Bind<WinScreenPlacement>().AsInterfaces().Single();
        container.Bind<TriggerRvAnalyticsService>().AsInterfaces().Single();
        container.Bind<TriggerRvDataFetcher>().AsInterfaces().Single();
    }
}

/// <summary>For the gallery.</summary>
internal static class OfferSamples
{
    /// <summary>
    /// For a booster the second number is its BoosterType; for coins it is 0.
    /// </summary>
    public static GenericRewardsData Rewards =>
        GenericRewardsData.FromGifts([new(50, 0, GiftType.Coin), new(1, (int)BoosterType.TimeFreeze, GiftType.Booster)]);
}

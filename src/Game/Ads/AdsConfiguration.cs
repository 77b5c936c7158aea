using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Ads;

/// <summary>
/// Decides which players see which advertisements, and how often. Until the backend has answered, the settings that ship with the game apply.
/// </summary>
public sealed class AdsConfiguration(
    IReadOnlyConfigurationResolver shipped, IRewardedAdsService rewarded, IInterstitialAdsService interstitials, ILogger logger)
    : IConfigurationHolder, IService
{
    public Task InitializeAsync()
    {
        if (shipped.AdminConfiguration is { } config)
            HandOut(config);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync() => Task.CompletedTask;

    public void InitializeConfig(GameConfig config, IConfigDefaultsService defaults) => HandOut(config);

    private void HandOut(GameConfig config)
    {
        var videos = config.RewardedAdsConfigData.Read<RewardedAdsConfigData>(logger);
        SecondaryRewardedAdsMapper.MergeIntoRewardedAdsConfig(
            videos, config.SecondaryRewardedAdsConfigData.Read<SecondaryRewardedAdsConfigData>(logger));
        rewarded.InitializeConfig(videos);
        interstitials.InitializeConfig(config.InterstitialAdsConfig.Read<InterstitialAdsConfig>(logger));
    }
}

internal static class AdSections
{
    /// <summary>Null if the section is missing or can't be read.</summary>
    public static T? Read<T>(this JToken? section, ILogger logger) where T : class
    {
        try
        {
            return section?.ToObject<T>();
        }
        catch (Newtonsoft.Json.JsonException error)
        {
            logger.Error($"The configuration's {typeof(T).Name} can't be read: {error.Message}", "ads");
            return null;
        }
    }
}

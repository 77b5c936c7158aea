using Core.NewInitializationFlow;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Ads;

/// <summary>Who gets which advertisements, and how often. What ships with the game holds until the backend tells.</summary>
public sealed class AdsConfiguration(
    IReadOnlyConfigurationResolver shipped, IRewardedAdsService rewarded, IInterstitialAdsService interstitials, ILogger logger) : IConfigurationHolder, IService
{
    public Task InitializeAsync()
    {
        if (shipped.AdminConfiguration is { } config)
            HandOut(config);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync() => Task.CompletedTask;

    public void InitializeConfig(GameConfig config, IConfigDefaultsService defaults) => BaseData.SaveTogether(() =>
    {
        Keep<BannerConfigDataModel>(config.BannerConfigDataModel, BannerConfigData.InitializeConfig);
        Keep<UserAdsInfoConfigDataModel>(config.UserAdsInfoConfigData, UserAdsInfoConfigData.InitializeConfig);
        Keep<RewardedBoostersConfigDataModel>(config.RewardedBoostersConfigDataModel, RewardedBoostersConfigData.InitializeConfig);
        HandOut(config);
    });

    private void HandOut(GameConfig config)
    {
        var videos = config.RewardedAdsConfigData.Read<RewardedAdsConfigData>(logger);
        SecondaryRewardedAdsMapper.MergeIntoRewardedAdsConfig(videos, config.SecondaryRewardedAdsConfigData.Read<SecondaryRewardedAdsConfigData>(logger));
        rewarded.InitializeConfig(videos);
        interstitials.InitializeConfig(config.InterstitialAdsConfig.Read<InterstitialAdsConfig>(logger));
    }

    /// <summary>A section that can't be read leaves the former one, and the others alone.</summary>
    private void Keep<T>(JToken? section, Action<T> keep) where T : class
    {
        if (section.Read<T>(logger) is { } read)
            keep(read);
    }
}

internal static class AdSections
{
    /// <summary>Nothing for one that is absent or can't be read.</summary>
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

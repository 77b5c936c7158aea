using Core.NewInitializationFlow;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Ads;

/// <summary>Who gets which advertisements, and how often.</summary>
public sealed class AdsConfiguration(ILogger logger) : IConfigurationHolder
{
    public void InitializeConfig(GameConfig config, IConfigDefaultsService defaults) => BaseData.SaveTogether(() =>
    {
        Keep<BannerConfigDataModel>(config.BannerConfigDataModel, BannerConfigData.InitializeConfig);
        Keep<UserAdsInfoConfigDataModel>(config.UserAdsInfoConfigData, UserAdsInfoConfigData.InitializeConfig);
    });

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

using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Analytics;

/// <summary>Where the player came from, if the backend wants to know it.</summary>
public sealed class AppsFlyerSegmentationDataProvider(ConfigurationService configuration, IAppsFlyerAttributionProvider? attribution = null)
    : IProfileSegmentationDataProvider
{
    public void UpdateSegmentationObject(ProfileSegmentationData segmentation)
    {
        if (configuration.ClientConfigData?.SendAppsFlyerParametersToBe != true || attribution?.GetAttributionData() is not { } data)
            return;
        (segmentation.FirstSession, segmentation.AfStatus, segmentation.MediaSource) = (data.IsFirstLaunch, data.AfStatus, data.MediaSource);
        (segmentation.CampaignName, segmentation.CampaignId) = (data.Campaign, data.CampaignId);
    }
}

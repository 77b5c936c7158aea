/*
 * Copies the attribution data into a segmentation object that the caller passes in, provided that
 * the configuration asks for it and such data exists.
 */
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Analytics;

/// <summary>Where the player came from, if the backend wants to know it.</summary>
public sealed class AppsFlyerSegmentationDataProvider(ConfigurationService configuration, IAppsFlyerAttributionProvider attribution)
    : IProfileSegmentationDataProvider
{
    public void UpdateSegmentationObject(ProfileSegmentationData segmentation)
    {
        // A configuration that is still null counts as switched off, because null isn't true. The
        // attribution provider is asked only after that check, and the object stays untouched on
        // return.
        if (configuration.ClientConfigData?.SendAppsFlyerParametersToBe != true || attribution.GetAttributionData() is not { } data)
            return;
        segmentation.FirstSession = data.IsFirstLaunch;
        segmentation.AfStatus = data.AfStatus;
        segmentation.MediaSource = data.MediaSource;
        segmentation.CampaignName = data.Campaign;
        segmentation.CampaignId = data.CampaignId;
    }
}

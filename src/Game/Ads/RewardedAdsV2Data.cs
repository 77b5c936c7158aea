using Data.DataBaseNS;

namespace Nelvora.Game.Ads;

/// <summary>How often the player has watched advertisements for a reward.</summary>
public sealed class RewardedAdsStateDataModel : DataModel
{
    /// <summary>By the server's clock; 0 before the first.</summary>
    public long LastAdView;

    /// <summary>Since the day began, by the name of the place that offers them.</summary>
    public Dictionary<string, int>? PlacementsStateData = [];
}

[LoadedAtStart(13)]
public sealed class RewardedAdsV2Data : BaseData<RewardedAdsStateDataModel, RewardedAdsV2Data>;

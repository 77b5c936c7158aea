/*
 * Lets players earn a product by watching videos. The configuration says which products take part
 * and how many videos they need, and InAppWithRewardedData keeps the saved count per product. A
 * caller raises the count after a video, asks whether it is complete, and resets it by claiming.
 */
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Modules.InApp.Scripts;

/// <summary>Products that cost watched videos instead of money. Only used if <c>isNewStoreEnable</c> is false.</summary>
public sealed class InAppWithRewardedConfigDataModel : DataModel
{
    public Dictionary<string, InAppRewardedModel?>? InAppWithRewardedDictionary = [];
}

public sealed class InAppRewardedModel
{
    /// <summary>Never 0: that would be free again and again.</summary>
    public int count = 3;
    public bool isActive;
}

[LoadedAtStart(41), Configured("InAppWithRewardedConfigData")]
public sealed class InAppWithRewardedConfigData : ConfigurationData<InAppWithRewardedConfigDataModel, InAppWithRewardedConfigData>
{
    public static bool IsInAppWithRewarded(string productId) => Find(productId) is { isActive: true };
    /// <summary>
    /// Looks only at the count, so an inactive product still returns its limit; an unknown one
    /// returns 0.
    /// </summary>
    public static int GetInAppWithRewardedWatchLimit(string productId) => Find(productId)?.count ?? 0;

    /// <summary>
    /// A missing dictionary, a missing key and a null entry all give null.
    /// </summary>
    private static InAppRewardedModel? Find(string productId) => Instance.model.InAppWithRewardedDictionary?.GetValueOrDefault(productId);
}

/// <summary>The number of videos that were watched for each product since it was last given.</summary>
public sealed class InAppWithRewardedDataModel : DataModel
{
    public Dictionary<string, int> InAppWithRewardedWatchCountDictionary = [];
}

[LoadedAtStart(40)]
public sealed class InAppWithRewardedData : BaseData<InAppWithRewardedDataModel, InAppWithRewardedData>, RemoteDataParser
{
    private static Dictionary<string, int> Counts => Instance.model.InAppWithRewardedWatchCountDictionary;

    /// <summary>
    /// Reading an unknown product also stores a 0 for it and saves.
    /// </summary>
    public static int GetInAppModelWatchCountWithId(string productId)
    {
        if (!Counts.ContainsKey(productId))
            Set(productId, 0);
        return Counts[productId];
    }

    public static void IncreaseInAppModelWatchCount(string productId) => Set(productId, GetInAppModelWatchCountWithId(productId) + 1);
    public static void OnInAppWithRewardedClaimed(string productId) => Set(productId, 0);

    /// <summary>
    /// The configuration must be checked first: an unknown product has the limit 0, and 0 watched
    /// videos would already reach it.
    /// </summary>
    public static bool IsInAppWithRewardedCompleted(string productId) =>
        InAppWithRewardedConfigData.IsInAppWithRewarded(productId)
        && GetInAppModelWatchCountWithId(productId) >= InAppWithRewardedConfigData.GetInAppWithRewardedWatchLimit(productId);

    /// <summary>
    /// Two of three videos give "2/3".
    /// </summary>
    public static string GetCompleteRatioString(string productId) => InAppWithRewardedConfigData.IsInAppWithRewarded(productId)
        ? $"{GetInAppModelWatchCountWithId(productId)}/{InAppWithRewardedConfigData.GetInAppWithRewardedWatchLimit(productId)}"
        : "0/100";

    /// <summary>
    /// All changes to the counts go through here, so each is saved at once.
    /// </summary>
    private static void Set(string productId, int count)
    {
        Counts[productId] = count;
        SaveData();
    }
}

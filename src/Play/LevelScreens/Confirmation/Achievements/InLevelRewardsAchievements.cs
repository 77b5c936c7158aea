/*
 * Describes coins and card packs picked up in the running level as things that giving up would
 * lose. Both ask the shared data provider for their amount, using their own Type as the key, and
 * show it with the same kind of content data. They differ in their picture and in whether being
 * offline hides them.
 */
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Tells what was picked up on the board, by the type of the achievement.</summary>
public interface IInLevelRewardsAreYouSureDataProvider
{
    /// <summary>
    /// The type is the Type string of an achievement below, so the two must match exactly.
    /// </summary>
    int GetAmount(string type);
}

public sealed class CoinsAreYouSureAchievement(IInLevelRewardsAreYouSureDataProvider dataProvider, IOfflineService offlineService)
    : IAreYouSureAchievement
{
    public string Type => "InLevelRewardsCoins";
    public string SubType => "";
    /// <summary>
    /// Asked anew at each read, so the picture's data carries the amount of that moment.
    /// </summary>
    public int Amount => dataProvider.GetAmount(Type);
    public IAsset ContentAsset { get; } = new AddressableAsset("AYS_Coins");
    public SceneObject? ContentPrefab { get; set; }
    public IAreYouSureContentItemData ContentData => new GoldenTilesAreYouSureContentItemData(Amount);

    /// <summary>
    /// Coins are left out while offline, even if some were picked up.
    /// </summary>
    public bool ShouldDisplay() => !offlineService.IsOffline && Amount > 0;
}

/// <summary>Packs are the player's also without a connection.</summary>
public sealed class PacksAreYouSureAchievement(IInLevelRewardsAreYouSureDataProvider dataProvider) : IAreYouSureAchievement
{
    public string Type => "InLevelRewardsCardPacks";
    public string SubType => "";
    public int Amount => dataProvider.GetAmount(Type);
    public IAsset ContentAsset { get; } = new AddressableAsset("AYS_CardPacks");
    public SceneObject? ContentPrefab { get; set; }
    public IAreYouSureContentItemData ContentData => new GoldenTilesAreYouSureContentItemData(Amount);

    public bool ShouldDisplay() => Amount > 0;
}

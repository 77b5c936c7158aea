using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>How rewards look that the backend knows by name, and whether they can be doubled.</summary>
public interface IGenericRewardAssetsService
{
    /// <param name="rewardId">A chest's or a currency's name.</param>
    /// <param name="assetKey">"reward" for its picture, "opening" for a chest that opens.</param>
    IAsset? GetAsset(string? rewardId, string assetKey);

    /// <summary>The game's own chest that opens.</summary>
    IAsset GetFallbackClaimAsset();
    bool GetDynamicCurrencyMultiplierSetting(string currencyName);
}

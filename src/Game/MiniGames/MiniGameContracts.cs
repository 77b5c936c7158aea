using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.MiniGames;

/// <summary>The game inside of an event: its rules and its own state.</summary>
public interface IMiniGameStrategy
{
    /// <summary>False if the game can't be played with this. Called again whenever the event has new data.</summary>
    bool TryInitializeData(JToken config, MiniGameLiveOpDataModel state);
    void Deinitialize();
    MiniGameBaseViewData? GetViewData();
    Dictionary<string, UnclaimedRewardsDataModel> GetCollectableRewardsData();
    Dictionary<string, UnclaimedRewardsDataModel> GeUnclaimedRewardsData();
    Task<bool> TryPreloadAssets();
    void AddMiniGameAnalytics(Dictionary<string, object?> analytics, string eventName);
}

/// <summary>What a game shows; its popup and its icon know more of it.</summary>
public class MiniGameBaseViewData;

/// <summary>What the game costs.</summary>
public interface IMiniGameCurrencyController
{
    int CurrencyAmount { get; }
    void UseCurrency(int amount);
}

/// <summary>How far the player is.</summary>
public interface IMiniGameProgressionController
{
    int StageIndex { get; }
    int UnclaimedRewards { get; }

    /// <summary>Enough of them complete the stage, and the next one begins before this returns.</summary>
    void AddPoints(int points);
}

/// <summary>Pictures and templates that belong to the event.</summary>
public interface IMiniGameLiveOpAssetController
{
    /// <summary>Nothing if one of them is missing.</summary>
    Task<Dictionary<string, T>?> LoadAssets<T>(IEnumerable<string> keys) where T : class;
    void ReleaseItems<T>(IEnumerable<T>? assets) where T : class;

    /// <summary>Nothing if one of them is missing.</summary>
    Dictionary<string, IAsset>? GetTutorialAsset(IEnumerable<string> keys);
}

/// <summary>Pays what a game gives away beside its stages.</summary>
public interface IMiniGameRewardsController
{
    /// <summary>Whether the stages that were completed are paid when the event ends.</summary>
    bool ShouldClaimStageRewards => true;
    Task ClaimRewards();
    Task ClaimUnclaimedRewards();
    void ClaimImmediateRewards(GenericRewardsData rewards, string rewardsId);
    void Deinitialize();
}

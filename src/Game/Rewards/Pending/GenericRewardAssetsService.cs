/*
 * Keeps two lookups for rewards that the backend names: the bundle with their pictures, and
 * whether they can be multiplied. Signals for a finished sign-in and for a changed configuration
 * start an update, which asks the backend, falls back to the copy in offline storage, and then
 * fills both lookups. The getters read only these lookups and never wait, so before the first
 * update has succeeded they answer null or false.
 */
using Core.BackendEnvironments;
using Core.Signal;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>What the backend says about one reward that it knows by name.</summary>
/// <param name="ChestAsset">The address of the bundle with its pictures.</param>
/// <param name="ApplyRewardMultiplier">Whether the reward can be doubled.</param>
public sealed record ChestAssetResponse(string? ChestAsset, bool ApplyRewardMultiplier);

/// <summary>Asks the backend at the start and whenever its configuration has changed. Without an answer the last one serves.</summary>
public sealed class GenericRewardAssetsService(
    IWebsocketRequestService requests, IOfflineStorageService offlineStorage, IRemoteBundlesService bundles, IAssetManager assets, ILogger logger)
    : GameService, IGenericRewardAssetsService
{
    private const string Tag = "rewards", RewardKey = "reward";

    /// <summary>
    /// Holds only rewards that came with an asset address; for others GetAsset returns null, and
    /// the caller needs another picture.
    /// </summary>
    private readonly Dictionary<string, RemoteBundleHandle> _rewardBundles = [];

    /// <summary>What could be doubled once stays so until the game ends.</summary>
    private readonly HashSet<string> _dynamicCurrenciesSettings = [];
    /// <summary>
    /// Set by the first finished sign-in and not cleared here. It keeps configuration signals from
    /// asking the backend too early.
    /// </summary>
    private bool _isAuthenticated;

    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(OnAuthenticated);
        Listen<UpdateProfileConfigurationsSignal>(OnConfigurationChanged);
        return base.InitializeAsync();
    }

    public IAsset? GetAsset(string? rewardId, string assetKey) =>
        rewardId != null && _rewardBundles.TryGetValue(rewardId, out var bundle) ? bundle.GetAsset(assetKey) : null;
    public IAsset GetFallbackClaimAsset() => new ResourceAsset("Rewards/Prefabs/Fallback/Fallback_Chest_Opening");
    public bool GetDynamicCurrencyMultiplierSetting(string currencyName) => _dynamicCurrenciesSettings.Contains(currencyName);

    private void OnAuthenticated()
    {
        Update().Forget();
        _isAuthenticated = true;
    }

    private void OnConfigurationChanged()
    {
        // A change that comes before the sign-in can be ignored, since OnAuthenticated fetches the
        // configuration anyway.
        if (_isAuthenticated)
            Update().Forget();
    }

    private async Task Update()
    {
        // The stored copy is read only if Fetch returns null. When both are missing, the method
        // ends before it touches the lookups, so those of an earlier update stay in use.
        if ((await Fetch()
            ?? await offlineStorage.GetDataAsync<Dictionary<string, ChestAssetResponse>>(OfflineStorageType.GenericRewardsConfig)) is not { } rewards)
        {
            // Without a known backend address a missing configuration is expected, so it isn't
            // logged as an error.
            if (GameHost.Current.Part<BackendAddress>().IsKnown)
                logger.Error("Failed to load rewards config from both websocket and cache", Tag);
            return;
        }
        // Cleared only once new data is at hand. Bundles that the new answer no longer names
        // disappear here, while the set of multipliable currencies only grows.
        _rewardBundles.Clear();
        foreach (var (id, reward) in rewards)
        {
            if (!string.IsNullOrEmpty(reward.ChestAsset))
                _rewardBundles[id] = bundles.Register(reward.ChestAsset);
            if (reward.ApplyRewardMultiplier)
                _dynamicCurrenciesSettings.Add(id);
        }
        // Starts loading the pictures ahead of their first use. Nothing waits for these downloads.
        foreach (var bundle in _rewardBundles.Values)
            assets.DownloadDependencies(
                bundle.GetAsset(RewardKey), new LogOptions(nameof(GenericRewardAssetsService), LogEnabled: true, "AssetManagement"))
                .Forget();
    }

    private async Task<Dictionary<string, ChestAssetResponse>?> Fetch()
    {
        // Failures end as null, so that Update can turn to the stored copy. Only a cancellation
        // passes through to the caller.
        try
        {
            var answer = await requests.Request<Dictionary<string, ChestAssetResponse>>(
                "reward-service", "getConfig", payload: null, timeout: 5, retryCount: 3);
            if (!answer.IsSuccess || answer.Data == null)
                return null;
            // Saved for a later update that gets no answer. The save isn't awaited, so it doesn't
            // delay the use of the fresh data.
            offlineStorage.SaveDataAsync(OfflineStorageType.GenericRewardsConfig, answer.Data).Forget();
            return answer.Data;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Experienced an exception while fetching an updated state of the chests. {error}", Tag);
            return null;
        }
    }
}

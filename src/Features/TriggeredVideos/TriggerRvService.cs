/*
 * Decides which video offers are visible and runs the video when a player takes one. OnDataFetched
 * is the start: it opens the placements, then listens for ads, progress, focus and connection
 * changes, which lead to BasedEcpmToggle or, when offline, to HideAll. BasedEcpmToggle asks
 * CanShowPlacement about each open placement. A placement reports the player's wish through
 * AdTriggered, and ShowRewardedTask plays the video, counts it, hands the result back and
 * refreshes the offers. The shared state is the open placements, the settings and the last known
 * eCPM.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Nelvora.Game.Ads;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Outside.Advertising;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.TriggeredVideos;

/// <summary>The rewards that are offered in one place.</summary>
public record RVPlacementData(GenericRewardsData RewardsData);

/// <summary>A place where the backend's video offers appear. It may be shown and hidden repeatedly.</summary>
public interface IRVPlacement
{
    RVPlacementType PlacementType { get; }

    /// <summary>Called when the player wants the video.</summary>
    Action<RVPlacementType>? AdTriggered { get; set; }
    void Init(RVPlacementData placementData);
    void Show();
    void Hide();
    Task OnAdCompleted(bool success, RewardedAdsError error);
}

/// <summary>Shows the offers while there is a video that pays for them, and plays it.</summary>
public sealed class TriggerRvService(
    IConfigDefaultsService toggles, IRVPlacement[] placements, IAdsManager ads,
    ITriggerRvCappingService capping, IReadOnlyPlayerProgress player, IOfflineService offline)
    : GameService
{
    /// <summary>
    /// Filled by Open alone, so a placement that was refused there is neither shown nor hidden, and
    /// its AdTriggered isn't connected.
    /// </summary>
    private readonly Dictionary<RVPlacementType, (IRVPlacement View, PlacementData Offer)> _placements = [];
    private RVConfiguration.Settings _settings = new();
    /// <summary>
    /// Taken from the latest rewarded ad that was seen. Until then it is 0, which satisfies only
    /// offers whose MinEcpm is 0 or less.
    /// </summary>
    private double _currentEcpm;

    public override Task InitializeAsync()
    {
        Listen<TriggerRvDataFetched>(OnDataFetched);
        return Task.CompletedTask;
    }

    private void OnDataFetched(RVConfiguration config)
    {
        // Opening a placement again would add ShowRewarded to its AdTriggered a second time, and
        // one tap would then ask for two videos.
        if (_placements.Count > 0)
            return;
        _settings = config.SettingConfig ?? new();
        Open(RVPlacementType.Lobby, config.LobbyConfiguration?.FirstOrDefault());
        Open(RVPlacementType.WinScreen, config.WinScreenConfiguration?.FirstOrDefault());
        Open(RVPlacementType.Level, config.InLevelConfiguration?.FirstOrDefault());
        Listen<OfflineModeChangedSignal>(OnOnlineStateChanged);
        Listen<MaxAdsLoadedSignal>(OnAdLoaded);
        // An ad may have loaded before the configuration came, so the last payload is applied by
        // hand.
        if (SignalBus.Get<MaxAdsLoadedSignal>().GetLast(null!) is { } loaded)
            OnAdLoaded(loaded);
        Listen<MaxSdkInitializedSignal>((AdNetworkConfiguration _, string _, List<string> _) => HandleCachedAd());
        Listen<ProgressIncreasedSignal>(OnProgressIncreased);
        // Meanwhile a new day may have begun, and with it the day's limit.
        Listen<LobbyReturnActionsStartSignal>((ScreenArguments _) => HandleCachedAd());
        Listen<OnApplicationFocusSignal>((bool _) => HandleCachedAd());
        capping.Initialize(
            config.SettingConfig,
            _placements.ToDictionary(static placement => placement.Key, static placement => placement.Value.Offer.Capping));
        // The pass for an already loaded ad ran before capping.Initialize. This one judges the
        // offers with the limits in place.
        HandleCachedAd();
    }

    private void Open(RVPlacementType type, PlacementData? offer)
    {
        // An offer opens when it has rewards, its toggle is on and a view of its type exists.
        // Failing any of these, the type is left out without an error.
        if (offer?.RewardsData is not { } rewards
            || !toggles.GetToggle(RVConsts.TogglesDict[type])
            || Array.Find(placements, placement => placement.PlacementType == type) is not { } view)
            return;
        // A Level offer that names no item doesn't match the second arm and falls to the last,
        // which passes the rewards alone.
        view.Init(type switch
        {
            RVPlacementType.Lobby => new RVLobbyData(rewards, new AddressableAsset(RVIconView.Address), offer.Capping),
            RVPlacementType.Level when offer is InLevelPlacementData { ItemId: { } itemId } => new RVLevelData(rewards, itemId),
            RVPlacementType.WinScreen or RVPlacementType.Level => new RVPlacementData(rewards),
        });
        view.AdTriggered += ShowRewarded;
        _placements[type] = (view, offer);
    }

    private void HandleCachedAd()
    {
        if (ads.IsRewardedAdLoaded)
            BasedEcpmToggle(_currentEcpm = ads.RewardedAdCurrentEcpm);
    }

    private void OnAdLoaded(MaxAdsLoadedSignalPayload ad)
    {
        // Loads of other ad types are ignored, since their revenue would overwrite the value that
        // the rewarded offers are measured by.
        if (ad.ImpressionSource == AdUnitTypeHelper.Rewarded)
            BasedEcpmToggle(_currentEcpm = ad.AdInfo.Revenue);
    }

    private void OnOnlineStateChanged(GameplayMode mode)
    {
        if (mode == GameplayMode.Offline)
            HideAll();
        else
            BasedEcpmToggle(_currentEcpm);
    }

    /// <summary>The player may have reached a placement's level.</summary>
    private void OnProgressIncreased()
    {
        // The test is for equality: with a minimum level of 12, reaching 12 runs the pass, while
        // 11 and 13 don't.
        if (ads.IsRewardedAdLoaded && Enum.GetValues<RVPlacementType>().Any(type => _settings.MinLevelOf(type) == player.Progress))
            BasedEcpmToggle(_currentEcpm);
    }

    private void BasedEcpmToggle(double ecpm)
    {
        // Show or Hide is called even if nothing has changed, so a view must bear the same call
        // several times in a row.
        foreach (var (type, (view, offer)) in _placements)
        {
            if (CanShowPlacement(type, offer, ecpm))
                view.Show();
            else
                view.Hide();
        }
    }

    /// <summary>
    /// Both limits are inclusive. With a MinEcpm of 5 and a minimum level of 10, a value of 5 at
    /// progress 10 is enough, but 4.9 or progress 9 hides the offer.
    /// </summary>
    private bool CanShowPlacement(RVPlacementType type, PlacementData offer, double ecpm) =>
        !offline.IsOffline && !capping.IsPlacementCapped(type) && ecpm >= offer.MinEcpm && player.Progress >= _settings.MinLevelOf(type);

    private void HideAll()
    {
        foreach (var (view, _) in _placements.Values)
            view.Hide();
    }

    private void ShowRewarded(RVPlacementType type) => ShowRewardedTask(type).Forget();

    private async Task ShowRewardedTask(RVPlacementType type)
    {
        var (isWatched, error) = await ads.ShowRewardedVideo($"triggered RV - {type}");
        // The video is counted before the reward is given, so that the reward can't be had twice.
        if (isWatched)
            capping.OnAdWatched(type);
        // The placement hears of failures too, with the mapped error. The refresh is in the
        // finally block so that it also happens when the placement's own handling throws.
        try
        {
            await _placements[type].View.OnAdCompleted(isWatched, RewardedAdsErrorUtils.MapError(error));
        }
        finally
        {
            // The video just counted may have used up the placement's limit.
            if (isWatched)
                BasedEcpmToggle(_currentEcpm);
            // Comes after the refresh, which doesn't check for a loaded video and may have shown
            // offers again.
            if (!ads.IsRewardedAdLoaded)
                HideAll();
        }
    }
}

using Data.DataBaseNS;
using Nelvora.Core.Ticking;
using Nelvora.Engine.Containers;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>How features reach advertisements. A video has paid only when its task or callback says so.</summary>
public interface IAdsManager
{
    bool IsRewardedAdLoaded { get; }
    bool IsInterstitialAdLoaded { get; }

    /// <summary>What the loaded one pays for a showing, in dollars; 0 without one. The same holds below.</summary>
    double RewardedAdCurrentEcpm { get; }
    double InterstitialAdCurrentEcpm { get; }

    /// <summary>The player has bought that none is shown unasked.</summary>
    bool NoAdsPurchased { get; }

    void SetInterstitialEnrichmentParam(string key, object? value);
    Dictionary<string, object?> GetRewardedAdEnrichmentParams();
    Task<(bool IsEarned, AdError? Error)> ShowRewardedVideo(string rewardedPlace);
    void ShowRewardedVideo(Action<bool> onComplete, string rewardedPlace);
    Task<(bool IsShown, AdError? Error)> ShowInterstitialAd(string trigger);
    void ShowBanner();
    void HideBanner();
}

/// <summary>Without the scene of the managers there are none. Of many requests for the banner in a few frames, the last one counts.</summary>
public sealed class AdsManagerWrapper : IAdsManager, ITickable
{
    private readonly IGameStateManager _gameStateManager;
    private readonly Throttler<ActionType> _throttler;

    public AdsManagerWrapper(IGameStateManager gameStateManager) => (_gameStateManager, _throttler) = (gameStateManager, new(Process));

    private enum ActionType { None = 0, Show = 1, Hide = 2 }

    public bool IsRewardedAdLoaded => AdsManager.Instance?.IsRewardedAdLoaded() == true;
    public bool IsInterstitialAdLoaded => AdsManager.Instance?.IsInterstitialAdLoaded() == true;
    public double RewardedAdCurrentEcpm => AdsManager.Instance?.RewardedAdCurrentEcpm() ?? 0;
    public double InterstitialAdCurrentEcpm => AdsManager.Instance?.InterstitialAdCurrentEcpm() ?? 0;
    public bool NoAdsPurchased => PlayerData.NoAdsPurchased;

    public void SetInterstitialEnrichmentParam(string key, object? value) => AdsManager.Instance?.SetInterstitialEnrichmentParam(key, value);
    public Dictionary<string, object?> GetRewardedAdEnrichmentParams() => AdsManager.Instance?.GetRewardedAdEnrichmentParams() ?? [];

    public Task<(bool IsEarned, AdError? Error)> ShowRewardedVideo(string rewardedPlace) =>
        AdsManager.Instance?.ShowRewardedVideo(rewardedPlace) ?? Task.FromResult((false, (AdError?)null));

    public void ShowRewardedVideo(Action<bool> onComplete, string rewardedPlace)
    {
        if (AdsManager.Instance is { } ads)
            ads.ShowRewardedVideo(onComplete, rewardedPlace);
        else
            onComplete(false);
    }

    public Task<(bool IsShown, AdError? Error)> ShowInterstitialAd(string trigger) =>
        AdsManager.Instance?.ShowInterstitialAd(trigger) ?? Task.FromResult((false, (AdError?)null));

    public void ShowBanner() => Throttle(ActionType.Show);

    public void HideBanner()
    {
        Process(ActionType.Hide);
        Throttle(ActionType.Hide);
    }

    public void Tick() => _throttler.Tick();

    private void Throttle(ActionType action)
    {
        if (AdsManager.Instance != null)
            _throttler.Throttle(action);
    }

    private void Process(ActionType action)
    {
        switch (action)
        {
            case ActionType.Show: AdsManager.Instance?.ShowBanner(_gameStateManager.GameState); break;
            case ActionType.Hide: AdsManager.Instance?.HideBanner(fromOnLoaded: false); break;
            case ActionType.None: break;
        }
    }
}

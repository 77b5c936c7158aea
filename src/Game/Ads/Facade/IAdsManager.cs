using Data.DataBaseNS;
using Nelvora.Core.Ticking;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>How features reach advertisements. A video has paid only when its task or callback says so.</summary>
public interface IAdsManager
{
    bool IsRewardedAdLoaded { get; }
    bool IsInterstitialAdLoaded { get; }

    /// <summary>What the loaded advertisement pays for one showing, in dollars; 0 if none is loaded.</summary>
    double RewardedAdCurrentEcpm { get; }

    /// <summary>What the loaded advertisement pays for one showing, in dollars; 0 if none is loaded.</summary>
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

/// <summary>Shows and hides the banner. If there are several requests within a few frames, only the last one counts.</summary>
public sealed class AdsManagerWrapper : IAdsManager, ITickable
{
    private readonly IGameStateManager _gameStateManager;
    private readonly Throttler<ActionType> _throttler;

    public AdsManagerWrapper(IGameStateManager gameStateManager)
    {
        _gameStateManager = gameStateManager;
        _throttler = new(Process);
    }

    private enum ActionType { None = 0, Show = 1, Hide = 2 }

    public bool IsRewardedAdLoaded => Ads.IsRewardedAdLoaded();
    public bool IsInterstitialAdLoaded => Ads.IsInterstitialAdLoaded();
    public double RewardedAdCurrentEcpm => Ads.RewardedAdCurrentEcpm();
    public double InterstitialAdCurrentEcpm => Ads.InterstitialAdCurrentEcpm();
    public bool NoAdsPurchased => PlayerData.NoAdsPurchased;

    private static AdsManager Ads => AdsManager.Instance;

    public void SetInterstitialEnrichmentParam(string key, object? value) => Ads.SetInterstitialEnrichmentParam(key, value);
    public Dictionary<string, object?> GetRewardedAdEnrichmentParams() => Ads.GetRewardedAdEnrichmentParams();

    public Task<(bool IsEarned, AdError? Error)> ShowRewardedVideo(string rewardedPlace) => Ads.ShowRewardedVideo(rewardedPlace);

    public void ShowRewardedVideo(Action<bool> onComplete, string rewardedPlace) => Ads.ShowRewardedVideo(onComplete, rewardedPlace);

    public Task<(bool IsShown, AdError? Error)> ShowInterstitialAd(string trigger) => Ads.ShowInterstitialAd(trigger);

    public void ShowBanner() => Throttle(ActionType.Show);

    public void HideBanner()
    {
        Process(ActionType.Hide);
        Throttle(ActionType.Hide);
    }

    public void Tick() => _throttler.Tick();

    private void Throttle(ActionType action) => _throttler.Throttle(action);

    private void Process(ActionType action)
    {
        switch (action)
        {
            case ActionType.Show: Ads.ShowBanner(_gameStateManager.GameState); break;
            case ActionType.Hide: Ads.HideBanner(fromOnLoaded: false); break;
            case ActionType.None: break;
        }
    }
}

/*
 * Sets out what a service for rewarded videos must answer, and binds one that refuses each
 * request. The button class asks that service whether its place can be shown, and on a click waits
 * for the video. A shown video leads to AdShownSuccessfully, anything else to a warning for the
 * player.
 */
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Ads;

public enum RewardedAdsError { Unspecified = 0, CantFindAd = 1, NoConnection = 2, NoError = 3 }

/// <summary>Videos that the player may watch for a reward, by the place where they are offered.</summary>
public interface IRewardedAdsService
{
    bool IsFeatureActive { get; }
    bool CanShow(string placementName);

    /// <summary>What the place offers; nothing for one that isn't configured.</summary>
    object? GetConfig(string placementName);
    Task<(bool IsShown, RewardedAdsError Error)> ShowAd(string placementName, CancellationToken token);
}

/// <summary>This version has no videos.</summary>
public sealed class NoRewardedAds : IRewardedAdsService
{
    public bool IsFeatureActive => false;
    public bool CanShow(string placementName) => false;
    public object? GetConfig(string placementName) => null;
    /// <summary>
    /// The task is already completed and the token isn't read, so a caller goes on without waiting
    /// and takes its failure path.
    /// </summary>
    public Task<(bool IsShown, RewardedAdsError Error)> ShowAd(string placementName, CancellationToken token) => Task.FromResult((false, RewardedAdsError.CantFindAd));
}

/// <summary>The button of an offer. Its place decides what watching brings.</summary>
public abstract class RewardedAdsViewController : Component
{
    private bool _tryToShowAd;

    protected abstract string placementKey { get; }
    /// <summary>
    /// Looked up at each use and not kept, so it may be null and callers have to check.
    /// </summary>
    protected IRewardedAdsService? RewardedAdsService => ServiceLocator.Get<IRewardedAdsService>();

    /// <summary>
    /// The comparison with true turns a missing service into false.
    /// </summary>
    public bool IsRewardedAdEnabled => RewardedAdsService?.CanShow(placementKey) == true;

    public virtual void OnClick()
    {
        // While one attempt runs, further clicks do nothing.
        if (!_tryToShowAd)
            ShowAd().Forget();
    }

    public virtual void Deactivate() { }
    protected virtual void AdShownSuccessfully() { }

    private async Task ShowAd()
    {
        _tryToShowAd = true;
        try
        {
            // A missing service and a video that wasn't shown end in the same warning; the error
            // in the result isn't used.
            if (RewardedAdsService is { } service && (await service.ShowAd(placementKey, Token)).IsShown)
                AdShownSuccessfully();
            else
                SignalBus.Get<WarningSignal>().Invoke(new WarnMessage("NO_REWARDED_WARNING"));
        }
        finally
        {
            // Reset even if the service or the reward throws, otherwise the button would ignore
            // all later clicks. The exception itself isn't caught here.
            _tryToShowAd = false;
        }
    }
}

[RootInstaller]
public sealed class RewardedAdsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<NoRewardedAds>().As<IRewardedAdsService>().Single();
}

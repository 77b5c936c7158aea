/*
 * Silences the game and pauses the level while an interstitial or rewarded advertisement is on the
 * screen, and undoes both when it is hidden. The listener hears of it through the network's Told
 * event, from InitializeAsync until DeinitializeAsync. The installer at the end binds it together
 * with the other advertisement services.
 */
using Nelvora.Engine.Audio;
using Nelvora.Game.Outside.Advertising;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.Ads;

/// <summary>While an advertisement fills the screen, the level is paused and the game is silent.</summary>
public sealed class AdsListener(IAdNetwork network) : IService
{
    public Task InitializeAsync()
    {
        network.Told += OnNews;
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        network.Told -= OnNews;
        return Task.CompletedTask;
    }

    private static void OnNews(AdNews news)
    {
        // A banner leaves the level playable, so it must neither stop the game nor mute it.
        if (news.Type == AdUnitType.Banner)
            return;
        // Only these two moments matter and they belong together; any other news changes neither
        // the sound nor the level.
        if (news.Moment == AdMoment.Displayed)
        {
            GameHost.Current.Part<AudioPlayer>().MasterVolume = 0;
            SignalBus.Get<LevelPauseSignal>().Invoke();
        }
        else if (news.Moment == AdMoment.Hidden)
        {
            GameHost.Current.Part<AudioPlayer>().MasterVolume = 1;
            SignalBus.Get<LevelContinueSignal>().Invoke();
        }
    }
}

[RootInstaller]
public sealed class AdsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<AdsListener>().AsInterfaces().Single().Eager();
        container.Bind<AdsManagerWrapper>().AsInterfaces().Single();
        container.Bind<BannerService>().As<IBannerService>().Single();
        container.Bind<UserAdsInfoService>().As<IUserAdsInfoService>().Single();
        container.Bind<AdsConfiguration>().AsInterfaces().Single();
    }
}

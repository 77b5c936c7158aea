/*
 * Checks when an interstitial advertisement may be shown and which error is given when it may not.
 * Each test starts from a lobby that the constructor opened. The shipped configuration is tested
 * through the signal, the other rules through a service that is built by hand from the game's
 * container and given its own configuration. Time passes when the host runs, so a request is begun
 * first and then followed on the screen.
 */
using Data.DataBaseNS;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.Ads;
using Nelvora.Game.Outside;
using Nelvora.Game.Outside.Advertising;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.Tests.Ads;

/// <summary>
/// Takes the place of the internet service in the services built here, so being offline can't be
/// the reason for a refusal.
/// </summary>
public sealed class InterstitialTests : IInternetService, IDisposable
{
    private const string Transition = "A short break…";

    private readonly WholeGame _game = new(static () => PlayerData.Progress = 10);

    public InterstitialTests() => _game.OpenLobby();

    public bool IsConnected => true;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AsShippedThereAreNone()
    {
        var (signals, told) = (new Listeners(), new List<InterstitialAdsError>());
        signals.Listen<InterstitialAdsErrorSignal>((InterstitialAdsError error, InterstitialAdTrigger _) => told.Add(error));
        SignalBus.Get<ShowInterstitialAdSignal>().Invoke(InterstitialAdTrigger.LevelWin, SequenceKind.Lobby);
        _game.Host.Run(1);
        signals.End();
        Assert.Equal([InterstitialAdsError.FeatureDisabled], told);
    }

    [Fact]
    public void OneComesAtEverySecondMoment_AndNotTooSoonAfterTheLast()
    {
        // With a frequency of 2 the first request is refused, the second is shown, the third is
        // refused again. The fourth would be due, but then the cooldown of 3 minutes still holds
        // it back.
        var service = Service(frequency: 2, timeout: 3);
        _game.Host.Run(40);
        Assert.Equal((false, InterstitialAdsError.FrequencyNotMet), _game.Host.Finish(Show()));
        // Isn't finished at once, because the transition and the advertisement have to be seen and
        // closed while the task is pending.
        var second = Show();
        _game.Host.Run(0.5f);
        Assert.True(_game.Finger.Sees(Transition));
        _game.Until(() => _game.Finger.Sees("Tip"));
        _game.Host.Run(1);
        _game.Finger.Tap("close");
        Assert.Equal((true, InterstitialAdsError.NoError), _game.Host.Finish(second));
        Assert.Equal((false, InterstitialAdsError.FrequencyNotMet), _game.Host.Finish(Show()));
        Assert.Equal((false, InterstitialAdsError.CooldownLastInterstitial), _game.Host.Finish(Show()));
        Assert.Equal(1, PlayerData.InterstitialImpressionCount);

        Task<(bool IsShown, InterstitialAdsError Error)> Show() => service.Show(InterstitialAdTrigger.LevelWin, default);
    }

    [Fact]
    public void GivenUpWhileItIsAwaitedItLeavesNothingBehind()
    {
        // The long timeout keeps the request waiting until it is canceled. With a short one the
        // error could be another.
        var service = Service(frequency: 1, timeout: 60);
        _game.Host.Run(40);
        // The loaded advertisement can't be shown, and no other one comes.
        Get<OutsideServices>().Failing.Add(LocalAdNetwork.Service);
        _game.Host.Finish(Get<IAdsManager>().ShowInterstitialAd(""));
        using var patience = new CancellationTokenSource();
        var shown = service.Show(InterstitialAdTrigger.LevelWin, patience.Token);
        _game.Host.Run(2);
        Assert.True(_game.Finger.Sees(Transition));
        patience.Cancel();
        Assert.Equal((false, InterstitialAdsError.Canceled), _game.Host.Finish(shown));
        // Gives the transition screen time to go away after the cancellation.
        _game.Host.Run(0.5f);
        Assert.False(_game.Finger.Sees(Transition));
    }

    private static T Get<T>() where T : class => NelvoApplication.RootContainer.Resolve<T>();

    private InterstitialAdsService Service(int frequency, int timeout)
    {
        var service = new InterstitialAdsService(
            Get<ILogger>(), Get<ITimeProvider>(), this, Get<IPopupService>(),
            Get<IActionSequencerService>(), Get<IInterstitialAdsDynamicCurrencyService>(),
            Get<IAdsManager>(), Get<IInterstitialAdsState>());
        service.InitializeConfig(new InterstitialAdsConfig
        {
            Enabled = true,
            Settings = new() { CooldownLastInterstitialAdMin = 3, TransitionScreenEnabled = true, Timeout = timeout },
            Triggers = [new() { Trigger = "interstitial_ads_level_attempt", Frequency = frequency }],
        });
        return service;
    }
}

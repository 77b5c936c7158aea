/*
 * Builds KVTAds on a GameHost and a LocalAdNetwork of its own, so that tests can load, show and
 * close ads in game time. The fixture passes itself as the configuration resolver and as the
 * source of price predictions, so a test steers both through AdminConfiguration and Prediction
 * before it calls Start. After that, Tap plays the part of the player.
 */
using Core.Analytics;
using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Modules.Core.Scripts.Stats;
using Nelvora.Core.Contracts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Ads;
using Nelvora.Game.Outside;
using Nelvora.Game.Outside.Advertising;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Tests.Ads;

/// <summary>The advertisement services with the local network, and a finger for its windows.</summary>
internal sealed class AdsFixture : IReadOnlyConfigurationResolver, IBidFloorFetcherService, IDisposable
{
    private readonly GameShutdownCancellationTokenProvider _shutdown = new();
    private readonly Container _container = new();

    /// <summary>
    /// Each name given is a toggle that is switched on.
    /// </summary>
    public AdsFixture(params string[] toggles)
    {
        _ = Host.Part<Pointer>();
        var sender = new OutsideSender(Outside);
        var (sessions, events) = (sender.BeginSession(), sender.Events);
        Defaults = new ConfigDefaultsService(_container);
        Defaults.Init(toggles.ToDictionary(static name => name, static _ => true), []);
        Network = new LocalAdNetwork(Outside);
        Ads = new KVTAds(
            new AdServices(
                Network, sessions, IdleService.Serve(new AppCycleAnalyticsService(events, sessions), Defaults),
                new MarketingAnalyticsService(events), new GameAnalyticsService(events), Defaults),
            new UserAdsInfoService(), new UserInfo(), new NobodyAgreed(), Defaults, this, _shutdown, this, Logger);
    }

    /// <summary>
    /// Property initializers run before the constructor's body, which is why Host, Outside and
    /// Logger can be used there.
    /// </summary>
    public GameHost Host { get; } = new();
    public OutsideServices Outside { get; } = new();
    public LocalAdNetwork Network { get; }
    public ConfigDefaultsService Defaults { get; }
    public KVTAds Ads { get; }
    public FakeLogger Logger { get; } = new();
    public Finger Finger => new(Host);
    public GameConfig AdminConfiguration { get; } = new();
    public EcpmPredictionResponsePayload? Prediction { get; set; }

    /// <summary>
    /// Answers at once and ignores the type and the timeout. Prediction is read at the call, so it
    /// can be set after construction, and without one the answer is null.
    /// </summary>
    public Task<EcpmPredictionResponsePayload?> FetchEcpmPrediction(AdUnitType adUnitType, float timeoutSeconds) => Task.FromResult(Prediction);

    /// <summary>Starts the network and gives it time to find videos.</summary>
    public AdsFixture Start(float seconds = 3)
    {
        Host.Finish(Ads.InitAsync(default));
        Host.Run(seconds);
        return this;
    }

    /// <summary>
    /// Time passes before the tap so that a window can get ready, and after it so that the tap can
    /// take effect. Each tap therefore costs 0.8 seconds of game time.
    /// </summary>
    public void Tap(string words)
    {
        Host.Run(0.6f);
        Finger.Tap(words);
        Host.Run(0.2f);
    }

    /// <summary>
    /// The ads are shut down first and the host last, because the ads run on it.
    /// </summary>
    public void Dispose()
    {
        Ads.DeinitializeAsync();
        _shutdown.Dispose();
        _container.Dispose();
        Host.Dispose();
    }

    private sealed class NobodyAgreed : ICcpaConsentProvider
    {
        public bool CcpaOptedIn() => false;
        public bool CcpaEligible() => false;
    }
}

/*
 * Starts the advertising network and holds the current advertisement of each type. InitAsync
 * subscribes to the network, passes on consent and user, starts it with the unit ids, and waits a
 * limited time for _initComplete. The network's Initialized event sets that flag, loads both types
 * through RequestAds and then sends MaxSdkInitializedSignal. This also works when the event comes
 * after InitAsync has stopped waiting. DeinitializeAsync undoes the network subscriptions and
 * destroys what _adUnits holds.
 */
using FeatureToggles.Runtime;
using Modules.LegalPermissions.Scripts;
using Nelvora.Core.Contracts;
using Nelvora.Game.Outside.Advertising;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Ads;

/// <summary>Keeps one video and one interstitial ready, and shows them. The game reaches it by way of <see cref="IAdsManager"/>.</summary>
public sealed partial class KVTAds : GameService
{
    private const string AppLoaded = "app_loaded", AdWatched = "ad_watched";
    private const int MillisecondsToStart = 2500;

    private readonly AdServices _services;
    private readonly IUserInfo _userInfo;
    private readonly ICcpaConsentProvider _consentProvider;
    private readonly IGameShutdownCancellationTokenProvider _shutdown;
    private readonly IBidFloorFetcherService _bidFloorFetcherService;
    private readonly IConfigDefaultsService _configDefaultsService;
    private readonly IReadOnlyConfigurationResolver _configResolver;
    private readonly ILogger _logger;
    private readonly AdConditions _adConditions;
    private readonly AdAnalytics _adAnalytics;
    private readonly AdConstants _adConstants = new();
    /// <summary>
    /// A missing entry and a null value both mean that there is nothing to show. The properties
    /// below return null in either case.
    /// </summary>
    private readonly Dictionary<AdUnitType, AdBase?> _adUnits = [];
    private BannerAd? _bannerAd;
    /// <summary>
    /// Set by the network's callback and polled by InitAsync.
    /// </summary>
    private bool _initComplete;

    public KVTAds(
        AdServices services, IUserAdsInfoService userAdsInfoService, IUserInfo userInfo, ICcpaConsentProvider consentProvider,
        IConfigDefaultsService configDefaultsService, IReadOnlyConfigurationResolver configResolver, IGameShutdownCancellationTokenProvider shutdown,
        IBidFloorFetcherService bidFloorFetcherService, ILogger logger)
    {
        _services = services;
        _userInfo = userInfo;
        _consentProvider = consentProvider;
        _shutdown = shutdown;
        _configDefaultsService = configDefaultsService;
        _configResolver = configResolver;
        _bidFloorFetcherService = bidFloorFetcherService;
        _logger = logger;
        _adConditions = new AdConditions(userAdsInfoService);
        // Created last, because it is handed this object, whose other fields are set by then.
        _adAnalytics = new AdAnalytics(this, services);
    }

    public RewardedAd? RewardedAd => _adUnits.GetValueOrDefault(AdUnitType.Rewarded) as RewardedAd;
    public InterstitialAd? InterstitialAd => _adUnits.GetValueOrDefault(AdUnitType.Interstitial) as InterstitialAd;
    public BannerAd? BannerAd => _bannerAd;

    private IAdNetwork Network => _services.Network;
    /// <summary>
    /// The configuration is asked on each read, and the result is null while there is no admin
    /// configuration.
    /// </summary>
    private AdUnitsGroup? RewardedGroup => _configResolver.AdminConfiguration?.RewardedAdUnits.Read<AdUnitsGroup>(_logger);
    private AdUnitsGroup? InterstitialGroup => _configResolver.AdminConfiguration?.InterstitialAdUnits.Read<AdUnitsGroup>(_logger);

    public override Task DeinitializeAsync()
    {
        Network.Initialized -= OnNetworkInitialized;
        Network.Told -= OnNetworkNews;
        foreach (var ad in _adUnits.Values)
            ad?.Destroy();
        _adUnits.Clear();
        _updatingTypes.Clear();
        _pendingReloads.Clear();
        return base.DeinitializeAsync();
    }

    /// <summary>Ends when the network runs, or takes too long; then it may still begin later.</summary>
    public async Task InitAsync(CancellationToken token)
    {
        // Subscribed before Initialize is called, so that a quick answer from the network isn't
        // missed.
        Network.Initialized += OnNetworkInitialized;
        // Consent and user id go to the network before it starts. The two listeners below repeat
        // both when consent changes.
        SetConsent();
        Network.SetSdkKey(_adConstants.MaxSDKKey);
        SetUser();
        Listen<CcpaConsentChangedSignal>(SetConsent);
        Listen<CcpaConsentChangedSignal>(SetUser);
        var units = GetAdUnitsIds();
        Network.SetExtraParameter("disable_b2b_ad_unit_ids", string.Join(',', units));
        Network.Initialize(units);
        // Linked to the caller's token, so either the caller or the finally block below can end
        // both waits.
        using var waits = CancellationTokenSource.CreateLinkedTokenSource(token);
        try
        {
            // Dividing by 1000.0 keeps the fraction: 2500 gives 2.5 seconds, where whole numbers
            // would give 2.
            await Tasks.Race(Wait.Seconds(MillisecondsToStart / 1000.0, waits.Token), Wait.Until(() => _initComplete, waits.Token));
        }
        finally
        {
            // Stops the wait that lost the race. Without this, polling for _initComplete would go
            // on after a timeout.
            waits.Cancel();
        }
        if (!_initComplete)
            Log.Warning($"MaxSdk initialization timed out after {MillisecondsToStart}ms");
    }

    private void SetConsent()
    {
        // With the toggle off, the CCPA choice alone serves as the consent. With it on, consent
        // follows from the advertising identifier, and the CCPA choice only decides about selling
        // data: an eligible player who has not opted in gives true, and one who isn't eligible
        // gives false whatever the choice.
        if (!_configDefaultsService.GetToggle("maxsdk_fixed_user_consent_flow"))
        {
            Network.SetUserConsent(_consentProvider.CcpaOptedIn());
            return;
        }
        Network.SetUserConsent(!LegalPermissionsUtil.AdvertisingIdentifierIsDefault);
        Network.SetDoNotSell(_consentProvider.CcpaEligible() && !_consentProvider.CcpaOptedIn());
    }

    private void SetUser() => Network.SetUserId(_consentProvider.IfAllowed(_userInfo.ClientDeviceId));

    /// <summary>
    /// The default units are added to the configured ones, since updates are given them too.
    /// Distinct removes a default that is also configured, and without any configuration only the
    /// defaults remain.
    /// </summary>
    private string[] GetAdUnitsIds() =>
    [
        .. UnitsOf(RewardedGroup).Concat(UnitsOf(InterstitialGroup)).Select(static unit => unit.Value)
            .Append(_adConstants.GetAdUnitId(AdUnitType.Interstitial)).Append(_adConstants.GetAdUnitId(AdUnitType.Rewarded)).Distinct(),
    ];

    private static List<AdUnitConfig> UnitsOf(AdUnitsGroup? group) => group?.Data ?? [];

    private void OnNetworkInitialized(AdNetworkConfiguration configuration)
    {
        _services.AppCycle.SendFcmTokenReceivedStat(_services.KvtAnalytics.InitPushNotifications());
        MAXSDKInitialized(configuration).Forget();
        Network.Told += OnNetworkNews;
    }

    private async Task MAXSDKInitialized(AdNetworkConfiguration configuration)
    {
        // Set before the first await, so InitAsync can go on without waiting for advertisements to
        // load.
        _initComplete = true;
        // Read once, so that the units requested and the names reported below come from the same
        // lists.
        var (rewarded, interstitial) = (UnitsOf(RewardedGroup), UnitsOf(InterstitialGroup));
        Network.SetMuted(false);
        // The signal below is held back until the first update of both types has ended, with or
        // without an advertisement.
        await RequestAds(rewarded, interstitial);
        List<string> names = _services.HasSeveralUnits ? [.. rewarded.Concat(interstitial).Select(static unit => unit.Name)] : [];
        SignalBus.Get<MaxSdkInitializedSignal>().Invoke(
            configuration, $"{RewardedGroup?.ConfigurationName};{InterstitialGroup?.ConfigurationName}", names);
    }

    private void OnNetworkNews(AdNews news)
    {
        if (news is { Type: AdUnitType.Rewarded, Moment: AdMoment.RevenuePaid })
            _adAnalytics.SendAdRevenuePaidEvent(news.Ad);
    }
}

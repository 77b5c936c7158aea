/*
 * Keeps the campaign behind an installation and passes invitation tokens on as signals.
 * AppsFlyerService.Initialize reports the player and the consent, starts the outside service, then
 * feeds itself an organic answer and, if an invitation link opened the game, a deep link. Answers
 * end in Take, which stores them in AppsFlyerAttributionModel and completes the task that
 * WaitForAttributionDataAsync awaits. Initialize must therefore run before that wait, which
 * otherwise returns true at once.
 */
using Core.Data.Runtime;
using Modules.Core.Scripts.Stats;
using Nelvora.Core.Contracts;
using Nelvora.Engine.Devices;
using Nelvora.Game.Analytics;
using Nelvora.Game.Outside;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Reports;

/// <summary>The player has followed a friend's invitation. The token identifies it.</summary>
public sealed class AppsFlyerConversionDeeplinkReceivedSignal : Signal<string>;

/// <summary>The campaign that led to this installation. It is only reported while the backend asks for it.</summary>
public sealed class AppsFlyerAttributionModel(
    IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger, Lazy<ConfigurationService> configuration)
    : DataModel<AppsFlyerAttributionData>(dataModelDirtyObserver, fileSystem, logger, "AppsFlyerAttributionData"), IAppsFlyerAttributionProvider
{
    /// <summary>
    /// What is stored stays in place while the configuration is missing or doesn't ask for it; it
    /// is merely withheld as null.
    /// </summary>
    public AppsFlyerAttributionData? GetAttributionData() => configuration.Value.ClientConfigData?.SendAppsFlyerParametersToBe == true ? Data : null;

    public void SaveAttributionData(AppsFlyerAttributionData data)
    {
        Data = data;
        Save();
    }

    /// <summary>
    /// Overwrites with an empty record, so later readers get blank data and not null.
    /// </summary>
    public void CleanData() => SaveAttributionData(new AppsFlyerAttributionData());
}

/// <summary>Starts the service that knows the advertisement from which a player has come, and receives its answers.</summary>
public sealed class AppsFlyerService(
    OutsideServices outside, IUserInfo userInfo, AppsFlyerAttributionModel attribution, ConfigurationService configuration,
    AppCycleAnalyticsService analytics, ICcpaConsentProvider consent, ILogger logger)
    : GameService, IAppsFlyerService, IAppsFlyerDeepLinkProvider
{
    private const string Inviting = "Non-organic";

    /// <summary>
    /// Null means that there is nothing to wait for: tracking was refused, or the configuration
    /// didn't ask for the data.
    /// </summary>
    private TaskCompletionSource? _attributionDataReceived;
    private bool _isTrackingAuthorized = true;

    public string LastInviteToken { get; private set; } = "";
    public DeepLinkEventsArgs? LastDeepLinkEventsArgs { get; private set; }

    private bool IsWanted => configuration.ClientConfigData?.SendAppsFlyerParametersToBe == true;

    public void Initialize(bool isTrackingAuthorized)
    {
        // Goes out before the service is started, and again whenever the consent changes.
        ReportPlayer();
        Listen<CcpaConsentChangedSignal>(ReportPlayer);
        // Take reads this flag and completes the task created below, so both must be set before
        // the answer is handed over further down.
        _isTrackingAuthorized = isTrackingAuthorized;
        if (!isTrackingAuthorized)
            attribution.CleanData();
        else if (IsWanted)
            _attributionDataReceived = new TaskCompletionSource();
        outside.Start(OutsideServices.AppsFlyer);
        analytics.SendAppsflyerSdkActivatedStat();
        // There are no advertising campaigns on this machine.
        onConversionDataSuccess(JsonConvert.SerializeObject(new { af_status = "Organic", is_first_launch = userInfo.IsFirstSessionAfterInstall }));
        // This route sets LastDeepLinkEventsArgs and leaves LastInviteToken alone, which only Take
        // changes.
        if (InviteLink.TokenIn(GameHost.Current.Part<DeviceServices>().EnteredBy) is { } token)
            onDeepLinking(new DeepLinkEventsArgs(DeepLinkStatus.FOUND, new() { ["af_c_id"] = "invite_friends_c_id", ["deep_link_sub1"] = token }));
    }

    public async Task<bool> WaitForAttributionDataAsync(int timeoutMs)
    {
        if (_attributionDataReceived is not { Task: var received })
            return true;
        // True if the data came in time. Dividing by 1000.0 keeps fractions, so 1500 becomes 1.5
        // seconds. A timeout leaves the task open, and a later wait can still succeed.
        return await Task.WhenAny(received, Wait.RealSeconds(timeoutMs / 1000.0)) == received;
    }

    /// <summary>The service's answer, as it writes it.</summary>
    public void onConversionDataSuccess(string text)
    {
        // Text that isn't valid JSON is logged and dropped; the task stays open, so a waiter runs
        // into its timeout.
        try
        {
            Take(JObject.Parse(text));
        }
        catch (JsonException error)
        {
            logger.Error("onConversionDataSuccess", $"AppsFlyerCallbacksProcessor.onConversionDataSuccess Parse:{text} issue: {error}");
        }
    }

    /// <summary>A link has opened the game.</summary>
    public void onDeepLinking(DeepLinkEventsArgs link)
    {
        Log.Info("AppsFlyerCallbacksProcessor.onDeepLinking");
        // Stored before the signal, so that listeners already find it here.
        LastDeepLinkEventsArgs = link;
        SignalBus.Get<AppsFlyerDeeplinkReceivedSignal>().Invoke(link);
    }

    private void ReportPlayer()
    {
        outside.Report(OutsideServices.AppsFlyer, "customer", new { ClientDeviceId = consent.IfAllowed(userInfo.ClientDeviceId) });
        var isAllowed = !consent.IsRefused();
        outside.Report(
            OutsideServices.AppsFlyer,
            "consent",
            new { gdpr = true, dataUsage = isAllowed, adsPersonalization = isAllowed, adStorage = isAllowed });
    }

    private void Take(JObject answer)
    {
        // Only a JSON boolean true counts; a missing key or the text "true" means not the first
        // launch.
        var isFirst = answer["is_first_launch"] is JValue { Value: true };
        // The configuration is read again here, so it may ask for the data now although Initialize
        // created no task; the completion below allows for that null. TrySetResult also lets a
        // second answer pass without an exception.
        if (IsWanted && _isTrackingAuthorized)
        {
            attribution.SaveAttributionData(new AppsFlyerAttributionData
            {
                IsFirstLaunch = isFirst,
                AfStatus = TextOf("af_status"),
                MediaSource = TextOf("media_source"),
                Campaign = TextOf("campaign"),
                CampaignId = TextOf("campaign_id"),
            });
            _attributionDataReceived?.TrySetResult();
        }
        // An invitation needs all three: a first launch, a status containing "Non-organic" and a
        // token that is a string. The "Organic" answer from Initialize stops at the second test.
        // This doesn't depend on whether the campaign was stored.
        if (!isFirst
            || !TextOf("af_status").Contains(Inviting, StringComparison.Ordinal)
            || answer["deep_link_sub1"] is not JValue { Value: string token })
            return;
        LastInviteToken = token;
        SignalBus.Get<AppsFlyerConversionDeeplinkReceivedSignal>().Invoke(token);

        // A missing key and a JSON null both become empty text, so the status test above never
        // meets null.
        string TextOf(string key) => $"{answer[key]}";
    }
}

[RootInstaller]
public sealed class AttributionInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Bound by class as well, because AppsFlyerService takes the class itself to save data,
        // while readers can use the interface. Single makes both the same instance.
        container.Bind<AppsFlyerAttributionModel>().AsInterfaces().AsSelf().Single();
        container.Bind<AppsFlyerService>().AsInterfaces().AsSelf().Single();
        container.Bind<FacebookInitializer>().AsInterfaces().AsSelf().Single();
    }
}

/*
 * Decides whether a player may enter the game, asking the least troublesome source first: toggle
 * and country, the backend's status, the platform, and at last a page outside of the game.
 * IsUserApproveToGame runs these steps and stops at the first one that settles the matter;
 * AskOutside repeats the outside attempt until there is a verdict or the attempts are used up.
 * InitializeAsync has to run before that, because the page's verdict arrives only through the
 * subscription made there. The retry count and the pending decision are the state kept between
 * methods.
 */
using FeatureToggles.Runtime;
using Logger.Services;
using Modules.AgeVerification;
using Quillfen.AgeVerification;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;
using RealtimeNotification.Runtime.Channel;

namespace Quillfen.Nelvora.KIdAgeVerification;

/// <summary>
/// Players of some countries must have told their age before they get in. If neither the backend nor the platform knows it, a page
/// outside of the game asks, and the backend hands on what it says.
/// </summary>
public sealed partial class KIdAgeVerificationService(
    ConfigurationService _configurationService, IConfigDefaultsService _configDefaultsService,
    IGameShutdownCancellationTokenProvider _shutdownCancellationTokenProvider, KIdAgeVerificationBrowser _browser,
    IWebSocketChannelService _webSocketChannelService, IKIdAgeVerificationAnalyticsService _analytics,
    IAgeVerificationService _ageVerificationService, IAgeStatusLine _line, IUserInfo _userInfo)
    : IKIdAgeVerificationService, IService
{
    private const string Tag = "KIdAgeVerification", Topic = "ageVerification";

    /// <summary>
    /// Counts attempts that ended without a verdict. It belongs to the service and not to one call,
    /// so attempts from an earlier call count towards the limit.
    /// </summary>
    private int _retryCount;

    public Task InitializeAsync()
    {
        _webSocketChannelService.Subscribe<KIdVerificationStatusMessage>(Topic, OnKIdVerificationStatusReceived);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        _webSocketChannelService.Unsubscribe<KIdVerificationStatusMessage>(Topic, OnKIdVerificationStatusReceived);
        // Ends a waiting attempt as Unknown. Close alone would leave it hanging, since it stops
        // listening for the player's return without raising OnDismissed.
        _decisionSource?.TrySetCanceled();
        _decisionSource = null;
        _browser.Close();
        return Task.CompletedTask;
    }

    public async Task<bool> IsUserApproveToGame(string? kidAgeStatus, string? kidUrl, IKIdAgeVerificationPopup popup)
    {
        var shutdown = _shutdownCancellationTokenProvider.Token;
        CoreLogger.Log($"IsUserApproveToGame: beStatus={kidAgeStatus}, country={_configurationService.ClientConfigData?.Country}", Tag);
        if (!IsVerificationRequired())
        {
            CoreLogger.Log("Age gate not required for this user.", Tag);
            return true;
        }
        var known = ParseAgeStatus(kidAgeStatus);
        CoreLogger.Log($"Parsed BE age status: {known}", Tag);
        if (known == AgeStatus.AgeNotRestricted)
            return true;
        // Only AgeNotRestricted from the backend is final. With "MINOR" the platform is still
        // asked, and if it answers AdultVerified the player gets in.
        var native = await TryNativePlatformCheck();
        CoreLogger.Log($"Native platform result: {native}", Tag);
        if (native == AgeStatus.AgeNotRestricted)
            return true;
        // A minor according to the platform is blocked at once, without being offered the outside
        // page.
        if (native == AgeStatus.Minor)
            return await Block(popup);
        // A platform that is silent doesn't make a known minor older.
        if (native == AgeStatus.Unknown && known != AgeStatus.Minor && _configDefaultsService.GetToggle("allow_unknown_during_outage"))
        {
            CoreLogger.Log("Allowing user with unknown status.", Tag);
            return true;
        }
        // Waits for the player's button press, so the explanation has been seen before the browser
        // takes the player out of the game.
        await ShowAgeInfo(popup);
        return await AskOutside(kidUrl, popup, shutdown);
    }

    /// <summary>
    /// The same words that ParseAgeStatus reads and the enum's EnumMember values carry, so a change
    /// has to be made in all three. They go to the backend and into reports. A value outside the
    /// four throws.
    /// </summary>
    public static string TextOf(AgeStatus status) => status switch
    {
        AgeStatus.NotSet => "NOT_SET",
        AgeStatus.Unknown => "UNKNOWN",
        AgeStatus.Minor => "MINOR",
        AgeStatus.AgeNotRestricted => "AGE_NOT_RESTRICTED",
    };

    /// <summary>
    /// With the default limit of 5 and a count of 0, five attempts without a verdict raise the
    /// count to 5, the loop ends, and the error popup comes before the refusal. A limit of 0 leads
    /// straight to that popup.
    /// </summary>
    private async Task<bool> AskOutside(string? kidUrl, IKIdAgeVerificationPopup popup, CancellationToken shutdown)
    {
        var most = _configDefaultsService.GetClientDefault("max_age_verification_retries", 5);
        while (_retryCount < most)
        {
            // A cancelled attempt comes back as a plain Unknown, so shutdown has to be checked
            // here, or another page would be opened while the game is ending.
            if (shutdown.IsCancellationRequested)
            {
                CoreLogger.LogWarning("Cancellation requested return false", Tag);
                return false;
            }
            var status = await TryKIdCheck(kidUrl, shutdown);
            CoreLogger.Log($"User status after K-ID check: {status}", Tag);
            if (status == AgeStatus.Minor)
                return await Block(popup);
            if (status == AgeStatus.AgeNotRestricted)
                return true;
            _retryCount++;
            CoreLogger.LogWarning($"Age gate attempt {_retryCount}/{most} returned unknown/unverified result.", Tag);
        }
        CoreLogger.Log("Showing error popup.", Tag);
        await popup.ShowErrorPopup();
        return false;
    }

    /// <summary>
    /// Entries are trimmed and compared without regard to case: "BR, us" matches the country "US".
    /// A country that is null matches no entry, so such a player isn't asked.
    /// </summary>
    private bool IsVerificationRequired()
    {
        if (!_configDefaultsService.GetToggle("age_gate_brazil_enabled"))
            return false;
        var (userCountry, countryList) =
            (_configurationService.ClientConfigData?.Country, _configDefaultsService.GetClientDefault("age_gate_country_list", "BR"));
        CoreLogger.Log($"userCountry: {userCountry}, countryList: {countryList}", Tag);
        return countryList.Split(',').Any(country => country.Trim().Equals(userCountry, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>
    /// The match is exact, so null, an empty text or "minor" in small letters all become NotSet.
    /// The gate treats that like Unknown and goes on to the platform.
    /// </summary>
    private static AgeStatus ParseAgeStatus(string? text) => text switch
    {
        "MINOR" => AgeStatus.Minor,
        "AGE_NOT_RESTRICTED" => AgeStatus.AgeNotRestricted,
        "UNKNOWN" => AgeStatus.Unknown,
        _ => AgeStatus.NotSet,
    };

    /// <summary>
    /// When switched off, this gives Unknown without any report, and the decision passes to the
    /// outage toggle or the outside page.
    /// </summary>
    private async Task<AgeStatus> TryNativePlatformCheck()
    {
        if (!_configDefaultsService.GetToggle("age_gate_brazil_and_enabled"))
            return AgeStatus.Unknown;
        var requestId = $"{Guid.NewGuid()}";
        _analytics.ReportAgeRequestStarted(requestId, "android");
        var result = await _ageVerificationService.GetNativePlatformAgeResult();
        CoreLogger.Log($"Native OS raw result: {result.Status}", Tag);
        var status = MapToNativePlatformAgeResult(result.Status);
        _analytics.ReportAgeRequestEnded(requestId, "android", status, result.Error, kIdStatus: null, kIdMethod: null);
        // Not awaited, so a slow backend doesn't hold up the player. The method catches and logs
        // its own failures.
        SendAgeStatusToBackend(status).Forget();
        return status;
    }

    /// <summary>
    /// The three answers without an age become Unknown. A value outside the enum throws through to
    /// the caller and isn't taken for Unknown, which the outage toggle could let in.
    /// </summary>
    private static AgeStatus MapToNativePlatformAgeResult(AgeVerificationStatus result) => result switch
    {
        AgeVerificationStatus.GuardianMinorVerified => AgeStatus.Minor,
        AgeVerificationStatus.AdultVerified => AgeStatus.AgeNotRestricted,
        AgeVerificationStatus.NotPrompted or AgeVerificationStatus.Error or AgeVerificationStatus.Other => AgeStatus.Unknown,
        _ => throw new ArgumentOutOfRangeException(nameof(result), result, "nobody knows this answer of the platform"),
    };

    private async Task SendAgeStatusToBackend(AgeStatus ageStatus)
    {
        // Only a definite verdict is sent; Unknown and NotSet stay here.
        if (ageStatus is not (AgeStatus.Minor or AgeStatus.AgeNotRestricted))
            return;
        CoreLogger.Log("Sending native age status to backend: " + TextOf(ageStatus), Tag);
        try
        {
            await _line.Send(new SetAgeStatusRequest(TextOf(ageStatus)));
        }
        catch (Exception error)
        {
            CoreLogger.LogError("Failed to report age status to backend: " + error.Message, Tag);
        }
    }

    private Task ShowAgeInfo(IKIdAgeVerificationPopup popup)
    {
        CoreLogger.Log($"Showing age info popup. is new user: {_userInfo.IsFirstSessionAfterInstall}", Tag);
        return _userInfo.IsFirstSessionAfterInstall ? popup.ShowInfoPopupNewUsers() : popup.ShowInfoPopupExistingUsers();
    }

    /// <summary>
    /// The report goes out before the popup is awaited, so it is made even if the player quits
    /// without pressing the button. The result is false in any case, which lets callers return it
    /// directly.
    /// </summary>
    private async Task<bool> Block(IKIdAgeVerificationPopup popup)
    {
        CoreLogger.Log("Showing blocked popup.", Tag);
        _analytics.ReportBlockedPopupOpened();
        await popup.ShowBlockedPopup();
        return false;
    }
}

/// <summary>
/// The service asks for the browser by its class, so that is bound as itself, while the others are
/// bound by their interfaces.
/// </summary>
[RootInstaller]
public sealed class KIdAgeVerificationInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<KIdAgeVerificationService>().AsInterfaces().Single();
        container.Bind<KIdAgeVerificationBrowser>().Single();
        container.Bind<KIdAgeVerificationAnalyticsService>().AsInterfaces().Single();
        container.Bind<AgeStatusLine>().As<IAgeStatusLine>().Single();
    }
}

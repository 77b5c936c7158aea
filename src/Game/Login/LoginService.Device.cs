/*
 * Registers this installation at the backend and looks after its device token. RegisterDevice asks
 * for a token only if none is stored, UpdateDevice reports the present device data, and
 * LoginAsNewDevice replaces a token that the backend refuses. The first two leave their enrichment
 * in a shared field, since a login that has to register again brings no device data of its own.
 */
using Nelvora.Core.Foundation;
using Quillfen.Nelvora.Network;

namespace Quillfen.Nelvora.Login;

public sealed partial class LoginService
{
    /// <summary>
    /// Null until RegisterDevice or UpdateDevice has run; before that, LoginAsNewDevice gives up
    /// without asking the backend.
    /// </summary>
    private BackendAnalyticsEnrichmentDeviceData? _lastEnrichment;

    public bool IsDeviceRegistered => device.HasToken;

    public async Task<bool> RegisterDevice(BackendAnalyticsEnrichmentDeviceData enrichment)
    {
        // Kept even if a token exists, because a later login may find that token refused.
        _lastEnrichment = enrichment;
        return device.HasToken || await AskForToken(enrichment);
    }

    public void UpdateDevice(BackendAnalyticsEnrichmentDeviceData enrichment) => Update(enrichment).Forget();

    private async Task<bool> AskForToken(BackendAnalyticsEnrichmentDeviceData enrichment)
    {
        try
        {
            if (await _http.Post<DeviceRegistrationResponse>(Address("api/v1/devices"), Describe(enrichment)) is not { } answer)
            {
                logger.Error("Device registration request returned a success result code, but no content was provided");
                return false;
            }
            user.CountryCode = answer.TwoLetterIsoCountryCode ?? "";
            // The country is taken over in any case, but without a token the registration has
            // failed and the stored token stays.
            if (string.IsNullOrEmpty(answer.DeviceToken))
                return false;
            await device.Save(answer.DeviceToken);
            return true;
        }
        catch (BackendCommunicationException)
        {
            // Only communication errors become false; other exceptions reach the caller.
            return false;
        }
    }

    private async Task Update(BackendAnalyticsEnrichmentDeviceData enrichment)
    {
        _lastEnrichment = enrichment;
        try
        {
            var address = Address($"api/v1/users/{Uri.EscapeDataString(user.UserId)}/devices");
            // An answer without a token leaves the stored one untouched.
            if (await _http.Put<DeviceRegistrationResponse>(address, Describe(enrichment)) is { DeviceToken.Length: > 0 } answer)
                await device.Save(answer.DeviceToken);
        }
        catch (BackendCommunicationException)
        {
            // The next start reports the same to the backend.
        }
    }

    /// <summary>
    /// The backend refuses the token of this installation, so a new one is needed. Until somebody has logged in with that, the old one
    /// stays: refused by mistake, it still finds the player tomorrow.
    /// </summary>
    private async Task<LoginResult?> LoginAsNewDevice(string path, object request)
    {
        // Read first, because AskForToken overwrites the stored token when it succeeds.
        var refused = device.Token;
        if (_lastEnrichment == null || !await AskForToken(_lastEnrichment))
            return null;
        LoginResult? result = null;
        try
        {
            // The assignment tells the finally block how the login ended. A null answer, a
            // communication error and any other exception all leave result null, and the old token
            // is put back.
            return result = await NullIfRefused(Login(path, request));
        }
        finally
        {
            if (result == null)
                await device.Save(refused);
        }
    }

    /// <summary>
    /// Joins the engine's facts about the hardware, the caller's enrichment and the user's
    /// ClientDeviceId.
    /// </summary>
    private DeviceRegistrationPayload Describe(BackendAnalyticsEnrichmentDeviceData enrichment) => new()
    {
        OperatingSystemName = EngineApplication.DeviceOs,
        DeviceModel = EngineApplication.DeviceModel,
        DeviceBrand = EngineApplication.DeviceBrand,
        DeviceManufacturer = EngineApplication.DeviceManufacturer,
        OperatingSystemVersion = EngineApplication.OsVersion,
        HasCellularNetwork = EngineApplication.HasPhoneCapabilities,
        CellularCarrierName = EngineApplication.CarrierName,
        AdTrackingState = enrichment.AdvertisingState,
        PushNotificationsStatus = enrichment.NotificationState,
        DeviceMemory = enrichment.DeviceMemory,
        Language = enrichment.Language,
        InitialProfile = enrichment.InitialProfile,
        SystemDeviceId = enrichment.SystemDeviceId,
        ScreenDpi = enrichment.ScreenDpi,
        IsConnectedToWiFi = enrichment.IsConnectedToWiFi,
        ScreenHeight = enrichment.ScreenHeight,
        ScreenWidth = enrichment.ScreenWidth,
        AdvertisingId = enrichment.AdvertisingId,
        ClientDeviceId = user.ClientDeviceId,
    };
}

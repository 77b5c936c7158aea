using Nelvora.Core.Foundation;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.Network;

namespace Quillfen.Nelvora.Login;

public sealed partial class LoginService
{
    private BackendAnalyticsEnrichmentDeviceData? _lastEnrichment;

    public bool IsDeviceRegistered => device.HasToken;

    public async Task<bool> RegisterDevice(BackendAnalyticsEnrichmentDeviceData enrichment)
    {
        _lastEnrichment = enrichment;
        if (device.HasToken)
            return true;
        try
        {
            if (await _http.Post<DeviceRegistrationResponse>(Address("api/v1/devices"), Describe(enrichment)) is not { } answer)
            {
                logger.Error("Device registration request returned a success result code, but no content was provided");
                return false;
            }
            user.CountryCode = answer.TwoLetterIsoCountryCode ?? "";
            await device.Save(answer.DeviceToken);
            return device.HasToken;
        }
        catch (BackendCommunicationException)
        {
            return false;
        }
    }

    public void UpdateDevice(BackendAnalyticsEnrichmentDeviceData enrichment) => Update(enrichment).Forget();

    private async Task Update(BackendAnalyticsEnrichmentDeviceData enrichment)
    {
        _lastEnrichment = enrichment;
        try
        {
            var address = Address($"api/v1/users/{Uri.EscapeDataString(user.UserId)}/devices");
            if (await _http.Put<DeviceRegistrationResponse>(address, Describe(enrichment)) is { DeviceToken.Length: > 0 } answer)
                await device.Save(answer.DeviceToken);
        }
        catch (BackendCommunicationException)
        {
            // The next start tells the backend the same.
        }
    }

    /// <summary>The backend refuses the token of this installation, so a new one is needed.</summary>
    private async Task<bool> RegisterAnew()
    {
        await device.Save(null);
        return _lastEnrichment != null && await RegisterDevice(_lastEnrichment);
    }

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

/*
 * Holds the data of a device's registration: what is gathered about the device, what is sent as
 * JSON, and what comes back. The attributes fix the names in the JSON, so a property can be
 * renamed here without changing the message, while a changed attribute breaks the exchange with
 * the backend.
 */
using Newtonsoft.Json;

namespace Quillfen.Nelvora.Login;

/// <summary>The data about the device for the backend's statistics; gathered at the start.</summary>
public sealed record BackendAnalyticsEnrichmentDeviceData(
    float ScreenDpi, bool IsConnectedToWiFi, int ScreenHeight, int ScreenWidth, string AdvertisingId, string AdvertisingState,
    string NotificationState, int DeviceMemory, string Language, string InitialProfile, string SystemDeviceId);

/// <summary>
/// Eight values have no counterpart in the gathered data and need another source: the system and
/// its version, model, brand, manufacturer, telephone, carrier and client device id. A number or
/// flag left unset is 0 or false, which looks like a real value.
/// </summary>
public sealed class DeviceRegistrationPayload
{
    [JsonProperty("os")] public string? OperatingSystemName { get; set; }
    [JsonProperty("model")] public string? DeviceModel { get; set; }
    [JsonProperty("brand")] public string? DeviceBrand { get; set; }
    [JsonProperty("manufacturer")] public string? DeviceManufacturer { get; set; }
    [JsonProperty("osVersion")] public string? OperatingSystemVersion { get; set; }
    [JsonProperty("hasTelephone")] public bool HasCellularNetwork { get; set; }
    [JsonProperty("carrier")] public string? CellularCarrierName { get; set; }
    /// <summary>
    /// A text, although its JSON name reads like a yes or no.
    /// </summary>
    [JsonProperty("isLat")] public string? AdTrackingState { get; set; }
    [JsonProperty("pushNotificationsStatus")] public string? PushNotificationsStatus { get; set; }
    [JsonProperty("deviceMemory")] public int DeviceMemory { get; set; }
    [JsonProperty("language")] public string? Language { get; set; }
    [JsonProperty("initialProfile")] public string? InitialProfile { get; set; }
    [JsonProperty("systemDeviceId")] public string? SystemDeviceId { get; set; }
    [JsonProperty("screenDpi")] public float ScreenDpi { get; set; }
    [JsonProperty("wifi")] public bool IsConnectedToWiFi { get; set; }
    [JsonProperty("screenHeight")] public int ScreenHeight { get; set; }
    [JsonProperty("screenWidth")] public int ScreenWidth { get; set; }
    [JsonProperty("advertisingId")] public string? AdvertisingId { get; set; }
    [JsonProperty("clientDeviceId")] public string? ClientDeviceId { get; set; }
}

/// <summary>
/// Both values are null when the answer lacks them, so check before use.
/// </summary>
public sealed class DeviceRegistrationResponse
{
    [JsonProperty("country")] public string? TwoLetterIsoCountryCode { get; set; }

    /// <summary>Names this installation at each login.</summary>
    [JsonProperty("deviceToken")] public string? DeviceToken { get; set; }
}

/*
 * Describes the device in a record whose JsonProperty names fix the keys of its JSON form. Of
 * fills it from EngineApplication, DeviceInfo and the services and screen size that it is given,
 * with Text turning the numbers into strings.
 */
using System.Globalization;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Devices;
using Newtonsoft.Json;

namespace Core.Analytics;

/// <summary>The device, as the collector wants it described.</summary>
public sealed record QZDeviceInfo
{
    /// <summary>
    /// Texts start as "" and not null. A property can be renamed without changing the JSON, but a
    /// change to its JsonProperty name alters what the collector receives.
    /// </summary>
    [JsonProperty("os")] public string Os { get; init; } = "";
    [JsonProperty("model")] public string Model { get; init; } = "";
    [JsonProperty("brand")] public string Brand { get; init; } = "";
    [JsonProperty("manufacturer")] public string Manufacturer { get; init; } = "";
    [JsonProperty("os_version")] public string OsVersion { get; init; } = "";
    [JsonProperty("screen_dpi")] public string ScreenDpi { get; init; } = "";
    [JsonProperty("screen_height")] public string ScreenHeight { get; init; } = "";
    [JsonProperty("screen_width")] public string ScreenWidth { get; init; } = "";
    [JsonProperty("has_telephone")] public bool HasTelephone { get; init; }
    [JsonProperty("carrier")] public string Carrier { get; init; } = "";
    [JsonProperty("wifi")] public bool Wifi { get; init; }

    /// <summary>No app store installs it.</summary>
    public static string GetPackageInstallSource() => "desktop";

    /// <summary>
    /// Takes a snapshot: Wifi tells whether the local network was reachable at the call, and
    /// doesn't follow later changes. The screen's X is its width and Y its height.
    /// </summary>
    public static QZDeviceInfo Of(DeviceServices device, Vector2 screen) => new()
    {
        Os = EngineApplication.DeviceOs,
        Model = EngineApplication.DeviceModel,
        Brand = EngineApplication.DeviceBrand,
        Manufacturer = EngineApplication.DeviceManufacturer,
        OsVersion = EngineApplication.OsVersion,
        ScreenDpi = Text(DeviceInfo.Current.ScreenDpi),
        ScreenHeight = Text(screen.Y),
        ScreenWidth = Text(screen.X),
        HasTelephone = EngineApplication.HasPhoneCapabilities,
        Carrier = EngineApplication.CarrierName,
        Wifi = device.Reachability == Reachability.LocalNetwork,
    };

    /// <summary>
    /// The invariant culture keeps the decimal point: 1.5 gives "1.5" even on a device whose
    /// language writes "1,5".
    /// </summary>
    private static string Text(IFormattable number) => number.ToString(null, CultureInfo.InvariantCulture);
}

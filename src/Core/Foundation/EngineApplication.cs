using System.Globalization;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Nelvora.Core.Foundation;

public enum DeviceType { Unknown, Handheld, Console, Desktop }

/// <summary>Facts of the application and the device, taken when first asked for and kept.</summary>
public static partial class EngineApplication
{
    private static readonly Lazy<Snapshot> Facts = new(() => new Snapshot());

    /// <summary>The folders are the running host's: a test has its own.</summary>
    public static string PersistentDataPath => GameHost.Current.Part<GameFolders>().Persistent is { Length: > 0 } folder
        ? folder : throw new InvalidOperationException("the game has no folder for the player's data: name one with GameFolders.Use");
    public static string StreamingAssetsPath => GameHost.Current.Part<GameFolders>().Content;
    public static string TemporaryCachePath => GameHost.Current.Part<GameFolders>().Cache;
    public static string OsVersion => Environment.OSVersion.Version.ToString();
    public static string Version => Facts.Value.Version;
    public static string DeviceModel => DeviceInfo.Current.Model;
    public static string DeviceBrand => DeviceInfo.Current.Brand;
    public static string DeviceManufacturer => DeviceInfo.Current.Manufacturer;
    public static string OperatingSystem => DeviceInfo.Current.OperatingSystem;
    public static DeviceType DeviceType => DeviceType.Desktop;
    public static SystemLanguage SystemLanguage => DeviceInfo.Current.SystemLanguage;
    public static string DeviceUniqueIdentifier => Facts.Value.DeviceId;

    // Always "android", since the backend's lists and statistics have used this name from the beginning.
    public static string PlatformName => "android";
    public static string DeviceOs => "Android";

    public static string BuildNumber => Facts.Value.Build;
    public static string CarrierName => "";
    public static bool HasPhoneCapabilities => false;
    public static string ProductName { get; set; } = "Nelvora";

    private sealed class Snapshot
    {
        public string Version { get; } = Assembly.GetExecutingAssembly().GetName().Version?.ToString(3) ?? "1.0.0";
        public string Build { get; } = (Assembly.GetExecutingAssembly().GetName().Version?.Revision ?? 0).ToString(CultureInfo.InvariantCulture);
        public string DeviceId { get; } = MakeDeviceId();

        /// <summary>The machine's own number is its secret: only a hash of it leaves here.</summary>
        private static string MakeDeviceId()
        {
            var machine = File.Exists("/etc/machine-id") ? File.ReadAllText("/etc/machine-id").Trim() : Environment.MachineName;
            return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes("nelvora:" + machine)))[..32];
        }
    }
}

/// <summary>Short names of the application, made from its product name.</summary>
public static class GameConfiguration
{
    private static string _appName = "", _appClientName = "";

    public static string AppName => _appName.Length > 0 ? _appName : _appName = ShortName(EngineApplication.ProductName);
    public static string AppClientName => _appClientName.Length > 0 ? _appClientName : _appClientName = ClientName(EngineApplication.ProductName);

    internal static string ShortName(string? product) =>
        string.Concat((product ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => char.ToUpperInvariant(word[0])));

    internal static string ClientName(string? product) =>
        string.IsNullOrWhiteSpace(product) ? "" : product.Trim().ToLowerInvariant().Replace(" ", "") + "-client";
}

using Nelvora.Engine.Devices;

namespace Nelvora.Core.Foundation;

/// <summary>A device's language and region. The game itself runs without a culture, so both are plain codes.</summary>
public sealed record DeviceCulture(string Language, string Region)
{
    public string TwoLetterISOLanguageName => Language;
}

public sealed record DeviceRegion(string TwoLetterISORegionName);

public static class SystemLanguageAndRegionProvider
{
    public static DeviceCulture CultureInfo { get; set; } = new("en", "US");
    public static DeviceRegion RegionInfo { get; set; } = new("US");

    /// <summary>Call it as early as possible. If the device reports no language or region, the default stays.</summary>
    public static void Initialize()
    {
        var device = DeviceInfo.Current;
        if (device.Region.Length == 2)
            RegionInfo = new DeviceRegion(device.Region);
        if (device.Language.Length > 0)
            CultureInfo = new DeviceCulture(device.Language, device.Region);
    }
}

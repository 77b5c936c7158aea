using System.Runtime.InteropServices;

namespace Nelvora.Engine.Devices;

/// <summary>Whether colours are mixed as they are written, or as light.</summary>
public enum ColorSpace { Gamma, Linear }

/// <summary>Facts of the machine. They live as long as the process.</summary>
public sealed record DeviceInfo
{
    public static DeviceInfo Current { get; set; } = new();

    public string Model { get; init; } = RuntimeInformation.OSArchitecture.ToString();
    public string Brand { get; init; } = "Desktop";
    public string Manufacturer { get; init; } = "Desktop";
    public string OperatingSystem { get; init; } = RuntimeInformation.OSDescription;
    public int MemoryMegabytes { get; init; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>The graphics chip, or an empty text if it is unknown.</summary>
    public string Gpu { get; init; } = "";
    public ColorSpace ColorSpace { get; init; } = ColorSpace.Gamma;

    /// <summary>Two letters, from the system's setting; English where there is none.</summary>
    public string Language { get; init; } = SystemLocale.Current.Language ?? "en";
    public string Region { get; init; } = SystemLocale.Current.Region ?? "US";
    public float ScreenDpi { get; init; } = 96;

    public SystemLanguage SystemLanguage => Language switch
    {
        "ar" => SystemLanguage.Arabic,
        "nl" => SystemLanguage.Dutch,
        "en" => SystemLanguage.English,
        "fr" => SystemLanguage.French,
        "de" => SystemLanguage.German,
        "it" => SystemLanguage.Italian,
        "ja" => SystemLanguage.Japanese,
        "ko" => SystemLanguage.Korean,
        "pt" => SystemLanguage.Portuguese,
        "ru" => SystemLanguage.Russian,
        "es" => SystemLanguage.Spanish,
        "zh" => Region is "TW" or "HK" or "MO" ? SystemLanguage.ChineseTraditional : SystemLanguage.ChineseSimplified,
        _ => SystemLanguage.Unknown,
    };
}

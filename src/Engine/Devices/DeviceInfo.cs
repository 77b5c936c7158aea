using System.Globalization;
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
    public string Language { get; init; } = FromLocale(isRegion: false) ?? "en";
    public string Region { get; init; } = FromLocale(isRegion: true) ?? "US";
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

    private static string? FromLocale(bool isRegion)
    {
        // The game itself runs without a culture, so the environment is asked.
        var locale = Array.Find(
            ["LC_ALL", "LC_MESSAGES", "LANG"], static name => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(name))) is { } set
            ? Environment.GetEnvironmentVariable(set)!
            : System.OperatingSystem.IsWindows() ? OfWindows() : CultureInfo.InstalledUICulture.Name;
        var (language, region) = ReadLocale(locale);
        return isRegion ? region : language;
    }

    private static unsafe string OfWindows()
    {
        const int Longest = 85;
        var name = stackalloc char[Longest];
        return GetUserDefaultLocaleName(name, Longest) > 0 ? new string(name) : "";
    }

    [DllImport("kernel32.dll")]
    private static extern unsafe int GetUserDefaultLocaleName(char* name, int length);

    /// <summary>Reads names such as de_DE.UTF-8, ca_ES@valencia or, with a script in the middle, zh-Hant-TW.</summary>
    internal static (string? Language, string? Region) ReadLocale(string locale)
    {
        var parts = locale.Split('.', '@')[0].Split('_', '-');
        return (
            parts[0].Length == 2 ? parts[0].ToLowerInvariant() : null,
            parts.Skip(1).FirstOrDefault(static part => part.Length == 2)?.ToUpperInvariant());
    }
}

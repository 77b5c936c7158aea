using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Nelvora.Engine.Devices;

/// <summary>The language and the region that are set for the whole system. The game itself runs without a culture.</summary>
internal static class SystemLocale
{
    private static readonly string[] _variables = ["LC_ALL", "LC_MESSAGES", "LANG"];

    /// <summary>By two letters each; null where nothing is set.</summary>
    public static (string? Language, string? Region) Current { get; } =
        _variables.Select(Environment.GetEnvironmentVariable).FirstOrDefault(static value => !string.IsNullOrEmpty(value)) is { } set ? Read(set)
        : OperatingSystem.IsWindows() ? OfWindows()
        : OperatingSystem.IsMacOS() ? Read(OfMac())
        : default;

    /// <summary>Reads names such as de_DE.UTF-8, ca_ES@valencia or, with a script in the middle, zh-Hant-TW.</summary>
    internal static (string? Language, string? Region) Read(string locale)
    {
        var parts = locale.Split('.', '@')[0].Split('_', '-');
        return (
            parts[0].Length == 2 ? parts[0].ToLowerInvariant() : null,
            parts.Skip(1).FirstOrDefault(static part => part.Length == 2)?.ToUpperInvariant());
    }

    /// <summary>Many people use Windows in English, but with the dates and numbers of their own country.</summary>
    private static unsafe (string? Language, string? Region) OfWindows()
    {
        const int Longest = 85;
        var name = stackalloc char[Longest];
        var words = LCIDToLocaleName(GetUserDefaultUILanguage(), name, Longest, flags: 0) > 0 ? new string(name) : "";
        var numbers = GetUserDefaultLocaleName(name, Longest) > 0 ? new string(name) : "";
        return (Read(words).Language, Read(numbers).Region);
    }

    private static string OfMac()
    {
        try
        {
            using var settings = Process.Start(
                new ProcessStartInfo("defaults", ["read", "-g", "AppleLocale"]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
            return settings.StandardOutput.ReadLine() ?? "";
        }
        catch (Win32Exception)
        {
            return "";
        }
    }

    [DllImport("kernel32.dll")]
    private static extern ushort GetUserDefaultUILanguage();

    [DllImport("kernel32.dll")]
    private static extern unsafe int LCIDToLocaleName(uint language, char* name, int length, uint flags);

    [DllImport("kernel32.dll")]
    private static extern unsafe int GetUserDefaultLocaleName(char* name, int length);
}

using Nelvora.Game.Presentation.Localization;

namespace Nelvora.Game.Settings;

/// <summary>The languages among which a player can choose, each by its own name.</summary>
public static class LanguageChoice
{
    private static readonly Dictionary<string, string> Names = new()
    {
        ["en"] = "English",
        ["de"] = "Deutsch",
        ["it"] = "Italiano",
        ["es"] = "Español",
        ["fr"] = "Français",
        ["nl"] = "Nederlands",
        ["ar"] = "العربية",
        ["ja"] = "日本語",
        ["ko"] = "한국어",
        ["zh"] = "简体中文",
        ["zh-tw"] = "繁體中文",
        ["pt"] = "Português",
        ["ru"] = "Русский",
    };

    public static IReadOnlyList<string> All { get; } = [.. LocalizationUtil.GetSupportedLanguageCodeList().Distinct()];

    public static string NameOf(string code) => Names[code];

    /// <summary>Holds from the next start.</summary>
    public static void Keep(string code)
    {
        var all = LocalizationUtil.GetSupportedLanguageCodeList();
        // 0 would mean "as the device", and places go round.
        LocalizationUtil.CurrentLocalizationId = all.IndexOf(code) is > 0 and var place ? place : all.Count;
    }
}

using System.Globalization;
using DefaultNamespace;
using Logger.Services;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>Texts by key: first those that were downloaded, then those that ship with the game.</summary>
public static partial class LocalizationUtil
{
    private const string CurrentLocalizationKey = "CurrentLocalizationId", ChosenCodeKey = "ChosenLanguage", Tag = "Localization";

    /// <summary>Older versions stored the chosen language as its place in a list of this length.</summary>
    private const int OlderPlaces = 14;

    private static readonly OrderedDictionary<SystemLanguage, string> gameSupportedLanguageToLanguageCodes = new()
    {
        [SystemLanguage.English] = "en",
        [SystemLanguage.German] = "de",
        [SystemLanguage.Italian] = "it",
        [SystemLanguage.Spanish] = "es",
        [SystemLanguage.French] = "fr",
        [SystemLanguage.Dutch] = "nl",
        [SystemLanguage.Arabic] = "ar",
        [SystemLanguage.Japanese] = "ja",
        [SystemLanguage.Korean] = "ko",
        [SystemLanguage.Chinese] = "zh",
        [SystemLanguage.ChineseSimplified] = "zh",
        [SystemLanguage.ChineseTraditional] = "zh-tw",
        [SystemLanguage.Portuguese] = "pt",
        [SystemLanguage.Russian] = "ru",
    };

    private static readonly List<string> locals = [.. gameSupportedLanguageToLanguageCodes.Values];

    private static SystemLanguage Device => DeviceInfo.Current.SystemLanguage;

    public static IRemoteLocalizationService? RemoteLocalizationService => ServiceLocator.Get<IRemoteLocalizationService>();

    /// <summary>The saved choice, as a place in the list of codes; 0 while there is none. Its code is kept beside it: the list may change.</summary>
    public static int CurrentLocalizationId
    {
        get => PlayerPrefs.Current.GetInt(CurrentLocalizationKey);
        set
        {
            PlayerPrefs.Current.Set(CurrentLocalizationKey, value);
            PlayerPrefs.Current.Set(ChosenCodeKey, locals[(int)((uint)value % (uint)locals.Count)]);
            PlayerPrefs.Current.Flush();
        }
    }

    /// <summary>The code of the saved choice. Without a choice, it is English, even if the texts are in the device's language.</summary>
    public static string GetCurrentLocalizationCode =>
        PlayerPrefs.Current.Get(ChosenCodeKey) is var chosen && locals.Contains(chosen)
            ? chosen
            : locals[(int)((uint)CurrentLocalizationId % OlderPlaces)];

    public static List<string> GetSupportedLanguageCodeList() => locals;
    public static bool DoesSupportTheCurrentLanguage() => gameSupportedLanguageToLanguageCodes.ContainsKey(Device);

    /// <summary>Uses the player's choice, or the device's language if the game supports it, or English.</summary>
    public static void UpdateLocalizationWithId()
    {
        ChangeLanguageCode(CurrentLocalizationId != 0 ? GetCurrentLocalizationCode : CodeOf(Device) ?? "en");
        SignalBus.Get<LocalizationUpdatedSignal>().Invoke();
    }

    public static void ChangeLanguageCode(string code)
    {
        LocalizationManager.CurrentLanguageCode = code;
        RemoteLocalizationService?.LoadLanguageData(LocalizationManager.CurrentLanguageCode).Forget();
    }

    /// <summary>The key itself where there is no text.</summary>
    public static string GetTranslation(string key, bool fixForRTL = false) => GetTranslationOrDefault(key, key, fixForRTL);

    public static string GetTranslationOrDefault(
        string key, string defaultValue, bool fixForRtl = true, object[]? parameters = null, int lineCharacterLimit = 0)
    {
        try
        {
            if (RemoteLocalizationService is { } remote && remote.TryGetValue(key, out var remoteText))
            {
                var text = Fill(string.IsNullOrEmpty(remoteText) ? defaultValue : remoteText, parameters);
                return fixForRtl ? ApplyRTLfix(text, lineCharacterLimit) : text;
            }
            var found = LocalizationManager.TryGetTranslation(key, out var own);
            return Fill(!found ? defaultValue : fixForRtl ? LocalizationManager.ApplyRTLfix(own) : own, parameters);
        }
        catch (Exception error)
        {
            CoreLogger.LogError($"Failed to get localization text, Key: {key} Error: {error}", Tag);
            return defaultValue;
        }
    }

    /// <summary>Returns the language of the texts, or English if the list doesn't contain it.</summary>
    public static SystemLanguage GetLocalizationLanguage()
    {
        foreach (var (language, code) in gameSupportedLanguageToLanguageCodes)
        {
            if (code == LocalizationManager.CurrentLanguageCode)
                return language;
        }
        return SystemLanguage.English;
    }

    public static bool IsArabicAlphabet() => GetLocalizationLanguage() == SystemLanguage.Arabic;
    public static bool IsAsianAlphabets() => IsAsian(GetLocalizationLanguage());

    /// <summary>Returns the code that the pages on the web use.</summary>
    public static string GetLocalizationCodeForSystemLanguage() => LocalizationManager.GetLanguageCode(Device.ToString()) switch
    {
        "" => "en",
        var code when code.Equals("ja", StringComparison.OrdinalIgnoreCase) => "jp",
        var code => code,
    };

    public static string GetLocalizedLevelText(int level) => Numbered("LEVEL_PROGRESS", "{[PROGRESS]}", level);
    public static string GetLocalizedNelvoMasterLevelText(int number) => Numbered("ROUND_PROGRESS", "{[ROUND]}", number);

    /// <summary>Writes the day as each language says it: December 24, 24. Dezember, 12月24日.</summary>
    public static string GetLocalizedDay(DateTime day) => GetLocalizedDay("DAY_OF_MONTH", day.Day, day.Month);

    public static string GetLocalizedDay(string key, int day, int month) => GetTranslation(key, fixForRTL: true)
        .Replace("{[MONTH]}", BesideDay(GetTranslation(month.GetMonthLocalizationKey(), fixForRTL: true)))
        .Replace("{[DAY]}", BesideMonth(day));

    /// <summary>Many languages write months small, but not at the beginning of a line.</summary>
    public static string BeginLarge(string line)
    {
        var first = line.TakeWhile(static letter => !char.IsLetterOrDigit(letter)).Count();
        return first == line.Length ? line : $"{line[..first]}{char.ToUpperInvariant(line[first])}{line[(first + 1)..]}";
    }

    internal static string? CodeOf(SystemLanguage language) => gameSupportedLanguageToLanguageCodes.GetValueOrDefault(language);

    /// <summary>Russian alone changes a month there: июль, but 12 июля.</summary>
    private static string BesideDay(string month) => LocalizationManager.CurrentLanguageCode != "ru" ? month
        : month[^1] is 'ь' or 'й' ? $"{month[..^1]}я" : $"{month}а";

    /// <summary>Some languages count the first day of a month, but not the others: 1er août, 2 août.</summary>
    private static string BesideMonth(int day) => (day, LocalizationManager.CurrentLanguageCode) switch
    {
        (1, "fr") => "1er",
        (1, "it" or "pt") => "1º",
        _ => day.ToString(CultureInfo.InvariantCulture),
    };

    private static string Numbered(string key, string placeholder, int number) =>
        LocalizationManager.ApplyRTLfix(GetTranslation(key).Replace(placeholder, number.ToString(CultureInfo.InvariantCulture)));

    /// <summary>Texts know the picture of a coin by its number.</summary>
    internal static string Fill(string text, object[]? parameters)
    {
        text = text.Replace("<sprite=0>", "<sprite=coin>");
        return parameters is { Length: > 0 } ? string.Format(new PluralForms(LocalizationManager.CurrentLanguageCode), text, parameters) : text;
    }

    private static bool IsAsian(SystemLanguage language) =>
        language is SystemLanguage.Chinese or SystemLanguage.Japanese or SystemLanguage.Korean
            or SystemLanguage.ChineseSimplified or SystemLanguage.ChineseTraditional;
}

namespace Nelvora.Game.Presentation.Localization;

/// <summary>Keeps translations that are needed again and again, such as the words of countdowns.</summary>
public sealed class LocalizationCache
{
    private static readonly PerRun<LocalizationCache> Run = new(static () => new LocalizationCache());

    /// <summary>The player may change the language while a countdown runs.</summary>
    private readonly Dictionary<(string Language, string Key), string> _localizationCache = [];

    public static LocalizationCache Instance => Run.Value;

    public string TryGetFromLocalizationCache(string key, bool fixForRTL = false)
    {
        var place = (LocalizationManager.CurrentLanguageCode, key);
        return _localizationCache.TryGetValue(place, out var known)
            ? known
            : _localizationCache[place] = LocalizationUtil.GetTranslation(key, fixForRTL);
    }
}

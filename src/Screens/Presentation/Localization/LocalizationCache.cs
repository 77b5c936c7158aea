using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>Texts that are asked for again and again. The first answer stays for the whole run.</summary>
public sealed class LocalizationCache
{
    private static readonly PerRun<LocalizationCache> Run = new(static () => new LocalizationCache());

    private readonly Dictionary<string, string> _localizationCache = [];

    public static LocalizationCache Instance => Run.Value;

    public string TryGetFromLocalizationCache(string key, bool fixForRTL = false) =>
        _localizationCache.TryGetValue(key, out var known) ? known : _localizationCache[key] = LocalizationUtil.GetTranslation(key, fixForRTL);
}

/*
 * Serves the downloaded texts of one language at a time and keeps them in a file cache. Initialize
 * has to run first: it supplies the cache and the web access and loads the cached texts of the
 * current language. LoadLanguageData switches to the cached texts of the wanted language,
 * downloads its texts, and replaces both the file and the texts in memory if the answer can be
 * read. An invalid or unreadable answer is reported to analytics and leaves the texts in use as
 * they are.
 */
using Logger.Services;
using Nelvora.Game.Analytics;
using Newtonsoft.Json;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>One language's downloaded texts, as they are kept on the device.</summary>
public sealed class LocalizationData
{
    public long LastUpdateTimestamp;
    public Dictionary<string, string?>? Data;
}

public sealed class RemoteLocalizationService(Lazy<IAppCycleAnalyticsService> analytics) : IRemoteLocalizationService
{
    private IFileSystemCache? _fileSystemCache;
    private IHttpWebRequest? _httpWebRequest;
    private LocalizationData? _localizationData;
    /// <summary>
    /// The language asked for last, even if it has no texts yet. Take compares it with the language
    /// of a finished download.
    /// </summary>
    private string _language = "";

    public void Initialize(IFileSystemCache fileSystemCache, IHttpWebRequest httpWebRequest)
    {
        _fileSystemCache = fileSystemCache;
        _httpWebRequest = httpWebRequest;
        TakeCached(LocalizationManager.CurrentLanguageCode);
    }

    /// <summary>
    /// A key that is present with a null text gives an empty string. The default is only for a
    /// missing key, or for when no texts are loaded.
    /// </summary>
    public string GetValue(string key, string defaultValue) => TryGetValue(key, out var text) ? text ?? "" : defaultValue;

    public bool TryGetValue(string key, out string? value)
    {
        // Without loaded texts the lookup below is skipped, and value would stay unassigned.
        value = null;
        return _localizationData?.Data?.TryGetValue(key, out value) == true;
    }

    public async Task LoadLanguageData(string languageCode)
    {
        // A failed download must not leave the player with the words of another language.
        if (languageCode != _language)
            TakeCached(languageCode);
        if (_httpWebRequest == null || RemoteLocalizationConfigData.Instance.GetLanguageUrlData(languageCode) is not { } source)
            return;
        var response = await _httpWebRequest.Get(source.Url);
        if (response.IsValid)
            Take(languageCode, source, response.Response!);
        else
            ReportFailure(languageCode, response.ErrorMessage ?? "");
    }

    private static string FileOf(string languageCode) => languageCode + ".json";

    private void TakeCached(string languageCode)
    {
        _language = languageCode;
        var file = FileOf(languageCode);
        _localizationData = _fileSystemCache?.IsCached(file) == true ? _fileSystemCache.LoadObject<LocalizationData>(file) : null;
    }

    private void Take(string languageCode, LanguageUrlData source, string json)
    {
        try
        {
            // The JSON literal null ends here without a report and changes nothing, while
            // malformed JSON throws and is reported below.
            if (JsonConvert.DeserializeObject<Dictionary<string, string?>>(json) is not { } texts)
                return;
            var data = new LocalizationData { LastUpdateTimestamp = source.LastUpdateTimestamp, Data = texts };
            // Written even if the language has changed meanwhile, so the download is there when
            // that language is chosen again.
            _fileSystemCache!.CacheObjectData(FileOf(languageCode), data);
            // The player may have changed the language since then.
            if (languageCode == _language)
                _localizationData = data;
        }
        catch (JsonException error)
        {
            var message = $"Can't deserialize localization response. {error}";
            CoreLogger.LogError(message, "Global");
            ReportFailure(languageCode, message);
        }
    }

    private void ReportFailure(string languageCode, string reason) =>
        analytics.Value.SendLocalizationLoadingFailed(FileOf(languageCode), reason);
}

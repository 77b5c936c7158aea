namespace Nelvora.Game.Presentation.Localization;

/// <summary>Texts that were mended or added after the release. They go before those that ship with the game.</summary>
public interface IRemoteLocalizationService
{
    void Initialize(IFileSystemCache fileSystemCache, IHttpWebRequest httpWebRequest);
    string GetValue(string key, string defaultValue);
    bool TryGetValue(string key, out string? value);

    /// <summary>Downloads the language's texts; until they are here, those of the last download serve.</summary>
    Task LoadLanguageData(string languageCode);
}

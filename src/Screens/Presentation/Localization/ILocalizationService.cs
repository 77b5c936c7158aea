namespace Quillfen.Nelvora.Localization;

public interface ILocalizationService
{
    /// <summary>The player's language as a code, which also names its culture.</summary>
    string GetCurrentLocalizationCode { get; }

    /// <summary>The key's text with the parameters in its placeholders, or the default where there is none.</summary>
    string GetTranslationOrDefault(string key, string defaultValue, bool fixForRtl = true, params object[]? parameters);
    void ChangeLanguageCode(string code);
}

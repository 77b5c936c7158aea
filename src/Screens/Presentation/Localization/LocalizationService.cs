/*
 * Passes each call to the static LocalizationUtil and holds no state, so injected and static
 * callers share one language and the same texts; the installer binds it under its interfaces.
 */
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>The player's language for code that gets its services injected.</summary>
public sealed class LocalizationService : ILocalizationService
{
    public string GetCurrentLocalizationCode => LocalizationUtil.GetCurrentLocalizationCode;

    public string GetTranslationOrDefault(string key, string defaultValue, bool fixForRtl = true, params object[]? parameters) =>
        LocalizationUtil.GetTranslationOrDefault(key, defaultValue, fixForRtl, parameters);

    /// <summary>
    /// Switches the texts but saves no choice, so GetCurrentLocalizationCode doesn't follow.
    /// </summary>
    public void ChangeLanguageCode(string code) => LocalizationUtil.ChangeLanguageCode(code);
}

[RootInstaller]
public sealed class LocalizationInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LocalizationService>().AsInterfaces();
}

/*
 * Puts words into a Text along with the font key, and where needed the outline or shadow key, that
 * Set should apply. A method that takes a translation key fetches the words with GetTranslation
 * and passes them on, in most styles through a partner that takes a finished string. LocalizeText
 * is the plain case: it assigns the value and leaves font and material alone. The black styles ask
 * for the right-to-left fix themselves, whereas the bold one leaves that choice to its caller.
 */
namespace Nelvora.Game.Presentation.Localization;

public static partial class LocalizationUtil
{
    // Half of these have no caller any more: screens write their words with Label.
    public static void LocalizeText(Text text, string key, bool fixForRTL = false) => text.Value = GetTranslation(key, fixForRTL);

    public static void LocalizeTextBold(Text text, string key, bool fixForRTL = false) => LocalizeStringBold(text, GetTranslation(key, fixForRTL));
    public static void LocalizeTextBlack(Text text, string key) => LocalizeStringBlack(text, GetTranslation(key, fixForRTL: true));
    public static void LocalizeStringBold(Text text, string value) => Set(text, value, LanguageBoldFontKey);
    /// <summary>
    /// The value is passed on as it is, so right-to-left words must be fixed beforehand, as
    /// LocalizeTextBlack does.
    /// </summary>
    public static void LocalizeStringBlack(Text text, string value) => Set(text, value, LanguageBlackFontKey);
    /// <summary>
    /// Null takes the place of the words, as this call is about the font key alone.
    /// </summary>
    public static void LocalizeTextMaterialBlack(Text text) => Set(text, null, LanguageBlackFontKey);
    public static void LocalizeTextBlackOutline(Text text, string key) => LocalizeTextBlackOutlineString(text, GetTranslation(key, fixForRTL: true));
    public static void LocalizeTextBlackOutlineString(Text text, string value) => Set(text, value, LanguageBlackFontKey, LanguageOutlineKey);
    public static void LocalizeTextBlackShadow(Text text, string key) => LocalizeTextBlackShadowString(text, GetTranslation(key, fixForRTL: true));
    public static void LocalizeTextBlackShadowString(Text text, string value) => Set(text, value, LanguageBlackFontKey, LanguageShadowKey);
    public static void LocalizeTextBlackOrangeWithOutline(Text text, string key) =>
        LocalizeTextBlackOrangeWithOutlineString(text, GetTranslation(key, fixForRTL: true));
    public static void LocalizeTextBlackOrangeWithOutlineString(Text text, string value) =>
        Set(text, value, LanguageBlackFontKey, LanguageOrangeOutlineKey);
    public static void LocalizeTextBlackAvatarNameOutlineString(Text text, string value) =>
        Set(text, value, LanguageBlackFontKey, LanguageAvatarNameOutlineKey);

    public static void SetMaterialToBlackForAsianAlphabets(Text text)
    {
        if (IsAsian(Device))
            LocalizeTextMaterialBlack(text);
    }

    /// <summary>How long lives are unlimited, as the store writes it.</summary>
    public static void SetStoreLimitlessLifeText(Text text, string timeString, bool localizeMaterial)
    {
        // With "{[TIME]}{[TIME_NAME]}", a time of "2" and a short hour of "h" this gives "2h". The
        // first Replace can't damage the second mark, because "{[TIME]}" includes the closing
        // bracket.
        var duration = GetTranslation("STORE_LIFE_DURATION").Replace("{[TIME]}", timeString).Replace("{[TIME_NAME]}", GetTranslation("HOUR_SHORT"));
        // The right-to-left fix comes after both marks are filled, so that it works on the whole
        // sentence, number and unit included.
        Set(text, LocalizationManager.ApplyRTLfix(duration), localizeMaterial ? LanguageBoldFontKey : null);
    }
}

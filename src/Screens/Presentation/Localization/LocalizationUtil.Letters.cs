using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>Texts together with the weight and the surroundings that the language's letters have.</summary>
public static partial class LocalizationUtil
{
    public const string LanguageBlackFontKey = "00_LANGUAGE_FONT_BLACK", LanguageBoldFontKey = "00_LANGUAGE_FONT_BOLD";
    public const string LanguageOutlineKey = "00_OUTLINE_MATERIAL", LanguageOrangeOutlineKey = "00_ORANGE_OUTLINE_MATERIAL";
    public const string LanguageAvatarNameOutlineKey = "00_AVATAR_NAME_OUTLINE_MATERIAL", LanguageShadowKey = "00_SHADOW_MATERIAL";

    // Half of these have no caller any more: screens write their words with Label.
    public static void LocalizeText(Text text, string key, bool fixForRTL = false) => text.Value = GetTranslation(key, fixForRTL);
    public static void LocalizeTextBold(Text text, string key, bool fixForRTL = false) => LocalizeStringBold(text, GetTranslation(key, fixForRTL));
    public static void LocalizeTextBlack(Text text, string key) => LocalizeStringBlack(text, GetTranslation(key, fixForRTL: true));
    public static void LocalizeStringBold(Text text, string value) => Set(text, value, LanguageBoldFontKey);
    public static void LocalizeStringBlack(Text text, string value) => Set(text, value, LanguageBlackFontKey);
    public static void LocalizeTextMaterialBold(Text text) => Set(text, null, LanguageBoldFontKey);
    public static void LocalizeTextMaterialBlack(Text text) => Set(text, null, LanguageBlackFontKey);
    public static void LocalizeTextBlackOutline(Text text, string key) => LocalizeTextBlackOutlineString(text, GetTranslation(key, fixForRTL: true));
    public static void LocalizeTextBlackOutlineString(Text text, string value) => Set(text, value, LanguageBlackFontKey, LanguageOutlineKey);
    public static void LocalizeTextBlackShadow(Text text, string key) => LocalizeTextBlackShadowString(text, GetTranslation(key, fixForRTL: true));
    public static void LocalizeTextBlackShadowString(Text text, string value) => Set(text, value, LanguageBlackFontKey, LanguageShadowKey);
    public static void LocalizeTextBlackOrangeWithOutline(Text text, string key) => LocalizeTextBlackOrangeWithOutlineString(text, GetTranslation(key, fixForRTL: true));
    public static void LocalizeTextBlackOrangeWithOutlineString(Text text, string value) => Set(text, value, LanguageBlackFontKey, LanguageOrangeOutlineKey);
    public static void LocalizeTextBlackAvatarNameOutlineString(Text text, string value) => Set(text, value, LanguageBlackFontKey, LanguageAvatarNameOutlineKey);

    public static void SetMaterialToBlackForAsianAlphabets(Text text)
    {
        if (IsAsian(Device))
            LocalizeTextMaterialBlack(text);
    }

    /// <summary>How long lives are unlimited, as the store writes it.</summary>
    public static void SetStoreLimitlessLifeText(Text text, string timeString, bool localizeMaterial)
    {
        var duration = GetTranslation("STORE_LIFE_DURATION").Replace("{[TIME]}", timeString).Replace("{[TIME_NAME]}", GetTranslation("HOUR_SHORT"));
        Set(text, LocalizationManager.ApplyRTLfix(duration), localizeMaterial ? LanguageBoldFontKey : null);
    }

    public static void ChangeFontSafe(Text text, FontAsset font)
    {
        if (text.Font.Name != font.Name)
            text.Font = font;
    }

    private static void Set(Text text, string? value, string? font, string? material = null)
    {
        text.Value = value ?? text.Value;
        if (font != null)
            ChangeFontSafe(text, LocalizationManager.GetFont(font));
        if (material != null)
            text.Style = LocalizationManager.GetMaterial(material).On(text.Style);
    }
}

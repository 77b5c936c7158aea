/*
 * Sets a text's value, font and material through one helper, Set, which skips whatever is null.
 * The constants are the terms under which LocalizationManager keeps its fonts and materials; a
 * term without an entry there throws.
 */
using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>Texts together with the weight and the surroundings that the language's letters have.</summary>
public static partial class LocalizationUtil
{
    public const string LanguageBlackFontKey = "00_LANGUAGE_FONT_BLACK", LanguageBoldFontKey = "00_LANGUAGE_FONT_BOLD";
    public const string LanguageOutlineKey = "00_OUTLINE_MATERIAL", LanguageOrangeOutlineKey = "00_ORANGE_OUTLINE_MATERIAL";
    public const string LanguageAvatarNameOutlineKey = "00_AVATAR_NAME_OUTLINE_MATERIAL", LanguageShadowKey = "00_SHADOW_MATERIAL";
    public static void LocalizeTextMaterialBold(Text text) => Set(text, null, LanguageBoldFontKey);

    public static void ChangeFontSafe(Text text, FontAsset font)
    {
        // Compares names alone, so a font with the same name isn't assigned again.
        if (text.Font.Name != font.Name)
            text.Font = font;
    }

    private static void Set(Text text, string? value, string? font, string? material = null)
    {
        text.Value = value ?? text.Value;
        if (font != null)
            ChangeFontSafe(text, LocalizationManager.GetFont(font));
        // Widths are worked out from the present size, so a later change of size doesn't rescale
        // them: at size 36, a width of 0.66 becomes 3.96.
        if (material != null)
            text.Style = LocalizationManager.GetMaterial(material).On(text.Style);
    }
}

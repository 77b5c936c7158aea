using Nelvora.Engine;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>The texts that ship with the game, one file a feature in content/texts, and the letters that a language is written with.</summary>
public static class LocalizationManager
{
    private const string Fallback = "en";

    private static readonly PerRun<string> Code = new(static () => Fallback);

    private static readonly Dictionary<string, FontAsset> Fonts = new()
    {
        [LocalizationUtil.LanguageBoldFontKey] = new("Bold", 0.01f),
        [LocalizationUtil.LanguageBlackFontKey] = new("Black", 0.03f),
    };

    private static readonly Dictionary<string, FontMaterial> Materials = new()
    {
        [LocalizationUtil.LanguageOutlineKey] = new(Color.Hex("331C82"), 0.66f, 0.6f),
        [LocalizationUtil.LanguageOrangeOutlineKey] = new(Color.Hex("8A3C05"), 0.66f, 0.6f),
        [LocalizationUtil.LanguageAvatarNameOutlineKey] = new(Color.Hex("123F8C"), 0.5f, 0),
        [LocalizationUtil.LanguageShadowKey] = new(Color.Hex("140E46"), 0, 0.6f),
    };

    /// <summary>Texts that came with bundles.</summary>
    private static readonly PerRun<Dictionary<string, Dictionary<string, string>>> Added = new(static () => []);

    /// <summary>The first key is the text's, the second the language's code.</summary>
    private static IReadOnlyDictionary<string, Dictionary<string, string>> Texts =>
        GameHost.Current.Part<ContentResources>().LoadTable<Dictionary<string, string>>("texts");

    /// <summary>Reads the texts, unless that has already happened.</summary>
    public static void Prepare() => _ = Texts;

    public static string CurrentLanguageCode
    {
        get => Code.Value;
        set
        {
            Code.Value = value;
            var canvases = GameHost.Current.Part<CanvasRenderer>();
            canvases.Fonts.PrefersJapanese = value == "ja";
            canvases.ReadsFromRight = IsRight2Left;
        }
    }

    public static bool IsRight2Left => CurrentLanguageCode == "ar";

    /// <summary>Texts from outside never take the place of those that ship.</summary>
    public static void Add(IReadOnlyDictionary<string, Dictionary<string, string>> texts)
    {
        foreach (var (key, languages) in texts)
            Added.Value[key] = languages;
    }

    /// <summary>English where the language lacks the key.</summary>
    public static bool TryGetTranslation(string key, out string text)
    {
        text = "";
        if (key.Length == 0)
            return false;
        var languages = Texts.GetValueOrDefault(key) ?? Added.Value.GetValueOrDefault(key);
        text = languages?.GetValueOrDefault(CurrentLanguageCode) ?? languages?.GetValueOrDefault(Fallback) ?? "";
        return text.Length > 0;
    }

    /// <summary>The canvas joins and turns such letters when it lays them out, so texts stay as they are read.</summary>
    public static string ApplyRTLfix(string text) => text;

    /// <summary>Empty for a language that the game doesn't speak.</summary>
    public static string GetLanguageCode(string languageName) =>
        Enum.TryParse<SystemLanguage>(languageName, out var language) ? LocalizationUtil.CodeOf(language) ?? "" : "";

    public static FontAsset GetFont(string term) => Fonts[term];
    public static FontMaterial GetMaterial(string term) => Materials[term];
}

/// <summary>The outline and shadow of letters. Both widths grow with the square root of the letters' size.</summary>
public sealed record FontMaterial(Color Outline, float OutlineWidth, float ShadowY)
{
    public TextStyle On(TextStyle style)
    {
        var root = MathF.Sqrt(style.Size);
        return style with { Outline = Outline, OutlineWidth = OutlineWidth * root, ShadowY = ShadowY * root };
    }
}

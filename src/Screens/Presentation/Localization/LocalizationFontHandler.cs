using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.TriggerResolver.Signals;
using News = Nelvora.Core.Signals.Signal;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>The game never sends it.</summary>
public sealed class AddDefaultLocalizationFontSignal : News;

/// <summary>
/// Offers the letters of all languages until one is chosen; then those that it doesn't need are opened only for names of foreign players.
/// </summary>
public sealed class LocalizationFontHandler : GameView
{
    private static FontChain Fonts => GameHost.Current.Part<CanvasRenderer>().Fonts;

    protected override void OnWake()
    {
        AddFonts();
        Listen<LocalizationUpdatedSignal>(ReleaseUnusedFonts);
        Listen<AddDefaultLocalizationFontSignal>(AddFonts);
    }

    private static void AddFonts()
    {
        Fonts.AddFallback(FallbackFont.Asian);
        Fonts.AddFallback(FallbackFont.Arabic);
    }

    private void ReleaseUnusedFonts()
    {
        if (!LocalizationUtil.IsAsianAlphabets())
            Fonts.RemoveFallback(FallbackFont.Asian);
        if (!LocalizationUtil.IsArabicAlphabet())
            Fonts.RemoveFallback(FallbackFont.Arabic);
        SceneObject.Destroy();
    }
}

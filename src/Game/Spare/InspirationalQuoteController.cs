using Data;
using Nelvora.Engine.Storage;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Lobby.Widgets;

/// <summary>Begins with the quote of the day; whoever wants more gets them one after the other.</summary>
public sealed class InspirationalQuoteController(LocalizedText quote) : Component
{
    /// <summary>Where quotes are read from right to left.</summary>
    private const int LettersInALine = 20;

    private int index;

    private static InsprationalQuotesContainer InspirationalQuotesContainer =>
        GameHost.Current.Part<ContentResources>().Load<InsprationalQuotesContainer>("configuration/quotes")
        ?? throw new InvalidOperationException("the content has no quotes");

    public void ChangeInspirationalQuote() => Show(InspirationalQuotesContainer.GetQuoteWithIndex(index++));

    protected override void OnStart() => Show(InspirationalQuotesContainer.GetRandomQuote());

    private void Show(InsprationalQuote next)
    {
        quote.SetLocalization(next.GetLocalizationId(), next.Quote);
        var text = quote.SceneObject.Get<Text>()!;
        LocalizationUtil.LocalizeTextMaterialBold(text);
        LocalizationUtil.CheckRtlTextAndSeparateLines(text, LettersInALine);
    }
}

/*
 * Shows a random quote at the start and then, on request, walks through the quotes by index,
 * whatever the random one was.
 */
using Data;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Lobby.Widgets;

/// <summary>Begins with the quote of the day; whoever wants more gets them one after the other.</summary>
public sealed class InspirationalQuoteController(LocalizedText quote) : Component
{
    /// <summary>
    /// Starts at 0 for each component and only grows; no upper limit is applied before
    /// GetQuoteWithIndex gets it.
    /// </summary>
    private int index;

    private static InsprationalQuotesContainer InspirationalQuotesContainer =>
        GameHost.Current.Part<ContentResources>().Load<InsprationalQuotesContainer>("configuration/quotes")
        ?? throw new InvalidOperationException("the content has no quotes");

    /// <summary>
    /// The first request passes 0, the second 1.
    /// </summary>
    public void ChangeInspirationalQuote() => Show(InspirationalQuotesContainer.GetQuoteWithIndex(index++));

    protected override void OnStart() => Show(InspirationalQuotesContainer.GetRandomQuote());

    private void Show(InsprationalQuote next) => quote.SetLocalization(next.GetLocalizationId(), next.Quote);
}

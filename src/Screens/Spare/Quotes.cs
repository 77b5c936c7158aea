using TimeProvider = Core.TimeProvider;

namespace Data;

/// <summary>An inspirational quote and who said it.</summary>
public sealed class InsprationalQuote
{
    public string Quote = "", Author = "", quoteLocalizationId = "QUOTE_1";

    public string GetLocalizationId() => quoteLocalizationId;
}

/// <summary>Inspirational quotes, one each day; the next one comes at 10:47 of the player's time.</summary>
public sealed class InsprationalQuotesContainer
{
    private static readonly DateTime FirstDay = new(2010, 6, 13, 22, 47, 0);

    public List<InsprationalQuote> Quotes = [];

    public InsprationalQuote GetRandomQuote() => GetQuoteOf(TimeProvider.Current.Now);
    internal InsprationalQuote GetQuoteOf(DateTime localNow) => GetQuoteWithIndex((int)MathF.Round((float)(localNow - FirstDay).TotalDays));
    public InsprationalQuote GetQuoteWithIndex(int index) => Quotes[index % Quotes.Count];
}

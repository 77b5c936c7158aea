/*
 * Loads the game's texts for one web page and settles the language it is shown in. The constructor
 * merges the JSON files of the texts folder, then chooses Language, and the indexer looks keys up
 * in it, falling back to English. Each instance reads the files again, so changed texts show on
 * the next page. The indexer encodes the texts but inserts parts as they are, so callers must
 * encode those.
 */
using System.Globalization;
using System.Net;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Http;

/// <summary>The game's texts in the language of a page's reader, ready for HTML.</summary>
internal sealed class PageWords
{
    private readonly Dictionary<string, JToken> _texts;

    public PageWords(HttpContext context)
    {
        var folder = Path.Combine(context.RequestServices.GetRequiredService<BackendOptions>().ContentFolder, "texts");
        // A key may stand in only one file, because ToDictionary throws on a second one.
        _texts = (Directory.Exists(folder) ? Directory.GetFiles(folder, "*.json") : [])
            .SelectMany(static file => Json.Parse(File.ReadAllText(file)).Properties())
            .ToDictionary(static text => text.Name, static text => text.Value);
        var asked = (string?)context.Request.RouteValues["language"] ?? context.Request.Query["lang"].ToString();
        // A language without a quality counts as 1, and equals keep their order: "de;q=0.5, fr,
        // it" becomes fr, it, de.
        var read = context.Request.GetTypedHeaders()
            .AcceptLanguage.OrderByDescending(static one => one.Quality ?? 1)
            .Select(static one => one.Value.ToString());
        // Known reads _texts, so this must come after they are loaded.
        Language = read.Prepend(asked).Select(Known).OfType<string>().FirstOrDefault("en");
    }

    /// <summary>The language that the game asks for, or else the first known one among the browser's.</summary>
    public string Language { get; }

    /// <summary>Returns the text for a key, or the key itself if there is none.</summary>
    public string this[string key, params object[] parts] => parts.Length == 0
        ? WebUtility.HtmlEncode((string?)(_texts.GetValueOrDefault(key)?[Language] ?? _texts.GetValueOrDefault(key)?["en"]) ?? key)
        : string.Format(CultureInfo.InvariantCulture, this[key], parts);

    public IEnumerable<string> KeysFrom(string beginning) => _texts.Keys.Where(key => key.StartsWith(beginning, StringComparison.Ordinal));

    /// <summary>
    /// The languages of the text "Help" decide which ones are known. "pt-BR" becomes "pt-br" and,
    /// if that is missing, "pt"; null means that neither exists.
    /// </summary>
    private string? Known(string language)
    {
        var code = language.ToLowerInvariant() switch
        {
            "jp" => "ja",
            "zh-hk" or "zh-mo" => "zh-tw",
            var other when other.StartsWith("zh-hant", StringComparison.Ordinal) => "zh-tw",
            var other => other,
        };
        var languages = _texts.GetValueOrDefault("Help");
        return languages?[code] != null ? code : languages?[code.Split('-')[0]] != null ? code.Split('-')[0] : null;
    }
}

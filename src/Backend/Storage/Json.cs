using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Storage;

/// <summary>Unlike the library's own Parse, it doesn't change texts that look like dates.</summary>
internal static class Json
{
    private static readonly JsonSerializerSettings Plain = new() { DateParseHandling = DateParseHandling.None };

    public static JObject Parse(string text) => Parse<JObject>(text);

    public static T Parse<T>(string text) where T : class =>
        JsonConvert.DeserializeObject<T>(text, Plain) ?? throw new JsonReaderException("The text is empty.");
}

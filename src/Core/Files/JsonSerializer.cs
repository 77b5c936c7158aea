using System.Text.RegularExpressions;
using Nelvora.Engine.Hosting;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Core.Files;

/// <summary>The mapper's own default settings throughout: stored files and the backend rely on them.</summary>
public sealed partial class JsonSerializer(ILogger logger) : IJsonSerializer
{
    public T? Deserialize<T>(string json) =>
        Try(() => JsonConvert.DeserializeObject<T>(json), error => $"Failed to deserialize object, Json : {WithoutSecrets(json)}, Error : {error}");

    public string? Serialize<T>(T obj) => Try(() => JsonConvert.SerializeObject(obj), error => $"Failed to serialize object, Error : {error}");

    public T? ToObject<T>(JObject jObject) =>
        Try(() => jObject.ToObject<T>(), error => $"Failed to deserialize object, jObject : {WithoutSecrets($"{jObject}")}, Error : {error}");

    public async Task<T?> ToObjectAsync<T>(JObject jObject)
    {
        var result = await Task.Run(() => ToObject<T>(jObject)).ConfigureAwait(false);
        await Wait.OnMain();
        return result;
    }

    private T? Try<T>(Func<T?> convert, Func<Exception, string> explain)
    {
        try
        {
            return convert();
        }
        catch (Exception error)
        {
            logger.Error(explain(error));
            return default;
        }
    }

    /// <summary>The log also leaves this device.</summary>
    private static string WithoutSecrets(string json) => Secret().Replace(json, "${name}***");

    // In JSON that is itself a text of other JSON, each quote has backslashes before it.
    [GeneratedRegex(
        """(?<name>(token|password|secret|e-?mail|authorization)\w*(?<quote>\\*")\s*:\s*\k<quote>)((?!(?<!\\)\k<quote>).)*""",
        RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex Secret();
}

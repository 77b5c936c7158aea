using Nelvora.Engine.Hosting;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Core.Files;

/// <summary>The mapper's own default settings throughout: stored files and the backend rely on them.</summary>
public sealed class JsonSerializer(ILogger logger) : IJsonSerializer
{
    public T? Deserialize<T>(string json) =>
        Try(() => JsonConvert.DeserializeObject<T>(json), error => $"Failed to deserialize object, Json : {json}, Error : {error}");

    public string? Serialize<T>(T obj) => Try(() => JsonConvert.SerializeObject(obj), error => $"Failed to serialize object, Error : {error}");

    public T? ToObject<T>(JObject jObject) =>
        Try(() => jObject.ToObject<T>(), error => $"Failed to deserialize object, jObject : {jObject}, Error : {error}");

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
}

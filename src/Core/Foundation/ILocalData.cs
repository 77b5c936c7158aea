using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.Foundation;

/// <summary>Texts by key on the device, from any thread.</summary>
public interface ILocalData
{
    Task<string> Get(string key, string defaultValue);
    Task Set(string key, string value);
}

/// <summary>Conversions that log a failure and hand back nothing.</summary>
public interface IJsonSerializer
{
    T? Deserialize<T>(string json);
    string? Serialize<T>(T obj);
    T? ToObject<T>(JObject jObject);
    Task<T?> ToObjectAsync<T>(JObject jObject);
}

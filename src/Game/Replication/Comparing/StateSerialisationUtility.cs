using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Quillfen.Nelvora.States;

/// <summary>The form of a namespace on its way.</summary>
public static class StateSerialisationUtility
{
    public static JsonSerializer JsonSerializer { get; } = JsonSerializer.Create(new JsonSerializerSettings
    {
        ContractResolver =
            new PlainContracts { NamingStrategy = new CamelCaseNamingStrategy(processDictionaryKeys: false, overrideSpecifiedNames: false) },
        Converters = [new StringEnumConverter()],
    });

    /// <summary>A new version alone is no change.</summary>
    public static void RemoveVersionFromState(object? record)
    {
        if (record is State state)
            state.Version = 0;
    }

    public static void SetVersionToJToken(JToken token, int version) => token["version"] = version;
}

public static class StateTimeUtility
{
    /// <summary>Milliseconds since 1970; 0 for a date that was never set.</summary>
    public static long ToUnixTimeMillisecondsSafe(DateTime dateTime) =>
        dateTime == DateTime.MinValue ? 0 : new DateTimeOffset(dateTime).ToUnixTimeMilliseconds();

    /// <summary>For dates that are stored in universal time, even if they aren't marked as such.</summary>
    public static long UniversalToUnixTimeMillisecondsSafe(DateTime dateTime) =>
        dateTime == DateTime.MinValue ? 0 : ToUnixTimeMillisecondsSafe(dateTime.ToLocalTime());

    public static DateTime ToLocal(long milliseconds) => DateTimeOffset.FromUnixTimeMilliseconds(milliseconds).LocalDateTime;
    public static DateTime ToUniversal(long milliseconds) => DateTimeOffset.FromUnixTimeMilliseconds(milliseconds).UtcDateTime;
}

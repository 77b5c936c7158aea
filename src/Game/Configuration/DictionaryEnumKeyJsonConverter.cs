/*
 * Turns a JSON object into a dictionary with enum keys in two steps: the serializer first reads it
 * with text keys, then each name is matched to the enum. Unknown names are logged and dropped, so
 * one of them doesn't fail the whole read.
 */
using Logger.Services;
using Newtonsoft.Json;

namespace Configuration;

/// <summary>Reads an object whose members are named after an enumeration. A name that a later game will know is passed over.</summary>
public sealed class DictionaryEnumKeyJsonConverter<TKey, TValue> : JsonConverter<Dictionary<TKey, TValue>> where TKey : struct, Enum
{
    private const string Tag = "JsonConvert";

    public override bool CanWrite => false;

    public override void WriteJson(JsonWriter writer, Dictionary<TKey, TValue>? value, JsonSerializer serializer) =>
        throw new NotImplementedException("This converter can only be used for deserialization.");

    public override Dictionary<TKey, TValue> ReadJson(
        JsonReader reader, Type objectType, Dictionary<TKey, TValue>? existingValue, bool hasExistingValue, JsonSerializer serializer)
    {
        var result = new Dictionary<TKey, TValue>();
        // JSON null gives an empty dictionary. Values are converted before names are checked, so
        // an unreadable value throws even under an unknown name.
        foreach (var (name, value) in serializer.Deserialize<Dictionary<string, TValue>>(reader) ?? [])
        {
            // TryParse also accepts numbers, such as "999", whether or not a member has that
            // value; IsDefined rejects those.
            if (!Enum.TryParse<TKey>(name, ignoreCase: true, out var key) || !Enum.IsDefined(key))
            {
                CoreLogger.LogError($"Can not convert key {name}, it does not exists in the {typeof(TKey).FullName}, ignoring it.", Tag);
                continue;
            }
            // Reached when spellings differ, as with "Bomb" and "bomb"; identical names were
            // already merged above.
            if (result.TryGetValue(key, out var old))
            {
                CoreLogger.LogError(
                    $"Found duplicate entry for key {key}, overwriting the value. Old Value: {JsonConvert.SerializeObject(old)}. New Value: {JsonConvert.SerializeObject(value)}",
                    Tag);
            }
            result[key] = value;
        }
        return result;
    }
}

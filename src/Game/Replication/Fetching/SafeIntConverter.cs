using Newtonsoft.Json;

namespace Quillfen.Nelvora.States.Converter;

/// <summary>Everything that is no whole number counts as 0: one bad value must not cost the player the rest.</summary>
public sealed class SafeIntConverter : JsonConverter
{
    public override bool CanConvert(Type objectType) => objectType == typeof(int) || objectType == typeof(string);

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        if (reader is { TokenType: JsonToken.Integer, Value: long and >= int.MinValue and <= int.MaxValue and var number })
            return (int)number;
        reader.Skip();
        return 0;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => writer.WriteValue(value);
}

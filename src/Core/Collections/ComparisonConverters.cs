using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Core.Collections;

/// <summary>Used to compare two records by their JSON: an empty list and a missing one are equal.</summary>
public sealed class EmptyListConverter<T> : JsonConverter
{
    public override bool CanRead => false;

    public override bool CanConvert(Type objectType) => typeof(List<T>).IsAssignableFrom(objectType);

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
        throw new NotImplementedException("this converter only writes");

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        if (value is List<T> { Count: > 0 } list)
            JArray.FromObject(list).WriteTo(writer);
        else
            writer.WriteNull();
    }
}

/// <summary>Used to compare two records by their JSON: writes dates as milliseconds since 1970, whatever their time zone.</summary>
public sealed class DateTimeTicksConverter : JsonConverter
{
    public override bool CanRead => false;

    public override bool CanConvert(Type objectType) => objectType == typeof(DateTime);

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
        throw new NotImplementedException("this converter only writes");

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        writer.WriteValue(value is DateTime date && date != DateTime.MinValue ? new DateTimeOffset(date).ToUnixTimeMilliseconds() : 0);
}

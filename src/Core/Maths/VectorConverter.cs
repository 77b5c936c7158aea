using System.Numerics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Core.Maths;

/// <summary>Vectors of two and three numbers as objects with "x", "y" and "z".</summary>
public sealed class VectorConverter : JsonConverter
{
    public override bool CanConvert(Type objectType) => objectType == typeof(Vector2) || objectType == typeof(Vector3);

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        var parts = JObject.Load(reader);
        float Part(string name) => (float?)parts[name] ?? 0;
        return objectType == typeof(Vector2) ? new Vector2(Part("x"), Part("y")) : new Vector3(Part("x"), Part("y"), Part("z"));
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        var parts = value switch
        {
            Vector2 flat => new JObject { ["x"] = flat.X, ["y"] = flat.Y },
            Vector3 v => new JObject { ["x"] = v.X, ["y"] = v.Y, ["z"] = v.Z },
            _ => throw new JsonWriterException($"{value} is no vector"),
        };
        parts.WriteTo(writer);
    }
}

using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Core.Maths;

/// <summary>Two whole numbers, such as the size of a grid.</summary>
public readonly record struct Vector2Int(int X, int Y);

/// <summary>Writes it as an object with "x" and "y".</summary>
public sealed class Vector2IntConverter : JsonConverter<Vector2Int>
{
    public override Vector2Int ReadJson(
        JsonReader reader, Type objectType, Vector2Int existingValue, bool hasExistingValue, JsonSerializer serializer)
    {
        var parts = JObject.Load(reader);
        return new Vector2Int((int?)parts["x"] ?? 0, (int?)parts["y"] ?? 0);
    }

    public override void WriteJson(JsonWriter writer, Vector2Int value, JsonSerializer serializer) =>
        new JObject { ["x"] = value.X, ["y"] = value.Y }.WriteTo(writer);
}

/*
 * Reads and writes Vector2 and Vector3 as JSON objects, working straight on the reader's tokens
 * when reading. Both types are gathered in one Vector3, and a Vector2 drops its Z at the end.
 * Parts may come in any order, and missing ones are 0.
 */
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
        if (reader.TokenType != JsonToken.StartObject)
            throw new JsonReaderException($"{reader.Path}: a vector is written as {{\"x\": 1, \"y\": 2}}");
        var vector = default(Vector3);
        // The closing brace has no value, which ends the loop. Each case must use up its member's
        // value, or the next Read would not land on a name.
        while (reader.Read() && reader.Value is string name)
        {
            // A level has thousands of them: no tree is built for any.
            switch (name)
            {
                case "x": vector.X = Part(reader); break;
                case "y": vector.Y = Part(reader); break;
                case "z": vector.Z = Part(reader); break;
                default: reader.Skip(); break;
            }
        }
        return objectType == typeof(Vector2) ? new Vector2(vector.X, vector.Y) : vector;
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

    /// <summary>
    /// Moves on to the value; a JSON null counts as 0.
    /// </summary>
    private static float Part(JsonReader reader) => (float?)reader.ReadAsDouble() ?? 0;
}

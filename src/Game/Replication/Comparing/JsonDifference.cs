/*
 * Walks the members of the first object and then those of the second, and descends only where both
 * sides hold an object.
 */
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.States;

/// <summary>The difference between two objects: "+" was added, "-" was removed, "*" was changed.</summary>
internal static class JsonDifference
{
    public static JObject Between(JObject before, JObject after)
    {
        var difference = new JObject();
        // A change of a from 1 to 2 becomes "*a": [1, 2], the old value first. Arrays are compared
        // as a whole.
        foreach (var (name, old) in before)
        {
            if (!after.TryGetValue(name, out var present))
                difference[$"-{name}"] = old;
            else if (old is JObject oldObject && present is JObject presentObject)
                Add(name, Between(oldObject, presentObject));
            else if (!JToken.DeepEquals(old, present))
                difference[$"*{name}"] = new JArray(old!, present);
        }
        foreach (var (name, added) in after)
        {
            if (!before.ContainsKey(name))
                difference[$"+{name}"] = added;
        }
        return difference;

        // Leaves out empty inner differences, so that a count of 0 means equality at every depth.
        void Add(string name, JObject inner)
        {
            if (inner.Count > 0)
                difference[name] = inner;
        }
    }
}

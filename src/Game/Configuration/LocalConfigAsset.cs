/*
 * Reads the shipped configuration and flattens it to one dictionary of keys and texts. ReadTexts
 * begins with the non-empty single values, then adds the sections: a group is split into one entry
 * for each member present, and any other section stays whole under its own key.
 */
using Core.NewInitializationFlow;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.GameLoop;

/// <summary>The configuration that the game ships with. The backend serves the same sections.</summary>
public static class LocalConfigAsset
{
    private static ContentResources Content => GameHost.Current.Part<ContentResources>();

    public static IReadOnlyDictionary<string, JToken> Sections => Content.LoadTable<JToken>("configuration/sections");

    /// <summary>Values that belong to no section.</summary>
    public static Dictionary<string, string> Singles =>
        (Content.Load<RootLevelObjects>("configuration/singles") ?? new())
            .GetConfigDictionary()
            .Where(static single => single.Value.Length > 0)
            .ToDictionary();

    /// <summary>Returns everything as keys and texts.</summary>
    public static Dictionary<string, string> ReadTexts()
    {
        var texts = Singles;
        // Add throws on a key that is already there, so a single value and a section or its member
        // must not share one.
        foreach (var (key, section) in Sections)
        {
            if (GameConfigKeys.All.TryGetValue(key, out var property) && GameConfigKeys.IsGroup(property))
                AddGroup(texts, property.PropertyType, (JObject)section);
            else
                texts.Add(key, TextOf(section));
        }
        return texts;
    }

    private static void AddGroup(Dictionary<string, string> texts, Type group, JObject section)
    {
        foreach (var member in group.GetProperties())
            if (section[GameConfigKeys.SectionKey(member)] is { } value)
                texts.Add(GameConfigKeys.RemoteKey(member), TextOf(value));
    }

    /// <summary>
    /// A string loses its quotes and a number is written plainly, while arrays, objects and null
    /// become compact JSON: "abc" gives abc, and [1, 2] gives [1,2].
    /// </summary>
    public static string TextOf(JToken value) =>
        value is JValue { Type: not JTokenType.Null } plain ? $"{plain.Value}" : value.ToString(Formatting.None);
}

/*
 * Reads the level catalogue from the content folder on first use and keeps it in memory. At and
 * IsBonus both look up their level through Find, which maps an index beyond the catalogue to one
 * of the repeated levels.
 */
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

/// <summary>The levels in their order. After the last one, those without an introduction come again.</summary>
internal sealed class LevelList(BackendOptions options)
{
    private const int Introductions = 10;

    private readonly Lazy<List<JObject>> _levels = new(() => Load(options.ContentFolder));

    public JObject At(int index)
    {
        // One entry serves several indexes, so the index is written into a copy.
        var level = (JObject)Find(index).DeepClone();
        level["levelIndex"] = index;
        level["configurationName"] = "levels";
        level["goalsConfig"] = new JObject { ["endTimeIndication"] = 10 };
        return level;
    }

    public bool IsBonus(int index) => (bool?)Find(index).SelectToken("uniqTileBoardModels[0].isBonusLevel") == true;

    private JObject Find(int index)
    {
        var levels = _levels.Value;
        // With 60 levels, index 60 gives level 10, 109 gives 59, and 110 gives 10 again. The
        // minimum keeps the divisor at 1 or more for short catalogues.
        var first = Math.Min(Introductions, levels.Count - 1);
        return levels[index < levels.Count ? index : first + (index - levels.Count) % (levels.Count - first)];
    }

    private static List<JObject> Load(string content)
    {
        var file = Path.Combine(content, "levels", "catalogue.json");
        return JObject.Parse(File.ReadAllText(file))["levelData"] is JArray { Count: > 0 } levels
            ? [.. levels.Cast<JObject>()]
            : throw new InvalidDataException($"{file} names no levels in \"levelData\".");
    }
}

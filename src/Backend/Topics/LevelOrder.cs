using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

/// <summary>
/// The levels in their order. After the last one, those without an introduction come again: from
/// "firstRepeated" on, as on a device without a backend.
/// </summary>
internal sealed class LevelOrder(BackendOptions options, TimeProvider clock)
{
    public const int Usual = 50, Most = 200;

    /// <summary>Further than anybody plays; a device may claim anything.</summary>
    private const int LastPlace = 100_000;

    private readonly Lazy<(List<JObject> All, int FirstRepeated)> _levels = new(() => Load(options.ContentFolder));

    /// <summary>The list of levels for a player who has come this far.</summary>
    public JObject From(int regularLevel, int mastersLevel, int regularCount = Usual, int mastersCount = Usual)
    {
        var (regular, masters) = (Math.Clamp(regularLevel, 0, LastPlace), Math.Clamp(mastersLevel, 0, LastPlace));
        return new()
        {
            ["eventTimestamp"] = clock.GetUtcNow().ToUnixTimeMilliseconds(),
            ["progressionLevels"] = Next(regular, regularCount),
            // Masters need no introductions.
            ["nelvoMasterLevels"] = Next(masters, mastersCount, from: _levels.Value.All.Count),
            // It names levels by number alone, and those of the masters are counted anew.
            ["dlb"] = regular < _levels.Value.All.Count ? Easing.For(regular, regularCount) : Easing.For(masters, mastersCount),
            ["dlbSettings"] = Easing.Settings,
            ["inLevelRewardsMap"] = BoardRewards.Packs,
            ["progressionLevelSettings"] = new JObject
            {
                ["bonusLevelsConfig"] = new JObject
                {
                    ["progressionLevels"] = BonusLevels(regular + regularCount),
                    ["nelvoMasterLevel"] = BonusLevels(masters + mastersCount, from: _levels.Value.All.Count),
                },
            },
        };
    }

    private JArray Next(int first, int count, int from = 0) => new(Enumerable.Range(first, count).Select(index => At(index, from + index)));

    /// <summary>Includes bonus levels that the player has already played: from the first one, devices know when bonus levels begin.</summary>
    private JArray BonusLevels(int end, int from = 0) =>
        new(Enumerable.Range(0, end).Where(index => (bool?)Find(from + index).SelectToken("uniqTileBoardModels[0].isBonusLevel") == true));

    private JObject At(int index, int place)
    {
        var level = (JObject)Find(place).DeepClone();
        level["levelIndex"] = index;
        level["configurationName"] = "levels";
        level["inLevelRewardsRef"] = BoardRewards.At(place);
        level["goalsConfig"] = new JObject { ["endTimeIndication"] = 10 };
        return level;
    }

    private JObject Find(int index)
    {
        var (levels, first) = _levels.Value;
        return levels[index < levels.Count ? index : first + (index - levels.Count) % (levels.Count - first)];
    }

    private static (List<JObject> All, int FirstRepeated) Load(string content)
    {
        var file = Path.Combine(content, "levels", "catalogue.json");
        var list = Json.Parse(File.ReadAllText(file));
        return list["levelData"] is JArray { Count: > 0 } levels
            ? ([.. levels.Cast<JObject>()], Math.Min((int?)list["firstRepeated"] ?? 0, levels.Count - 1))
            : throw new InvalidDataException($"{file} names no levels in \"levelData\".");
    }
}

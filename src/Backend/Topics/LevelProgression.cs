using Nelvora.Backend.Accounts;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

/// <summary>Tells which boards come next.</summary>
internal sealed class LevelProgression(LevelList levels, TimeProvider clock) : Topic
{
    private const int Usual = 50, Most = 200;

    public override string Name => "levelProgression";

    public override void Receive(Call call)
    {
        if (call.Action != "getProgression")
            throw Refusal.Malformed("there is no such action.");
        var regular = Next(call.Payload, "regular", "regularLevelsCount");
        var masters = Next(call.Payload, "nelvomaster", "nelvomasterLevelsCount");
        call.Push(Name, new JObject
        {
            ["eventTimestamp"] = clock.GetUtcNow().ToUnixTimeMilliseconds(),
            ["progressionLevels"] = regular,
            ["nelvoMasterLevels"] = masters,
            ["inLevelRewardsMap"] = new JArray(),
            ["progressionLevelSettings"] = new JObject
            {
                ["bonusLevelsConfig"] = new JObject { ["progressionLevels"] = BonusLevels(regular), ["nelvoMasterLevel"] = BonusLevels(masters) },
            },
        });
    }

    private JArray Next(JObject payload, string progression, string countName)
    {
        var place = (payload["progressionsLevel"] as JArray ?? []).FirstOrDefault(entry => (string?)entry["progressionType"] == progression);
        var first = Math.Clamp((int?)place?["levelIndex"] ?? 0, 0, int.MaxValue - Most);
        var count = (int?)payload[countName] is > 0 and var asked ? Math.Min(asked, Most) : Usual;
        return new JArray(Enumerable.Range(first, count).Select(levels.At));
    }

    /// <summary>Also those that the player has behind him: the first one tells since when there are any.</summary>
    private JArray BonusLevels(JArray progression) => new(Enumerable.Range(0, (int)progression[^1]!["levelIndex"]! + 1).Where(levels.IsBonus));
}

using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Nelvora.Game.Tests.Levels;

/// <summary>The lists of the shipped settings name what features have brought since.</summary>
public sealed class ShippedSettingsTests
{
    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>What isn't named is never at stake when the player gives up.</summary>
    [Fact]
    public void WhoGivesUpIsToldWhatEachEventWouldLose()
    {
        var known = Read("configuration/game.json")["areYouSure"]!.ToObject<AreYouSureConfigData>()!.AchievementPriorities!.Select(static rule => (rule.Type, rule.SubType));
        var stakes = Directory.GetFiles(Path.Combine(Content, "events")).Select(static file => Read(file)["data"]).OfType<JObject>()
            .Select(static data => ((string?)data.GetValue("eventType", StringComparison.OrdinalIgnoreCase), (string?)data.GetValue("eventSubType", StringComparison.OrdinalIgnoreCase)))
            .Where(static stake => stake.Item1 is "tournament" or "race" or "streak_quest" or "generic_progress").ToList();
        Assert.Equal(4, stakes.Count);
        Assert.Empty(stakes.Except(known));
    }

    /// <summary>The backend would send only the second of two that have one name, and ferries wait for nobody.</summary>
    [Fact]
    public void NoSettingStandsTwice()
    {
        var once = new JsonLoadSettings { DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error };
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Content, "configuration"), "*.json", SearchOption.AllDirectories))
            JToken.Parse(File.ReadAllText(file), once);
    }

    private static JContainer Read(string file) => (JContainer)JToken.Parse(File.ReadAllText(Path.Combine(Content, file)));
}

using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Nelvora.Game.Tests.Levels;

/// <summary>Checks that the lists in the shipped settings include newer features.</summary>
public sealed class ShippedSettingsTests
{
    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>If an event isn't in the list, players aren't warned that they would lose its prizes.</summary>
    [Fact]
    public void GivingUpShowsWhatEachEventWouldLose()
    {
        var known = Read("configuration/game.json")["areYouSure"]!
            .ToObject<AreYouSureConfigData>()!.AchievementPriorities!
            .Select(static rule => (rule.Type, rule.SubType));
        var stakes = Directory.GetFiles(Path.Combine(Content, "events"))
            .Select(static file => Read(file)["data"])
            .OfType<JObject>()
            .Select(static data => (
                (string?)data.GetValue("eventType", StringComparison.OrdinalIgnoreCase),
                (string?)data.GetValue("eventSubType", StringComparison.OrdinalIgnoreCase)))
            .Where(static stake => stake.Item1 is "tournament" or "race" or "streak_quest" or "generic_progress")
            .ToList();
        Assert.Equal(4, stakes.Count);
        Assert.Empty(stakes.Except(known));
    }

    /// <summary>If two settings had the same name, the backend would send only the second one.</summary>
    [Fact]
    public void NoSettingIsThereTwice()
    {
        var once = new JsonLoadSettings { DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error };
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Content, "configuration"), "*.json", SearchOption.AllDirectories))
            JToken.Parse(File.ReadAllText(file), once);
    }

    private static JContainer Read(string file) => (JContainer)JToken.Parse(File.ReadAllText(Path.Combine(Content, file)));
}

/*
 * Reads the C# sources under src as plain text and compares them with the JSON files in
 * content/configuration. One test gathers the names the code asks for and expects them in
 * toggles.json or in WithoutUsualValue. The other gathers remarks that call code unused and checks
 * the condition they name. Four generated patterns decide what is recognised, so a call, constant
 * or remark written in another form is seen only after its pattern is adapted.
 */
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Nelvora.Desktop.Tests.House;

public partial class ToggleTests
{
    /// <summary>Toggles whose default depends on the caller, or on another value.</summary>
    private static readonly string[] WithoutUsualValue =
    [
        "levels_lookahead_count", "levels_secondary_lookup_count",
        "cards_end_event_priority", "golden_tile_move_to_progress_bar_speed", "golden_tile_progress_bar_fill_duration",
    ];

    /// <summary>Otherwise nobody knows of the toggle, and it can't be changed on the backend's page.</summary>
    [Fact]
    public void EveryUsedToggleAndNumberIsInTheFile()
    {
        var shipped = JObject.Parse(File.ReadAllText(Path.Combine(Repository.Root, "content/configuration/toggles.json")));
        var known = new[] { "featureToggles", "gameplayDefaults" }
            .SelectMany(section => ((JObject)shipped[section]!).Properties(), static (section, value) => $"{section}.{value.Name}")
            .Concat(WithoutUsualValue.Select(static name => $"gameplayDefaults.{name}"));
        var files = Directory.EnumerateFiles(Path.Combine(Repository.Root, "src"), "*.cs", SearchOption.AllDirectories)
            .Select(File.ReadAllText)
            .ToList();
        // The outer pattern cuts out a whole declaration up to its semicolon, the inner one takes
        // each name and text in it. So const string A = "x", B = "y"; gives two constants, each
        // kept with the text of its file.
        var constants = files
            .SelectMany(
                static file => Constants().Matches(file).SelectMany(static line => Constant().Matches(line.Value)),
                static (file, constant) => (file, constant.Groups))
            .ToLookup(static constant => constant.Groups["name"].Value, static constant => (constant.file, Text: constant.Groups["text"].Value));
        // A literal is taken as it stands. A constant is looked up by its bare name: if the asking
        // file declares it, named.Contains(true) picks that group, otherwise the key is false and
        // the texts from the other files are taken. If two other files declare the name, both
        // texts must be known.
        var asked = from file in files
                    from question in Asked().Matches(file)
                    let named = constants[question.Groups["constant"].Value]
                        .ToLookup(constant => constant.file == file, static constant => constant.Text)
                    from name in question.Groups["text"] is { Success: true } text ? [text.Value] : named[named.Contains(true)]
                    select (question.Groups["toggle"].Success ? "featureToggles." : "gameplayDefaults.") + name;
        Assert.Empty(asked.Except(known));
    }

    /// <summary>Code that waits for another configuration says so, and would mislead its readers once the game ships with that.</summary>
    [Fact]
    public void CodeThatIsCalledUnusedIsSwitchedOff()
    {
        // Each property is listed under its name and its path, so a remark may use either. At the
        // root the two are equal, and Distinct keeps one. Values are put in lower case because a
        // JSON true turns into "True" here.
        var shipped = Directory.EnumerateFiles(Path.Combine(Repository.Root, "content/configuration"), "*.json", SearchOption.AllDirectories)
            .SelectMany(static file => ((JContainer)JToken.Parse(File.ReadAllText(file))).DescendantsAndSelf().OfType<JProperty>())
            .SelectMany(static value => new[] { value.Name, value.Path }.Distinct(), static (value, name) => (name, value.Value))
            .ToLookup(static value => value.name, static value => $"{value.Value}".ToLowerInvariant());
        var conditions = Directory.EnumerateFiles(Path.Combine(Repository.Root, "src"), "*.cs", SearchOption.AllDirectories)
            .SelectMany(static file => Condition().Matches(File.ReadAllText(file)), static (file, condition) =>
                (File: Path.GetFileName(file), Name: condition.Groups["name"].Value, Value: condition.Groups["value"].Value))
            .ToList();
        // Without a match the next check would pass and prove nothing.
        Assert.NotEmpty(conditions);
        // The values of all the configuration files stand together, so one file that has the value
        // is enough to fail, and so is a name that none of them has.
        Assert.DoesNotContain(conditions, condition => !shipped.Contains(condition.Name) || shipped[condition.Name].Contains(condition.Value));
    }

    [GeneratedRegex(@"Only used if <c>(?<name>[^<]+)</c> is (?<value>\w+)")]
    private static partial Regex Condition();

    /// <summary>
    /// The toggle group tells the two sections apart, as it stays empty for GetClientDefault. Of a
    /// dotted name such as Keys.Speed the last part is kept.
    /// </summary>
    [GeneratedRegex(
        """Get((?<toggle>Toggle(WithDefaultValueTrue)?)|ClientDefault)\(\s*("(?<text>[^"]+)"|([A-Z]\w*\.)*(?<constant>[A-Z]\w*))\s*[,)]""")]
    private static partial Regex Asked();

    [GeneratedRegex("const string [^;]+;")]
    private static partial Regex Constants();

    [GeneratedRegex("""(?<name>\w+) = "(?<text>[^"]+)"(?=[,;])""")]
    private static partial Regex Constant();
}

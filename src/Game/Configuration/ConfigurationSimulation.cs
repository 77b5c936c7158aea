/*
 * Compares two versions of the configuration section by section and reports the outcome as
 * metrics. Run goes through the controls, Compare turns a section into a short result word, and
 * Differ finds the values that don't match. Compare catches what goes wrong while comparing, so
 * one unreadable section doesn't stop the rest or the closing time metric.
 */
using System.Diagnostics;
using Core.NewInitializationFlow;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.Configuration;

/// <summary>Tells the backend where its configuration differs from the one that the game ships with, before it takes a section over.</summary>
public sealed class ConfigurationSimulation(IMetricsReporter metrics, ILogger logger)
{
    private const string Tag = "config-simulation";

    public void Run(GameConfig firebase, GameConfig admin, Dictionary<string, SectionControl> controls)
    {
        var began = Stopwatch.GetTimestamp();
        foreach (var (key, control) in controls)
        {
            // Sections not marked Simulate are skipped, as is a null control.
            if (control is { Simulate: true })
                metrics.Send(
                    "client_config_simulation",
                    new MetricDimension("section_name", key),
                    new MetricDimension("result", Compare(key, firebase, admin)));
        }
        metrics.Send("client_config_simulation_time", (float)Stopwatch.GetElapsedTime(began).TotalSeconds);
    }

    private string Compare(string key, GameConfig firebase, GameConfig admin)
    {
        try
        {
            if (!GameConfigKeys.All.TryGetValue(key, out var property))
                return LogAndReturn($"No property of name: {key} exists in GameConfig", "section_unknown");
            switch (property.GetValue(firebase), property.GetValue(admin))
            {
                case (null, null):
                    return "equal_null";
                case (null, _):
                    return LogAndReturn($"{key} firebase null while admin is not", "firebase_null_admin_not");
                case (_, null):
                    return LogAndReturn($"{key} admin is null while firebase is not", "admin_null_firebase_not");
                case ({ } shipped, { } told):
                    // Both sections have to serialize to JSON objects; a list or a plain number
                    // makes FromObject throw, which ends as "exception".
                    var difference = Differ(JObject.FromObject(shipped), JObject.FromObject(told));
                    return difference.Count == 0 ? "equal" : LogAndReturn($"{key} differs {difference.ToString(Formatting.None)}", "different");
            }
        }
        catch (Exception error)
        {
            logger.Exception(error, Tag);
            return "exception";
        }
    }

    /// <summary>Returns each value that differs, by its path, with the first and the second value.</summary>
    private static JObject Differ(JObject first, JObject second)
    {
        // Comparing by path makes {"a":{"b":1}} against {"a":{"b":2}} give {"a.b":[1,2]}. A path
        // that only one side has counts as a difference and shows null for the other.
        var (left, right) = (Leaves(first), Leaves(second));
        return new(left.Keys.Union(right.Keys)
            .Where(path => !JToken.DeepEquals(left.GetValueOrDefault(path), right.GetValueOrDefault(path)))
            .Select(path => new JProperty(path, new JArray(left.GetValueOrDefault(path)!, right.GetValueOrDefault(path)!))));
    }

    /// <summary>
    /// Empty objects and arrays count as leaves too; otherwise an empty list against a missing one
    /// would go unnoticed.
    /// </summary>
    private static Dictionary<string, JToken> Leaves(JObject json) =>
        json.Descendants().Where(static token => token is JValue or JContainer { HasValues: false }).ToDictionary(static leaf => leaf.Path);

    /// <summary>
    /// The details go to the log as an error, while the metric gets only the short result.
    /// </summary>
    private string LogAndReturn(string message, string result)
    {
        logger.Error(message, Tag);
        return result;
    }
}

using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Content;

/// <summary>Files that devices request once they are connected, each named after its topic. "fromLevel" hides a file from players below that level.</summary>
internal sealed class AdditionalAnswers(BackendOptions options, ContentShelf shelf)
{
    private readonly Lazy<Dictionary<string, Answer>> _answers = new(() =>
        new DirectoryInfo(Path.Combine(options.ContentFolder, "configuration", "additional")) is { Exists: true } folder
            ? folder.GetFiles("*.json").ToDictionary(static file => Path.GetFileNameWithoutExtension(file.Name), file => Read(file.FullName, shelf))
            : []);

    /// <summary>Empty for an unknown topic; null for a player who hasn't reached its level yet.</summary>
    public JObject? Find(string topic, int level) =>
        !_answers.Value.TryGetValue(topic, out var answer) ? [] : answer.FromLevel <= level ? answer.Content : null;

    /// <summary>The files that become visible to a player through these wins.</summary>
    public IEnumerable<(string Topic, JObject Content)> OpenedBetween(int before, int now) =>
        from answer in _answers.Value where answer.Value.FromLevel > before && answer.Value.FromLevel <= now select (answer.Key, answer.Value.Content);

    private static Answer Read(string file, ContentShelf shelf)
    {
        var content = JObject.Parse(File.ReadAllText(file));
        shelf.FillIn(content);
        var fromLevel = (int?)content["fromLevel"] ?? 0;
        content.Remove("fromLevel");
        return new Answer(fromLevel, content);
    }

    private sealed record Answer(int FromLevel, JObject Content);
}

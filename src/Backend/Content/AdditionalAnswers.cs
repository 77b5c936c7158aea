using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Content;

/// <summary>
/// Files that devices request once they are connected, each named after its topic. "fromLevel" hides a file from players below that level, and
/// "fromDay" until that day of their game, unless they know the small game that it names as "game".
/// </summary>
internal sealed class AdditionalAnswers(BackendOptions options, ContentShelf shelf, StateShelf states)
{
    private readonly Lazy<Dictionary<string, Answer>> _answers = new(() =>
        new DirectoryInfo(Path.Combine(options.ContentFolder, "configuration", "additional")) is { Exists: true } folder
            ? folder.GetFiles("*.json").ToDictionary(static file => Path.GetFileNameWithoutExtension(file.Name), file => Read(file.FullName, shelf))
            : []);

    /// <summary>Empty for an unknown topic; null for a player who hasn't reached its level or its day yet.</summary>
    public JObject? Find(string topic, string player) =>
        !_answers.Value.TryGetValue(topic, out var answer) ? [] : IsOpenTo(player, answer) ? answer.Content : null;

    /// <summary>The files that become visible to a player through these wins.</summary>
    public IEnumerable<(string Topic, JObject Content)> OpenedBetween(string player, int before, int now) =>
        from answer in _answers.Value
        where answer.Value.FromLevel > before && answer.Value.FromLevel <= now && IsOpenTo(player, answer.Value)
        select (answer.Key, answer.Value.Content);

    private bool IsOpenTo(string player, Answer answer)
    {
        var (level, day) = states.Reached(player);
        return (level >= answer.FromLevel && day >= answer.FromDay) || Knows(player, answer.Game);
    }

    private bool Knows(string player, string? game) => game != null && states.Find(player, "miniGame")?["events"]?[game] != null;

    private static Answer Read(string file, ContentShelf shelf)
    {
        var content = Json.Parse(File.ReadAllText(file));
        shelf.FillIn(content);
        var (fromLevel, fromDay, game) = ((int?)content["fromLevel"] ?? 0, (int?)content["fromDay"] ?? 0, (string?)content["game"]);
        content.Remove("fromLevel");
        content.Remove("fromDay");
        content.Remove("game");
        return new Answer(fromLevel, fromDay, game, content);
    }

    private sealed record Answer(int FromLevel, int FromDay, string? Game, JObject Content);
}

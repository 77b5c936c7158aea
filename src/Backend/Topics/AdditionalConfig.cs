using Nelvora.Backend.Content;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

/// <summary>What devices ask for once they are connected. Each answer is a file, named after the topic on which it is told.</summary>
internal sealed class AdditionalConfig(BackendOptions options, ContentShelf shelf) : Topic
{
    private const string Usual = "additionalConfig";

    private readonly Lazy<Dictionary<string, JObject>> _answers = new(() =>
        new DirectoryInfo(Path.Combine(options.ContentFolder, "configuration", "additional")) is { Exists: true } folder
            ? folder.GetFiles("*.json").ToDictionary(static file => Path.GetFileNameWithoutExtension(file.Name), file => Read(file.FullName, shelf))
            : []);

    public override string Name => "minigame";

    public override void Receive(Call call)
    {
        if (call.Action != "getAdditionalConfig")
            return;
        var topic = (string?)call.Payload["topic"] ?? Usual;
        call.Push(topic, _answers.Value.GetValueOrDefault(topic) ?? []);
    }

    private static JObject Read(string file, ContentShelf shelf)
    {
        var answer = JObject.Parse(File.ReadAllText(file));
        shelf.FillIn(answer);
        return answer;
    }
}

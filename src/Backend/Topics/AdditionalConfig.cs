using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

/// <summary>What devices ask for once they are connected. Each answer is a file, named after the topic on which it is told.</summary>
internal sealed class AdditionalConfig(BackendOptions options) : Topic
{
    private const string Usual = "additionalConfig";

    private readonly Lazy<Dictionary<string, JObject>> _answers = new(() =>
        Directory.GetFiles(Path.Combine(options.ContentFolder, "configuration", "additional"), "*.json")
            .ToDictionary(static file => Path.GetFileNameWithoutExtension(file), static file => JObject.Parse(File.ReadAllText(file))));

    public override string Name => "minigame";

    public override void Receive(Call call)
    {
        if (call.Action == "getAdditionalConfig" && (string?)call.Payload["topic"] is var topic && _answers.Value.TryGetValue(topic ?? Usual, out var answer))
            call.Push(topic ?? Usual, answer);
    }
}

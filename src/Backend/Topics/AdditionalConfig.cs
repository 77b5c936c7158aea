using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

/// <summary>What devices ask for once they are connected: prizes for whole packs of levels.</summary>
internal sealed class AdditionalConfig(BackendOptions options) : Topic
{
    private readonly string _prizes = File.ReadAllText(Path.Combine(options.ContentFolder, "configuration", "packRewards.json"));

    public override string Name => "minigame";

    public override void Receive(Call call)
    {
        if (call.Action == "getAdditionalConfig")
            call.Push((string?)call.Payload["topic"] ?? "additionalConfig", new JObject { ["ContentPacksRewards"] = JArray.Parse(_prizes) });
    }
}

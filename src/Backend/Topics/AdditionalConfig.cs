using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

/// <summary>What devices ask for once they are connected: prizes for whole packs of levels.</summary>
internal sealed class AdditionalConfig : Topic
{
    public override string Name => "minigame";

    public override void Receive(Call call)
    {
        if (call.Action == "getAdditionalConfig")
            call.Push((string?)call.Payload["topic"] ?? "additionalConfig", new JObject { ["ContentPacksRewards"] = new JArray() });
    }
}

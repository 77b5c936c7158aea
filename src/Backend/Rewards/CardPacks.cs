using Nelvora.Backend.Accounts;
using Nelvora.Backend.Topics;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Rewards;

/// <summary>Draws the cards of each kind of pack ahead, so that one can be opened at once. There is no album yet: the cards are a small set.</summary>
internal sealed class CardPacks : Topic
{
    private static readonly (string Pack, int Cards)[] Packs = [("bronze", 2), ("silver", 3), ("gold", 5)];
    private static readonly string[] Cards = ["cat", "panda", "bunny", "fox", "frog", "bear", "koala", "owl", "penguin", "pig", "tiger", "chick"];

    public override string Name => "cards-generation-service";

    public override void Receive(Call call)
    {
        if (call.Action != "generate")
            throw Refusal.Malformed("there is no such action.");
        var albums = (call.Payload["albums"] as JObject ?? throw Refusal.Malformed("\"albums\" must name albums.")).Properties();
        call.Push("generatedCards", new JObject { ["albums"] = new JObject(albums.Select(static album => new JProperty(album.Name, Draw()))) });
    }

    private static JObject Draw() => new()
    {
        ["packUuid"] = Guid.NewGuid().ToString(),
        ["packs"] = new JObject(Packs.Select(static pack => new JProperty(pack.Pack, new JObject
        {
            ["cards"] = new JArray(Random.Shared.GetItems(Cards, pack.Cards).Select(static card => new JObject { ["cardId"] = card, ["analytics"] = new JObject() })),
            ["analytics"] = new JObject(),
        }))),
    };
}

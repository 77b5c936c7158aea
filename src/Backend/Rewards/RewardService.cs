using Nelvora.Backend.Accounts;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Rewards;

internal sealed class RewardService(RewardDesk desk, StateShelf states) : Topic
{
    public override string Name => RewardDesk.Topic;

    public override void Receive(Call call)
    {
        switch (call.Action)
        {
            case "getRewards":
                call.Reply(desk.MessageFor(call.Player));
                break;
            // If the player has continued on another device, nothing from this one is saved. The rewards can still be claimed there.
            case "acknowledgeRewards" when states.IsElsewhere(call.Player, call.Device):
                call.Reply(new JObject { ["success"] = false });
                break;
            case "acknowledgeRewards":
                desk.Take(
                    call.Player,
                    (call.Payload["ids"] as JArray ?? throw Refusal.Malformed("\"ids\" must name rewards.")).Select(static id => $"{id}"));
                call.Reply(new JObject { ["success"] = true });
                break;
            // No chest has its own look, and only the game's own rewards can be doubled.
            case "getConfig":
                call.Reply(new JObject());
                break;
            default:
                throw Refusal.Malformed("there is no such action.");
        }
    }
}

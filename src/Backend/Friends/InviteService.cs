using Nelvora.Backend.Accounts;
using Nelvora.Backend.Events;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Friends;

internal sealed class InviteService(InviteDesk desk, EventDesk events, StateShelf states) : Topic
{
    public override string Name => InviteDesk.Topic;

    public override void Receive(Call call)
    {
        switch (call.Action)
        {
            // If the player has gone on playing on another device, nothing is noted here: that other device still
            // has to show the news and pay the reward.
            case "acknowledge" when states.IsElsewhere(call.Player, call.Device): break;
            case "acknowledge": desk.Acknowledge(call.Player, call.Payload); break;
            // Invalid links get a reply, too. Otherwise, the device would send them again and again.
            case "linkInvitee":
                call.Reply(new JObject { ["GoalLevel"] = desk.Link(call.Player, (string?)call.Payload["inviteToken"] ?? "") });
                events.PushToInviter(call.Player);
                break;
            case "getInviteeData": call.Reply(events.InviteeDataOf(call.Player)); break;
            default: throw Refusal.Malformed("there is no such action.");
        }
    }
}

using Nelvora.Backend.Accounts;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tournaments;

/// <summary>Devices don't wait for replies here. The answer is the board, which is also sent whenever it changes.</summary>
internal sealed class TournamentService(TournamentDesk desk, StateShelf states) : Topic
{
    public override string Name => "tournament-service";

    public override void Receive(Call call)
    {
        // The event was ended by hand, and the device doesn't know it yet. It then requests its events again.
        if (!desk.Knows(call.EventId))
        {
            call.Push("onEventEnd", new JObject { ["EventId"] = call.EventId, ["Success"] = false });
            return;
        }
        call.Push(TournamentDesk.PushTopic, call.Action switch
        {
            "enroll" => desk.Enroll(call.Player, call.EventId),
            // If the player has continued on another device, nothing from this one is saved. The prize can still be claimed there.
            "claim" when states.IsElsewhere(call.Player, call.Device) => desk.StateOf(call.Player, call.EventId),
            "claim" => desk.Claim(call.Player, call.EventId),
            _ => throw Refusal.Malformed("there is no such action."),
        });
        if (call.Action == "claim" && desk.GoesOn(call.EventId))
            call.Push(TournamentDesk.PushTopic, desk.Enroll(call.Player, call.EventId));
    }
}

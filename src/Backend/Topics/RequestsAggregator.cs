/*
 * Answers a device that fetches or stores the player's states. Receive picks the action, and Get
 * or Put fills the lists that go back in a single reply. States are handled one by one, so a
 * missing or refused one ends up in the list of failures while the others still go through. After
 * a new level is stored, the values from before the call are compared with the current ones to
 * decide what else to push to the device and to friends.
 */
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Content;
using Nelvora.Backend.Events;
using Nelvora.Backend.Friends;
using Nelvora.Backend.MissionTracks;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Watching;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

/// <summary>Sends the player's states to devices, and stores their changes.</summary>
internal sealed class RequestsAggregator(
    StateShelf shelf, LevelOrder levels, EventDesk events, AdditionalAnswers additional,
    InviteDesk invitations, FriendBook friends, TrackBook tracks, MissionTrips trips, Database database, ErrorBook errors)
    : Topic
{
    /// <summary>Devices know fifty levels ahead, so a new list arrives well before they run out.</summary>
    private const int LevelsBetweenLists = 10;

    /// <summary>
    /// These go into the reply beside the name of a single state; they don't fail the call as a
    /// whole.
    /// </summary>
    private const int Missing = 404, Outdated = 409, Elsewhere = 423, Malformed = 400;

    public override string Name => "requestsAggregator";

    public override void Receive(Call call)
    {
        // The turn stays 0 unless states are fetched, because storing doesn't hand out a new one.
        var (states, failed, turn) = (new JObject(), new JArray(), 0);
        switch (call.Action)
        {
            case "getStates":
                // The device sends this turn back when it stores states, and Put uses it to tell
                // whether another device has taken over.
                turn = shelf.HandTo(call.Player, call.Device);
                Get(call, states, failed);
                break;
            case "putStates": Put(call, failed); break;
            default: throw Refusal.Malformed("there is no such action.");
        }
        call.Reply(new JObject { ["states"] = states, ["Failed"] = failed, ["turn"] = turn });
    }

    private void Get(Call call, JObject states, JArray failed)
    {
        // A missing list, or one that isn't an array, counts as empty and gives an empty reply.
        foreach (var name in (call.Payload["nses"] as JArray ?? []).Select(name => (string?)name ?? ""))
        {
            if (shelf.Find(call.Player, name) is { } state)
                states[name] = state;
            else
                failed.Add(Failure(name, Missing, "Nothing is kept under this name."));
        }
    }

    private void Put(Call call, JArray failed)
    {
        // Both must be read before the loop, since storing the level changes what the shelf
        // returns and the progress could no longer be measured.
        var (before, winsBefore) = (shelf.Level(call.Player), shelf.Wins(call.Player));
        // Only a request can be told that another device has taken over. It is also refused when it is sent again after a restart, though nobody
        // reads the reply then: it would undo what the other device has changed since. Its device finds out when it fetches the states.
        var isElsewhere = call.WasRequest && shelf.IsElsewhere(call.Player, call.Device, call.Payload["turn"]);
        foreach (var (name, value) in call.Payload["states"] as JObject ?? [])
        {
            // The first check that matches decides, so a malformed state is reported as such even
            // if another device has taken over. A version such as "3" or 3.0 is refused, as only a
            // JSON integer counts.
            if (value is not JObject state || state["version"] is not JValue { Type: JTokenType.Integer } version)
                failed.Add(Failure(name, Malformed, "A state must be an object with a version."));
            else if (isElsewhere)
                failed.Add(Failure(name, Elsewhere, "Another device has fetched the states since."));
            else if (!shelf.Put(call.Player, name, (int)version, state, mayRepeat: call.IsRequest))
                failed.Add(Failure(name, Outdated, "A newer version is kept."));
            else if (name == "level" && shelf.Level(call.Player) is > 0 and var level)
                TryToPush(() => PushOpened(call, before, winsBefore, level, (int?)state["egtLevel"] ?? 0));
            else if (name == "userInfo")
                TryToPush(() => friends.PushToFriendsOf(call.Player));
        }
    }

    /// <summary>An unreadable event must not keep the player's progress from being stored.</summary>
    private void TryToPush(Action tell)
    {
        // The state is already on the shelf here. A noted error costs only the follow-up, and the
        // loop goes on with the next state; an error that MayPass accepts leaves the method and
        // ends the call.
        try
        {
            database.Together(() =>
            {
                tell();
                return true;
            });
        }
        catch (Exception error) when (!Database.MayPass(error))
        {
            errors.Note("backend", error);
        }
    }

    private void PushOpened(Call call, int before, int winsBefore, int level, int mastersLevel)
    {
        invitations.Follow(call.Player, before, level);
        var wins = shelf.Wins(call.Player);
        // Whole-number division finds a crossed multiple of ten: from 19 to 20 wins gives 1 and 2,
        // so a list is sent, while 20 to 21 gives 2 twice. A jump from 18 to 31 sends just one
        // list.
        if (wins / LevelsBetweenLists != winsBefore / LevelsBetweenLists)
            call.Push(LevelProgression.Topic, levels.From(level, mastersLevel));
        if (events.OpenedBetween(call.Player, before, level) is { Count: > 0 } opened)
            call.Push("liveopsUpdates", new JObject { ["events"] = opened });
        foreach (var (topic, content) in additional.OpenedBetween(call.Player, before, level))
            call.Push(topic, content);
        if (level > before)
            events.PushToInviter(call.Player);
        // What follows rewards wins, so a level that is stored again without a new win stops here.
        if (wins <= winsBefore)
            return;
        friends.PushToFriendsOf(call.Player);
        CountUntold(call, winsBefore, wins);
        if (events.PromotionsAfterWin(call.Player, before, level) is { Count: > 0 } promotions)
            call.Push("liveopsUpdates", new JObject { ["promotions"] = promotions });
    }

    private void CountUntold(Call call, int winsBefore, int wins)
    {
        // Zero or less means that there is nothing to make up for.
        if (tracks.CountUntold(call.Player, winsBefore, wins) is not (> 0 and var untold))
            return;
        foreach (var news in tracks.Add(call.Player, untold))
            call.Push(ClientActions.Answers, news);
        JObject? way = null;
        // Each untold win is played by itself, but only the last answer is pushed: with three
        // wins, Play runs three times and the device gets the third result.
        for (var i = 0; i < untold; i++)
            way = trips.Play(call, isWon: true);
        if (way != null)
            call.Push(ClientActions.Answers, way);
    }

    private static JObject Failure(string name, int status, string message) =>
        new() { ["ns"] = name, ["Error"] = new JObject { ["Status"] = status, ["msg"] = message } };
}

/*
 * Answers "getProgression" by pushing what LevelOrder builds from the places and counts in the
 * payload, and refuses other actions. The places are passed on as sent, since LevelOrder.From
 * limits them itself.
 */
using Nelvora.Backend.Accounts;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

/// <summary>Sends devices the list of the next levels.</summary>
internal sealed class LevelProgression(LevelOrder levels) : Topic
{
    public const string Topic = "levelProgression";

    public override string Name => Topic;

    public override void Receive(Call call)
    {
        if (call.Action != "getProgression")
            throw Refusal.Malformed("there is no such action.");
        call.Push(Name, levels.From(
            Place(call.Payload, "regular"), Place(call.Payload, "nelvomaster"),
            Count(call.Payload, "regularLevelsCount"), Count(call.Payload, "nelvomasterLevelsCount")));
    }

    /// <summary>
    /// Without a list, a matching entry or an index in it, the player starts at 0.
    /// </summary>
    private static int Place(JObject payload, string progression) =>
        (int?)(payload["progressionsLevel"] as JArray ?? []).FirstOrDefault(entry => (string?)entry["progressionType"] == progression)?["levelIndex"]
        ?? 0;

    /// <summary>
    /// A missing, zero or negative count gives the usual 50, and 500 gives 200.
    /// </summary>
    private static int Count(JObject payload, string name) =>
        (int?)payload[name] is > 0 and var asked ? Math.Min(asked, LevelOrder.Most) : LevelOrder.Usual;
}

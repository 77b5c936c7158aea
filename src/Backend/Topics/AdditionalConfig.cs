/*
 * Pushes the configuration that a device asks for, under the name of the requested topic, or of
 * the usual one if the payload names none. Other actions, and topics without an answer, push
 * nothing.
 */
using Nelvora.Backend.Content;

namespace Nelvora.Backend.Topics;

/// <summary>Answers what devices ask for once they are connected.</summary>
internal sealed class AdditionalConfig(AdditionalAnswers answers) : Topic
{
    private const string Usual = "additionalConfig";

    public override string Name => "minigame";

    public override void Receive(Call call)
    {
        if (call.Action != "getAdditionalConfig")
            return;
        var topic = (string?)call.Payload["topic"] ?? Usual;
        if (answers.Find(topic, call.Player) is { } answer)
            call.Push(topic, answer);
    }
}

using Nelvora.Backend.Accounts;
using Nelvora.Backend.Sockets;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

/// <summary>A message to a topic, together with the answers to it.</summary>
internal sealed class Call(Caller caller, Letter letter)
{
    private readonly List<Frame> _pushes = [];

    private JToken? _reply;

    public string Player => caller.Player;
    public string Device => caller.Device;
    public string Action => letter.Action;
    public string EventId => letter.EventId;
    public bool IsRequest => letter.Request != null;
    public bool WasRequest => letter.WasRequest;
    public JObject Payload => letter.Payload as JObject ?? throw Refusal.Malformed("the payload must be an object.");

    public void Reply(JToken payload) => _reply = payload;

    public void Push(string topic, JToken payload) => _pushes.Add(new Frame(topic, payload));

    /// <summary>An unknown request gets an empty reply, so that the device stops waiting.</summary>
    public List<Frame> Finish() => letter.Request == null ? _pushes : [.. _pushes, Frame.Reply(letter.Request, _reply)];
}

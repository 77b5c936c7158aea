/*
 * Three topics pass their calls unchanged to an EventDesk, which chooses by action and payload,
 * not by topic name, so each action is accepted under all three.
 */
using Nelvora.Backend.Topics;

namespace Nelvora.Backend.Events;

/// <summary>Devices ask for timed events under either name.</summary>
internal sealed class LiveOps(EventDesk desk) : Topic
{
    /// <summary>
    /// The desk also pushes its answer to "eventsById" under this constant, so changing it renames
    /// both.
    /// </summary>
    public override string Name => EventDesk.PushTopic;

    public override void Receive(Call call) => desk.Receive(call);
}

internal sealed class EventList(EventDesk desk) : Topic
{
    public override string Name => "events";

    public override void Receive(Call call) => desk.Receive(call);
}

internal sealed class PromotionEnds(EventDesk desk) : Topic
{
    public override string Name => "promotions";

    public override void Receive(Call call) => desk.Receive(call);
}

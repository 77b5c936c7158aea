/*
 * Ties a sequenced action to an event: a LiveOpAbortSignal for its id cancels the action. Cancel
 * and Complete both end the listening.
 */
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>A step that belongs to one event, and gives up when that is over.</summary>
public abstract class LiveOpGameAction : GameAction
{
    private readonly Listeners _signals = new();

    protected LiveOpGameAction(string eventId, int priority) : base(priority)
    {
        EventId = eventId;
        // Listens from construction on, so that the signal also reaches an action that hasn't run
        // yet.
        _signals.Listen<LiveOpAbortSignal>(Cancel, eventId);
    }

    protected string EventId { get; }

    public override bool RequiresOnlineConnection => true;

    public override void Cancel()
    {
        base.Cancel();
        _signals.End();
    }

    public override void Complete()
    {
        base.Complete();
        _signals.End();
    }
}

using Modules.UI.DynamicPopupModule.Scripts.Service;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.CollectedRewards.Runtime;

namespace Nelvora.Game.LiveOps;

/// <summary>The player took part in it, and it has no prize for him.</summary>
/// <param name="Picture">Its name in content/sprites.</param>
/// <param name="Name">Of the event.</param>
/// <param name="Words">How it went.</param>
/// <param name="Values">Stand in the words.</param>
public sealed record EndedEvent(string Picture, string Name, string Words, params object[] Values);

/// <summary>At his first return the player hears of all that has ended: first what brings him something, then the rest in one popup.</summary>
public sealed class EndedEvents(IActionSequencerService sequencer, IPopupService popups)
{
    public const int PrizePriority = UnclaimedRewardsService.Priority;

    private const int Priority = PrizePriority + 1;

    private List<EndedEvent>? _next;
    private Task _told = Task.CompletedTask;

    /// <returns>Done when he has read it. Until then it is his event that remembers: the game may be closed before.</returns>
    public Task Tell(EndedEvent ended)
    {
        if (_next == null)
            _told = Queue(_next = []);
        _next.Add(ended);
        return _told;
    }

    private Task Queue(List<EndedEvent> events)
    {
        var told = new TaskCompletionSource();
        var action = new EventPopupAction(nameof(EndedEvents), Priority, () =>
        {
            _next = null;
            return popups.ShowAsync(new ResourceAsset(EndedEventsPopup.Address), events);
        })
        { CanWait = true, IsOwed = true };
        action.Completed += _ => told.SetResult();
        // Without a line it doesn't come: the next one to end isn't to wait for it.
        action.Cancelled += _ => _next = null;
        sequencer.AddAction(SequenceKind.Lobby, action);
        return told.Task;
    }
}

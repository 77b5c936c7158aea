using Modules.UI.DynamicPopupModule.Scripts.Service;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.CollectedRewards.Runtime;

namespace Nelvora.Game.LiveOps;

/// <summary>Tells a player who took part in an event that it has ended without a prize.</summary>
/// <param name="Picture">The picture's name in content/sprites.</param>
/// <param name="Name">The event's name.</param>
/// <param name="Words">The message, in one line.</param>
/// <param name="Values">The values to fill into the message.</param>
public sealed record EndedEvent(string Picture, string Name, string Words, params object[] Values)
{
    /// <summary>The player's result, in a few figures.</summary>
    public string Result { get; init; } = "";

    /// <summary>True if its next round has already begun, and doesn't wait until the player has read this.</summary>
    public bool KeepsWell { get; init; }
}

/// <summary>When players return, they see everything that has ended: first the events with a prize, then the rest in one popup.</summary>
public sealed class EndedEvents(IActionSequencerService sequencer, IPopupService popups)
{
    public const int PrizePriority = UnclaimedRewardsService.Priority;

    private const int Priority = PrizePriority + 1;

    private readonly List<(EndedEvent Event, TaskCompletionSource Told)> _untold = [];

    /// <returns>Ends when the player has read it. Until then, the event itself must remember it, since the game may be closed before.</returns>
    public Task Tell(EndedEvent ended)
    {
        var told = new TaskCompletionSource();
        var isFirst = !_untold.Exists(other => other.Event.KeepsWell == ended.KeepsWell);
        _untold.Add((ended, told));
        if (isFirst)
            Queue(ended.KeepsWell);
        return told.Task;
    }

    /// <summary>An event that must be shown now also shows those that are still waiting.</summary>
    private void Queue(bool keepsWell)
    {
        List<(EndedEvent Event, TaskCompletionSource Told)> shown = [];
        var action = new EventPopupAction(nameof(EndedEvents), Priority, async () =>
        {
            shown.AddRange(_untold);
            _untold.Clear();
            return shown.Count == 0 ? null : await popups.ShowAsync(new ResourceAsset(EndedEventsPopup.Address), shown.ConvertAll(static line => line.Event));
        })
        { CanWait = true, IsOwed = true, KeepsWell = keepsWell };
        action.Completed += _ => shown.ForEach(static line => line.Told.SetResult());
        // Without a line it doesn't come: the next one to end isn't to wait for it.
        action.Cancelled += _ => _untold.RemoveAll(line => line.Event.KeepsWell == keepsWell);
        sequencer.AddAction(SequenceKind.Lobby, action);
    }
}

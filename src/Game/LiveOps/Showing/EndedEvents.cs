using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Nelvora.Game.LiveOps;

/// <summary>Tells a player who took part in an event that it has ended without a prize.</summary>
/// <param name="Picture">The picture's name in content/sprites.</param>
/// <param name="Name">The event's name.</param>
/// <param name="Words">The message, one or two short sentences.</param>
/// <param name="Values">The values to fill into the message.</param>
public sealed record EndedEvent(string Picture, string Name, string Words, params object[] Values)
{
    /// <summary>The player's result, in a few figures.</summary>
    public string Result { get; init; } = "";
}

/// <summary>
/// Tells a returning player which events have ended. Those with a prize have their own popups, which come first. All others share one popup.
/// </summary>
public sealed class EndedEvents(IActionSequencerService sequencer, IPopupService popups)
{
    public const int PrizePriority = 3;

    /// <summary>Packs come later, since their cards may already belong to a new album.</summary>
    private const int Priority = PlayClaimRewardsAnimationFlowAction.PacksPriority - 1;

    private readonly List<(EndedEvent Event, TaskCompletionSource Told)> _untold = [];

    /// <summary>Messages whose popup couldn't open. The next popup shows them, too.</summary>
    private readonly List<(EndedEvent Event, TaskCompletionSource Told)> _missed = [];

    /// <summary>The open popup takes more messages: events that end together may know their results only moments apart.</summary>
    private (List<(EndedEvent Event, TaskCompletionSource Told)> Shown, BindableProperty<EndedEvent[]> Rows)? _open;
    private IPopupView? _popup;

    /// <returns>A task that completes when the player has read the message. Until then, the event must remember the message, since the
    /// player may close the game first.</returns>
    public Task Tell(EndedEvent ended)
    {
        var told = new TaskCompletionSource();
        if (_open is var (shown, rows) && _popup is not PopupViewBase { IsLeaving: true })
        {
            shown.Add((ended, told));
            rows.Value = [.. rows.Value, ended];
            return told.Task;
        }
        _untold.Add((ended, told));
        if (_untold.Count == 1)
            Queue();
        return told.Task;
    }

    /// <summary>
    /// Queues the popup. When it opens, it shows all messages that are waiting. It comes on the same visit as the prizes: after another
    /// level, players would think that this one had ended the events.
    /// </summary>
    private void Queue() => sequencer.AddPrize(SequenceKind.Lobby, () =>
    {
        List<(EndedEvent Event, TaskCompletionSource Told)> shown = [];
        var action = new RunTaskGameAction(async () =>
        {
            if (_untold.Count == 0)
                return;
            shown.AddRange([.. _missed, .. _untold]);
            _missed.Clear();
            _untold.Clear();
            var rows = new BindableProperty<EndedEvent[]> { Value = [.. shown.Select(static line => line.Event)] };
            _open = (shown, rows);
            _popup = null;
            _popup = await popups.ShowAsync(new ResourceAsset(EndedEventsPopup.Address), rows);
            if (_popup != null)
                await _popup.UntilClosed();
        }, Priority);
        action.Completed += _ =>
        {
            _open = null;
            if (_popup == null)
                _missed.AddRange(shown);
            else
                shown.ForEach(static line => line.Told.SetResult());
        };
        return action;
    });
}

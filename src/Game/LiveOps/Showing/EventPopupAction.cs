using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Nelvora.Game.LiveOps;

/// <summary>Shows an event's popup when its turn has come. When the event is over, the popup closes.</summary>
public sealed class EventPopupAction(string eventId, int priority, Func<Task<IPopupView?>> show) : LiveOpGameAction(eventId, priority)
{
    /// <summary>Prizes come before other news.</summary>
    public const int PrizePriority = 3;

    private IPopupView? _shown;
    private bool _isOver;

    public override void Run() => RunToTheEnd(Show);

    public override void OnInterrupted()
    {
        _isOver = true;
        _shown?.Close();
    }

    private async Task Show()
    {
        _shown = await show();
        if (_shown == null)
            return;
        // The event was still loading.
        if (_isOver)
            _shown.Close();
        await _shown.UntilClosed();
    }
}

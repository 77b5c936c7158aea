using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Nelvora.Game.LiveOps;

/// <summary>Shows an event's popup when its turn has come. When the event is over, the popup closes.</summary>
public sealed class EventPopupAction<T>(string eventId, int priority, IPopupService popups, IAsset popup, T data) : LiveOpGameAction(eventId, priority)
{
    private IPopupView? _shown;
    private bool _isOver;

    public override void Run()
    {
        base.Run();
        Show().Forget();
    }

    public override void OnInterrupted()
    {
        _isOver = true;
        _shown?.Close();
    }

    private async Task Show()
    {
        try
        {
            _shown = await popups.ShowAsync(popup, data);
            if (_shown == null)
                return;
            // It was still on its way.
            if (_isOver)
                _shown.Close();
            await _shown.UntilClosed();
        }
        finally
        {
            Complete();
        }
    }
}

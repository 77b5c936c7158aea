/*
 * Closes the open album popups one after the other, then opens the lobby if the player is still on
 * the album screen. Run hands Close to the sequencer's base, Close blocks the UI around CloseAll,
 * and a failure is logged so that the queue can go on.
 */
using FeatureToggles.Runtime;
using Nelvora.Game.Lobby.Menu;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.UI.Runtime;
using Quillfen.Nelvora.UI.Runtime.Signals;

namespace Modules.CardsLiveOp.Runtime.Actions;

/// <summary>The album's time is over while the player looks at it: leads back to the lobby's main page.</summary>
public sealed class AlbumClosureAction(int priority, PopupViewBase? cardItemPopup, PopupViewBase? setsHolderPopup) : GameAction(priority)
{
    private const int UsualDelay = 500;

    private IConfigDefaultsService _configDefaults = null!;
    private IMenuNavigationService _menu = null!;
    private IUIContainerService _container = null!;

    [Inject]
    public void Inject(IConfigDefaultsService configDefaults, IMenuNavigationService menu, IUIContainerService container) =>
        (_configDefaults, _menu, _container) = (configDefaults, menu, container);

    public override void Run() => RunToTheEnd(Close);

    private async Task Close()
    {
        try
        {
            // Cancellation is not caught below and passes on to RunToTheEnd; other errors end
            // here.
            await _container.RunBlockedAction(CloseAll);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Logger?.Error($"Error while trying to close album screen on end event {error}", CardsLiveOpConst.CardsLogsTag);
        }
    }

    private async Task CloseAll()
    {
        // Configured in milliseconds, waited in seconds: 500 becomes 0.5.
        var delay = _configDefaults.GetClientDefault(CardsLiveOpConst.PopupsCloseDelay, UsualDelay) / 1000f;
        foreach (var popup in (PopupViewBase?[])[cardItemPopup, setsHolderPopup])
        {
            // A popup that is already gone costs no delay.
            if (!popup.Alive())
                continue;
            await popup.CloseAsync();
            await Wait.Seconds(delay);
        }
        // Checked only after the popups have closed, so a player who has left the album meanwhile
        // is not moved.
        if (_menu.IsInScreen(_configDefaults.GetClientDefault(CardsLiveOpConst.AlbumScreenLobbyIndex, CardsLiveOpConst.DefaultLobbyIndex)))
            SignalBus.Get<OpenLobbyScreenSignal>().Invoke();
    }
}

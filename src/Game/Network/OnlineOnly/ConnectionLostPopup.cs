/*
 * Builds a popup whose button asks again whether the connection is back. Activate keeps the
 * caller's arguments and announces the opening. Retry hides the popup for a moment and then reads
 * the state that IConnectionCheckService already has; it sends no probe itself. If the state is
 * connected, it closes the screen, announces that, resets the view and runs the caller's action,
 * in this order.
 */
using Analytics.GameStats.UserStats;
using Modules.OnlineOnlyMode.Service;
using Modules.OnlineOnlyMode.Signals;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.OnlineOnlyMode.Signals
{
    public sealed class ConnectionLostPopupOpenedSignal : Signal;
    public sealed class ConnectionLostPopupClosedSignal : Signal;
}

namespace Modules.OnlineOnlyMode
{
    /// <param name="onRetryButtonDown">Follows when the connection is back.</param>
    public sealed class ConnectionLostPopupScreenArguments(Action? onRetryButtonDown) : ScreenArguments
    {
        public Action? OnRetryButtonDown { get; } = onRetryButtonDown;
    }

    /// <summary>Stays until a try finds the connection again.</summary>
    public sealed class ConnectionLostPopup : PopUp
    {
        public const string ScreenName = "ConnectionLostPopup";

        /// <summary>
        /// Lies beside PopUpContainer, not in it, because it has to show while the container is
        /// inactive.
        /// </summary>
        private readonly SceneObject _waiting;
        private ConnectionLostPopupScreenArguments? _arguments;

        [Template(ScreenName)]
        public ConnectionLostPopup() =>
            Screen(
                BackGroundImage = Shade(),
                _waiting = Label("…", Title.At(160), 300).At(0, 0).SceneObject.Off(),
                PopUpContainer = Popup("Connection lost", 900, null,
                    Icon("cloudOff", 250).Top(140),
                    Label("Please check your connection and try again.", LargeInk, 820, lines: 2).Top(430),
                    Button("Try again", () => Retry().Forget(), Green, 620, 196).Bottom(80)))
                .With(this);

        /// <summary>Time that a try takes at least, so that it can be seen.</summary>
        public float delay { get; init; } = 500;

        public override string GetName() => ScreenName;

        public override void Activate(ScreenArguments? screenArguments)
        {
            // Set anew at each opening, so no action is left over from an earlier one. Missing
            // arguments or those of another type give null, and a successful try then runs no
            // action.
            _arguments = screenArguments as ConnectionLostPopupScreenArguments;
            base.Activate(screenArguments);
            (canvas.OverrideSorting, canvas.Layer) = (true, SortingLayers.WeakConnectionPopup);
            SignalBus.Get<ConnectionLostPopupOpenedSignal>().Invoke();
        }

        private async Task Retry()
        {
            new StatSender("connection_lost_click").Send();
            (PopUpContainer!.Active, _waiting.Active) = (false, true);
            // The delay is in milliseconds and the wait in seconds: 500 becomes 0.5. Meanwhile the
            // button is inactive with its container, so a second press can't start another try.
            await Wait.RealSeconds(delay / 1000);
            (PopUpContainer.Active, _waiting.Active) = (true, false);
            // A missing service counts as no connection. The popup is visible again by now and
            // stays for the next try.
            if (ServiceLocator.Get<IConnectionCheckService>() is not { } check || !check.GetConnectionState())
                return;
            // Closed before the action runs, so that a screen which the action opens, even this
            // one again, isn't closed here.
            UIContainer.Instance?.screenManager?.CloseScreen(ScreenName);
            SignalBus.Get<ConnectionLostPopupClosedSignal>().Invoke();
            check.ConnectionLostView?.ResetOpenConnectionLostPopupState();
            _arguments?.OnRetryButtonDown?.Invoke();
        }
    }
}

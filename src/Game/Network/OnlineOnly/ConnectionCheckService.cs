/*
 * Turns the reports of InternetStatusChangedSignal into a weak and then a lost stage.
 * OnStatusChanged stores the state, Tick adds up the time without a connection and raises a signal
 * at each threshold, and a report that the connection is back resets time, flags and health. While
 * online_mode is off, Tick does nothing, but reports are still taken in.
 */
using Core.Signal;
using Data.DataBaseNS;

namespace Modules.OnlineOnlyMode.Service;

/// <summary>Measures how long the connection has been gone: first it is called weak, then lost, each once.</summary>
public sealed class ConnectionCheckService(ISaveLoadData<OnlineOnlyConfigDataModel> config) : GameService, IConnectionCheckService, ITickable
{
    private const string LostTime = "ConnectionCheckService_CheckElapsedTimeSinceConnectionLost",
        Reset = "ConnectionCheckService_ResetPopupAndConnectionState";

    private bool _isConnected = true, _isWeakConnectionPopupOpened, _isConnectionLostPopupOpened;
    /// <summary>
    /// Stays None until a threshold is reached or a connection is reported; a report of no
    /// connection doesn't change it by itself.
    /// </summary>
    private ConnectionHealthKind _connectionHealthKind;
    private float _elapsedTime;

    /// <summary>Set by the view when it starts.</summary>
    public IConnectionLostView ConnectionLostView { get; set; } = null!;

    public bool IsActive() => config.Load().online_mode;
    public bool GetConnectionState() => _isConnected;
    public ConnectionHealthKind GetConnectionHealthKind() => _connectionHealthKind;

    public override Task InitializeAsync()
    {
        Listen<InternetStatusChangedSignal>(OnStatusChanged);
        return Task.CompletedTask;
    }

    public void Tick()
    {
        var model = config.Load();
        if (!model.online_mode)
            return;
        if (!_isConnected)
            _elapsedTime += GameHost.Current.Clock.OutsideDelta;
        // With delays of 10 and 60 seconds, a tick at 12 takes the weak branch and one at 60 this
        // one. The flags keep later ticks from raising the same signal again.
        if (_elapsedTime >= model.connectionLostPopUpDelay && !_isConnectionLostPopupOpened)
        {
            _connectionHealthKind = ConnectionHealthKind.Offline;
            _isConnectionLostPopupOpened = true;
            SignalBus.Get<OnConnectionLostSignal>().Invoke(LostTime);
        }
        else if (_elapsedTime >= model.weakConnectionAlertDelay && !_isWeakConnectionPopupOpened)
        {
            _connectionHealthKind = ConnectionHealthKind.Weak;
            _isWeakConnectionPopupOpened = true;
            SignalBus.Get<OnWeakConnectionSignal>().Invoke(true, LostTime);
        }
    }

    private void OnStatusChanged(bool isConnected)
    {
        _isConnected = isConnected;
        // A repeated report of no connection leaves the elapsed time running.
        if (!isConnected)
            return;
        _isWeakConnectionPopupOpened = false;
        _isConnectionLostPopupOpened = false;
        _connectionHealthKind = ConnectionHealthKind.Online;
        SignalBus.Get<OnWeakConnectionSignal>().Invoke(false, Reset);
        _elapsedTime = 0;
    }
}

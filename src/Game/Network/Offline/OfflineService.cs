using FeatureToggles.Runtime;
using Nelvora.Engine.Storage;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>
/// Decides whether the game may be played without a connection, and whether it is being played like that. A lost or new connection changes the
/// mode only after it has lasted for a while.
/// </summary>
public sealed partial class OfflineService(
    IConfigDefaultsService configDefaults, IOfflineStorageService offlineStorage, Preferences preferences, PlayerChange playerChange,
    IOfflineModeDynamicCurrencyService currency)
    : GameService, IOfflineService, ITickable
{
    private const string PermissionKey = "offline_mode_toggle";
    private const string EnableOfflineModeKey = "enable_offline_mode";
    private const string OfflineToOnlineDelaySecondsKey = "offline_to_online_delay_seconds";
    private const string OnlineToOfflineDelaySecondsKey = "online_to_offline_delay_seconds";
    private const float DefaultOfflineToOnlineDelaySeconds = 5, DefaultOnlineToOfflineDelaySeconds = 10;

    private float _gracePeriodTimer;
    private bool _isConnected;

    /// <summary>The mode that begins at the end of the waiting time.</summary>
    private GameplayMode? _pendingMode;

    public bool IsEnable { get; private set; }
    public GameplayMode CurrentMode { get; private set; } = GameplayMode.Online;
    public bool IsOffline => IsEnable && CurrentMode == GameplayMode.Offline;
    public bool IsOnline => CurrentMode == GameplayMode.Online;
    public bool OfflineModeIsReadyToUse => IsEnable && offlineStorage.IsValidData();

    private bool MayPlayOffline => !playerChange.IsUnderWay && (preferences.GetInt(PermissionKey) == 1 || currency.IsPurchased);

    public override Task InitializeAsync()
    {
        // Set it now, because the start asks before the first frame.
        IsEnable = MayPlayOffline;
        Listen<WebSocketConnectedSignal>(OnSocketConnected);
        Listen<WebSocketDisconnectedSignal>(OnSocketDisconnected);
        return Task.CompletedTask;
    }

    public void Tick()
    {
        IsEnable = MayPlayOffline;
        // A player who is already offline can always return online, even if offline play is no longer allowed.
        if (_pendingMode is not { } mode || (mode == GameplayMode.Offline && !IsEnable))
            return;
        _gracePeriodTimer += GameHost.Current.Clock.OutsideDelta;
        if (_gracePeriodTimer < GracePeriodBefore(mode))
            return;
        _pendingMode = null;
        Enter(mode);
    }

    /// <summary>Changes the mode at once, without checking the stored data: the caller has done that.</summary>
    public void ForceEnterOfflineMode()
    {
        StopWaiting();
        SetMode(GameplayMode.Offline);
    }

    /// <summary>
    /// The login has failed, although there may be a connection. No signal would announce that connection
    /// then, so the way back online begins at once.
    /// </summary>
    public void OnLoginFailure()
    {
        StopWaiting();
        EnterOffline();
        if (_isConnected && IsOffline)
            WaitFor(GameplayMode.Online);
    }

    private float GracePeriodBefore(GameplayMode mode) => mode switch
    {
        GameplayMode.Online => configDefaults.GetClientDefault(OfflineToOnlineDelaySecondsKey, DefaultOfflineToOnlineDelaySeconds),
        GameplayMode.Offline => configDefaults.GetClientDefault(OnlineToOfflineDelaySecondsKey, DefaultOnlineToOfflineDelaySeconds),
    };

    /// <summary>The permission is stored for the next start, which may have no connection.</summary>
    private void OnSocketConnected()
    {
        _isConnected = true;
        IsEnable = configDefaults.GetToggle(EnableOfflineModeKey) || currency.IsPurchased;
        preferences.Set(PermissionKey, IsEnable ? 1 : 0);
        preferences.Flush();
        if (CurrentMode == GameplayMode.Offline)
            WaitFor(GameplayMode.Online);
        else
            StopWaiting();
    }

    private void OnSocketDisconnected()
    {
        _isConnected = false;
        if (CurrentMode == GameplayMode.Offline)
            // The new connection was lost before it had lasted long enough.
            StopWaiting();
        else if (IsEnable)
            WaitFor(GameplayMode.Offline);
    }

    private void WaitFor(GameplayMode mode)
    {
        if (_pendingMode != mode)
        {
            _pendingMode = mode;
            _gracePeriodTimer = 0;
        }
    }

    private void StopWaiting()
    {
        _pendingMode = null;
        _gracePeriodTimer = 0;
    }

    private void Enter(GameplayMode mode)
    {
        if (mode == GameplayMode.Online)
            EnterOnline();
        else
            EnterOffline();
    }

    private void EnterOnline()
    {
        SetMode(GameplayMode.Online);
        SignalBus.Get<OfflineModeSyncSignal>().Invoke();
    }

    private void EnterOffline()
    {
        if (offlineStorage.IsValidData())
            SetMode(GameplayMode.Offline);
        else
            SignalBus.Get<EnterOfflineFailedSignal>().Invoke("Required data is missing or outdated");
    }

    private void SetMode(GameplayMode mode)
    {
        CurrentMode = mode;
        SignalBus.Get<OfflineModeChangedSignal>().Invoke(mode);
    }
}

/// <summary>Whether the player has bought the right to play without a connection, which is independent of the backend's settings.</summary>
public interface IOfflineModeDynamicCurrencyService
{
    bool IsPurchased { get; }
}

using FeatureToggles.Runtime;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>
/// Decides whether the game may be played without a connection, and whether it is. A connection that comes or goes changes
/// that only when it has stayed so for a while.
/// </summary>
public sealed partial class OfflineService(
    IConfigDefaultsService configDefaults, IOfflineStorageService offlineStorage, Preferences preferences, PlayerChange playerChange,
    IOfflineModeDynamicCurrencyService? currency = null)
    : GameService, IOfflineService, ITickable
{
    private const string PermissionKey = "offline_mode_toggle";
    private const string EnableOfflineModeKey = "enable_offline_mode";
    private const string OfflineToOnlineDelaySecondsKey = "offline_to_online_delay_seconds";
    private const string OnlineToOfflineDelaySecondsKey = "online_to_offline_delay_seconds";
    private const float DefaultOfflineToOnlineDelaySeconds = 5, DefaultOnlineToOfflineDelaySeconds = 10;

    private float _gracePeriodTimer;
    private bool _isConnected;

    /// <summary>The mode that comes when the time of grace has run out.</summary>
    private GameplayMode? _pendingMode;

    public bool IsEnable { get; private set; }
    public GameplayMode CurrentMode { get; private set; } = GameplayMode.Online;
    public bool IsOffline => IsEnable && CurrentMode == GameplayMode.Offline;
    public bool IsOnline => CurrentMode == GameplayMode.Online;
    public bool OfflineModeIsReadyToUse => IsEnable && offlineStorage.IsValidData();

    private bool MayPlayOffline => !playerChange.IsUnderWay && (preferences.GetInt(PermissionKey) == 1 || currency?.IsPurchased == true);

    public override Task InitializeAsync()
    {
        // The start asks before the first frame.
        IsEnable = MayPlayOffline;
        Listen<WebSocketConnectedSignal>(OnSocketConnected);
        Listen<WebSocketDisconnectedSignal>(OnSocketDisconnected);
        return Task.CompletedTask;
    }

    public void Tick()
    {
        IsEnable = MayPlayOffline;
        // The way back stays open to whoever is offline and may no longer be.
        if (_pendingMode is not { } mode || (mode == GameplayMode.Offline && !IsEnable))
            return;
        _gracePeriodTimer += GameHost.Current.Clock.OutsideDelta;
        if (_gracePeriodTimer < GracePeriodBefore(mode))
            return;
        _pendingMode = null;
        Enter(mode);
    }

    /// <summary>At once, without asking for the data: the caller has.</summary>
    public void ForceEnterOfflineMode()
    {
        StopWaiting();
        SetMode(GameplayMode.Offline);
    }

    /// <summary>The line may stand all the same. Nobody would tell then that it comes, so the way back begins at once.</summary>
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

    /// <summary>The permission is kept for the next start, which may have no connection.</summary>
    private void OnSocketConnected()
    {
        _isConnected = true;
        IsEnable = configDefaults.GetToggle(EnableOfflineModeKey) || currency?.IsPurchased == true;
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
            // The connection that was about to count has gone again.
            StopWaiting();
        else if (IsEnable)
            WaitFor(GameplayMode.Offline);
    }

    private void WaitFor(GameplayMode mode)
    {
        if (_pendingMode != mode)
            (_pendingMode, _gracePeriodTimer) = (mode, 0);
    }

    private void StopWaiting() => (_pendingMode, _gracePeriodTimer) = (null, 0);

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

/// <summary>Whether the player owns the right to play without a connection, whatever the backend allows.</summary>
public interface IOfflineModeDynamicCurrencyService
{
    bool IsPurchased { get; }
}

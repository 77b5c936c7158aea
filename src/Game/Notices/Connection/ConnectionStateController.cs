using Core.Signal;
using FeatureToggles.Runtime;
using Modules.NelvoMaster.Scripts.Stats;
using Modules.OnlineOnlyMode.Service;
using Nelvora.Core;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.OfflineMode;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.OnlineOnlyMode;

/// <summary>Tells the player of a weak or lost connection, where the game can't go on without.</summary>
public sealed class ConnectionStateController : GameView, IConnectionLostView
{
    private readonly SceneObject weakConnectionView;
    private readonly Listeners _connection = new();
    private IConnectionCheckService _connectionCheck = null!;
    private IMetricsReporter _metricsReporter = null!;
    private LiveEventAnalyticsService _analytics = null!;
    private IOfflineService _offlineService = null!;
    private ConnectionStateMetrics? _weakConnectionMetrics, _lostConnectionMetrics;
    private bool _isConnectionLostPopupOpened, _showConnectionLostInLevel;

    public ConnectionStateController()
    {
        // Below what the player needs to see, in the lobby as in a level.
        weakConnectionView = Card(Red, 640, 136, Icon("cloudOff", 84).Left(26), Label("Weak connection", Words, 460).Right(20)).Top(405).Off();
        Screen(weakConnectionView).With(this);
        var canvas = SceneObject.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.WeakConnectionPopup;
    }

    private bool GoesOnOffline => _offlineService.OfflineModeIsReadyToUse;

    [Inject]
    public void Construct(
        IConnectionCheckService connectionCheck, IMetricsReporter metricsReporter, LiveEventAnalyticsService analytics,
        IConfigDefaultsService configDefaults, IOfflineService offlineService)
    {
        _connectionCheck = connectionCheck;
        _metricsReporter = metricsReporter;
        _analytics = analytics;
        _offlineService = offlineService;
        _showConnectionLostInLevel = configDefaults.GetToggle("ws_connection_lost_on");
        connectionCheck.ConnectionLostView = this;
    }

    public bool TryShowInternetConnectionLostPopup(string impressionSource, Action? onCompleteAction)
    {
        if (GoesOnOffline || !_connectionCheck.IsActive() || _connectionCheck.GetConnectionState())
            return false;
        ShowConnectionLostPopup(impressionSource, onCompleteAction);
        return true;
    }

    public void ShowConnectionLostPopup(string impressionSource, Action? onCompleteAction)
    {
        if (GoesOnOffline)
        {
            onCompleteAction?.Invoke();
            return;
        }
        _isConnectionLostPopupOpened = true;
        weakConnectionView.Active = false;
        UIContainer.Instance?.screenManager?.OpenScreen(
            ConnectionLostPopup.ScreenName, new ConnectionLostPopupScreenArguments { OnRetryButtonDown = onCompleteAction });
        _analytics.SendConnectionLostImpressionStat(impressionSource);
        (_lostConnectionMetrics ??= new ConnectionStateMetrics("lost_connection", impressionSource, _metricsReporter)).Send();
    }

    public void ResetOpenConnectionLostPopupState() => _isConnectionLostPopupOpened = false;

    protected override void OnWake()
    {
        FollowConnection();
        AtEnd(_connection.End);
        if (!_showConnectionLostInLevel)
            Listen<GameStateChangedSignal>(OnGameStateChanged);
    }

    /// <summary>A level isn't disturbed.</summary>
    private void OnGameStateChanged(GameState previous, GameState current)
    {
        _connection.End();
        if (current is GameState.NORMALSEQUENCE or GameState.DAILYQUEST)
            weakConnectionView.Active = false;
        else
            FollowConnection();
    }

    private void FollowConnection()
    {
        _connection.Listen<OnWeakConnectionSignal>(OnWeakConnection);
        _connection.Listen<OnConnectionLostSignal>(OnConnectionLost);
    }

    private void OnWeakConnection(bool shouldShow, string source)
    {
        weakConnectionView.Active = shouldShow && !GoesOnOffline && !_isConnectionLostPopupOpened;
        if (!weakConnectionView.Active)
            return;
        _analytics.SendWeakConnectionImpressionStat(source);
        (_weakConnectionMetrics ??= new ConnectionStateMetrics("weak_connection", source, _metricsReporter)).Send();
    }

    private void OnConnectionLost(string source)
    {
        if (!GoesOnOffline && !_isConnectionLostPopupOpened)
            ShowConnectionLostPopup(source, onCompleteAction: null);
    }
}

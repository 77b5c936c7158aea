/*
 * Samples memory, session length and frame rate every ten seconds, and takes in single figures
 * from game code and the error log. The two kinds go into separate trackers, each emptied by its
 * own MetricModelRunner, which Tick drives. Initialize creates these runners and gives them their
 * address; before that, figures are collected but not sent. TrackMetrics is the common path: it
 * adds the default dimensions, refreshes the secrets and returns a wrapper for further dimensions.
 * MetricsReporter moves reports from other code to the main thread first.
 */
using Core.Analytics;
using Core.BackendEnvironments;
using Data.DataBaseNS;
using Logger.Models;
using Logger.Services;
using Logger.Types;
using Metrics.Core;
using Metrics.Impl;
using Nelvora.Core;
using Nelvora.Core.Devices;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Login;

namespace Core.MetricsNS;

/// <summary>Collects metrics: those of the machine every few seconds, and everything that the game reports. Each has its place and time.</summary>
public sealed class MetricsTrackerManager(
    Lazy<IUserInfo> user, Lazy<ILoginService> login, Lazy<KVTAnalytics> sessions, Lazy<AnalyticsWrapperSender> events,
    ITimeProvider time) : GameService, ITickable
{
    /// <summary>
    /// Seconds of clock.Delta between two samples. MetricModelRunner sends in its own rhythm of 30
    /// seconds, so about three samples go out together.
    /// </summary>
    private const float FrequentMetricsSendInterval = 10;
    private const string DefaultMetricNoData = "null";

    private readonly MetricsTracker _frequentMetricTracker = new(), _occasionalMetricTracker = new();
    /// <summary>
    /// One dictionary for all wrappers, filled again by UpdateSecrets before each wrapper is
    /// created, since the player's ids may change or arrive late.
    /// </summary>
    private readonly Dictionary<string, string?> _secrets = [];
    private MetricModelRunner? _frequentSender, _occasionalSender;
    private string _systemMemory = DefaultMetricNoData;
    private float _frequentMetricsSendTimer;
    private int _frameCounter;
    private bool _wasMemoryLow;

    /// <summary>How many figures wait to be sent.</summary>
    public int Count => _frequentMetricTracker.Pending + _occasionalMetricTracker.Pending;

    /// <summary>Sends the figures that were collected before.</summary>
    public void Initialize(string metricUrl)
    {
        // Megabytes become gigabytes: 8192 gives "8". Figures tracked before this line carry
        // "null" instead.
        _systemMemory = $"{DeviceInfo.Current.MemoryMegabytes / 1024}";
        _frequentSender = new(_frequentMetricTracker);
        _occasionalSender = new(_occasionalMetricTracker);
        // The address must be set before the immediate sending below, because a runner without one
        // returns before it empties its tracker.
        SetTarget(metricUrl);
        CoreLogger.OnLogMessage += OnLogMessage;
        Listen<OnDomainsUpdatedSignal>(OnDomainsUpdated);
        _occasionalSender.TrySendImmediately();
    }

    public override Task DeinitializeAsync()
    {
        // Unsubscribed first, so errors logged during the last sending add no more figures.
        CoreLogger.OnLogMessage -= OnLogMessage;
        _frequentSender?.TrySendImmediately();
        _occasionalSender?.TrySendImmediately();
        return base.DeinitializeAsync();
    }

    public SecureMetricWrapper TrackOccasionalMetric(string name, float value) => TrackMetrics(_occasionalMetricTracker, name, value);

    public void Tick()
    {
        var clock = GameHost.Current.Clock;
        _frequentMetricsSendTimer += clock.Delta;
        _frameCounter++;
        if (_frequentMetricsSendTimer >= FrequentMetricsSendInterval)
        {
            TrackMemory("interval");
            var isMemoryLow = IsMemoryLow;
            // Only the change to low memory is reported: the samples low, low, normal, low give an
            // extra report for the first and the last.
            if (isMemoryLow && !_wasMemoryLow)
                TrackMemory("low_memory");
            _wasMemoryLow = isMemoryLow;
            TrackFrequentMetric("client_session_duration", (float)clock.Now);
            // Average frames per second: 603 frames in 10.05 seconds give 60. It needs both
            // counters before they are set back below.
            TrackFrequentMetric("client_performance", _frameCounter / _frequentMetricsSendTimer);
            _frameCounter = 0;
            // The remainder counts towards the next interval, so late frames don't delay all later
            // samples: 10.05 leaves 0.05.
            _frequentMetricsSendTimer = _frequentMetricsSendTimer - FrequentMetricsSendInterval;
        }
        // Unscaled time, since the runner counts real seconds even when the game clock runs
        // slower.
        _frequentSender?.Tick(clock.UnscaledDelta);
        _occasionalSender?.Tick(clock.UnscaledDelta);
    }

    /// <summary>Checked regularly, since a desktop doesn't warn of it.</summary>
    private static bool IsMemoryLow => GC.GetGCMemoryInfo() is var memory && memory.MemoryLoadBytes > memory.HighMemoryLoadThresholdBytes;

    private void TrackMemory(string reason)
    {
        // What the managed heap doesn't explain is reported as engine: 800 MiB in total with a
        // heap of 200 give 600. The shift by 20 bits turns bytes into whole MiB.
        var (heap, total) = (GC.GetTotalMemory(forceFullCollection: false), Environment.WorkingSet);
        foreach (var (type, bytes) in new[] { ("engine", total - heap), ("heap", heap), ("texture", TextureMemory.Bytes), ("total", total) })
            TrackFrequentMetric("client_memory", bytes >> 20).Write("type", type).Write("reason", reason);
    }

    private SecureMetricWrapper TrackFrequentMetric(string name, float value) => TrackMetrics(_frequentMetricTracker, name, value);

    private SecureMetricWrapper TrackMetrics(MetricsTracker tracker, string name, float value)
    {
        var metric = tracker.Track(name, value);
        // Written to the bare metric, whereas everything the caller adds later goes through the
        // wrapper that holds the secrets.
        AddDefaultMetricDimensions(metric);
        UpdateSecrets();
        return new SecureMetricWrapper(metric, _secrets);
    }

    private void AddDefaultMetricDimensions(IMetric metric)
    {
        // PlayerData is read only once the local data is loaded. Until then its dimensions are
        // "null".
        var hasPlayer = events.Value.IsLocalDataLoaded;
        metric.Write("os", EngineApplication.PlatformName);
        metric.Write("deviceMemory", _systemMemory);
        metric.Write("deviceModel", EngineApplication.DeviceModel);
        metric.Write("appVersion", EngineApplication.Version);
        // Only the brackets go, not what they enclose: "Name (1.2)" becomes "Name 1.2".
        metric.Write("osVersion", EngineApplication.OperatingSystem.Replace("(", "").Replace(")", ""));
        metric.Write("progress", hasPlayer ? $"{PlayerData.NormalizedProgress}" : DefaultMetricNoData);
        metric.Write("firstTimeSession", $"{sessions.Value.IsFirstSession}");
        metric.Write("screen", Screen);
        metric.Write("inNelvoMaster", hasPlayer ? $"{PlayerData.NelvoMasterJoined()}" : DefaultMetricNoData);
        metric.Write("profileId", login.Value.ProfileInformation?.Id ?? DefaultMetricNoData);
        // Both stamps are taken when the metric is tracked, which may be well before its batch is
        // sent.
        metric.Write("send_timestamp_client", $"{new DateTimeOffset(time.UtcNow).ToUnixTimeMilliseconds()}");
        metric.Write("send_timestamp_server", $"{time.ServerTimeInMilliseconds}");
        // Left out when empty, unlike the other dimensions, which fall back to "null".
        if (user.Value.UserId is { Length: > 0 } userId)
            metric.Write("user_id", userId);
    }

    /// <summary>
    /// A state without an arm throws a SwitchExpressionException, so a new GameState needs one
    /// here.
    /// </summary>
    private static string Screen =>
        GameStateManager.Instance is not { } game || UIContainer.Instance == null ? DefaultMetricNoData : game.gameState switch
        {
            GameState.LOBBY => "lobby",
            GameState.NOTINITIALIZED => "other",
            GameState.NORMALSEQUENCE or GameState.DAILYQUEST => "level",
        };

    /// <summary>
    /// Values that identify the player are replaced in all figures, since the reporting code may not know that a text contains one.
    /// </summary>
    private void UpdateSecrets()
    {
        _secrets["nelvo_id"] = user.Value.NelvoId;
        _secrets["device_id"] = EngineApplication.DeviceUniqueIdentifier;
        _secrets["user_id"] = user.Value.UserId;
    }

    private void OnLogMessage(LogMessageData message)
    {
        if (message.LogType is not (ELogType.Error or ELogType.Exception))
            return;
        try
        {
            TrackOccasionalMetric("client_errors", 1).Write("type", $"{message.LogType}");
        }
        catch (Exception)
        {
            // Errors are swallowed here: the calling code isn't at fault, and logging them would end up here again.
        }
    }

    /// <summary>
    /// The path is simply appended, so the domain must come without a slash at its end. Initialize,
    /// in contrast, takes a complete address.
    /// </summary>
    private void OnDomainsUpdated(BackendEnvironmentDomainData domains) => SetTarget(domains.RemoteLoggerUrl + "/api/v1/metric");
    /// <summary>
    /// Needs both runners, so it can only be called once Initialize has created them.
    /// </summary>
    private void SetTarget(string url) => _frequentSender!.Url = _occasionalSender!.Url = new Uri(url);
}

/// <summary>The way to report a metric from any code.</summary>
public sealed class MetricsReporter(Lazy<MetricsTrackerManager> manager, IMainThreadDispatcher mainThreadDispatcher) : IMetricsReporter
{
    public void Send(string name, params MetricDimension[] dimensions) => Send(name, 0, dimensions);

    /// <summary>
    /// Tracking reads game state and refills the shared secrets without a lock, hence the main
    /// thread. Dimensions such as the screen are those of the moment when the action runs.
    /// </summary>
    public void Send(string name, float value, params MetricDimension[] dimensions) => mainThreadDispatcher.Dispatch(() =>
    {
        var metric = manager.Value.TrackOccasionalMetric(name, value);
        foreach (var dimension in dimensions)
            metric.Write(dimension.Name, dimension.Value);
    });
}

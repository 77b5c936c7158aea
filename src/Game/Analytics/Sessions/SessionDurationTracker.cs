/*
 * Saves when the player first came and was last seen, and has each later run report its start
 * once. Tick drives it all: it sets up the data on the first run ever, otherwise sends the start
 * event, and then renews the last active time at intervals. The saved model tells a first run from
 * later ones, while the tracker's own fields last only for the current run.
 */
using Data.DataBaseNS;
using DefaultNamespace;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Analytics;

/// <summary>The times of the player's first and last visit, by the device's clock.</summary>
public sealed class SessionDurationTrackerDataModel : DataModel
{
    public bool isInitialized;
    public DateTime OpenTime, LastActiveTime;
    public int sessionId;
}

[LoadedAtStart(22)]
public sealed class SessionDurationTrackerData : BaseData<SessionDurationTrackerDataModel, SessionDurationTrackerData>
{
    /// <summary>In UTC. Returns 0 for a new player.</summary>
    public static long LastActiveMilliseconds =>
        Math.Max(0, (long)(Instance.model.LastActiveTime.ToUniversalTime() - DateTime.UnixEpoch).TotalMilliseconds);

    /// <summary>
    /// Both times get the same value, so GetLastSessionDuration gives 0 until the last active time
    /// is renewed.
    /// </summary>
    public static void OnFirstOpen()
    {
        var now = TimeProvider.Current.Now;
        Instance.model.isInitialized = true;
        Instance.model.OpenTime = now;
        Instance.model.LastActiveTime = now;
        Instance.model.sessionId = 1;
        SaveData();
    }

    public static void UpdateLastActiveTime() => Set(ref Instance.model.LastActiveTime, TimeProvider.Current.Now);

    /// <summary>In seconds since the player's first start.</summary>
    public static int GetLastSessionDuration() => (int)Instance.model.LastActiveTime.Since(Instance.model.OpenTime).TotalSeconds;
}

/// <summary>Notes every few seconds that the player is here, and reports each start but the first.</summary>
public sealed class SessionDurationTracker(IAppCycleAnalyticsService analytics) : ITickable
{
    /// <summary>
    /// In ticks, not seconds: at 60 ticks a second, 300 are five seconds.
    /// </summary>
    private const int SavePeriod = 300;

    private int _updateCount;
    private bool _isDataSendThisSession, _isFirstSessionEver;

    private static bool IsFirstCallEver => !SessionDurationTrackerData.Instance.model.isInitialized;
    private bool ShouldSendData => !_isDataSendThisSession && !_isFirstSessionEver;
    private bool ShouldSaveCurrentDateTime => _updateCount == SavePeriod;

    public void Tick()
    {
        if (IsFirstCallEver)
        {
            SessionDurationTrackerData.OnFirstOpen();
            // Has to be remembered, because OnFirstOpen has just made IsFirstCallEver false;
            // without it the first run would send the event below.
            _isFirstSessionEver = true;
        }
        if (ShouldSendData)
            SendSessionDurationData();
        if (ShouldSaveCurrentDateTime)
        {
            SessionDurationTrackerData.UpdateLastActiveTime();
            _updateCount = 0;
        }
        _updateCount++;
    }

    private void SendSessionDurationData()
    {
        // Set first, so that the event isn't tried again on the next tick if sending throws.
        _isDataSendThisSession = true;
        // Sent before the time is renewed, so LastActiveTime still holds the previous visit during
        // this call.
        analytics.SendOnSessionStartStat();
        SessionDurationTrackerData.UpdateLastActiveTime();
    }
}

using Data.DataBaseNS;
using Nelvora.Engine.Containers;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Analytics;

/// <summary>When the player was here first and last, by the device's clock.</summary>
public sealed class SessionDurationTrackerDataModel : DataModel
{
    public bool isInitialized;
    public DateTime OpenTime, LastActiveTime;
    public int sessionId;
}

[LoadedAtStart(22)]
public sealed class SessionDurationTrackerData : BaseData<SessionDurationTrackerDataModel, SessionDurationTrackerData>
{
    /// <summary>Of UTC; 0 for a player who was never here.</summary>
    public static long LastActiveMilliseconds =>
        Math.Max(0, (long)(Instance.model.LastActiveTime.ToUniversalTime() - DateTime.UnixEpoch).TotalMilliseconds);

    public static void OnFirstOpen()
    {
        var now = TimeProvider.Current.Now;
        (Instance.model.isInitialized, Instance.model.OpenTime, Instance.model.LastActiveTime, Instance.model.sessionId) = (true, now, now, 1);
        SaveData();
    }

    public static void UpdateLastActiveTime() => Set(ref Instance.model.LastActiveTime, TimeProvider.Current.Now);

    /// <summary>Since the player's very first start, in seconds.</summary>
    public static int GetLastSessionDuration() => (int)(Instance.model.LastActiveTime - Instance.model.OpenTime).TotalSeconds;
}

/// <summary>Notes every few seconds that the player is here, and reports each start but the first.</summary>
public sealed class SessionDurationTracker(IAppCycleAnalyticsService analytics) : ITickable
{
    private const int SavePeriod = 300;

    private int _updateCount;
    private bool _isDataSendThisSession, _isFirstSessionEver;

    public void Tick()
    {
        if (!SessionDurationTrackerData.Instance.model.isInitialized)
        {
            SessionDurationTrackerData.OnFirstOpen();
            _isFirstSessionEver = true;
        }
        if (!_isDataSendThisSession && !_isFirstSessionEver)
        {
            _isDataSendThisSession = true;
            analytics.SendOnSessionStartStat();
            SessionDurationTrackerData.UpdateLastActiveTime();
        }
        if (_updateCount == SavePeriod)
        {
            SessionDurationTrackerData.UpdateLastActiveTime();
            _updateCount = 0;
        }
        _updateCount++;
    }
}

/*
 * Keeps the session count and the clock that the class's reports rely on. Sessions are counted at
 * three points: on construction, in Tick after long play, and in OnPause when the player leaves
 * after long play. SessionCounter decides when one is over, by foreground time, while install days
 * and level durations use UTC time in milliseconds. OnPause also measures time away, which
 * CalculateLevelDuration subtracts.
 */
using Core.Analytics;
using Core.Signal;
using Nelvora.Core.Contracts;
using Nelvora.Game.Outside;

namespace Nelvora.Game.Analytics;

/// <summary>Counts the player's sessions, and reports single moments to an outside service. This is older than the analytics events.</summary>
public sealed partial class KVTAnalytics : GameService, ITickable
{
    private const double CheckEverySeconds = 5;

    private readonly ITimeProvider _time;
    private readonly SessionCounter _sessionCounter;
    private readonly OutsideServices _outside;
    private readonly IFirebaseBlacklistService _blacklistService;
    private readonly IConversionService _conversionService;
    private readonly ICcpaConsentProvider _consent;
    /// <summary>
    /// Stays 0 until the first pause, so a return without one leaves the background time alone.
    /// </summary>
    private long _lastAppWentIntoBackgroundTime;
    private double _nextCheck;

    public KVTAnalytics(
        ITimeProvider time, OutsideServices outside, IFirebaseBlacklistService blacklistService, IConversionService conversionService,
        ICcpaConsentProvider consent)
    {
        _time = time;
        _sessionCounter = new SessionCounter(time);
        _outside = outside;
        _blacklistService = blacklistService;
        _conversionService = conversionService;
        _consent = consent;
        // Must come before IncreaseSessionNumber, which writes to UserData. Each start of the
        // program thus counts as a session.
        UserData = UserData.Load(time.UtcNow, out var isFirst);
        IsFirstSession = isFirst;
        IncreaseSessionNumber();
    }

    public UserData UserData { get; }
    public bool IsFirstSession { get; }

    private long Now => new DateTimeOffset(_time.UtcNow).ToUnixTimeMilliseconds();

    /// <summary>There are no frames while the window is minimised, so this clock only counts time in the foreground.</summary>
    private static double SecondsInForeground => GameHost.Current.Clock.UnscaledNow;

    public override Task InitializeAsync()
    {
        Listen<OnApplicationPauseSignal>(OnPause);
        return Task.CompletedTask;
    }

    public long GetSessionId() => _sessionCounter.SessionId;
    /// <summary>
    /// Counts full periods of 24 hours, not calendar days: 47 hours after the first touch it is 1.
    /// </summary>
    public int GetDaysPassedSinceInstall() => (int)((Now - UserData.FirstTouchTimestamp) / TimeSpan.MillisecondsPerDay);

    public void Tick()
    {
        // Looks only every five seconds, so a session that is over after 1800 seconds may be
        // noticed up to about 1805.
        if (SecondsInForeground < _nextCheck)
            return;
        _nextCheck = SecondsInForeground + CheckEverySeconds;
        if (!_sessionCounter.Check(SecondsInForeground))
            return;
        IncreaseSessionNumber();
        SignalBus.Get<OnSessionChangedSignal>().Invoke();
    }

    private void IncreaseSessionNumber()
    {
        UserData.AmountSession++;
        UserData.Save();
    }

    private void OnPause(bool isAway)
    {
        if (isAway)
        {
            _lastAppWentIntoBackgroundTime = Now;
            // Restarts the half hour in any case; the number rises only if it was already over.
            if (_sessionCounter.OnApplicationResignOrPause(SecondsInForeground))
                IncreaseSessionNumber();
        }
        else if (_lastAppWentIntoBackgroundTime > 0)
            _lastBackgroundTimeLostLevelEvent = Now - _lastAppWentIntoBackgroundTime;
    }
}

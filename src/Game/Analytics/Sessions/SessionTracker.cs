using Core.Signal;
using Data.DataBaseNS;
using Modules.Core.Scripts.Stats;

namespace Nelvora.Game.Analytics;

/// <summary>A session ends when the player has been away for more than half an hour. It is reported when the player comes back.</summary>
public sealed class SessionTracker(AppCycleAnalyticsService analytics, ITimeProvider time) : GameService
{
    private const long SecondsBetweenSessions = 1800;
    private const string SESSION_START = "session_start", SESSION_END = "session_end";

    private long Now => new DateTimeOffset(time.UtcNow).ToUnixTimeSeconds();

    public override Task InitializeAsync()
    {
        Listen<GameDataLoadedSignal>(Begin);
        Listen<OnApplicationPauseSignal>(OnApplicationPause);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        GameHost.Current.Quitting -= OnAppBackground;
        return base.DeinitializeAsync();
    }

    private void Begin()
    {
        GameHost.Current.Quitting += OnAppBackground;
        var program = GameHost.Current.Part<Program>();
        if (program.HasBegun)
            return;
        program.HasBegun = true;
        OnAppForeground();
    }

    private void OnApplicationPause(bool isPaused)
    {
        if (isPaused)
            OnAppBackground();
        else
            OnAppForeground();
        analytics.SendIsInternetActive(isPaused);
        if (isPaused)
            analytics.SendSessionEndStat("exit_to_background");
        else
            analytics.SendReturnFromBackgroundStat();
    }

    private void OnAppForeground()
    {
        var (now, start, end) = (Now, LegacyKeyValueStore.GetLong(SESSION_START, 0), LegacyKeyValueStore.GetLong(SESSION_END, 0));
        if (end > 0 && now - end > SecondsBetweenSessions)
        {
            if (start > 0)
            {
                analytics.SendPrevSessionDuration(end - start);
                analytics.SendLogPreviousSessionStat(now - end);
            }
        }
        // The noted end stays until the player leaves again: after a crash, the session counts up to there. The reports define it that way.
        else if (start > 0)
            return;
        LegacyKeyValueStore.SetString(SESSION_START, $"{now}");
        LegacyKeyValueStore.DeleteKey(SESSION_END);
        LegacyKeyValueStore.Save();
    }

    private void OnAppBackground()
    {
        LegacyKeyValueStore.SetString(SESSION_END, $"{Now}");
        LegacyKeyValueStore.Save();
    }

    /// <summary>Outlasts the restarts of the game inside the program, during which the player isn't away.</summary>
    private sealed class Program : IHostPart
    {
        public bool HasBegun { get; set; }
        public void Attach(GameHost host) { }
    }
}

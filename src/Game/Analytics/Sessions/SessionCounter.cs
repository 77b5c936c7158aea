
namespace Nelvora.Game.Analytics;

/// <summary>After half an hour of play another session begins. Time in the background doesn't count.</summary>
public sealed class SessionCounter
{
    private const double MaxSessionDurationSeconds = 1800;

    private readonly ITimeProvider _time;
    private double _lastSessionSentTime;

    public SessionCounter(ITimeProvider time)
    {
        _time = time;
        GenerateNewSessionId();
    }

    /// <summary>A later one is greater.</summary>
    public long SessionId { get; private set; }

    /// <param name="seconds">Time in the foreground since the program's start.</param>
    public bool Check(double seconds)
    {
        if (seconds - _lastSessionSentTime < MaxSessionDurationSeconds)
            return false;
        GenerateNewSessionId();
        _lastSessionSentTime = seconds;
        return true;
    }

    /// <summary>Leaving the game restarts the count.</summary>
    public bool OnApplicationResignOrPause(double seconds)
    {
        var isOver = Check(seconds);
        _lastSessionSentTime = seconds;
        return isOver;
    }

    private void GenerateNewSessionId() => SessionId = Math.Max(SessionId + 1, new DateTimeOffset(_time.UtcNow).ToUnixTimeMilliseconds());
}

using System.Text;

namespace Nelvora.Game.Diagnostics;

/// <summary>The game's thread has not answered for too long.</summary>
public sealed record ANRError(string Message, string CauseStackTrace = "")
{
    public ANRException ToException() => new(Message, CauseStackTrace);

    public override string ToString()
    {
        var text = new StringBuilder().AppendLine("ANR Error Report:").AppendLine($"  Message: {Message}");
        if (CauseStackTrace.Length > 0)
            text.AppendLine("  Cause Stack Trace:").AppendLine(CauseStackTrace);
        return text.ToString();
    }

    /// <summary>The stack trace should be that of the game's thread. It is empty, since .NET can't read another thread's.</summary>
    public sealed class ANRException(string message, string stackTrace) : Exception(message)
    {
        public override string StackTrace => stackTrace;
    }
}

public interface IANRListener
{
    /// <summary>Called on a thread of its own.</summary>
    void OnAppNotResponding(ANRError error);
}

public static class ANRWatchdog
{
    public static void StartWatchdog(float anrTimeoutSeconds, IANRListener listener)
    {
        var limit = TimeSpan.FromMilliseconds((int)(anrTimeoutSeconds * 1000));
        GameHost.Current.Part<StallWatch>().Start(limit, () =>
        {
            try
            {
                listener.OnAppNotResponding(new ANRError($"Application Not Responding for at least {limit.TotalMilliseconds} ms."));
            }
            catch (Exception error)
            {
                Log.Error($"Exception in ANR listener callback: {error.Message}\n{error.StackTrace}");
            }
        });
    }
}

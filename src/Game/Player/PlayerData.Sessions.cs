/*
 * Records session times and runs the window of free play. StartNewSession shifts the timestamps,
 * counts the session and may grant the second-day gift, using GameSettingsData, which must be
 * loaded by then. The window is a start time and a length in seconds; whether it is open and what
 * is left of it are worked out from the clock at each call.
 */
using DefaultNamespace;
using Nelvora.Core.Foundation;
using TimeProvider = Core.TimeProvider;

namespace Data.DataBaseNS;

/// <summary>When the player was here, by the device's clock, and the free time that this brings.</summary>
public sealed partial class PlayerData
{
    private const int SecondsOfFirstDay = 86_400;

    public static DateTime LastSession { get => Model.lastSession; set => Set(ref Model.lastSession, value); }
    public static DateTime CurrentSession { get => Model.currentSession; set => Set(ref Model.currentSession, value); }
    public static DateTime FirstSession { get => Model.firstSession; set => Set(ref Model.firstSession, value); }
    public static DateTime SecondDayFirstSession { get => Model.secondDayFirstSession; set => Set(ref Model.secondDayFirstSession, value); }
    public static string Version { get => Model.Version; set => Set(ref Model.Version, value); }
    public static string PreviousVersion { get => Model.previousVersion; set => Set(ref Model.previousVersion, value); }

    private static DateTime Now => TimeProvider.Current.Now;

    public static void StartNewSession()
    {
        // Must come before the next line, which overwrites the value being kept.
        LastSession = CurrentSession;
        CurrentSession = Now;
        var isFirst = FirstSession == DateTime.MinValue;
        if (isFirst)
            FirstSession = Now;
        else if (Now.Since(FirstSession).TotalHours > 24 && SecondDayFirstSession == DateTime.MinValue)
        {
            // This stamp makes the gift a single one. A player who first returns on the fifth day
            // still gets it.
            SecondDayFirstSession = Now;
            AddToFreeTicketAsSeconds(GameSettingsData.SecondDayFreeTicketAsSeconds);
        }
        Model.isItFirstSession = isFirst;
        Model.SessionCount++;
        Model.progressAtSessionStart = Model.Progress;
        SaveData();
    }

    /// <summary>
    /// Exactly 24 hours still counts, matching the strict comparison in StartNewSession. A clock
    /// set back before the first session gives a negative span and fails.
    /// </summary>
    public static bool IsInFirstDay() => SecondsSince(FirstSession) is >= 0 and <= SecondsOfFirstDay;

    public static void UpdateClientVersion()
    {
        // The old version has to be copied first. A second call under the same version makes both
        // values equal.
        PreviousVersion = Version;
        Version = EngineApplication.Version;
    }

    /// <summary>Free tickets are kept, like the time without any, but no level asks for one.</summary>
    public static void AddToFreeTicket(int amount) => Set(ref Model.freeTicket, Purse.Add(Model.freeTicket, amount));

    /// <summary>The time left of a running window is added.</summary>
    public static void AddToFreeTicketAsSeconds(int amount)
    {
        if (amount <= 0)
            return;
        // The remainder is worked out before the start time moves. With 600 seconds granted and
        // 200 elapsed, adding 1200 gives 1600 from now.
        Model.freeTicketAsSeconds = Purse.Add(amount, IsInFreeTicketZone() ? GetRestingFreeTicketTimeAsSeconds() : 0);
        Set(ref Model.freeTicketStartTime, Now);
    }

    /// <summary>
    /// Clamped before the cast, as a start at DateTime.MinValue lies some 63 billion seconds back,
    /// more than an int holds.
    /// </summary>
    public static int GetElapsedFreeTicketTimeAsSeconds() => (int)Math.Clamp(SecondsSince(Model.freeTicketStartTime), int.MinValue, int.MaxValue);
    /// <summary>
    /// Both ends are excluded: a length of 600 is open from second 1 to 599.
    /// </summary>
    public static bool IsInFreeTicketZone() => GetElapsedFreeTicketTimeAsSeconds() is > 0 and var elapsed && elapsed < Model.freeTicketAsSeconds;
    /// <summary>
    /// Subtracts as long, because a strongly negative elapsed time would overflow an int.
    /// </summary>
    public static int GetRestingFreeTicketTimeAsSeconds() =>
        (int)Math.Clamp((long)Model.freeTicketAsSeconds - GetElapsedFreeTicketTimeAsSeconds(), 0, int.MaxValue);

    private static double SecondsSince(DateTime moment) => Now.Since(moment).TotalSeconds;
}

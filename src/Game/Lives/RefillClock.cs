using TimeProvider = Core.TimeProvider;

namespace Data.DataBaseNS;

/// <summary>
/// Tells a clock that was turned ahead and back again, to get lives or tickets for nothing, from one that was corrected. Without the backend, the
/// device's clock may simply be wrong, so a time that was saved with it says nothing about one without it, and the other way round.
/// </summary>
internal static class RefillClock
{
    /// <summary>Devices correct their clocks all the time, and such a small change gives no advantage.</summary>
    public const int SecondsOfCorrection = 30;

    /// <summary>To be saved with the time: whether the backend has told it. Null if nothing is missing, as no clock brings anything then.</summary>
    public static bool? SourceWhen(bool isFull) => isFull ? null : TimeProvider.HasServerTold;

    /// <param name="source">What was saved with the later time.</param>
    public static bool WasTurnedBack(bool? source) => source == TimeProvider.HasServerTold;
}

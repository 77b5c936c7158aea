/*
 * Changes the number of blue lives, the start of their refill and a queue of lives that is kept
 * apart from that number in the saved model.
 */
namespace Data.DataBaseNS;

public partial class BlueHeartsSystemData
{
    private const int SecondsBeforeRefill = 5;

    /// <summary>While those hear of it who wait for the first ticket.</summary>
    public static bool IsAmountOfTicketChangedToPositive => ChangesToPositive.Value;

    /// <summary>
    /// While the lives are full, the refill starts from now, so time spent with full lives doesn't
    /// count towards the next one.
    /// </summary>
    public static void CheckLifeCountAndStartRefillTime(DateTime refillStart, DateTime now) =>
        StartRefillingBlueLives(IsBlueLivesFull ? now : refillStart);

    /// <summary>For developers.</summary>
    public static void ResetAllLife() => ChangeAmountOfTickets(0);

    /// <summary>For developers: the next ticket is due in five seconds.</summary>
    public static void Last5SecondsToRefill()
    {
        ChangeAmountOfTickets(1);
        // The start is set back until only five seconds are left: with a duration of 1800 seconds
        // it would lie 1795 seconds in the past.
        RefillBlueStartTime = Now.AddSeconds(SecondsBeforeRefill - BlueLifeRefillDurationInSeconds);
    }

    /// <summary>For developers.</summary>
    public static int ResetTimeForAds => AdsSettings?.adsResetTime ?? 0;

    public static void LooseBlueLife(int count)
    {
        for (; count > 0; count--)
            LooseBlueLife();
    }

    /// <summary>
    /// Added as long and capped, so that a huge count can't wrap round to a negative number before
    /// Clamp sees it.
    /// </summary>
    public static void ClaimLifeCounts(int count) => CurrentBlueLifeCount = Clamp((int)Math.Min((long)CurrentBlueLifeCount + count, int.MaxValue));
    public static void AddToLifeQueue(int amount) => Set(ref Model.blueHeartsQueue, Model.blueHeartsQueue + amount);
    public static void GetFromLifeQueue(int amount) =>
        Set(ref Model.blueHeartsQueue, Model.blueHeartsQueue - Math.Min(amount, Model.blueHeartsQueue));
    public static void ClaimLifeQueue() => GetFromLifeQueue(Model.blueHeartsQueue);
}

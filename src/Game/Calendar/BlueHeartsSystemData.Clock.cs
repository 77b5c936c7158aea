using Quillfen.Nelvora.DailyPuzzle.Runtime;
using TimeProvider = Core.TimeProvider;

namespace Data.DataBaseNS;

/// <summary>Tickets are refilled by the server's clock. There is no timer: they are calculated when needed.</summary>
public sealed partial class BlueHeartsSystemData
{
    private static readonly PerRun<bool> ChangesToPositive = new(static () => false);
    public static long RefillEndTime { get => Model.RefillEndTime; set => Set(ref Model.RefillEndTime, value); }
    public static DateTime RefillBlueStartTime { get => Model.RefillBlueStartTime; set => Model.RefillBlueStartTime = value; }

    private static DateTime Now => TimeProvider.Current.ServerTimeDate;

    public static void ClaimPassedTime() => ClaimPassedTime(Now);

    public static void ClaimPassedTime(DateTime now)
    {
        if (RefillBlueStartTime == DateTime.MinValue)
            SetValues(CurrentBlueLifeCount, RefillEndTime);
        var passed = CalculateBlueDurationDifferenceWithRefillStartTime(now);
        if (passed < -LifeSystemData.SecondsOfCorrection)
        {
            PlayerHasTurnedClockBack(now);
            return;
        }
        if (CalculateEarnedLiveCount(passed) is not (> 0 and var earned))
            return;
        if (IsBlueLivesEmpty)
            NotifyOfFirst();
        Earn(earned, CalculateRefillStartTimeWhenEarnLife(passed, earned, now));
    }

    /// <summary>The time in seconds; 0 when there is no room for more.</summary>
    public static int GetTimeLeftForClaimBlueLife()
    {
        if (IsBlueLivesFull)
            return 0;
        if (CalculateBlueDurationDifferenceWithRefillStartTime(Now) > BlueLifeRefillDurationInSeconds)
            ClaimPassedTime(Now);
        return Whole(BlueLifeRefillDurationInSeconds - CalculateBlueDurationDifferenceWithRefillStartTime(Now));
    }

    public static void StartRefillingBlueLives(DateTime dateTime) => Set(ref Model.RefillBlueStartTime, dateTime);

    public static double CalculateBlueDurationDifferenceWithRefillStartTime(DateTime now) => (now - RefillBlueStartTime).TotalSeconds;

    /// <summary>Without a time to wait nothing is ever earned.</summary>
    public static int CalculateEarnedLiveCount(double seconds) =>
        BlueLifeRefillDurationInSeconds <= 0 ? 0 : Whole(Math.Floor(seconds / BlueLifeRefillDurationInSeconds));

    /// <summary>Time that has passed since the last ticket counts towards the next one.</summary>
    public static DateTime CalculateRefillStartTimeWhenEarnLife(double seconds, int earned, DateTime now) =>
        IsBlueLivesFull ? now : now.AddSeconds(-Math.Floor(seconds - (double)earned * BlueLifeRefillDurationInSeconds));

    /// <summary>Called for a video that was watched. What it shortens beyond the next ticket is lost.</summary>
    public static void ReduceTimeToRefill(int minutes)
    {
        var reduction = minutes * 60;
        if (reduction >= BlueLifeRefillDurationInSeconds - CalculateBlueDurationDifferenceWithRefillStartTime(Now))
        {
            UpdateRefillTime();
            IncreaseBlueHeart(1);
        }
        else
            StartRefillingBlueLives(RefillBlueStartTime.AddSeconds(-reduction));
    }

    public static void UpdateRefillTime()
    {
        StartRefillingBlueLives(Now);
        RefillEndTime = Now.Ticks;
    }

    public static void SetValues(int amount, long refillTimeEnd)
    {
        CurrentBlueLifeCount = amount;
        RefillEndTime = refillTimeEnd;
        StartRefillingBlueLives(new DateTime(refillTimeEnd, DateTimeKind.Utc));
    }

    /// <summary>The coins for not waiting: fewer for each full interval that was waited already.</summary>
    public static int CalculatePrice()
    {
        var skip = SkipSettings ?? new();
        var interval = skip.IntervalsTimeInMinutes * 60;
        var steps = interval == 0 ? 0 : (BlueLifeRefillDurationInSeconds - GetTimeLeftForClaimBlueLife() - 1) / interval;
        var price = skip.MaxCostForSkippingCooldown - steps * skip.IntervalReductionCost;
        return Math.Max(Math.Min(price, skip.MaxCostForSkippingCooldown), skip.MinCostForSkippingCooldown);
    }

    public static void PlayerHasTurnedClockBack(DateTime now)
    {
        CurrentBlueLifeCount = 0;
        StartRefillingBlueLives(now);
    }

    private static void Earn(int tickets, DateTime refillStart) => BaseData.SaveTogether(() =>
    {
        StartRefillingBlueLives(refillStart);
        IncreaseBlueHeart(tickets);
    });

    private static void NotifyOfFirst()
    {
        ChangesToPositive.Value = true;
        try
        {
            SignalBus.Get<OnAmountOfTicketChangeToPositiveSignal>().Invoke();
        }
        finally
        {
            ChangesToPositive.Value = false;
        }
    }

    private static int Whole(double seconds) => (int)Math.Clamp(seconds, int.MinValue, int.MaxValue);
}

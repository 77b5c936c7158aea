using DefaultNamespace;
using TimeProvider = Core.TimeProvider;

namespace Data.DataBaseNS;

/// <summary>Lives that come back, and hours without limit.</summary>
public sealed partial class LifeSystemData
{
    /// <summary>Devices correct their clocks by seconds all the time. Such a small change gives no advantage.</summary>
    internal const int SecondsOfCorrection = 30;

    private static DateTime Now => TimeProvider.Current.Now;
    private static long ServerTime => TimeProvider.Current.ServerTimeInMilliseconds;

    /// <summary>Since the hours without limit began.</summary>
    private static double SecondsWithoutLimit => WithoutCorrection(Now.Since(LimitlessLifeStartTime).TotalSeconds);
    private static double SecondsWithoutLimitByServer =>
        WithoutCorrection((ServerTime - Model.limitlessLifeStartTimeUTC) / 1000.0);

    public static void StartRefillingLives(DateTime time) => Set(ref Model.RefillStartTime, time);

    public static void ClaimPassedTime() => ClaimPassedTime(Now);

    /// <summary>The lives come from another device, whose clock may differ. The server's clock defines when the unlimited time began.</summary>
    public static void TakeFromAnotherClock()
    {
        BeginByThisClock();
        if (Now.Since(RefillStartTime) < TimeSpan.Zero)
            StartRefillingLives(Now);
    }

    /// <summary>Also gives the lives that have come back since, and saves them.</summary>
    public static int GetTimeLeftForClaimLife()
    {
        ClaimIfDue();
        return Whole(LifeRefillDurationInSeconds - Now.Since(RefillStartTime).TotalSeconds);
    }

    /// <summary>Also gives the lives that have come back since, and saves them.</summary>
    public static int GetRemainingSecondsToFullLives()
    {
        if (IsLivesFull())
            return 0;
        ClaimIfDue();
        return Whole((double)LifeRefillDurationInSeconds * (MaxLifeCount - CurrentLifeCount) - Now.Since(RefillStartTime).TotalSeconds);
    }

    public static bool IsInLimitlessLife()
    {
        FollowClock();
        return GetElapsedLimitlessLifeDurationAsSeconds() is >= 0 and var elapsed && elapsed < LimitlessLifeDuration;
    }

    public static int GetElapsedLimitlessLifeDurationAsSeconds() => Whole(SecondsWithoutLimit);

    /// <summary>Below zero once it is over. Then it also gives the lives that have come back, and saves them.</summary>
    public static int GetTimeLeftForLimitlessLife()
    {
        FollowClock();
        var left = LimitlessLifeDuration - SecondsWithoutLimit;
        if (left < 0)
            ClaimPassedTime();
        return Whole(Math.Ceiling(left));
    }

    /// <summary>Adds to the time that is still left.</summary>
    public static void AddToLimitlessLifeAsSeconds(int amount)
    {
        if (amount <= 0)
            return;
        var remaining = IsInLimitlessLife() ? LimitlessLifeDuration - GetElapsedLimitlessLifeDurationAsSeconds() : 0;
        if (remaining == 0)
            (Model.formerLimitlessLifeStartTime, Model.formerLimitlessLifeDuration) = (LimitlessLifeStartTime, LimitlessLifeDuration);
        Model.limitlessLifeDuration = Purse.Add(amount, remaining);
        Model.limitlessLifeStartTimeUTC = ServerTime;
        Set(ref Model.limitlessLifeStartTime, Now);
        GrantMaxLifeAmount();
    }

    public static void AddToLifeQueue(int amount) => Set(ref Model.lifeQueue, Purse.Add(Model.lifeQueue, amount));

    public static void GetFromLifeQueue(int amount)
    {
        amount = Math.Min(amount, Model.lifeQueue);
        Model.lifeQueue -= amount;
        AddToLimitlessLifeAsSeconds(amount);
        SaveData();
    }

    public static void ClaimLifeQueue() => GetFromLifeQueue(Model.lifeQueue);

    /// <summary>
    /// Hours that were given while the clock was ahead begin now that it is right. Those before them go on, as far as they aren't really over.
    /// </summary>
    private static void FollowClock()
    {
        if (SecondsWithoutLimit >= 0)
            return;
        var formerLeft = Model.formerLimitlessLifeDuration - Math.Max(Now.Since(Model.formerLimitlessLifeStartTime).TotalSeconds, 0);
        Model.limitlessLifeDuration = Purse.Add(Model.limitlessLifeDuration, Whole(Math.Max(formerLeft, 0)));
        Model.formerLimitlessLifeDuration = 0;
        BeginByThisClock();
        SaveData();
    }

    /// <summary>What has passed since their beginning by the server's clock stays passed.</summary>
    private static void BeginByThisClock()
    {
        var passed = TimeSpan.FromSeconds(Math.Max(SecondsWithoutLimitByServer, 0));
        Model.limitlessLifeStartTime = Now.Plus(-passed);
        Model.limitlessLifeStartTimeUTC = ServerTime - (long)passed.TotalMilliseconds;
    }

    /// <summary>If the clock was turned back, a player without lives would otherwise also have to wait for as long as it was turned back.</summary>
    private static void ClaimIfDue()
    {
        var passed = Now.Since(RefillStartTime).TotalSeconds;
        if (passed > LifeRefillDurationInSeconds || (passed < 0 && IsLiveEmpty()))
            ClaimPassedTime();
    }

    private static void ClaimPassedTime(DateTime now)
    {
        var passed = now.Since(RefillStartTime).TotalSeconds;
        if (passed < -SecondsOfCorrection)
        {
            CurrentLifeCount = 0;
            StartRefillingLives(now);
            return;
        }
        if (LifeRefillDurationInSeconds <= 0 || Whole(passed / LifeRefillDurationInSeconds) is not (> 0 and var earned))
            return;
        Earn(earned, passed, now);
    }

    private static void Earn(int lives, double passed, DateTime now) => BaseData.SaveTogether(() =>
    {
        ClaimLifeCounts(lives);
        var alreadyRefilled = IsLivesFull() ? TimeSpan.Zero : TimeSpan.FromSeconds(Math.Floor(passed % LifeRefillDurationInSeconds));
        StartRefillingLives(now.Plus(-alreadyRefilled));
    });

    private static double WithoutCorrection(double seconds) => seconds is < 0 and >= -SecondsOfCorrection ? 0 : seconds;
    private static int Whole(double seconds) => (int)Math.Clamp(seconds, int.MinValue, int.MaxValue);
}

/*
 * Fills the life settings from the configuration and offers ways to claim passed time, grant
 * limitless life and reset lives.
 */
using Core.NewInitializationFlow;
using Utilies;

namespace Data.DataBaseNS;

public partial class LifeSystemData
{
    private const int SecondsBeforeRefill = 5;

    public static DateTime GetNow(Func<DateTime> provider) => provider();
    public static void ClaimPassedTime(IDateTimeProvider provider) => ClaimPassedTime(provider.Now());
    public void GiveLimitlessLifeAsSeconds(int count) => AddToLimitlessLifeAsSeconds(count);

    /// <summary>For developers: the next life is due in five seconds.</summary>
    public void Last5SecondsToRefill()
    {
        // Lives must be gone first, so that there is something to refill.
        ResetAllLife();
        // The start is moved into the past: with a refill of 1800 seconds it lies 1795 seconds
        // ago, which leaves 5.
        model.RefillStartTime = Now.AddSeconds(SecondsBeforeRefill - LifeRefillDurationInSeconds);
    }

    public static void InitializeConfig(RootFieldsLives lives)
    {
        IsLife = lives.IsLife;
        FirstLimitlessLifeDurationAsSeconds = lives.FirstLimitlessLifeDurationAsSeconds;
        TakeUsualRefillDuration(lives.LifeRefillDurationInSeconds);
        TakeUsualMaxLifeCount(lives.MaxLifeCount);
    }

    public static void ResetAllLife()
    {
        CurrentLifeCount = 0;
        LimitlessLifeDuration = 0;
    }
}

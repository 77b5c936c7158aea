/*
 * Answers from two clocks and keeps no state: Now and LosAngelesNow read DeviceClock, while
 * NowServerTime asks whichever TimeProvider is current at the call.
 */
using Core;
using DefaultNamespace;
using TimeProvider = Core.TimeProvider;

namespace Utilies;

public interface IDateTimeProvider
{
    DateTime Now();
    DateTime LosAngelesNow();
    DateTime NowServerTime();
}

public sealed class DateTimeProvider : IDateTimeProvider
{
    public DateTime Now() => DeviceClock.Now;
    public DateTime LosAngelesNow() => DeviceClock.UtcNow.UtcToLosAngeles();
    public DateTime NowServerTime() => TimeProvider.Current.ServerTimeDate;
}

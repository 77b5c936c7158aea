namespace Data;

/// <summary>Limits how much a player can own of anything: a sum that overflowed would turn into debts.</summary>
public static class Purse
{
    public const int Most = 999_999_999;

    /// <summary>Later dates would be beyond the calendar.</summary>
    public static readonly TimeSpan Longest = TimeSpan.FromDays(3650);

    public static int Add(int owned, int more) => (int)Math.Clamp((long)owned + more, -Most, Most);

    public static TimeSpan Add(TimeSpan owned, TimeSpan more) => owned + more is var sum && sum < Longest ? sum : Longest;
}

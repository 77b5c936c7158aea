namespace Data;

/// <summary>Whatever players own has a highest amount and stays there: a sum that ran over would leave them with debts.</summary>
public static class Purse
{
    public const int Most = 999_999_999;

    /// <summary>No date after it is beyond the calendar.</summary>
    public static readonly TimeSpan Longest = TimeSpan.FromDays(3650);

    public static int Add(int owned, int more) => (int)Math.Clamp((long)owned + more, -Most, Most);

    public static TimeSpan Add(TimeSpan owned, TimeSpan more) => owned + more is var sum && sum < Longest ? sum : Longest;
}

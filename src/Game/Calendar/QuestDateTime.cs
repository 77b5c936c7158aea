/*
 * Turns a calendar day into a number for storage and back into a DateTime for comparison. The
 * ordering operators build real dates, so they throw for a day that doesn't exist.
 */
namespace Core.QuestNS;

/// <summary>A day in the device's calendar. Data about the day is stored under its <see cref="Key"/>.</summary>
public readonly record struct QuestDateTime(int year, int month, int day)
{
    public QuestDateTime() : this(2021, 1, 1) { }

    public QuestDateTime(DateTime date) : this(date.Year, date.Month, date.Day) { }

    public static QuestDateTime Now => new(TimeProvider.Current.Now);

    /// <summary>
    /// Months are 35 apart, so days can't collide: 1 January 2021 gives 1036, 1 February 1071. The
    /// highest part within a year is 451, below the yearly step of 1000.
    /// </summary>
    public int Key => year * 1000 + month * 35 + day - 2_020_000;

    public DateTime QuestDateTimeToDateTime() => new(year, month, day);
    public override int GetHashCode() => Key;
    public override string ToString() => $"{Key}";

    public static bool operator <(QuestDateTime left, QuestDateTime right) => left.QuestDateTimeToDateTime() < right.QuestDateTimeToDateTime();
    public static bool operator >(QuestDateTime left, QuestDateTime right) => right < left;
}

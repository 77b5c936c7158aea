using UI.Sorvander;

namespace UI.Sorvander
{
    public enum DayState
    {
        /// <summary>A day of another month.</summary>
        None = 0,

        /// <summary>The day is in the future.</summary>
        Passive = 1,
        Completed = 2,

        /// <summary>The day can be played.</summary>
        NotCompleted = 3,
        Today = 4,
    }

    /// <summary>One day in the calendar.</summary>
    public sealed class DailyPuzzleDayButtonData
    {
        /// <param name="todayDate">The day for which the calendar is made.</param>
        /// <param name="dateTime">The day of this place.</param>
        /// <param name="isRealTimeCurrentMonth">If false, all days of the month can be played.</param>
        /// <param name="isWon">Whether the player has won a day.</param>
        public DailyPuzzleDayButtonData(DateTime todayDate, DateTime dateTime, bool isRealTimeCurrentMonth, Func<DateTime, bool> isWon)
        {
            this.dateTime = dateTime;
            if (dateTime.Month != todayDate.Month)
                return;
            Day = dateTime.Day;
            isToday = isRealTimeCurrentMonth && Day == todayDate.Day;
            DayState = CalculateDayState(todayDate, isWon);
        }

        /// <summary>0 for a day of another month.</summary>
        public int Day { get; set; }
        public DayState DayState { get; set; }
        public bool isToday { get; }
        public DateTime dateTime { get; }
        public bool IsOpen => DayState is DayState.NotCompleted or DayState.Today;

        private DayState CalculateDayState(DateTime todayDate, Func<DateTime, bool> isWon)
        {
            var isLater = !isToday && dateTime > todayDate;
            if (isLater)
                return DayState.Passive;
            if (isWon(dateTime))
                return DayState.Completed;
            return isToday ? DayState.Today : DayState.NotCompleted;
        }
    }
}

/// <summary>A month in six weeks. The first column is Monday, the first row has the first of the month.</summary>
public sealed class DailyPuzzleCalenderData
{
    public const int Weeks = 6, DaysOfWeek = 7;

    public DailyPuzzleCalenderData(DateTime reference, bool isRealTimeCurrentMonth, Func<DateTime, bool> isWon)
    {
        dateTime = reference;
        var first = new DateTime(reference.Year, reference.Month, 1);
        var start = first.AddDays(-((int)first.DayOfWeek + DaysOfWeek - 1) % DaysOfWeek);
        for (var week = 0; week < Weeks; week++)
        {
            for (var day = 0; day < DaysOfWeek; day++)
                dbd[day, week] = new(reference, start.AddDays(week * DaysOfWeek + day), isRealTimeCurrentMonth, isWon);
        }
    }

    public DateTime dateTime { get; }
    public DailyPuzzleDayButtonData[,] dbd { get; } = new DailyPuzzleDayButtonData[DaysOfWeek, Weeks];

    /// <summary>In chronological order.</summary>
    public IEnumerable<DailyPuzzleDayButtonData> Days =>
        from week in Enumerable.Range(0, Weeks) from day in Enumerable.Range(0, DaysOfWeek) select dbd[day, week];

    /// <summary>The number of weeks with a day of the month.</summary>
    public int WeeksInUse => (Days.Index().Last(static day => day.Item.DayState != DayState.None).Index / DaysOfWeek) + 1;
}

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>Which months the older calendar can show, according to the device's clock. Only used if <c>new_daily_puzzle</c> is false.</summary>
/// <param name="orignDate">The earliest day of all.</param>
/// <param name="currentDisplayingDate">The month that is shown.</param>
/// <param name="todaysDate">The calendar ends with the month of this day.</param>
public sealed class MonthModuleLogicUnit(DateTime orignDate, DateTime currentDisplayingDate, DateTime todaysDate)
{
    private readonly DateTime _maximumDateTime = LastDayOf(todaysDate);
    private DateTime _currentDisplayingDate = currentDisplayingDate;

    public DateTime Today => todaysDate;

    public static DateTime LastDayOf(DateTime date) => new(date.Year, date.Month, DateTime.DaysInMonth(date.Year, date.Month));

    public DateTime GetCurrentDisplayingDateCopy() => _currentDisplayingDate.Date;
    public void SetCurrentDisplayingDate(DateTime date) => _currentDisplayingDate = date;
    public DateTime GetOriginDate() => orignDate;
    public bool IsCurrentRealTimeMonth(DateTime date) => (date.Year, date.Month) == (todaysDate.Year, todaysDate.Month);
    public bool isDateValid(DateTime date) => date >= orignDate && date <= _maximumDateTime;
}

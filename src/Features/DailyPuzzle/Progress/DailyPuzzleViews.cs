namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>A day of the calendar.</summary>
public interface ICalendarButton
{
    /// <summary>True if the view belongs to the month.</summary>
    bool IsActive { get; }
    int Day { get; set; }

    /// <param name="completed">The day was won.</param>
    /// <param name="force">Updates even if the day can't be played yet.</param>
    void UpdateData(bool completed, bool force);
}

/// <summary>The bar above the calendar.</summary>
public interface IDailyPuzzleProgressView
{
    void InitData(List<Mission>? milestones, DailyPuzzleProgressStateData data, DailyPuzzleVisualConfig config);

    /// <summary>Shows new data. Completes when everything is visible.</summary>
    Task UpdateData(DailyPuzzleProgressStateData data, bool animate, bool migrated);
}

/// <summary>The month that the page shows.</summary>
public interface IMonthModule
{
    event Action? NextMonthPress;
    event Action? PreviousMonthPress;

    /// <param name="date">Today, or the first of another month.</param>
    /// <param name="currentMonth">True if the month isn't over.</param>
    void UpdateCalendarView(DateTime date, bool currentMonth, bool nextMonthAvailable, bool previousMonthAvailable);
}

public sealed record DailyPuzzleVisualConfig
{
    /// <summary>The higher, the faster.</summary>
    public float ProgressBarFillTime { get; init; } = 20;
}

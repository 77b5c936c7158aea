/*
 * Lays out a month as a grid of day buttons under a row of weekday names. A derived view calls
 * GenerateDayButtons to build the grid with its own kind of button, and then SetButtonData for a
 * month to show; the buttons are reused and only their data changes. The title is written here,
 * but placing it in the scene is left to the derived view.
 */
using System.Globalization;
using DefaultNamespace;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.Sorvander;

/// <summary>One place of a calendar.</summary>
public interface IDayOfCalendar
{
    DailyPuzzleDayButtonData dayButtonData { get; }
    void UpdateDayButtonData(DailyPuzzleDayButtonData data);
    void Deselect();
}

/// <summary>The days of a month, a week in each row, with the month's name above them.</summary>
/// <param name="title">Names the month.</param>
public abstract class DayButtonGroup<T>(LocalizedText title) : GameView where T : Component, IDayOfCalendar
{
    protected const float Width = DailyPuzzleCalenderData.DaysOfWeek * ColumnWidth, Height = WeekdaysHeight + RowsWithRoom * RowHeight;
    private const float ColumnWidth = 132, RowHeight = 138, WeekdaysHeight = 64;
    /// <summary>
    /// Height is reckoned with this many rows. SetButtonData shrinks a longer month to fit.
    /// </summary>
    private const int RowsWithRoom = 5;

    private readonly LocalizedText[] _weekdays =
        [.. Enumerable.Range(0, DailyPuzzleCalenderData.DaysOfWeek).Select(static _ => Label("", QuietInk.At(50), ColumnWidth))];
    private readonly SceneObject _days = Group(0, 0), _heads = Group(0, 0);

    protected List<T> DayButtons { get; } = [];

    /// <summary>Must be called when the view has its object.</summary>
    protected void GenerateDayButtons(Func<T> newButton)
    {
        SceneObject.Add(_days.Top(WeekdaysHeight));
        SceneObject.Add(_heads.Top(0));
        foreach (var (column, label) in _weekdays.Index())
            _heads.Add(label.Top(-8, PlaceOf(column)));
        // Makes the full grid at once, including places that a given month leaves blank.
        for (var i = 0; i < DailyPuzzleCalenderData.DaysOfWeek * DailyPuzzleCalenderData.Weeks; i++)
        {
            var button = newButton();
            DayButtons.Add(button);
            // Integer division gives the row and the remainder the column. With seven columns, i =
            // 9 is row 1, column 2: 138 down and 132 left of the middle.
            _days.Add(button.SceneObject.Top(i / DailyPuzzleCalenderData.DaysOfWeek * RowHeight, PlaceOf(i % DailyPuzzleCalenderData.DaysOfWeek)));
        }
    }

    protected void DeselectAllButtons() => DayButtons.ForEach(static button => button.Deselect());

    protected void SetButtonData(DailyPuzzleCalenderData data)
    {
        // Pairs by position, so data.Days must follow the grid row by row, blank places included.
        foreach (var (button, day) in DayButtons.Zip(data.Days))
            button.UpdateDayButtonData(day);
        // A month may begin so late in the week that it needs one row more.
        _days.Transform.LocalScale = _heads.Transform.LocalScale = new Vector3(MathF.Min(1, RowsWithRoom / (float)data.WeeksInUse));
        // The names are put in before BeginLarge, so that it works on the finished text.
        title.SetNonLocalizedText(LocalizationUtil.BeginLarge(LocalizationUtil.GetTranslation("MONTH_YEAR", fixForRTL: true)
            .Replace("{[MONTH]}", MonthOf(data.dateTime)).Replace("{[YEAR]}", data.dateTime.Year.ToString(CultureInfo.InvariantCulture))));
        // One translation holds the weekday names, separated by spaces and in column order. A
        // label without a name keeps its old text.
        foreach (var (label, letters) in _weekdays.Zip(LocalizationUtil.GetTranslation("WEEKDAYS").Split(' ')))
            label.SetNonLocalizedText(letters);
    }

    private static string MonthOf(DateTime date) => LocalizationUtil.GetTranslation(date.GetMonthLocalizationKey(), fixForRTL: true);
    /// <summary>
    /// Measures from the middle column: of seven, column 0 is at -396, column 3 at 0 and column 6
    /// at 396.
    /// </summary>
    private static float PlaceOf(int column) => (column - (DailyPuzzleCalenderData.DaysOfWeek - 1) / 2f) * ColumnWidth;
}

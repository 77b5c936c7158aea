/*
 * Builds a sample screen with a table of running countdowns: a head row with the times, a row for
 * each WatchFormatType and a last one for the digital timer. Watch and Digital each pair a timer
 * with its updater and leave the start to Counting.
 */
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Lobby.Samples;

/// <summary>Each way to write a time, from days down to the last seconds.</summary>
internal static class CountdownPage
{
    /// <summary>
    /// 2 days 4 hours; 3 hours 20 minutes 5 seconds; 7 minutes 9 seconds; 8 seconds.
    /// </summary>
    private static readonly TimeSpan[] Times = [new(2, 4, 0, 0), new(3, 20, 5), new(0, 7, 9), new(0, 0, 8)];

    [Sample("countdowns")]
    public static SceneObject Sample()
    {
        // The empty heading is as wide as the row names below, which keeps the times above their
        // columns.
        var rows = Column(50, Row(30, [Heading("", 300), .. Times.Select(static time => Heading($"{time:d\\.hh\\:mm\\:ss}", 180))]));
        // Read from the enum, so a new format gets its row without a change here.
        foreach (var format in Enum.GetValues<WatchFormatType>())
            rows.Add(Row(30, [Heading($"{format}", 300), .. Times.Select(time => Watch(format, time))]));
        rows.Add(Row(30, [Heading("Digital", 300), .. Times.Select(Digital)]));
        return Screen(DaySky(), rows.At(0, 200));
    }

    private static SceneObject Heading(string words, float width) => Label(words, SmallWords.InTheOpen(), width);

    private static SceneObject Watch(WatchFormatType format, TimeSpan time)
    {
        var updater = new SecondsToWatchTimerUI(Plate(), format).SceneObject.Add(new SecondsToWatchTimerEndDateTimeUpdater());
        return Counting(updater, time);
    }

    private static SceneObject Digital(TimeSpan time) =>
        Counting(new SecondsToDurationTimerUI(Plate()).SceneObject.Add(new SecondsToDigitalTimerEndDateTimeUpdater()), time);

    private static SceneObject Counting<T>(TimerEndDateTimeUpdater<T> updater, TimeSpan time) where T : TimerUI
    {
        // The updater takes an end and not a span, so the time left is counted from the moment the
        // sample is built.
        updater.Initialize(TimeProvider.Current.LosAngeles + time);
        return updater;
    }

    private static LocalizedText Plate() => Tag("", 180, Violet);
}

/*
 * Checks the texts in which errors and figures are reported: stack traces shortened to signatures,
 * long messages cut, and metrics written as one line each.
 */
using System.Text;
using Metrics.Impl;
using Nelvora.Game.Analytics.Errors;

namespace Nelvora.Game.Tests.Analytics;

public class ErrorFormatTests
{
    /// <summary>
    /// Parameters, files and line numbers are dropped, so the same place gives the same signature
    /// in both styles of stack trace.
    /// </summary>
    [Theory]
    [InlineData("Game.Levels.LevelLoader.Load (System.String id)\nGame.UI.Button.Click ()", "Game.Levels.LevelLoader:Load|Game.UI.Button:Click")]
    [InlineData("at Shop.Desk`1.Sell(Int32 count) in /a/b.cs:line 7", "Shop.Desk.generic:Sell")]
    [InlineData("at Shop.Desk.<Sell>b__4_0(Int32 count)", "Shop.Desk:lambda.Sell")]
    public void EqualPlacesLookAlike(string stackTrace, string signature) => Assert.Equal(signature, ErrorHashUtils.FormatStackTrace(stackTrace));

    /// <summary>
    /// 490 gaps make 981 characters, which stay whole. 491 gaps make 983, and the cut leaves 489
    /// gaps.
    /// </summary>
    [Theory]
    [InlineData(490, 490)]
    [InlineData(491, 489)]
    public void AnEndlessMessageIsCutBetweenWords(int gaps, int left) =>
        Assert.Equal(left, LogFormat.Cut(string.Join(' ', Enumerable.Repeat("a", gaps + 1))).Count(static letter => letter == ' '));

    [Theory]
    [InlineData(1234567, "1234567")]
    [InlineData(12345678, "1.234568E+07")]
    [InlineData(0.1f, "0.1")]
    public void AFigureIsOneLineAlsoWhenItsRecordWasUsedBefore(float value, string told)
    {
        var tracker = new MetricsTracker();
        var first = tracker.Track("old", 1);
        first.Write("one", "1");
        first.Write("two", "2");
        // The flushed record goes back to the pool with two entries. Track must hand out the same
        // object, but neither "one" nor "two" may show up in the new line.
        tracker.AddToMetricPool(tracker.Flush()!);
        tracker.Track("new", value).Write("kind", null);
        var line = new StringBuilder();
        var metric = Assert.Single(tracker.Flush()!);
        metric.WriteTo(line);
        Assert.Same(first, metric);
        Assert.Equal($"new|{told}|kind<>null<>\n", $"{line}");
    }
}

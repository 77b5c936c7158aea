/*
 * Checks how progress bars turn numbers into text and into movement over time. Place hangs a
 * component into the host's world, a test starts a move, and Run advances the clock by hand, so
 * the move's task can be examined just before and just after its expected end. Bars from Bar()
 * write to the Alpha of one shared canvas group, and text bars write to a ShownText; the tests
 * read the bars' state there.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.ProgressBars.Accessors;
using Nelvora.Game.Tests.Widgets;

namespace Nelvora.Game.Tests.Presentation.ProgressBars;

public sealed class ProgressBarTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly CanvasGroup _shown = new();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Percentage is the share of the way from start to target: 30 between 20 and 70 is 10 of 50,
    /// so 20%, and equal ends give 0% instead of a division by zero. Difference is what is left,
    /// kept within the range: 80 leaves 0, and 10 leaves 50 rather than 60. The last row is a
    /// number that a float still holds exactly and must be written out in full.
    /// </summary>
    [Theory]
    [InlineData("Format", 30, 20, 70, "10/50")]
    [InlineData("Value", 30, 20, 70, "10")]
    [InlineData("Percentage", 30, 20, 70, "20%")]
    [InlineData("Percentage", 1, 0, 3, "33%")]
    [InlineData("Percentage", 5, 3, 3, "0%")]
    [InlineData("Difference", 30, 20, 70, "40")]
    [InlineData("Difference", 80, 20, 70, "0")]
    [InlineData("Difference", 10, 20, 70, "50")]
    [InlineData("Progress", 12.7f, 3, 70, "12.7")]
    [InlineData("Progress", 16777215, 3, 70, "16777215")]
    public void NumbersReadAsChosen(string option, float current, float start, float target, string text) =>
        Assert.Equal(text, new ProgressBarTextFormat { customizationOptionValue = option }.ByCustomizationOptions(current, start, target));

    /// <summary>
    /// Two seconds are for a full rise and four for a full fall: 20 to 50 is 0.3 of the range, so
    /// 0.6 s, and back again 1.2 s. From -50 to 250 is three ranges, but the time stops at 2 s
    /// while the values themselves aren't clamped.
    /// </summary>
    [Theory]
    [InlineData(20, 50, 0.6f)]
    [InlineData(50, 20, 1.2f)]
    [InlineData(-50, 250, 2)]
    [InlineData(40, 40, 0)]
    public void AMoveTakesItsShareOfTheWholeTime(float from, float to, float seconds)
    {
        var bar = Bar();
        bar.OverrideDuration(2, 4);
        var move = bar.ShowProgressAsync(from, to, 0, 100);
        Assert.Equal(from / 100, _shown.Alpha);
        _host.Run(seconds - 0.05f);
        Assert.False(move.IsCompleted);
        _host.Run(0.1f);
        Assert.True(move.IsCompletedSuccessfully);
        Assert.Equal(to / 100, _shown.Alpha, 0.001f);
    }

    /// <summary>
    /// Each bar takes 1 s for its whole range, so together they need 1 s and in turn 2 s. The empty
    /// entry must be skipped, and 9.9 is cut to 9 in the text, not rounded.
    /// </summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 2)]
    public void AGroupMovesTogetherOrOneAfterTheOther(bool together, float seconds)
    {
        var (text, shown, played) = (new GenericTextProgressBar(), new ShownText(), new CountedScenario());
        text.progressTweener.text = shown;
        text.postProgressScenario = played;
        var group = Place(new ProgressBarComponents { barComponents = [Bar(), null, Place(text)], runParallel = together });
        var move = group.ShowProgressAsync(0, 9.9f, 0, 9.9f);
        _host.Run(seconds - 0.1f);
        Assert.Equal((false, 0), (move.IsCompleted, played.Played));
        _host.Run(0.2f);
        Assert.Equal((true, 1, "9/9"), (move.IsCompletedSuccessfully, played.Played, shown.Value));
    }

    [Fact]
    public void ABarThatIsSetWhileItMovesStaysThere()
    {
        var (text, shown) = (Place(new GenericTextProgressBar()), new ShownText());
        text.progressTweener.text = shown;
        foreach (var bar in new ProgressBarComponent[] { Bar(), text })
        {
            _ = bar.ShowProgressAsync(0, 9, 0, 10);
            _host.Run(0.3f);
            // Setting must also end the running move, or the last second below would carry the bar
            // on to 9.
            bar.SetProgress(2, 0, 10);
        }
        _host.Run(1);
        Assert.Equal((0.2f, "2/10"), (_shown.Alpha, shown.Value));
    }

    [Fact]
    public void ABarThatIsGoneCancelsItsMove()
    {
        var (bar, after) = (Bar(), new CountedScenario());
        bar.postProgressScenario = after;
        _host.RunFrame(0);
        var move = bar.ShowProgressAsync(0, 1, 0, 1);
        _host.Run(0.5f);
        bar.DestroyNow();
        Assert.Equal((true, 0), (move.IsCanceled, after.Played));
        // The bar stays where it was about halfway; it neither jumps to its end nor plays the
        // scenario that follows a finished move.
        Assert.InRange(_shown.Alpha, 0.4f, 0.9f);
        Assert.Throws<OperationCanceledException>(() => bar.SetProgress(1, 0, 1));
    }

    [Fact]
    public void AnAccessorFindsItsPropertyWhenItWakes()
    {
        // The value is set before the accessor is in the world, so it has to be kept and written
        // to Alpha once the property is found.
        var accessor = new GenericFloatAccessor { component = _shown, propertyName = nameof(CanvasGroup.Alpha), Value = 0.25f };
        var range = Place(new AccessorRangAdapter { accessor = accessor, min = 10, max = 20 });
        Place(accessor);
        Assert.Equal(0.25f, _shown.Alpha);
        // The range takes a share, not a value: 2 is beyond the full share of 1 and ends at max,
        // 20. Merely clamping 2 to the range would give 10. Reading returns the resulting number.
        range.Value = 2;
        Assert.Equal((20, 20), (_shown.Alpha, range.Value));
    }

    private GenericFloatProgressBar Bar()
    {
        var bar = Place(new GenericFloatProgressBar());
        bar.progressTweener._genericFloatAccessor = new CanvasGroupAccessor { _canvasGroup = _shown };
        return bar;
    }

    private T Place<T>(T component) where T : Component
    {
        _host.World.Add(new SceneObject().With(component));
        return component;
    }
}

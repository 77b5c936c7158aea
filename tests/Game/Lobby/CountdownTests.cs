/*
 * Covers how remaining seconds are written and how a countdown reports its end. The formats are
 * checked on a bare label. The countdown runs in a scene with a replaced clock, and Pass moves
 * clock, scene and beat together. Because the time provider is static, Dispose puts the default
 * back.
 */
using Nelvora.Core.Ticking;
using Nelvora.Engine.Canvases;
using Nelvora.Game.Gallery;
using Nelvora.Game.Lobby;
using Nelvora.Game.Tests.Persistence;
using static Nelvora.Game.Presentation.Theme.Pieces;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Tests.Lobby;

public sealed class CountdownTests : IDisposable
{
    private readonly ScreenHost _hand = new();
    private readonly StandingTime _clock = new();
    private readonly UpdateRunner _beat = new();
    private int _ends;

    public CountdownTests() => TimeProvider.Current = _clock;

    public void Dispose()
    {
        _beat.DeinitializeAsync();
        TimeProvider.ResetToDefault();
        _hand.Dispose();
    }

    /// <summary>
    /// Times below zero are written as zero. The size decides the form: 61 seconds are 01:01 or
    /// 1:01, 7260 are 2h 1m or 2:01:00, and at two days all four ways agree on 2d 0h.
    /// </summary>
    [Theory]
    [InlineData(-5, "00:00", "00:00", "00:00", "00:00")]
    [InlineData(59, "00:59", "00:59", "00:59", "00:59")]
    [InlineData(61, "01:01", "01:01", "1:01", "1:01")]
    [InlineData(7260, "2h 1m", "2h 1m", "2:01:00", "2:01:00")]
    [InlineData(86399, "23h 59m", "23h 59m", "23:59:59", "23:59:59")]
    [InlineData(172800, "2d 0h", "2d 0h", "2d 0h", "2d 0h")]
    public void ATimeIsWrittenInFourWays(int seconds, string usual, string noSpace, string booster, string tickets)
    {
        Assert.Equal(usual, Write(WatchFormatType.Default));
        Assert.Equal(noSpace, Write(WatchFormatType.NoSpace));
        Assert.Equal(booster, Write(WatchFormatType.TimeLimitedBooster));
        Assert.Equal(tickets, Write(WatchFormatType.Tickets));

        string Write(WatchFormatType format)
        {
            var label = new Text();
            new SecondsToWatchFormatHandler(label).Update(seconds, format);
            return label.Value;
        }
    }

    [Fact]
    public void ACountdownTellsItsEndOnceAndCanBeProlonged()
    {
        var label = Label("", Words, 300);
        var updater = new SecondsToWatchTimerUI(label).SceneObject.Add(new SecondsToWatchTimerEndDateTimeUpdater());
        _hand.Game.World.Add(Screen(updater));
        updater.EndDateTimeTimeOutAction += () => _ends++;
        updater.Initialize(_clock.LosAngeles.AddSeconds(0.5));
        Assert.True(_hand.Shows("00:00"));
        // The clock is now half a second past the end, but the end is told only with the next
        // pass, and the long one after that mustn't repeat it.
        Pass(1);
        Assert.Equal(0, _ends);
        Pass(1);
        Pass(5);
        Assert.Equal((1, true), (_ends, _hand.Shows("Finished")));
        // A later end starts the finished countdown again, so its end counts a second time.
        updater.SetEndTime(_clock.LosAngeles.AddSeconds(65));
        Pass(0);
        Assert.True(_hand.Shows("01:05"));
        Pass(70);
        Assert.Equal(2, _ends);
    }

    private void Pass(int seconds)
    {
        // The clock goes first, so that the scene and the beat both meet the new time.
        _clock.Time += TimeSpan.FromSeconds(seconds);
        _hand.Run(1.1f);
        _beat.Tick();
    }
}

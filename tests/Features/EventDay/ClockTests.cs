/*
 * Moves time forward while the game is closed, lets the lobby open, moves time back by the same
 * number of days, and checks that the streak and the golden tiles still have between one second
 * and four days left.
 */
using Nelvora.Game.Streaks;

namespace Nelvora.Features.Tests.EventDay;

/// <summary>Tests a machine whose clock was wrong once, and is right again.</summary>
public sealed class ClockTests
{
    [Theory]
    [InlineData(5)]
    [InlineData(72)]
    public void AfterTheClockRanAheadGoldenTilesAndStreakLastAsLongAsEver(int days)
    {
        using var events = new EventGame(level: 20);
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(days));
        events.Game.OpenLobby();
        events.Game.End();
        // An end stored during the 72-day visit would now lie about 72 days ahead, far over the
        // limit of 345,600 seconds.
        events.LetPass(TimeSpan.FromDays(-days));
        events.Game.OpenLobby();
        var (streak, longest) = (events.Get<IWinStreakService>(), (int)TimeSpan.FromDays(4).TotalSeconds);
        Assert.True(streak.TryGetRemainingDurationAsSeconds(out var seconds));
        Assert.InRange(seconds, 1, longest);
        Assert.InRange(events.Get<IGoldenTileService>().GetRemainingDurationAsSeconds(), 1, longest);
    }
}

/*
 * Checks how a level of three boards, with the ids 12, 7 and 301 and the tile counts 5, 6 and 7,
 * takes over new counts and seeds. xUnit creates the class anew for each case, so no adjustment
 * reaches the next one.
 */
using Core.GameLoop;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Tests.LevelEvents;

public class LevelPropertyTests
{
    private readonly LevelProperty _level = new(
        new UniqTileCountLevelModel([new(12, 5), new(7, 6), new(301, 7)], duration: 90, isTimer: true), isDailyQuiz: false, tryCount: 0);

    /// <summary>
    /// The 3 is not taken and its board stays at 6, while 4 and 9 are. Two counts for three boards
    /// change nothing.
    /// </summary>
    [Theory]
    [InlineData("4 3 9", "4 6 9", true)]
    [InlineData("4 9", "5 6 7", false)]
    [InlineData("", "5 6 7", false)]
    public void BalancingChangesOnlyWhatFits(string splits, string expected, bool isAdjusted)
    {
        _level.AdjustUniqTileCounts([.. splits.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)]);
        Assert.Equal(expected, string.Join(' ', _level.boardProperties.Select(board => board.uniqTileCount)));
        Assert.Equal(isAdjusted, _level.UniqTileAdjusted);
    }

    [Fact]
    public void BoardsWithoutASeedKeepTheirs()
    {
        _level.AdjustSeeds([("a", 3), ("b", 4)]);
        Assert.Equal([3, 4, 0], _level.boardProperties.Select(board => board.dlbSeed));
        Assert.Equal("12-7-301", _level.GetLevelId());
    }
}

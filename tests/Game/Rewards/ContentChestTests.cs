/*
 * Checks where a player stands on the road of content chests. Each test sets a configuration and
 * the player's progress, initializes ContentChestManager and reads the result through Place as one
 * tuple. All of this state sits behind static classes, so configuration and progress must be set
 * before Initialize.
 */
using Data.DataBaseNS;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Rewards.ContentChests;

namespace Nelvora.Game.Tests.Rewards;

public sealed class ContentChestTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    /// <summary>Everybody plays the last block, even if they reach it late.</summary>
    [Theory]
    [InlineData(1, 0, 1, 1, 1, 0)]
    [InlineData(3, 1, 0, 0, 2, 1)]
    [InlineData(50, 1, 0, 0, 2, 1)]
    public void LevelsThatWereWonBeforeCount(int progress, int block, int step, int levels, int steps, int theme)
    {
        // Progress 1 claims the step of 0 levels and leaves one level in the next. Progress 3
        // claims both steps of the first block, and its third level isn't carried into the last
        // block.
        Configure([0, 2], [2, 2]);
        PlayerData.Progress = progress;
        ContentChestManager.Initialize();
        Assert.Equal((block, step, levels, steps, theme), Place());
        ContentChestManager.Initialize();
        Assert.Equal((block, step, levels, steps, theme), Place());
    }

    [Fact]
    public void AnotherConfigurationKeepsWhatWasDone_AndThenTheOffSeasonBegins()
    {
        Configure([0, 2], [2, 5]);
        PlayerData.Progress = 2;
        ContentChestManager.Initialize();
        ContentChestData.IncreaseOneLevelCount();
        // The number of claimed steps, 2, finds the new place: the third step of the first block.
        // The level counted for the old step is dropped.
        Configure([0, 2, 1], [2]);
        ContentChestManager.Initialize();
        Assert.Equal((0, 2, 0, 2, 1), Place());

        // The steps left need 1 and 2 levels, so the third win ends the road. Later calls return
        // true and count up to 10.
        for (var i = 0; i < 3; i++)
            Assert.False(ContentChestData.IncreaseOneLevelCount());
        Assert.Equal((2, 2), ContentChestData.GetCompleteRatio(false));
        for (var i = 0; i < 9; i++)
            Assert.True(ContentChestData.IncreaseOneLevelCount());
        Assert.Equal((9, 10), ContentChestData.GetCompleteRatio(true));
        ContentChestData.IncreaseOneLevelCount();
        Assert.Equal((10, 10), ContentChestData.GetCompleteRatio(true));
    }

    private static (int Block, int Step, int Levels, int Steps, int Theme) Place()
    {
        var model = ContentChestManager.ContentChestDataModel;
        return (
            model.contentBlock, model.contentBlockStepIndex, model.contentBlockStepLevelCount,
            model.totalClaimedContentBlockStep, model.activeThemeId);
    }

    private static void Configure(params int[][] blocks)
    {
        // The counter runs on across blocks: [0, 2], [2, 2] gets the themes 0, 1 and 2, 3.
        var theme = 0;
        ContentChestConfigData.InitializeConfig(new ContentChestConfigDataModel
        {
            contentChestBlocks = [.. blocks.Select(levels => new ContentChestBlock
            {
                contentChestBlockSteps = [.. levels.Select(count => new ContentChestBlockStep { levelCount = count, themeId = theme++ })],
            })],
        });
    }
}

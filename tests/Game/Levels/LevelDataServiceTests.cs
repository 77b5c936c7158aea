/*
 * Checks how LevelDataService loads and keeps the texts of levels. FakeLevels answers from a
 * lambda, so a captured variable or the index decides what a download brings, and Host.Finish
 * completes each load before its result is compared.
 */
using Levels;

namespace Nelvora.Game.Tests.Levels;

public sealed class LevelDataServiceTests
{
    [Fact]
    public void DownloadedLevelsAreKeptUntilTheNextDownload()
    {
        using var levels = new LevelsFixture();
        var data = levels.Container.Resolve<LevelDataService>();
        var text = "first";
        var source = new FakeLevels(_ => text);
        data.SetLevelFileSource(source);
        Assert.Equal("first", levels.Host.Finish(data.LoadLevel(7, useCache: true)));
        text = "second";
        // The source already says "second", so "first" can only come from the cache. The load
        // after it goes past the cache and replaces the entry.
        Assert.Equal("first", levels.Host.Finish(data.LoadLevel(7, useCache: true)));
        Assert.Equal("second", levels.Host.Finish(data.LoadLevel(7, useCache: false)));
        text = null!;
        // A download without a result gives null although a text is cached, but it must not
        // overwrite that text.
        Assert.Null(levels.Host.Finish(data.LoadLevel(7, useCache: false)));
        Assert.Equal("second", levels.Host.Finish(data.LoadLevel(7, useCache: true)));
        Assert.Equal([7], data.GetAllCachedLevelIds());
        data.ClearCache();
        Assert.Empty(data.GetAllCachedLevelIds());
    }

    [Fact]
    public void LevelsWithoutAPathDoNotShareAFile()
    {
        using var levels = new LevelsFixture();
        var data = levels.Container.Resolve<LevelDataService>();
        data.SetLevelFileSource(new FakeLevels(index => $"{index}"));
        Assert.Equal("-1", levels.Host.Finish(data.LoadLevel(-1, useCache: true)));
        // If both loads shared one entry, this one would give back "-1".
        Assert.Equal("-2", levels.Host.Finish(data.LoadLevel(-2, useCache: true)));
    }
}

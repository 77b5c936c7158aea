/*
 * Checks how the boards of secondary stages are downloaded, kept on the device and fetched again.
 * The test class is itself the source of the files: it notes each request and answers with a text
 * made from the requested path, or with null while it is set unreachable. NewRun builds a fresh
 * loader over the same folder, which is how the tests imitate a restart of the game.
 */
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.Levels.Runtime;
using Quillfen.Nelvora.SecondaryProgression.Runtime;

namespace Nelvora.Game.Tests.MiniGames;

/// <summary>Stages beside the levels, whose boards are downloaded.</summary>
public sealed class SecondaryStagesTests : ISecondaryLevelFileSource, IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("stages").FullName;
    private readonly NetworkFixture _services;
    private readonly List<string> _asked = [];
    private bool _isReachable = true;

    public SecondaryStagesTests() => _services = new NetworkFixture(new Uri("http://127.0.0.1:1/"), _folder);

    public void Dispose()
    {
        _services.Dispose();
        TemporaryFolder.Delete(_folder);
    }

    [Fact]
    public void EachLevelIsFetchedOnce_AndTwoFoldersMayUseOneName()
    {
        var stages = NewRun();
        // Both preloads start before either is awaited, so the two files named "1.json" are on
        // their way at the same time.
        Assert.True(_services.Complete(Together(stages.PreloadLevels(0, 2), stages.PreloadLevels(1, 5))));
        // Sorted, because the order of requests isn't part of the rule. A file fetched twice would
        // appear twice.
        Assert.Equal(["summer/1.json", "winter/1.json"], _asked.Order());
        Assert.Equal(("level of summer/1.json", "level of winter/1.json"), (stages.GetCachedLevelJson("a"), stages.GetCachedLevelJson("b")));

        // In the next run, they are on the device.
        _isReachable = false;
        // The new loader has nothing in memory and the source gives null, so the text can only
        // come from the folder.
        Assert.Equal("level of winter/1.json", _services.Complete(NewRun().LoadLevelJson("b")));
    }

    [Fact]
    public void FailedDownloadsAreRepeated_EvenIfTheFileIsEmpty()
    {
        _isReachable = false;
        var stages = NewRun();
        Assert.False(_services.Complete(stages.PreloadLevels(0, 2)));
        _isReachable = true;
        Assert.Equal("level of summer/1.json", _services.Complete(stages.LoadLevelJson("a")));
        // An empty file on the device must count as missing. A new run is needed to see this,
        // since the present loader may still hold the text.
        foreach (var file in Directory.GetFiles(Path.Combine(_folder, "SecondaryStages")))
            File.WriteAllText(file, "");
        Assert.Equal("level of summer/1.json", _services.Complete(NewRun().LoadLevelJson("a")));
    }

    string ISecondaryLevelFileSource.GetLevelAssetPath(string levelId) => levelId;

    async Task<string?> ISecondaryLevelFileSource.GetLevel(string levelId, string? configurationRef)
    {
        // Noted before the wait and before the result is known, so failed requests count too.
        _asked.Add(configurationRef!);
        // Gives other requests the chance to start before this one is answered.
        await Wait.NextFrame();
        return _isReachable ? $"level of {configurationRef}" : null;
    }

    private static async Task<bool> Together(Task<bool> one, Task<bool> other) => await one && await other;

    /// <summary>
    /// The loader and its data service are new each time; the folder behind the file system and the
    /// list of requests are shared between runs.
    /// </summary>
    private SecondaryProgressionStageLoader NewRun()
    {
        var logger = _services.Get<ILogger>();
        var stages = new SecondaryProgressionStageLoader(
            logger, new SecondaryProgressionStageDataService(this, _services.Get<IFileSystem>(), logger));
        stages.SetConfig(new SecondaryProgressionConfig
        {
            Stages = [new() { Id = "a", configurationRef = "summer/1.json" }, new() { Id = "b", Index = 1, configurationRef = "winter/1.json" }],
        });
        return stages;
    }
}

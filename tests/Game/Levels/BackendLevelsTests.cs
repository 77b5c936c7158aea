/*
 * Runs a backend and the whole game in one process and checks that the game plays the level the
 * backend lists, with its time and its file. The test fills a content folder with a board and a
 * catalogue, starts the backend on it and gives its address to the game. Apart blocks until the
 * backend has started or stopped, whereas Fetch is waited for by letting the game run on.
 */
using Core.BackendEnvironments;
using Levels.FileSource;
using Nelvora.Backend;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using Nelvora.Game.Tests.StartUp;
using Nelvora.Tests;

namespace Nelvora.Game.Tests.Levels;

public sealed class BackendLevelsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("backend").FullName;

    [Fact]
    public void TheBackendChoosesThePlayersLevelsAndTheirTime()
    {
        var board = Path.Combine(Directory.CreateDirectory(Path.Combine(_folder, "levels")).FullName, "Seventh.json");
        // The shipped board of level 7 under another name, so that the path "levels/Seventh.json"
        // can only come from the catalogue below.
        File.Copy(Path.Combine(AppContext.BaseDirectory, "content", "levels", "Level_7.json"), board);
        File.WriteAllText(Path.Combine(_folder, "levels", "catalogue.json"), """
            {"levelData": [{"uniqTileBoardModels": [{"levelId": "Level_7", "assetPath": "levels/Seventh.json", "duration": 77}]}]}
            """);
        // Port 0 lets the system choose a free port; the real address is known only after the
        // start.
        var backend = Apart(() => BackendServer.Start(new BackendOptions { Port = 0, DataFolder = Path.Combine(_folder, "data"), ContentFolder = _folder }));
        using (var game = new RunningGame(() => GameHost.Current.Part<BackendAddress>().Url = backend.Address))
        {
            game.Until(static () => LevelManager.Instance?.levelState == LevelState.InLevel);
            Assert.Equal("7", LevelManager.Instance!.LevelController.CurrentLevelProperty?.GetLevelId());
            Assert.Equal(77, ServiceLocator.Get<ITimeBaseLevelDataController>()!.GetLevelConfigData(7)?.duration);

            var source = ServiceLocator.Get<ILevelFileSource>()!;
            Assert.Equal("levels/Seventh.json", source.GetLevelAssetPath(7));
            var texts = new List<string?>();
            Fetch(source, texts).Forget();
            game.Until(() => texts.Count == 1);
            Assert.Equal([File.ReadAllText(board)], texts);
        }
        Apart(async () =>
        {
            await backend.DisposeAsync();
            return true;
        });
    }

    public void Dispose() => TemporaryFolder.Delete(_folder);

    /// <summary>
    /// The entry is added only when the load has ended, so the length of the list tells the waiting
    /// test that it is done.
    /// </summary>
    private static async Task Fetch(ILevelFileSource source, List<string?> texts) => texts.Add(await source.GetLevel(7));

    /// <summary>The game's frames stand still meanwhile.</summary>
    private static T Apart<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();
}

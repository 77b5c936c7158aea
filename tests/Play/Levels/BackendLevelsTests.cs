/*
 * Runs the whole game against a backend with its own content folder, and checks that levels, their
 * time and their help for repeated attempts come from there. The constructor fills the folder
 * before it starts the backend, Play points a new game to that address and waits until a level
 * runs, and Dispose stops the backend before its folder is deleted.
 */
using Core.BackendEnvironments;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Levels.FileSource;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;

namespace Nelvora.Game.Tests.Levels;

/// <summary>A backend that has only one level, which is the game's seventh.</summary>
public sealed class BackendLevelsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("levels").FullName;
    private readonly string _board;
    private readonly TestBackend _backend;

    public BackendLevelsTests()
    {
        _board = Path.Combine(Directory.CreateDirectory(Path.Combine(_folder, "levels")).FullName, "Seventh.json");
        File.Copy(Path.Combine(AppContext.BaseDirectory, "content", "levels", "Level_7.json"), _board);
        // The level keeps its id, but its path and duration are set here, and the tests expect
        // exactly these two.
        File.WriteAllText(Path.Combine(_folder, "levels", "catalogue.json"), """
            {"levelData": [{"uniqTileBoardModels": [{"levelId": "Level_7", "assetPath": "levels/Seventh.json", "duration": 77}]}]}
            """);
        _backend = new TestBackend(usual => usual with { ContentFolder = _folder });
    }

    public void Dispose()
    {
        _backend.Dispose();
        TemporaryFolder.Delete(_folder);
    }

    [Fact]
    public void TheBackendChoosesThePlayersLevelsAndTheirTime()
    {
        using var game = Play();
        Assert.Equal("7", LevelManager.Instance!.LevelController.CurrentLevelProperty?.GetLevelId());
        Assert.Equal(77, ServiceLocator.Get<ITimeBaseLevelDataController>()!.GetLevelConfigData(7)?.duration);

        var source = ServiceLocator.Get<ILevelFileSource>()!;
        Assert.Equal("levels/Seventh.json", source.GetLevelAssetPath(7));
        var texts = new List<string?>();
        // Not awaited, because the answer only arrives while the game runs frames. Until runs them
        // and ends once Fetch has added the text.
        Fetch(source, texts).Forget();
        game.Until(() => texts.Count == 1);
        Assert.Equal([File.ReadAllText(_board)], texts);
    }

    [Fact]
    public void ALevelGetsEasierAfterManyAttempts()
    {
        using var game = Play();
        var levels = ServiceLocator.Get<ILevelStateService>()!;
        // The first two attempts get no change, the third and fourth -8 and the fifth -15.
        Assert.Equal([null, null, -8, -8, -15], Enumerable.Range(1, 5).Select(attempt => levels.GetDlbData()?.GetXpTreatment(0, attempt)));
        Assert.Equal([0, 4, 4, 4, 5], Enumerable.Range(1, 5).Select(attempt => levels.GetDlbData()?.GetExtraBatteriesTreatment(0, attempt)));

        // Players whose levels come from the game's own lists request each level, and get only that one.
        ServiceLocator.Get<IConfigDefaultsService>()!.Init([], []);
        LevelOptionsData.Instance.model.attemptNumber = 3;
        NelvoApplication.RootContainer.Create<RequestsLevelStateDataCommand>(DlbRequestsType.LevelStart).Execute();
        // The answer for a single level has no ProgressionLevels, so their absence shows that it
        // has replaced the list.
        game.Until(() => levels.LevelStateData?.ProgressionLevels == null);
        // The single level has to give the fourth attempt the same -8 as the list did.
        Assert.Equal(-8, levels.GetDlbData()?.GetXpTreatment(0, 4));
        // Requesting the level must not count as another attempt.
        Assert.Equal(3, LevelOptionsData.Instance.model.attemptNumber);
    }

    private WholeGame Play()
    {
        // Set in the callback because GameHost.Current has to be this game's host.
        var game = new WholeGame(() => GameHost.Current.Part<BackendAddress>().Url = _backend.Address);
        game.Start();
        game.Until(static () => LevelManager.Instance?.levelState == LevelState.InLevel);
        return game;
    }

    private static async Task Fetch(ILevelFileSource source, List<string?> texts) => texts.Add(await source.GetLevel(7));
}

using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Levels.Difficulty;

public interface ILevelDifficultyAnalyticService
{
    LevelDifficulty GetLevelDifficultyForAnalytic();
}

/// <summary>During a level, reports the difficulty with which it began: the player's progress may have moved on.</summary>
public sealed class LevelDifficultyAnalyticService(ILevelDifficultyService difficultyService, IGameStateManager game)
    : GameService, ILevelDifficultyAnalyticService
{
    private LevelDifficulty _cachedLevelDifficulty;

    public override Task InitializeAsync()
    {
        // The reports of its beginning come before it can be played.
        Listen<LevelPreAttemptSignal>(Remember);
        Listen<LevelStartSignal>(Remember);
        return Task.CompletedTask;
    }

    public LevelDifficulty GetLevelDifficultyForAnalytic() =>
        game.GameState == GameState.NORMALSEQUENCE ? _cachedLevelDifficulty : difficultyService.GetLevelDifficultyForProgress();

    private void Remember() => _cachedLevelDifficulty = difficultyService.GetLevelDifficultyForProgress();
}

[RootInstaller]
public sealed class LevelDifficultyInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<LevelDifficultyService>().As<ILevelDifficultyDataService>().As<ILevelDifficultyService>().Single();
        container.Bind<LevelDifficultyAnalyticService>().AsInterfaces().AsSelf().Single();
    }
}

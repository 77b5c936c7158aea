/*
 * Checks how the difficulty of a level is found and reported, and how the result of a level is
 * passed on. LevelDifficultyService takes its lists from LevelDifficultyConfigData.Instance.model
 * and the player's position from the records Masters and Progress. That model is shared through a
 * static instance, so a test that builds the service sets the model itself first.
 */
using Data.DataBaseNS;
using Levels.Difficulty;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Levels;
using Nelvora.Game.Masters;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Tests.Levels;

public sealed class LevelDifficultyTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// After a win the progress already points to the next level, so the second value belongs to
    /// the progress minus 1: at 4 the level is SuperHard, and 3, the one just won, is Hard. The 3
    /// is in both lists and counts as Hard. A master's progress is the 7 from Masters, not the 3: 7
    /// is SuperHard, and the 6 before it gives EGT. When disabled, the lists have no effect.
    /// </summary>
    [Theory]
    [InlineData(false, 3, false, LevelDifficulty.Normal, LevelDifficulty.Normal)]
    [InlineData(true, 3, false, LevelDifficulty.Hard, LevelDifficulty.Normal)]
    [InlineData(true, 4, false, LevelDifficulty.SuperHard, LevelDifficulty.Hard)]
    [InlineData(true, 0, false, LevelDifficulty.Normal, LevelDifficulty.Normal)]
    [InlineData(true, 3, true, LevelDifficulty.SuperHard, LevelDifficulty.EGT)]
    public void TheListsTellWhichLevelsAreHard(bool isEnabled, int progress, bool isMaster, LevelDifficulty now, LevelDifficulty afterAWin)
    {
        LevelDifficultyConfigData.Instance.model = new()
        {
            enabled = isEnabled,
            hardProgressList = [3],
            superHardProgressList = [3, 4],
            superHardNelvoMasterProgressList = [7],
        };
        var service = new LevelDifficultyService(
            new Masters(isMaster), new HoleGameConfigService(new FakeLogger(), new FakeToggles()), new NoLevelRecovery(), new Progress(progress));
        Assert.Equal((now, afterAWin), (service.GetLevelDifficultyForProgress(), service.GetLevelDifficultyForProgressForLevelWin()));
    }

    [Fact]
    public async Task ReportsOfALevelsBeginningTellItsOwnDifficulty()
    {
        var manager = IdleService.Serve(new GameStateManager());
        _host.World.Add(new SceneObject().With(manager));
        manager.SetGameState(GameState.NORMALSEQUENCE);
        LevelDifficultyConfigData.Instance.model = new() { enabled = true, hardProgressList = [3] };
        var reported = new LevelDifficultyAnalyticService(new LevelDifficultyService(
            new Masters(false), new HoleGameConfigService(new FakeLogger(), new FakeToggles()), new NoLevelRecovery(), new Progress(3)),
                new GameStateManagerWrapper());
        await reported.InitializeAsync();
        SignalBus.Get<LevelPreAttemptSignal>().Invoke();
        // Progress 3 is in the hard list. The rule for a won level would look at 2 instead and
        // give Normal.
        Assert.Equal(LevelDifficulty.Hard, reported.GetLevelDifficultyForAnalytic());
        await reported.DeinitializeAsync();
    }

    [Fact]
    public async Task OnlyTheLastReportOfALevelIsTold()
    {
        var service = new LevelResultService();
        await service.InitializeAsync();
        List<LevelResultKind> told = [];
        service.Register(data => told.Add(data.LevelResultKind));
        service.OnLevelResult(LevelKind.Normal, LevelResultKind.Revive);
        service.OnLevelResult(LevelKind.Normal, LevelResultKind.Lose);
        // Nothing is told before this signal. It passes on the last report, Lose, and clears it,
        // so the second signal can only tell None.
        SignalBus.Get<LevelConcludedSignal>().Invoke();
        SignalBus.Get<LevelConcludedSignal>().Invoke();
        await service.DeinitializeAsync();
        Assert.Equal([LevelResultKind.Lose, LevelResultKind.None], told);
    }

    /// <summary>
    /// The progress of 7 is only in the masters' list, so the result shows whether this progress
    /// was asked or the one in Progress.
    /// </summary>
    private sealed record Masters(bool Joined) : INelvoMasterProgressService
    {
        public int GetProgress() => 7;
        public bool HasJoined() => Joined;
        public LobbyButtonState GetLobbyButtonState() => LobbyButtonState.Normal;
        public string GetNelvoMastersId() => "";
    }

    /// <summary>
    /// The positional parameter becomes the property GetProgress, which fulfils the interface
    /// without further code.
    /// </summary>
    private sealed record Progress(int GetProgress) : IPlayerProgress
    {
        public int GetRound => -1;
    }
}

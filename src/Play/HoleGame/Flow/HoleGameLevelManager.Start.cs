using Analytics.GameStats;
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.Level.Scripts.Actions;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Presentation.Sounds;
using NewBoardEngine.Blockers;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>The start of a level.</summary>
public partial class HoleGameLevelManager
{
    private const int LessonPriority = 10;

    /// <summary>Everything that the start costs is saved in one write, or not at all.</summary>
    public override void LevelInitialize(LevelEntranceDetails details) => BaseData.SaveTogether(() => Begin(details));

    private void Begin(LevelEntranceDetails details)
    {
        // If the player comes straight from the last level, its board is still there. It has to end first: ended later, it would also
        // remove the boosters chosen for this level.
        _holeGameController.DeinitializeLevel();
        // A player who continues without passing the lobby misses the place where new levels end the masters' rounds, so that is checked here.
        if (!ContinuesBrokenLevel)
            _contentBlocks.TryQuitEGT();
        _levelPrizes.Keep(() => EventManager.InvokePreLevelInitializeEvent(details));
        LevelHistoryData.AddToLevelHistory(details);
        EaseLevel(details);
        SetPlayScreen(PlayScreen, details);
        PlayerData.LevelStartCount++;
        MusicManager.Instance?.StartGameMusic(PlayerData.LevelStartCount, isDaily: false);
        MusicManager.Instance?.ContinueAtmosphereMusic();
        levelState = LevelState.InLevel;
        levelGameState = details.gameState;
        BombExplosionOccured = false;
        BeginAttempt(details);
        var isBonusLevel = details.levelProperty?.IsBonusLevel == true;
        var (levelId, layout, time) = ContinuesBrokenLevel ? TakeBrokenLevel() : ValidateLevelData(details.levelProperty?.duration ?? 0);
        if (!ContinuesBrokenLevel && !isBonusLevel)
            SignalBus.Get<SaveAsBackupLevelSignal>().Invoke(new SaveAsBackupLevelPayload(levelId, time));
        _holeGameController.StartLevel(layout, time.duration, time.endTimeIndication, levelId, isBonusLevel);
        GameStatsManager.OnLevelStart(details);
        EventManager.InvokeLevelInitializeEvent(details);
    }

    /// <summary>Makes the level easier if this player needs that.</summary>
    private void EaseLevel(LevelEntranceDetails details)
    {
        var level = _levelProgressService.GetCurrentLevelProperty();
        _container.Create<ApplyDlbTreatmentCommand>().Execute();
        _container.Create<AdjustLevelCommand>(level).Execute();
        details.levelProperty = level;
    }

    private void BeginAttempt(LevelEntranceDetails details)
    {
        if (!ContinuesBrokenLevel)
            _levelAttemptNumberService.IncreaseLevelAttemptNumber();
        SignalBus.Get<LevelPreAttemptSignal>().Invoke();
        LevelController.LevelInitialize(details);
        if (_levelWinStreakService is { } presents)
            presents.InitialProgress = presents.GetCurrentStep();
        if (_generalLevelWinStreakService is { } streak)
            streak.InitialProgress = streak.GetGeneralLevelWinStreak();
    }

    public override void LevelStart(LevelEntranceDetails details)
    {
        SignalBus.Get<LevelStartSignal>().Invoke();
        EventManager.InvokeLevelStartEvent(details);
        SignalBus.Get<EnableUserInputSignal>().Invoke(true);
        SubscribeLevelSignals();
        _levelAttemptController.SaveAttemptStartedTime();
        AddGameActionSequences();
    }

    /// <summary>Queues the popups and lessons that the player sees before the level's clock starts.</summary>
    private void AddGameActionSequences()
    {
        var steps = new PrioritisedActionSequence();
        steps.AddAction(_container.Create<BlockerShowTutorialAction>(ContinuesBrokenLevel, LessonPriority));
        _actionSequencer.AddAction(SequenceKind.Level, LevelGameActionCreator.CreateLevelAction(steps));
    }

    public override void LevelRestart(LevelEntranceDetails details)
    {
        _goldenTileQuestController.ClearCollectedGoldenTiles();
        LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.LevelFailed);
        // Ends the last attempt and drops its saved state. Otherwise, a resumed level would begin as it was left.
        SignalBus.Get<LevelAttemptOverSignal>().Invoke();
        LevelInitialize(details);
        LevelStart(details);
        EventManager.InvokeLevelRestartEvent(details);
        GameStatsManager.OnLevelRestart();
    }
}

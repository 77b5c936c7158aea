/*
 * Brings a level from its entrance details to a running state. LevelInitialize prepares the
 * attempt, gets board and time either from a snapshot or from the level services, and hands them
 * to the hole game controller. LevelStart then opens user input and subscribes to the level's
 * signals. Both sources return the same tuple or throw, so the controller never starts without a
 * layout and a time.
 */
using Core.Event;
using Core.Signal;
using Levels;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Into the level.</summary>
public sealed partial class HoleGameLevelManager
{
    public override void LevelInitialize(LevelEntranceDetails details)
    {
        BeginLevel(details);
        OnLevelInitialize(details);
        // Both branches run after OnLevelInitialize and may throw; by then the attempt is counted,
        // but the controller has not started.
        var (levelId, layout, time) = ContinuesBrokenLevel ? TakeBrokenLevel() : ValidateLevelData();
        _holeGameController.StartLevel(
            layout.HoleGameLayout!, time.duration, time.endTimeIndication, levelId, details.levelProperty?.IsBonusLevel == true);
        GameStatsManager.OnLevelStart(details);
        EventManager.InvokeLevelInitializeEvent(details);
    }

    protected override void OnLevelInitialize(LevelEntranceDetails details)
    {
        // Going on with a broken-off level is still the same attempt, so the number rises only for
        // a fresh one.
        if (!ContinuesBrokenLevel)
            _levelAttemptNumberService?.IncreaseLevelAttemptNumber();
        SignalBus.Get<LevelPreAttemptSignal>().Invoke();
        LevelController.LevelInitialize(details);
        // The step at the start is kept as a baseline against which later progress can be
        // measured. Without the service nothing happens.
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
        _levelAttemptController?.SaveAttemptStartedTime();
    }

    public override void LevelRestart(LevelEntranceDetails details)
    {
        RepeatLevel(details);
        SignalBus.Get<LevelAttemptOverSignal>().Invoke();
        GameStatsManager.OnLevelRestart();
    }

    private (int LevelId, HoleGameBoardLayoutData Layout, TimeBaseLevelConfigData Time) TakeBrokenLevel()
    {
        const string Clock = TimeBaseLevelConst.TimeBaseLevelRecoveryDomain;
        // Everything has to be there: the recovery data, a layout with a board, and a clock with
        // its configuration. The || stops at the first gap, so the clock is read only when the
        // provider exists.
        if (_snapshotProvider is not { LoadedSnapshot.HoleGameRecoverySnapshotData: { } kept, LevelLayoutData: HoleGameBoardLayoutData { HoleGameLayout: not null } layout }
            || !_snapshotProvider.TryLoadGameStateData<TimeBaseLevelRecoveryData>(Clock, out var clock) || clock.levelConfig is not { } time)
            throw new InvalidOperationException("The level that was broken off has no board or no time.");
        return (kept.LevelId, layout, time);
    }

    private (int LevelId, HoleGameBoardLayoutData Layout, TimeBaseLevelConfigData Time) ValidateLevelData()
    {
        const string Here = "HoleGameLevelManager.ValidateLevelData: ";
        var levels = ServiceLocator.Get<ILevelService>();
        // Takes the first ID and ignores the rest: [7, 9] gives 7. A missing service, a null list
        // and an empty list all fail the pattern and end in the exception.
        if (levels?.GetBoardIdsForCurrentAttempt(GameState.NORMALSEQUENCE, _masters!) is not [var levelId, ..])
            throw new InvalidOperationException(Here + "No valid board IDs found for current attempt.");
        if (levels.GetBoard(levelId) is not HoleGameBoardLayoutData { HoleGameLayout: not null } layout)
            throw new InvalidOperationException($"{Here}Level data not found for board ID: {levelId}.");
        // One yes is enough. A missing service or provider gives null, which compared with true
        // counts as no.
        var isInRounds = ServiceLocator.Get<IContentBlockService>()?.IsAlreadyEnteredEGT == true || _snapshotProvider?.IsSnapshotFromExpiredEgt == true;
        // The time is looked up by a text key, for example "Level_12" for board 12.
        var time = _timeBaseLevelDataController.GetLevelConfigData(isInRounds, $"Level_{levelId}")
            ?? throw new InvalidOperationException($"{Here}No duration is known for board ID: {levelId}.");
        return (levelId, layout, time);
    }
}

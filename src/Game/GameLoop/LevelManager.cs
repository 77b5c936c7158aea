using Core.BoardNS;
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.InLevelTutorialFlow;
using Modules.Level.Scripts.Actions;
using Modules.Level.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Analytics;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.GameLoop;

public enum LevelState { LevelWon, LevelFailed, LevelCancelled, InLevel, Other }

/// <summary>Carries one level from its start to its end. Each mode of the game replaces some of the steps; their order stays.</summary>
public abstract partial class LevelManager : GameView
{
    private const string PlayOnScreen = "PlayOnScreenLifeSystem";

    private static readonly PerRun<LevelManager?> Current = new(static () => null);

    protected FailReason _failReason;
    protected ILevelProgressService? _levelProgressService;
    protected ILevelRecoveryModeStateProvider? _snapshotProvider;

    public static LevelManager? Instance
    {
        get => Current.Value;
        protected set => Current.Value = value;
    }

    public LevelState levelState { get; protected set; } = LevelState.Other;
    public GameState levelGameState { get; protected set; }
    public LevelController LevelController { get; } = new();
    public PlayScreenBase? playScreen { get; protected set; }

    public bool BombWentOff => _failReason == FailReason.BOMB;
    public bool MoreTimeReason => _failReason == FailReason.TIMESISUP;
    public string LevelFailReason => EnumToText.FailReasonToText(_failReason);
    public bool AnyBombExplodedInLevel => BombExplosionOccured;

    /// <summary>Of the older calendar: the day that is played, and its boards.</summary>
    public virtual string DailyQuestDate => "";
    public virtual string? DailyQuestBoards => null;

    /// <summary>In this level, whether it went on after that or not.</summary>
    public bool BombExplosionOccured { get; set; }

    protected bool ContinuesBrokenLevel => _snapshotProvider?.IsSnapshotLoaded == true;

    protected static ScreenManager? Screens => UIContainer.Instance?.screenManager;

    /// <summary>Takes the place of the manager of the last level.</summary>
    public virtual void Initialize()
    {
        if (Instance != this)
            Instance?.Destroy();
        Instance = this;
        SceneObject.With(LevelController);
        _levelProgressService = ServiceLocator.Get<ILevelProgressService>();
        _snapshotProvider = ServiceLocator.Get<ILevelRecoveryModeStateProvider>();
    }

    public virtual void LevelInitialize(LevelEntranceDetails details)
    {
        BeginLevel(details);
        OnLevelInitialize(details);
        GameStatsManager.OnLevelStart(details);
        EventManager.InvokeLevelInitializeEvent(details);
    }

    /// <summary>The level as it was made, and then eased for this player.</summary>
    protected virtual void SetLevelProperty(LevelEntranceDetails details)
    {
        if (_levelProgressService?.GetCurrentLevelProperty() is not { } level)
            return;
        NelvoApplication.RootContainer.Create<ApplyDlbTreatmentCommand>().Execute();
        NelvoApplication.RootContainer.Create<AdjustLevelCommand>(level).Execute();
        details.levelProperty = level;
    }

    protected virtual void SetPlayScreen(LevelEntranceDetails details) => TakePlayScreen("PlayScreen", details);

    protected virtual void OnLevelInitialize(LevelEntranceDetails details)
    {
        if (details.gameState == GameState.NORMALSEQUENCE && !ContinuesBrokenLevel)
            ServiceLocator.Get<ILevelAttemptNumberService>()?.IncreaseLevelAttemptNumber();
        LevelController.LevelInitialize(details);
        Screens?.OpenScreen("PlayScreen", new ScreenArguments(PlayerData.Progress, PlayerData.Round, GameSettingsData.IsTimer));
    }

    public virtual void LevelStart(LevelEntranceDetails details)
    {
        SignalBus.Get<LevelStartSignal>().Invoke();
        AddGameSequences(details.gameState);
        SignalBus.Get<EnableUserInputSignal>().Invoke(true);
        ServiceLocator.Get<LevelAnalyticsService>()?.SendLevelInitializationFinished(details.gameState);
        EventManager.InvokeLevelStartEvent(details);
    }

    /// <summary>What the player sees of a level before it can be played, while its clock stands.</summary>
    public void AddGameSequences(GameState gameState)
    {
        var steps = new PrioritisedActionSequence();
        steps.AddAction(new LevelGameSequenceFinished(int.MaxValue, gameState));
        ServiceLocator.Get<IInLevelTutorialFlowController>()?.TryAddInLevelTutorialGameAction(0, steps);
        ServiceLocator.Get<IActionSequencerService>()?.AddAction(SequenceKind.Level, LevelGameActionCreator.CreateLevelAction(steps));
    }

    public virtual void LevelRestart(LevelEntranceDetails details)
    {
        SignalBus.Get<InitializeSeedSignal>().Invoke();
        GameStatsManager.OnLevelRestart();
        RepeatLevel(details);
        SignalBus.Get<LevelAttemptOverSignal>().Invoke();
    }

    protected override void OnDestroy()
    {
        if (Instance == this)
            Instance = null;
    }

    /// <summary>What every start of a level begins with.</summary>
    protected void BeginLevel(LevelEntranceDetails details)
    {
        ServiceLocator.Get<LevelAnalyticsService>()?.SendLevelInitializationStarted(details.gameState);
        EventManager.InvokePreLevelInitializeEvent(details);
        LevelHistoryData.AddToLevelHistory(details);
        SetLevelProperty(details);
        SetPlayScreen(details);
        PlayerData.LevelStartCount++;
        MusicManager.Instance?.StartGameMusic(PlayerData.LevelStartCount, isDaily: false);
        MusicManager.Instance?.ContinueAtmosphereMusic();
        (levelState, levelGameState, BombExplosionOccured) = (LevelState.InLevel, details.gameState, false);
    }

    protected void RepeatLevel(LevelEntranceDetails details)
    {
        ServiceLocator.Get<GoldenTileQuestController>()?.ClearCollectedGoldenTiles();
        LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.LevelFailed);
        SetLevelProperty(details);
        LevelInitialize(details);
        LevelStart(details);
        EventManager.InvokeLevelRestartEvent(details);
    }

    protected void TakePlayScreen(string name, LevelEntranceDetails details) =>
        playScreen = details.playScreen = Screens?.GetScreen(name) as PlayScreenBase;
}

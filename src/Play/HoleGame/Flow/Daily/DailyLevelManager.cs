/*
 * Takes a daily level from its set-up to its end. LevelInitialize loads the day's quest and starts
 * the board; LevelStart then lets the player in and listens for the board's signals, which lead to
 * LevelWin or LevelFail. A restart pays first and runs both again. Subclasses supply the level's
 * properties, the prize and the price of another try. The inherited levelState ties the steps
 * together: a win counts only while it is InLevel, and OnDestroy takes the board down only then.
 */
using Analytics.GameStats;
using Core.BoardNS;
using Core.Event;
using Core.QuestNS;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Serialization;
using Modules.InLevelTutorialFlow;
using Modules.Level.Scripts;
using Modules.Level.Scripts.Actions;
using Modules.Level.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Game.Calendar;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Prizes;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.Masters;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Plays the level of one day. The player's progress stays as it is; the day counts, and pays once.</summary>
public abstract class DailyLevelManager() : LevelManager(new DailyLevelController())
{
    private const string PlayScreen = "HoleGamePlayScreen";
    private const int SecondsOfWarning = 10;

    /// <summary>
    /// Filled at the end of LevelStart and emptied on a win, a cancel or destruction. A revive
    /// leaves it as it is, so the revived board is still heard.
    /// </summary>
    private readonly Listeners _signals = new();
    private IHoleGameController _holeGameController = null!;
    private ILevelService _levelService = null!;
    private ILevelProgressService _levelProgress = null!;
    private INelvoMasterProgressService _masters = null!;
    private ILevelAttemptController _attempts = null!;
    private LevelAnalyticsService _levelAnalytics = null!;
    private IActionSequencerService _actions = null!;
    private WonPrizes _prizes = null!;
    private TriggerAreYouSurePopupCommand _question = null!;
    private IInLevelTutorialFlowController _lessons = null!;
    private GoldenTileQuestController _goldenTiles = null!;

    /// <summary>
    /// An empty model until LevelInitialize has run, so it is never null, but it names no chosen
    /// day before that.
    /// </summary>
    protected DailyQuestModel currentDailyQuestModel { get; private set; } = new();
    protected DailyLevelWinFlow WinFlow { get; private set; } = null!;

    /// <summary>How long the board is shown before the win screen opens.</summary>
    protected float SecondsToEnjoy { get; private set; }
    protected ILogger Logger { get; private set; } = null!;

    /// <summary>
    /// Asks the signal anew on each read, so the answer can change while a level is being played.
    /// </summary>
    private static DateTime SelectedDate => SignalBus.Get<OnDailyDateTimeChangedSignal>().SelectedDay;

    /// <summary>
    /// The constructor passes on only the level controller. The services come in here, and the
    /// other methods need them, so this must run first.
    /// </summary>
    [Inject]
    public void Construct(
        IHoleGameController holeGameController, ILevelService levelService, ILevelProgressService levelProgress, INelvoMasterProgressService masters,
        DailyLevelWinFlow winFlow, ILevelAttemptController attempts, LevelAnalyticsService levelAnalytics, IActionSequencerService actions,
        ILogger logger, WonPrizes prizes, TriggerAreYouSurePopupCommand question, IInLevelTutorialFlowController lessons,
        GoldenTileQuestController goldenTiles)
    {
        _holeGameController = holeGameController;
        _levelService = levelService;
        _levelProgress = levelProgress;
        _masters = masters;
        WinFlow = winFlow;
        _attempts = attempts;
        _levelAnalytics = levelAnalytics;
        _actions = actions;
        Logger = logger;
        _lessons = lessons;
        _prizes = prizes;
        _question = question;
        _goldenTiles = goldenTiles;
    }

    public override void LevelInitialize(LevelEntranceDetails details)
    {
        _levelAnalytics.SendLevelInitializationStarted(details.gameState);
        EventManager.InvokePreLevelInitializeEvent(details);
        LevelHistoryData.AddToLevelHistory(details);
        // Loaded before SetLevelProperty, which can therefore read it. LevelWin later records the
        // day of this model, not SelectedDate, so choosing another day in the meantime doesn't
        // move the win.
        currentDailyQuestModel = _levelProgress.GetDailyQuestModel(SelectedDate, out _);
        BlueHeartsSystemData.SaveLastDay(SelectedDate);
        SetPlayScreen(PlayScreen, details);
        // Must come before StartBoard, which takes its seconds from details.levelProperty.
        SetLevelProperty(details);
        MusicManager.Instance?.StartGameMusic(PlayerData.Progress, isDaily: true);
        SignalBus.Get<LevelPreAttemptSignal>().Invoke();
        LevelController.LevelInitialize(details);
        levelState = LevelState.InLevel;
        levelGameState = details.gameState;
        // Without a level property the duration becomes 0, and StartBoard refuses that with an
        // exception.
        StartBoard(details.levelProperty?.duration ?? 0);
        GameStatsManager.OnLevelStart(details);
        EventManager.InvokeLevelInitializeEvent(details);
    }

    public override void LevelStart(LevelEntranceDetails details)
    {
        SignalBus.Get<LevelStartSignal>().Invoke();
        AddFirstSteps(details.gameState);
        SignalBus.Get<EnableUserInputSignal>().Invoke(true);
        _levelAnalytics.SendLevelInitializationFinished(details.gameState);
        EventManager.InvokeLevelStartEvent(details);
        // Marks the entry that LevelInitialize added to the history, so LevelInitialize has to run
        // first.
        LevelHistoryData.GetLastLevelHistory().isShown = true;
        LevelHistoryData.SaveData();
        _attempts.SaveAttemptStartedTime();
        // A restart comes here again without a cancel. Ending the old listeners first keeps one
        // lost board from being handled twice.
        _signals.End();
        _signals.Listen<HoleGameGoalsReachedSignal>(OnGoalsReached);
        _signals.Listen<HoleGameLostSignal>(OnGameLose);
    }

    public override void LevelRestart(LevelEntranceDetails details)
    {
        // Comes first, so if paying throws, no new attempt begins.
        PayForNextTry();
        _goldenTiles.ClearCollectedGoldenTiles();
        GameStatsManager.OnLevelRestart();
        // Must precede LevelInitialize, which adds a new entry to the history. Afterwards the last
        // entry would be the new try, and that one would be marked as failed.
        LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.LevelFailed);
        EventManager.InvokeLevelRestartEvent(details);
        LevelInitialize(details);
        LevelStart(details);
        SignalBus.Get<LevelAttemptOverSignal>().Invoke();
    }

    public override void LevelCancel(LevelCancelParams cancelled)
    {
        _goldenTiles.ClearCollectedGoldenTiles();
        base.LevelCancel(cancelled);
        // Giving up is reported as a loss; there is no separate result for it here.
        Report(LevelResultKind.Lose);
        _signals.End();
    }

    public override void LevelRevive(LevelReviveParams revived)
    {
        base.LevelRevive(revived);
        Report(LevelResultKind.Revive);
    }

    public override void LevelWin(LevelWinParams won)
    {
        // A second call, or one after the level has ended, does nothing, so the day isn't paid
        // twice.
        if (levelState != LevelState.InLevel)
            return;
        // Changed before the steps run, so that a step which leads back to LevelWin is turned away
        // above.
        levelState = LevelState.LevelWon;
        // These steps run before anything is paid or recorded. Signals written without a lambda
        // are looked up before the first step starts; only the call itself is guarded.
        Try(
            BeforeLevelWon, SignalBus.Get<TriggerLevelWinSignal>().Invoke, SignalBus.Get<LevelPauseSignal>().Invoke,
            LevelController.OnBeforeLevelWon, GameStatsManager.PreLevelWon);
        // Once a day is paid, it must count as won and be sent to the backend, even if a later step fails.
        BaseData.SaveTogether(() => Try(
            static () => Report(LevelResultKind.Win),
            SignalBus.Get<LevelConcludedSignal>().Invoke,
            () => EventManager.InvokeLevelWonEvent(won, Logger),
            () => QuestData.CompleteDailyChallenge(currentDailyQuestModel.day, currentDailyQuestModel.month, currentDailyQuestModel.year),
            () => OnLevelWin(won),
            () => _prizes.Give(),
            static () => LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.LevelWon),
            () => _attempts.SendAttemptSucceedLevel(score: 0)));
        // Isn't awaited: the steps below go on at once. OnGoalsReached has set SecondsToEnjoy just
        // before; a win that comes another way uses the earlier value, at first 0.
        _prizes.HandleLateConsumeItems(SecondsToEnjoy).Forget();
        // Kept outside SaveTogether, because the day's result and prize have been dealt with by
        // now.
        Try(
            () => LevelController.LevelWin(won),
            GameStatsManager.OnLevelWon,
            () => LevelHistoryData.OnLevelWin(won),
            SignalBus.Get<LevelAttemptOverSignal>().Invoke);
        _signals.End();
    }

    public override void BeforeLevelWon() => Screens?.BlocksRaycasts(PlayScreen);

    /// <summary>
    /// Has to leave a levelProperty with a duration above 0 in the details, or the board can't
    /// start.
    /// </summary>
    protected abstract void SetLevelProperty(LevelEntranceDetails details);

    /// <summary>Pays the day's prize and shows it.</summary>
    protected abstract void OnLevelWin(LevelWinParams won);

    /// <summary>Takes what another try costs. A player who starts again in the middle of a level has lost that try.</summary>
    protected abstract void PayForNextTry();

    protected override void AskWhetherToGiveUp(LevelLostEventParams lost) => _question.AskAfter(lost);

    protected override void OnDestroy()
    {
        _signals.End();
        // After a win the state is LevelWon, so the board isn't taken down here.
        if (levelState == LevelState.InLevel)
            _holeGameController.DeinitializeLevel();
        base.OnDestroy();
    }

    /// <summary>A step that fails must not leave the player in a finished level without a way out.</summary>
    private void Try(params ReadOnlySpan<Action> steps)
    {
        // Each step is guarded by itself, so one that fails doesn't keep the later ones from
        // running.
        foreach (var step in steps)
            Logger.Guard(step, "level");
    }

    private static void Report(LevelResultKind result) => new LevelResultCommand(LevelKind.Daily, result).Execute();

    /// <summary>Queues what the player sees before the level's clock starts.</summary>
    private void AddFirstSteps(GameState gameState)
    {
        var steps = new PrioritisedActionSequence();
        steps.AddAction(new LevelGameSequenceFinished(int.MaxValue, gameState, _levelAnalytics));
        _lessons.TryAddInLevelTutorialGameAction(0, steps);
        // The steps are handed to the sequencer as one action of the level, not run one by one
        // here.
        _actions.AddAction(SequenceKind.Level, LevelGameActionCreator.CreateLevelAction(steps));
    }

    private void StartBoard(int seconds)
    {
        // Checked from left to right: the first board id is taken, the seconds must be above 0,
        // and only then is the board fetched. With an empty list or 0 seconds, GetBoard isn't
        // called, and the same exception names the day.
        if (_levelService.GetBoardIdsForCurrentAttempt(GameState.DAILYQUEST, _masters) is not [var id, ..] || seconds <= 0
            || _levelService.GetBoard(id) is not HoleGameBoardLayoutData { HoleGameLayout: { } layout })
            throw new InvalidOperationException($"The {SelectedDate:d} has no level that can be played.");
        _holeGameController.StartLevel(layout, seconds, SecondsOfWarning, id, isBonusLevel: false);
    }

    private void OnGoalsReached(float secondsBeforeWinScreen)
    {
        // Stored before LevelWin, which reads it for the late items; a subclass can also read it
        // while it shows the prize.
        SecondsToEnjoy = secondsBeforeWinScreen;
        LevelWin(new LevelWinParams(GameState.DAILYQUEST));
    }

    /// <summary>
    /// Only an exploded bomb has its own reason. Any other HoleGameLoseReason, including one added
    /// later, is reported as time running out.
    /// </summary>
    private void OnGameLose(HoleGameLoseReason reason) =>
        LevelFail(new LevelLostEventParams(reason == HoleGameLoseReason.BombExploded ? FailReason.BOMB : FailReason.TIMESISUP, 0, 0, 0));
}

/*
 * Keeps the state that tells lobby, normal level and daily level apart, and owns the one level
 * manager made for the current level. A start sets the state, replaces the manager from a template
 * and then passes control to the scene's IWayIntoLevels, which brings the player in. The way back
 * is chosen by the state, so it must still be the level's state when a return begins. AbandonLevel
 * undoes a start that failed.
 */
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Logger.Services;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.Analytics;
using Nelvora.Game.Diagnostics;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Nelvora.Game.GameLoop;

/// <summary>Holds the game's state, and the manager of the running level.</summary>
public sealed class GameStateManager : SceneSingleton<GameStateManager>
{
    /// <summary>The template of every level of the normal sequence.</summary>
    public string holeGameLevelManagerSo = "HoleGameLevelManager";

    /// <summary>The templates for daily levels: of the puzzle, of a puzzle that chooses its levels in another way, and of the older quest.</summary>
    public string dailyPuzzleLevelManagerSo = "DailyPuzzleLevelManager",
        vorlandaLevelManagerSo = "DailyPuzzleLevelManager",
        dailyQuestLevelManagerSo = "QuestLevelManager";

    private const int FunnelStep = 3;

    private Container _container = null!;
    private LevelManager? levelManager;
    private IFpsTrackerService _fpsTracker = null!;
    private IAppCycleAnalyticsService _analytics = null!;
    private ILevelRecoveryModeStateProvider _recovery = null!;
    private IConfigDefaultsService _toggles = null!;
    private IDailyPuzzleController? _dailyPuzzle;

    /// <summary>
    /// The daily puzzle is optional: without it, ChooseDailyLevelManager falls back to the usual
    /// puzzle template.
    /// </summary>
    [Inject]
    public void Construct(
        Container container, IFpsTrackerService fpsTracker, IAppCycleAnalyticsService analytics, ILevelRecoveryModeStateProvider recovery,
        IConfigDefaultsService toggles, IDailyPuzzleController? dailyPuzzle = null) =>
        (_container, _fpsTracker, _analytics, _recovery, _toggles, _dailyPuzzle) = (container, fpsTracker, analytics, recovery, toggles, dailyPuzzle);

    public GameState gameState { get; private set; } = GameState.LOBBY;

    /// <summary>
    /// Searched for at each use, so no reference to an old scene is kept. It may be null: a start
    /// then throws, while a return does nothing.
    /// </summary>
    private static IWayIntoLevels? Way => GameHost.Current.World.Find<IWayIntoLevels>();

    public GameState GetGameState() => gameState;
    public bool IsInLevel() => gameState is GameState.NORMALSEQUENCE or GameState.DAILYQUEST;
    /// <summary>
    /// A game that isn't initialized yet counts as in the lobby here, although
    /// ReturnToLobbyAccordingToGameState treats it like a normal level.
    /// </summary>
    public bool IsInLobby() => gameState is GameState.NOTINITIALIZED or GameState.LOBBY;

    /// <summary>Changes the state. Listeners to the change still read the old one here.</summary>
    public void SetGameState(GameState gameState)
    {
        try
        {
            // Setting the same state again sends no signal, so listeners see only real changes.
            if (gameState != this.gameState)
                SignalBus.Get<GameStateChangedSignal>().Invoke(this.gameState, gameState);
        }
        finally
        {
            // In a finally block, so a listener that throws can't keep the game in the old state.
            this.gameState = gameState;
        }
    }

    /// <summary>Starts a level, after the player has pressed "play".</summary>
    public void StartGame(GameState newGameState)
    {
        if (newGameState == GameState.DAILYQUEST)
            StartDailyQuest();
        else
            StartNormalGameMode();
    }

    public void StartDailyQuest() => Start(GameState.DAILYQUEST, GamePhase.Quest);

    private void StartNormalGameMode() => Start(GameState.NORMALSEQUENCE, GamePhase.Game);

    private void Start(GameState newGameState, GamePhase phase)
    {
        SetGameState(newGameState);
        _fpsTracker.SetGamePhase(phase);
        // The manager must exist before EnterLevel, because the switch into the level uses it
        // through LevelManager.Instance.
        CreateLevelManager(newGameState);
        (Way ?? throw new InvalidOperationException("the scene of the managers is missing")).EnterLevel(new LevelEntranceDetails(newGameState));
    }

    public static void ReturnToLobbyAccordingToGameState(LevelState levelState)
    {
        // In the lobby, or without an instance, neither branch fits and the call does nothing, so
        // a second return after the state has changed is harmless.
        if (Instance?.gameState is GameState.NOTINITIALIZED or GameState.NORMALSEQUENCE)
            Way?.ReturnToLobbyFromNormal(new ScreenArguments(), levelState);
        else if (Instance?.gameState == GameState.DAILYQUEST)
            Way?.ReturnToLobbyFromDaily(new ScreenArguments(), levelState);
    }

    protected override void OnStart()
    {
        _analytics.SendAppLoadedStat();
        EventManager.InvokeOnStartupFunnelStepOpened(FunnelStep);
    }

    /// <summary>Returns to the lobby from a level that couldn't be entered. The player gets the costs back.</summary>
    public void AbandonLevel(Exception error)
    {
        CoreLogger.LogError(error.ToString(), "level");
        // Costs go back only while the history still says InLevel, which means the start was
        // recorded and not yet closed.
        if (LevelHistoryData.GetLastLevelHistory().levelState == LevelState.InLevel)
            _container.Create<TakeBackLevelStartCommand>().Execute();
        // Gone before the event is sent, so its listeners can't reach the half-built level through
        // this class.
        DestroyLevelManager();
        EventManager.InvokeLevelCancelledEvent(new LevelCancelParams(gameState, wasPlayed: false));
        // If a resumed level can't be entered, the whole game restarts instead.
        if (!_recovery.IsSnapshotLoaded)
            ReturnToLobbyAccordingToGameState(LevelState.LevelCancelled);
    }

    /// <summary>
    /// The toggle comes first: when it is off, the quest template is used whatever the puzzle says.
    /// When it is on, only a puzzle whose IsVorlandaAlgo is true gets its own field; false or no
    /// puzzle gives the plain one.
    /// </summary>
    private string ChooseDailyLevelManager() => !_toggles.GetToggle("new_daily_puzzle") ? dailyQuestLevelManagerSo
        : _dailyPuzzle?.IsVorlandaAlgo == true ? vorlandaLevelManagerSo
        : dailyPuzzleLevelManagerSo;

    private void DestroyLevelManager()
    {
        // The scene may have destroyed the manager already, and then only the reference has to go.
        if (levelManager.Alive())
            levelManager.SceneObject.DestroyNow();
        levelManager = null;
    }

    private void CreateLevelManager(GameState state)
    {
        // The old manager goes first, so two are never in the world together.
        DestroyLevelManager();
        var template = state == GameState.DAILYQUEST ? ChooseDailyLevelManager() : holeGameLevelManagerSo;
        var made = Templates.Create(template);
        GameHost.Current.World.Add(made);
        // A template without the component is a mistake in the data, and stopping here names the
        // template.
        levelManager = made.Get<LevelManager>() ?? throw new InvalidOperationException($"template \"{template}\" has no level manager");
        // Runs before the manager is asked to build a level: LevelInitialize and LevelStart come
        // later, from the switch.
        levelManager.Initialize();
    }
}

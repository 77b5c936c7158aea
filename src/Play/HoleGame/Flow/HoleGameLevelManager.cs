/*
 * Holds the services that a level of the hole game needs and ties the level's end to signals. The
 * constructor hangs the manager on a scene object; three inject methods then fill the fields,
 * which are null until that has happened. SubscribeLevelSignals listens for the goals being
 * reached, for a loss and for a restart through one shared list of listeners, and
 * UnsubscribeLevelSignals ends that list as a whole. OnDestroy ends it too, before the base class
 * cleans up.
 */
using Core.BoardNS;
using Core.Signal;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Level.Scripts.Stats;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Prizes;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.States;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Plays a level of the hole game from the first steps to the win screen.</summary>
public partial class HoleGameLevelManager : LevelManager
{
    private const string PlayScreen = "HoleGamePlayScreen";

    /// <summary>
    /// Owns the level's three subscriptions together, so a single End drops them all and none can
    /// be forgotten.
    /// </summary>
    private readonly Listeners _signals = new();
    private IHoleGameController _holeGameController = null!;
    private ILogger _logger = null!;
    private ITimeBaseLevelDataController _timeBaseLevelDataController = null!;
    private IHoleGameConfigService _settings = null!;
    private WonPrizes _prizes = null!;
    private LevelPrizes _levelPrizes = null!;
    private TriggerAreYouSurePopupCommand _question = null!;
    private Container _container = null!;
    private IActionSequencerService _actionSequencer = null!;
    private LevelAnalyticsService _levelAnalytics = null!;
    private IHoleGameBoosterController _holeGameBoosterController = null!;
    private GoldenTileQuestController _goldenTileQuestController = null!;

    // Features that a level can do without.
    private IGeneralLevelWinStreakService? _generalLevelWinStreakService;
    /// <summary>
    /// Null where the service isn't registered, as its injected parameter defaults to null. Check
    /// it before use, like the field above.
    /// </summary>
    private ILevelWinStreakService? _levelWinStreakService;

    /// <summary>Also true in a resumed masters' level whose rounds have ended in the meantime.</summary>
    private bool HasJoinedNelvoMasters => _masters.HasJoined() || _snapshotProvider.IsSnapshotFromExpiredEgt;

    [Template("HoleGameLevelManager")]
    public HoleGameLevelManager() => new SceneObject("LevelManager").With(this);

    [Inject]
    public void Construct(
        IHoleGameController holeGameController, ILogger logger, ITimeBaseLevelDataController timeBaseLevelDataController,
        IHoleGameConfigService settings, WonPrizes prizes, LevelPrizes levelPrizes, IActionSequencerService actionSequencer,
        LevelAnalyticsService levelAnalytics, IHoleGameBoosterController boosters)
    {
        _holeGameController = holeGameController;
        _logger = logger;
        _timeBaseLevelDataController = timeBaseLevelDataController;
        _settings = settings;
        _prizes = prizes;
        _levelPrizes = levelPrizes;
        _actionSequencer = actionSequencer;
        _levelAnalytics = levelAnalytics;
        _holeGameBoosterController = boosters;
    }

    /// <summary>
    /// The tuple lists the fields in another order than the parameters: the two optional streak
    /// services come first, the golden tiles last. Keep both sides in step when adding one.
    /// </summary>
    [Inject]
    public void ReceiveStreaks(
        GoldenTileQuestController goldenTiles, IGeneralLevelWinStreakService? general = null, ILevelWinStreakService? presents = null) =>
        (_generalLevelWinStreakService, _levelWinStreakService, _goldenTileQuestController) = (general, presents, goldenTiles);

    [Inject]
    public void ReceiveCommands(Container container, TriggerAreYouSurePopupCommand question) => (_container, _question) = (container, question);

    public override void BeforeLevelWon() => Screens?.BlocksRaycasts(PlayScreen);

    public override void OnUndo()
    {
        // After a loss the undo does nothing; in any other state it tries the booster that
        // enlarges the hole.
        if (levelState != LevelState.LevelFailed)
            _holeGameBoosterController.TryUseBooster(Booster.Scripts.BoosterType.SizeIncrease, 0);
    }

    /// <summary>A level that is over stays below its win screen; one that still runs ends with its manager.</summary>
    protected override void OnDestroy()
    {
        UnsubscribeLevelSignals();
        // Depends on the state at this moment: a won or failed level is not deinitialized here, so
        // its data remains for whoever still reads it.
        if (levelState == LevelState.InLevel)
            _holeGameController.DeinitializeLevel();
        base.OnDestroy();
    }

    private void SubscribeLevelSignals()
    {
        // A restarted level listens already.
        UnsubscribeLevelSignals();
        _signals.Listen<HoleGameGoalsReachedSignal>(OnGoalsReached);
        _signals.Listen<HoleGameLostSignal>(OnGameLose);
        // A restart ends all three subscriptions, this one included. SubscribeLevelSignals has to
        // run again before a win or a loss is heard.
        _signals.Listen<GameRestartSignal>(UnsubscribeLevelSignals);
    }

    private void UnsubscribeLevelSignals() => _signals.End();
}

/*
 * Holds two bars for the top of a level and passes calls on to the active one.
 * TopUISelectorInLevel decides which bar is visible, and Initialize goes back to the old one at
 * each level. A TopUIInLevel listens to EventManager's board and win events between
 * InitBoardProgress and DeactivateBoardProgress, and shows either the progress through the boards
 * or the goal text. InitBoardProgress must therefore run before the board is created, or the bar
 * misses the event that chooses between them.
 */
using Core.Event;
using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby;
using Nelvora.Game.Masters;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Play;

/// <summary>Has the two possible bars above a level, of which one is used.</summary>
public sealed class TopUISelectorInLevel : Component
{
    private readonly TopUIInLevel oldLevelTopUI = new(), newLevelTopUI = new();
    private TopUIInLevel _activeTopUI;
    private IGameStateManager _game = null!;
    private IDailyPuzzleController? _dailyPuzzle;

    public TopUISelectorInLevel()
    {
        // Matches the tree built below, where only the new bar is off, so calls made before
        // Initialize already reach the visible bar.
        _activeTopUI = oldLevelTopUI;
        Group(900, 120, oldLevelTopUI.SceneObject, newLevelTopUI.Whole.Off()).With(this);
    }

    [Inject]
    public void Construct(IGameStateManager game, IDailyPuzzleController? dailyPuzzle = null) => (_game, _dailyPuzzle) = (game, dailyPuzzle);

    public TopUIInLevel GetActiveTopUI => _activeTopUI;

    /// <summary>Called when a level is initialised.</summary>
    public void Initialize()
    {
        Use(oldLevelTopUI);
        // Only a daily quest whose puzzle reports IsVorlandaAlgo as true goes without board
        // progress. If no puzzle controller was injected, the comparison with null is not true and
        // the progress is set up.
        if (_game.GameState != GameState.DAILYQUEST || _dailyPuzzle?.IsVorlandaAlgo != true)
            _activeTopUI.InitBoardProgress();
    }

    public void ActivateNewLevelTopUI() => Use(newLevelTopUI);
    public void SetLevelText() => _activeTopUI.SetLevelText();
    public void ActivateTimer() => _activeTopUI.ActivateTimer();
    public void DeActivateTimer() => _activeTopUI.DeActivateTimer();
    public void DeactivateBoardProgress() => _activeTopUI.DeactivateBoardProgress();

    /// <summary>
    /// The one place that changes the active bar after construction. Visibility and _activeTopUI
    /// change together here, so calls can't go to a hidden bar.
    /// </summary>
    private void Use(TopUIInLevel bar)
    {
        oldLevelTopUI.SceneObject.Active = bar == oldLevelTopUI;
        newLevelTopUI.SceneObject.Active = bar == newLevelTopUI;
        _activeTopUI = bar;
    }
}

/// <summary>Shows the level's number, the time, and the progress through its boards if there are several.</summary>
public sealed class TopUIInLevel : Component
{
    private readonly TimerUI timerUI = new PlayScreenTimerUI();
    private readonly LocalizedText levelText = Tag("", 300, Violet);
    private readonly GoldenTileQuestProgressController newGoldenTileQuestProgressController = new(), oldGoldenTileQuestProgressController = new();
    private readonly SceneObject goalTextView = Label("Swallow everything that is asked for!", Words, 800);

    /// <summary>True when only the number is shown, without "Level".</summary>
    private readonly bool showLevelTextWithNumber;
    private IConfigDefaultsService _toggles = null!;
    private INelvoMasterProgressService _masters = null!;

    public TopUIInLevel(bool showLevelTextWithNumber = false)
    {
        this.showLevelTextWithNumber = showLevelTextWithNumber;
        // The board progress and the goal text have the same position, which works because
        // OnBoardCreated shows just one of them. Both golden tile views start switched off.
        Group(900, 120, levelText.Left(0, 26), timerUI.Whole.Right(0, 26), GetBoardProgressController.Whole.At(0, -40), goalTextView.At(0, -40),
            newGoldenTileQuestProgressController.Whole.Left(0, -130).Off(), oldGoldenTileQuestProgressController.Whole.Right(0, -130).Off())
                .With(this);
    }

    [Inject]
    public void Construct(IConfigDefaultsService toggles, INelvoMasterProgressService masters) => (_toggles, _masters) = (toggles, masters);

    public BoardProgressController GetBoardProgressController { get; } = new();
    /// <summary>
    /// The toggle is read at each access, so callers that keep the result won't notice a later
    /// change.
    /// </summary>
    public GoldenTileQuestProgressController GetGoldenTileQuestProgressControllers =>
        _toggles.GetToggle("new_tbl_layout") ? newGoldenTileQuestProgressController : oldGoldenTileQuestProgressController;

    public void InitBoardProgress()
    {
        // Removing a handler that isn't there does nothing, so this is harmless the first time and
        // prevents double handlers when a level is initialised again.
        DeactivateBoardProgress();
        EventManager.OnBoardCreated += OnBoardCreated;
        // The handler belongs to the controller, not to the bar. It can be removed later because
        // the property returns the same instance each time.
        EventManager.OnBoardChanged += GetBoardProgressController.MoveToBoard;
        EventManager.LevelWinEvent += OnLevelWin;
    }

    public void DeactivateBoardProgress()
    {
        EventManager.OnBoardCreated -= OnBoardCreated;
        EventManager.OnBoardChanged -= GetBoardProgressController.MoveToBoard;
        EventManager.LevelWinEvent -= OnLevelWin;
    }

    public void ActivateTimer() => timerUI.Activate();
    public void DeActivateTimer() => timerUI.Deactivate();

    public void SetLevelText()
    {
        LocalizationUtil.LocalizeTextMaterialBold(levelText.SceneObject.Get<Text>()!);
        levelText.SetNonLocalizedText(showLevelTextWithNumber ? $"{LevelName.NextNumber(_masters)}" : LevelName.Next(_masters));
    }

    /// <summary>
    /// EventManager's events would otherwise hold on to the destroyed bar and go on calling it.
    /// </summary>
    protected override void OnDestroy() => DeactivateBoardProgress();

    private void OnBoardCreated(int board, int boards)
    {
        // The two conditions are opposites for whole numbers: 1 board, or 0, shows the goal text,
        // while 2 or more show the progress. Items are created only in the second case.
        GetBoardProgressController.SceneObject.Active = boards > 1;
        goalTextView.Active = boards < 2;
        if (boards > 1)
            GetBoardProgressController.CreateBoardProgressItems(board, boards);
    }

    private void OnLevelWin(LevelWinParams won) => GetBoardProgressController.Clear();
}

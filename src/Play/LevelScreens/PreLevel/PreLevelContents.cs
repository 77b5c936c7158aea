/*
 * Fills the parts of the popup before a level that show what the level counts for, and the
 * calendar of daily levels. PreBoosterPopUpContentController hides its four views and then picks:
 * the level win streak takes the place alone if it can be shown, otherwise the win streak goes
 * with either the masters content or the pass cups. The views for cups and win streak check the
 * game state themselves and stay hidden when their optional service is missing. The calendar works
 * apart from that choice.
 */
using FeatureToggles.Runtime;
using Modules.Level.Scripts.Service;
using Modules.NelvoPass.Scripts;
using Nelvora.Core;
using Nelvora.Game.Masters;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>The days of a daily level that was lost.</summary>
public sealed class CalendarViewController(SceneObject _calendarContainer) : Component
{
    private IConfigDefaultsService _toggles = null!;

    [Inject]
    public void Construct(IConfigDefaultsService toggles) => _toggles = toggles;

    public void Activate(PreBoosterPopUpLocation preBoosterPopUpLocation, GameState willOpenGameState)
    {
        var isDaily = willOpenGameState == GameState.DAILYQUEST;
        _calendarContainer.Active = isDaily && preBoosterPopUpLocation == PreBoosterPopUpLocation.FailScreen;
        // Sent for a daily level from any location, even where the calendar stays hidden, as long
        // as the toggle is on.
        if (isDaily && _toggles.GetToggle("new_daily_puzzle"))
            SignalBus.Get<DailyPuzzleRetryScreenOpenedSignal>().Invoke();
    }
}

/// <summary>The cups that a win brings to the weekly pass.</summary>
public sealed class NelvoPassCupsView(SceneObject view, SceneObject[] cups) : Component
{
    private ILevelAttemptNumberService _attempts = null!;
    private IWeeklyPass? _pass;

    [Inject]
    public void Construct(ILevelAttemptNumberService attempts, IWeeklyPass? pass = null) => (_attempts, _pass) = (attempts, pass);

    public void Activate(GameState gameState)
    {
        // Hides everything first, so the return below leaves no cups from an earlier call.
        Deactivate();
        // Comparing with true also covers a missing pass.
        if (gameState != GameState.NORMALSEQUENCE || _pass?.IsAvailableToClaimCups() != true)
            return;
        view.Active = true;
        var count = PassCups.GetClaimableCupsAccordingToRetryCountBeforeLevel(_attempts.GetLevelAttemptNumber());
        // The first cups are lit, up to the count. With three cups, a count of 2 lights two and a
        // count of 3 all; a count of 4 is more than the row can show and lights none.
        for (var i = 0; i < cups.Length; i++)
            cups[i].Active = count <= cups.Length && i < count;
    }

    public void Deactivate()
    {
        view.Active = false;
        foreach (var cup in cups)
            cup.Active = false;
    }

    public static void OnInfoButtonDown() => UIContainer.Instance?.screenManager?.OpenScreen("NelvoPassInfoPopUp");
}

/// <summary>The wins in a row that the next level would lengthen.</summary>
public sealed class WinStreakProgressController(SceneObject view, RewardStrip strip) : Component
{
    /// <summary>
    /// Adds the timer and the info button to the view as soon as the controller is made.
    /// </summary>
    private readonly WinStreakMargins _margins = new(view);
    private IWinStreakService? _streak;

    [Inject]
    public void Construct(IWinStreakService? streak = null) => _streak = streak;

    /// <summary>Shows the streak before a level. After a lost level, it is broken.</summary>
    public void Activate(GameState willOpenGameState, bool isFromContinue, GameState currentGameState)
    {
        view.Active = willOpenGameState == GameState.NORMALSEQUENCE && _streak?.IsActiveAfterOneLevel() == true;
        _margins.CanExplain = currentGameState != GameState.NORMALSEQUENCE;
        // Being in NORMALSEQUENCE without coming from a continue means the level was lost, so the
        // strip shows 0. A streak of 5 reads 5 from the lobby or after a continue, and 0 on a
        // retry. The view is only active if the service exists, which is what the null-forgiving
        // marks rely on.
        if (view.Active)
            strip.Show(_streak!, currentGameState != GameState.NORMALSEQUENCE || isFromContinue ? _streak!.GetCurrentWinStreakCount() : 0);
    }

    public void Deactivate() => view.Active = false;
}

/// <summary>Shows to which features the level contributes besides the player's progress. Only a few of them are shown at once.</summary>
public sealed class PreBoosterPopUpContentController(
    NelvoPassCupsView nelvoPassCupsView, WinStreakProgressController winStreakProgressController,
    NelvoMasterContentViewController nelvoMasterContentViewController, LevelWinStreakViewController _levelWinStreakViewController) : Component
{
    private ILogger _logger = null!;

    [Inject]
    public void Construct(ILogger logger) => _logger = logger;

    public void Activate(
        ILevelWinStreakService? levelWinStreakService, bool hasJoinedNelvoMaster,
        CrownContentModelView crownContentModelView, PreBoosterPopUpArguments arguments)
    {
        // All four are hidden first, because each path below turns on only some of them and the
        // popup may have shown others before.
        _levelWinStreakViewController.Deactivate();
        nelvoPassCupsView.Deactivate();
        nelvoMasterContentViewController.Deactivate();
        winStreakProgressController.Deactivate();
        // A daily level counts for none of these features.
        if (arguments.willOpenGameState == GameState.DAILYQUEST)
            return;
        var isRestart = arguments.buttonLocation is ButtonLocation.AreYouSureScreenQuitButton or ButtonLocation.FailScreenRestartButton;
        // When this view takes the place, the other three stay hidden.
        if (_levelWinStreakViewController.TryActivate(levelWinStreakService, isRestart))
            return;
        // Only reported: the popup goes on with the ordinary views, so the player still sees some
        // content.
        if (levelWinStreakService?.GetFeatureActiveState() == true)
            _logger.Error("Level win streak is active, but has not been displayed in pre-level pop-up", "LevelWinStreak");
        winStreakProgressController.Activate(arguments.willOpenGameState, arguments.isFromContinue, arguments.currentGameState);
        // Masters content and cups exclude each other. A member in another game state falls
        // through to the cups, which then hide themselves because they need NORMALSEQUENCE.
        if (hasJoinedNelvoMaster && arguments.willOpenGameState == GameState.NORMALSEQUENCE)
            nelvoMasterContentViewController.Activate(hasJoinedNelvoMaster, crownContentModelView);
        else
            nelvoPassCupsView.Activate(arguments.willOpenGameState);
    }
}

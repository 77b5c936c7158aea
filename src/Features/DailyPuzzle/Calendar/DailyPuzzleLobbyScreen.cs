/*
 * Hosts the month, the explanation and the notice for players who haven't unlocked the puzzle.
 * Activate decides what is visible at first. Selecting the page starts Enter, which waits for the
 * months, checks that there is something to show, and then starts the tutorial, signals and
 * reports. Leaving the page clears _isSelected, which stops an Enter that is still waiting.
 */
using Analytics.GameStats;
using Data.DataBaseNS;
using Nelvora.Engine.Views;
using Nelvora.Game.Calendar;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Lobby.Notifications;
using Nelvora.Game.Lobby.Tutorials.Flows.DailyPuzzle;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using UI.PopUpNs;
using UI.ScreenNS.DailyQuestLobbyScreenNS.DailyPuzzleV2;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>The lobby's page with a puzzle for every day.</summary>
public sealed class DailyPuzzleLobbyScreen : Screen
{
    public const string ScreenName = "DailyQuestLobbyScreen";

    /// <summary>
    /// Counts waits of one second each.
    /// </summary>
    private const int LongestWait = 5;

    private readonly DailyUnlocked dailyUnlocked = new();
    private readonly DailyPuzzleMonthModuleV2 monthModule;
    private DailyPuzzleController _puzzle = null!;
    private bool _isSelected;
    /// <summary>
    /// The latest run of Enter. It starts out completed, so that the first selection can enter.
    /// </summary>
    private Task _entering = Task.CompletedTask;
    private IDailyPuzzleFtueDataProvider _firstSteps = null!;
    private DailyPuzzleTutorialFlowController _tutorial = null!;

    [Template(ScreenName)]
    public DailyPuzzleLobbyScreen()
    {
        // Built first because the month's info button needs it, but added after the month.
        var info = new DailyPuzzleInfoPopUp();
        Screen(
            Glass(),
            monthModule = new DailyPuzzleMonthModuleV2(info),
            new PageStrip(new BlueLifeCountDownDisplayer(320).Whole),
            info, dailyUnlocked)
            .With(this);
    }

    [Inject]
    public void Construct(
        DailyPuzzleTutorialFlowController tutorial, DailyPuzzleController puzzle, IDailyPuzzleFtueDataProvider firstSteps) =>
        (_puzzle, _firstSteps, _tutorial) = (puzzle, firstSteps, tutorial);

    [Sample("dailyPuzzle")]
    public static SceneObject OnTheTwelfth()
    {
        var page = new DailyPuzzleLobbyScreen();
        // The sample shows the month, so the notice for locked players is switched off.
        page.dailyUnlocked.SceneObject.Active = false;
        return SampleOpening.InLobby(
            Screen(DaySky()).Add(page.SceneObject)
                .With(new WhenShown(() => page.monthModule.Show(CalendarSample.July, new DateTime(2026, 7, 12)))),
            place: 3);
    }

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        dailyUnlocked.OpenDailyPuzzle(_firstSteps);
        // Read after OpenDailyPuzzle, which settles whether the notice is showing. Without valid
        // puzzle data the month stays hidden as well; Enter can still turn it on later.
        monthModule.SceneObject.Active = !dailyUnlocked.SceneObject.Active && _puzzle.ValidateDailyPuzzle();
    }

    public override void OnPageSelected(string impressionSource)
    {
        // Set even while an earlier Enter is waiting. A player who leaves and returns within the
        // wait is served by that first run, with its impression source.
        _isSelected = true;
        // Further taps while the months are loading don't enter again.
        if (_entering.IsCompleted)
            (_entering = Enter(impressionSource)).Forget();
    }

    public override void OnPageDeselected()
    {
        // Cleared before the signal goes out, so listeners already find the page deselected.
        _isSelected = false;
        base.OnPageDeselected();
        SignalBus.Get<OnDailyPuzzleScreenDeselectedSignal>().Invoke();
    }

    /// <summary>Right after the start, the months may still be loading.</summary>
    private async Task Enter(string impressionSource)
    {
        // The lobby opens on this page only after a daily level.
        var isBackFromLevel = impressionSource == SwipeMenuManager.AsTheLobbyOpens;
        // Looks once a second and stops at the first data: months that arrive after 2.5 seconds
        // are noticed at 3. After five waits it goes on regardless and leaves the verdict to
        // OpenError.
        for (var left = LongestWait; left > 0 && _puzzle.DailyPuzzleLiveOps.Count == 0; left--)
            await Wait.Seconds(1);
        // The order matters: a player who has left the page must not get an error message over
        // another one.
        if (!_isSelected || OpenError())
            return;
        var isUnlocked = _firstSteps.IsDailyPuzzleUnlocked();
        // Activate may have hidden the month because the data wasn't there yet. This only ever
        // turns it on; for a locked player it keeps Activate's choice.
        monthModule.SceneObject.Active |= isUnlocked;
        // Also for reports of players who can't play it yet.
        if (_puzzle.CurrentLiveOp == null)
            _puzzle.InitMonthModule();
        if (isUnlocked && !_firstSteps.HasFtueBeenShown)
            _tutorial.StartTutorialStep(1);
        SignalBus.Get<OnDailyPuzzleScreenSelectedSignal>().Invoke(isBackFromLevel);
        // Coming back from a level, the player isn't shown a missed claim on this visit.
        if (!isBackFromLevel)
            _puzzle.ShowMissedClaim();
        SignalBus.Get<DailyPuzzleScreenViewOpenedSignal>().Invoke();
        QuestData.SetNotificationOpenTimeToNow();
        LobbyNotificationManager.Instance.UpdateAll();
        GameStatsManager.OnDailyPuzzleScreenView(impressionSource);
    }

    /// <summary>Without a month there is nothing to do here. A player who can't play yet misses nothing, and gets no message.</summary>
    private bool OpenError()
    {
        if (_puzzle.ValidateDailyPuzzle())
            return false;
        // True without a message: Enter still stops, since there is no month.
        if (!_firstSteps.IsDailyPuzzleUnlocked())
            return true;
        UIContainer.Instance?.screenManager?.OpenScreen(
            "GeneralErrorPopUp", new GenericErrorPopUpArguments(DailyUnlocked.GoHome, SomethingWentWrongPopUpType.DailyPuzzle));
        return true;
    }
}

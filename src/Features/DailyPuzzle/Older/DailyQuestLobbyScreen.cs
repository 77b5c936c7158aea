/*
 * Shows either the older month of daily levels or, while it is active, the panel that announces
 * them. Activate prepares the month, lets the panel decide whether it opens, and then hides the
 * month if it did. Selecting the page reports the view and refreshes the lobby's notifications;
 * leaving it sends a signal.
 */
using Analytics.GameStats;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Lobby.Notifications;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>The older page of daily levels. Only used if <c>new_daily_puzzle</c> is false.</summary>
public sealed class DailyQuestLobbyScreen : Screen
{
    private readonly DailyUnlocked dailyUnlocked = new();
    private readonly DailyQuestMonthModule dailyQuestMonthModule = new();

    [Template(Nelvora.Game.Screens.Registry.UIConfig.OlderDailyPage)]
    public DailyQuestLobbyScreen() => Screen(
        Glass(),
        dailyQuestMonthModule,
        new PageStrip(),
        dailyUnlocked)
        .With(this);

    [Sample("dailyQuest")]
    public static SceneObject Sample()
    {
        var page = new DailyQuestLobbyScreen();
        page.dailyUnlocked.SceneObject.Active = false;
        // The month is initialised only when the sample is shown, because that needs the injected
        // DailyQuestService.
        return SampleOpening.InLobby(
            Screen(DaySky()).Add(page.SceneObject).With(new WhenShown(() => page.dailyQuestMonthModule.Initialize(isDayWon: false))), place: 3);
    }

    /// <summary>
    /// Goes by the same name as the newer page.
    /// </summary>
    public override string GetName() => DailyPuzzleLobbyScreen.ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Growth is played only after a won daily level. Without a LevelManager the pattern
        // doesn't match, and the month opens without animation.
        dailyQuestMonthModule.Initialize(LevelManager.Instance is { levelState: LevelState.LevelWon, levelGameState: GameState.DAILYQUEST });
        dailyUnlocked.Open();
        // Must follow Open, which settles whether the panel is active.
        dailyQuestMonthModule.SceneObject.Active = !dailyUnlocked.SceneObject.Active;
    }

    public override void OnPageSelected(string impressionSource)
    {
        GameStatsManager.OnDailyPuzzleScreenView(impressionSource);
        // The time is stored before UpdateAll, so that the notifications are worked out with this
        // visit included.
        QuestData.SetNotificationOpenTimeToNow();
        LobbyNotificationManager.Instance.UpdateAll();
    }

    public override void OnPageDeselected()
    {
        SignalBus.Get<OnDailyPuzzleScreenDeselectedSignal>().Invoke();
        base.OnPageDeselected();
    }
}

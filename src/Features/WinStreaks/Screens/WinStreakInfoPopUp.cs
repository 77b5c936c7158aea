/*
 * Shows the player the current streak: a strip of rewards, the number of wins, a timer and a line
 * of explanation. The constructor builds the layout, and Inject supplies the streak service and
 * the reporter that the later steps need. Activate fills in the content through ShowStreak, and
 * the signal heard in OnWake refills it when a new event begins. Opening also marks the
 * notification as read, and Report sends each opening, closing and click with the streak's figures
 * at that moment.
 */
using Core.NewInitializationFlow;
using Core.Signal;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Features.WinStreaks.Streak;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.Lobby;
using Nelvora.Game.Lobby.Notifications;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WinStreaks.Screens;

/// <summary>Tells what a streak pays, and how far the player is.</summary>
public sealed class WinStreakInfoPopUp : PopUp
{
    public const string ScreenName = "WinStreakInfoPopUp";

    private readonly RewardStrip _strip = LargeRewardStrip(880);
    private readonly LocalizedText _explanation = Label("", LargeInk, 880);
    /// <summary>
    /// It has no initializer because the constructor assigns it in the middle of the layout
    /// expression, so it exists before ShowStreak needs it.
    /// </summary>
    private readonly LocalizedText _wins;
    private readonly PlayButton _playButton = new(isOnLobby: false);
    private IWinStreakService _streak = null!;
    private WinStreakReporter _reporter = null!;

    [Template(ScreenName)]
    public WinStreakInfoPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Win streak", 1412, OnCloseButtonDown,
                EveningRoad(Violet, 480, Glow(700).At(0, -20), OnPath(Flame(340)),
                    GladFriends("fox", "koala", 270, aside: 285), Twinkles(780, 300), (_wins = Label("", Title.At(120).On(Orange), 300)).At(0, -62)),
                new WinStreakTimer(260).Top(456), _explanation.Top(540), _strip.Top(636),
                _playButton.Bottom(64)))
            .With(this);

    [Sample("winStreak")]
    public static SceneObject Explanation()
    {
        // The sample service is bound before the pop-up is constructed and opened, so injection
        // can find it at either point.
        GameHost.Current.Part<ShownAlone>().Services.BindInstance<IWinStreakService>(new SampleStreak(12, 14));
        return SampleOpening.Open(new WinStreakInfoPopUp(), new ScreenArguments());
    }

    [Inject]
    public void Inject(IWinStreakService streak, WinStreakReporter reporter) => (_streak, _reporter) = (streak, reporter);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        _playButton.Activate(GameState.NORMALSEQUENCE, PlayButtonOpenLocation.WinStreak);
        ShowStreak(_streak);
        base.Activate(screenArguments);
        // The notice is cleared only when notifications are switched on, so a player who opens the
        // pop-up while they are off keeps the unread flag for later.
        if (LobbyNotificationsConfigData.Instance.model.isWinStreakNotificationOn && _streak.ShouldShowNotification())
        {
            // The flag goes down before UpdateAll, so a button that asks ShouldShowNotification
            // during the update already gets the new answer.
            _streak.StopShowingNotificationIcon();
            LobbyNotificationManager.Instance?.UpdateAll();
        }
        Report(WinStreakReporter.Displayed, "popup_displayed");
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        Report(WinStreakReporter.Closed, "popup_closed");
    }

    public void OnCloseButtonDown()
    {
        Report(WinStreakReporter.Clicked, "close");
        Close();
    }

    /// <summary>
    /// A calendar event can begin while the pop-up is open. Without this, the wins and rewards from
    /// before it would stay on screen.
    /// </summary>
    protected override void OnWake() => Listen<CalendricWinStreakEventCreatedSignal>(() => ShowStreak(_streak));

    private void ShowStreak(IWinStreakService streak)
    {
        // In a streak with dates, nearly every win has a prize, so the next one is nothing special.
        if (LiveOpsFeatureFlagConfigDataSaveLoad.Load().winStreakKind == WinStreakKind.Default && streak.IsAboutToGetReward)
            _explanation.SetLocalization("FORTUNE_PATH_EXPLANATION_OPPORTUNITY", "Win the next level and a prize is yours!");
        else
            _explanation.SetLocalization("FORTUNE_PATH_EXPLANATION", "Win levels in a row to get prizes!");
        var wins = streak.GetCurrentWinStreakCount();
        _strip.Show(streak, wins);
        // At 0 wins the number is hidden, and from 1 on it is visible. Setting it on each call
        // also hides it again when a new event has put the count back to 0.
        _wins.SceneObject.Active = wins > 0;
        _wins.SetNonLocalizedText($"{wins}");
    }

    private void Report(string what, string action)
    {
        // The statistic is created at the time of the call, so it carries the win count of that
        // moment and not the one from when the pop-up opened.
        _reporter.Seen(what, _streak.CreateOnlineSpecialEventStat(action, WinStreakReporter.Theme), WinStreakReporter.Page);
    }
}

/*
 * Keeps a strip of streak rewards on the lobby up to date and opens WinStreakInfoPopUp on a tap.
 * Initialize decides whether the widget is visible, draws the strip and reports the first showing;
 * it also runs when a calendar event is created, while the finish of one runs Deactivate. Between
 * those, Tick compares the service's count with _shownWins every second and redraws on a
 * difference. The red dot has its own small class, which asks the same service interface whether
 * the notice is still unread.
 */
using Core.Signal;
using Nelvora.Core.Ticking;
using Nelvora.Engine.Views;
using Nelvora.Features.WinStreaks.Streak;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.Lobby.Notifications;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Streaks;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WinStreaks.Screens;

/// <summary>The streak above the lobby's play button. A tap explains it.</summary>
public sealed class WinStreakLobbyButton : LobbyWidget
{
    private const float Width = 660, Height = 104;

    private readonly RewardStrip _strip = RewardStrip(Width, Height);
    private readonly WinStreakLobbyButtonNotificationButton _notice;
    private IWinStreakService _streak = null!;
    private WinStreakReporter _reporter = null!;
    /// <summary>
    /// The count that the strip was last drawn with. Each ShowWay call sets it in the same
    /// expression, so Tick can tell whether a redraw is needed.
    /// </summary>
    private int _shownWins;
    /// <summary>
    /// Keeps repeated Initialize calls from reporting the same showing twice. Deactivate clears it,
    /// so the next showing is reported again.
    /// </summary>
    private bool _isReported;

    [Template(Place + "WinStreak")]
    public WinStreakLobbyButton()
    {
        var dot = new NotificationRedDotWithCounter();
        // The dot is both the parent of the notification button and what it controls, so it has to
        // be created first.
        _notice = dot.SceneObject.Add(new WinStreakLobbyButtonNotificationButton(dot));
        Pressable(
            Group(Width, Height, _strip.SceneObject, new WinStreakTimer(290).Bottom(-54), dot.Right(-8, 46)),
            "win streak",
            OnClick)
            .SceneObject.Bottom(734)
            .With(this);
    }

    [Inject]
    public void Inject(IWinStreakService streak, WinStreakReporter reporter) => (_streak, _reporter) = (streak, reporter);

    public override void Initialize()
    {
        // Both answers must be yes. If not, the method stops here, and nothing is drawn or
        // reported for a hidden widget.
        SceneObject.Active = _streak.IsActiveAfterOneLevel() && _streak.ShouldShowLobbyButton();
        if (!SceneObject.Active)
            return;
        _strip.ShowWay(_streak, _shownWins = _streak.GetCurrentWinStreakCount());
        _notice.UpdateActive();
        Tick();
        var shown = _streak.CreateOnlineSpecialEventStat("badge_in", WinStreakReporter.Theme);
        // A new streak may begin while the player is in a level.
        if (SceneObject.ActiveInHierarchy && !_isReported)
        {
            _isReported = true;
            _reporter.Seen(WinStreakReporter.BadgeShown, shown);
        }
    }

    public override void Deactivate() => SceneObject.Active = _isReported = false;

    protected override void OnWake()
    {
        Listen<CalendricWinStreakEventCreatedSignal>(Initialize);
        Listen<CalendricWinStreakEventFinishedSignal>(Deactivate);
        UpdateRunner.SecondsUpdate += Tick;
    }

    /// <summary>
    /// The subscription from OnWake has to be undone here, or the ticks would go on reaching a
    /// destroyed widget.
    /// </summary>
    protected override void OnDestroy() => UpdateRunner.SecondsUpdate -= Tick;

    private void Tick()
    {
        // A streak without a calendar can start again while the player watches.
        if (SceneObject.ActiveInHierarchy && _streak.GetCurrentWinStreakCount() is var wins && wins != _shownWins)
            _strip.ShowWay(_streak, _shownWins = wins);
    }

    private void OnClick()
    {
        // If there is no container or screen manager, nothing opens, but the two click reports
        // below are still sent.
        UIContainer.Instance?.screenManager?.OpenScreen(WinStreakInfoPopUp.ScreenName);
        _reporter.SendWinStreakLobbyClickStat();
        _reporter.Seen(WinStreakReporter.BadgeClicked, _streak.CreateOnlineSpecialEventStat("badge_clicked", WinStreakReporter.Theme));
    }
}

/// <summary>A red dot until the player has read once what the streak is.</summary>
public sealed class WinStreakLobbyButtonNotificationButton(NotificationRedDotWithCounter dot) : LobbyNotificationButtonBase(dot)
{
    private IWinStreakService _streak = null!;

    [Inject]
    public void Inject(IWinStreakService streak) => _streak = streak;

    /// <summary>
    /// Needs both the general switch and the player's unread flag. WinStreakInfoPopUp lowers that
    /// flag when it opens and then has the notifications updated.
    /// </summary>
    protected override bool ShouldDisplay() =>
        LobbyNotificationsConfigData.Instance.model.isWinStreakNotificationOn && _streak.ShouldShowNotification();
}

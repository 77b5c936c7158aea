/*
 * Keeps the event's icon in step with the player's state. Start subscribes to signals, which then
 * redraw the rank, switch the red dot or, when the icon appears, play the progress and the points.
 * The handlers read Data from the shared RunningTournament when they run, so they see the latest
 * data. End drops the subscriptions.
 */
using Quillfen.Nelvora.GenericProgress.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Controls the event's icon: the player's rank, the points that fly to it, and the red dot while there is news.</summary>
public sealed class TournamentBadge(
    RunningTournament tournament, TournamentLiveOpViewController views, ITournamentViewDataController viewDataController, TournamentLiveOpModel model,
    TournamentCommonDataModel common, IGenericProgressController? multiplierController = null)
{
    private readonly Listeners _signals = new();

    public void Start()
    {
        _signals.Listen<TournamentLeaderboardUpdatedSignal>(Refresh, tournament.Id);
        // This subscription isn't bound to the event's id, so OnPopupShown compares the id itself.
        _signals.Listen<TournamentPopupShownSignal>(OnPopupShown);
        _signals.Listen<TournamentUserPassedThresholdSignal>(() => ShowRedDot(true), tournament.Id);
        _signals.Listen<TournamentIconViewEnableSignal>(OnAppeared, tournament.Id);
        _signals.Listen<TournamentCooldownExpiredSignal>(OnAppeared, tournament.Id);
    }

    public void End() => _signals.End();

    public void Refresh() => views.ShowBadgeRankAndStatusIndicators(viewDataController.CreateTournamentBadgeViewData());

    public void ShowRedDot(bool isOn)
    {
        // The model is updated along with the view, so that both agree on the dot.
        model.UpdateBadgeRedIndicator(isOn);
        tournament.View.BadgeIndicatorEnabled.Value = isOn;
    }

    private void OnPopupShown(TournamentPopupShownPayload shown)
    {
        if (shown.EventId == tournament.Id)
            ShowRedDot(false);
    }

    private void OnAppeared()
    {
        var data = tournament.Data;
        if (tournament.ExpirationHoursIsPassed)
        {
            views.HideIcon(data.Settings?.IconContainerType ?? default).Forget();
            return;
        }
        // Asking for the progress also marks it as shown.
        if (multiplierController != null)
            views.ShowIconIdleProgress(multiplierController.GetViewData(
                model.HasFirstAppearance, !common.ShouldShowFtue(data.EventType, data.EventSubType), data.IsEventInCompensationPeriod));
        // A streak quest goes on in any status, a race if it is started or completed, and other
        // types only if started. A completed tournament therefore stops here.
        if (!data.IsStreakQuest
            && !(data.IsRace && tournament.GetUserStatus() == LeaderboardUserStatus.Completed)
            && tournament.GetUserStatus() != LeaderboardUserStatus.Started)
            return;
        views.ShowBadgePointsAccumulation(tournament.View.BadgeAnimationsPriority);
        Refresh();
    }
}

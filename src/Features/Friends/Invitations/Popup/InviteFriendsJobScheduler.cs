using Modules.InviteFriends.Analytics.Signals;
using Nelvora.Game.GameLoop.Environment;

namespace Modules.InviteFriends.PopupJobs;

/// <summary>Chooses what the popup shows after opening, and shows one thing after the other. Until then, the popup takes no touches.</summary>
public sealed class InviteFriendsJobScheduler(
    IdleJob idleJob, FriendsJoinedJob friendsJoinedJob, FacebookFriendJoinedJob facebookFriendJoinedJob,
    InviteFriendsMainPopupTutorialJob tutorialJob, SceneObject popupRaycastBlocker)
    : Component
{
    private InviteFriendsTutorialFlowService _tutorial = null!;
    private InviteFriendsNewsKeeper _news = null!;
    private ILogger _logger = null!;
    private IInviteFriendsPopupJob? _firstJob;

    [Inject]
    public void Receive(ILogger logger, InviteFriendsTutorialFlowService tutorial, InviteFriendsNewsKeeper news) =>
        (_logger, _tutorial, _news) = (logger, tutorial, news);

    /// <summary>The first thing that the player has seen, for reports.</summary>
    public IInviteFriendsPopupJob? GetFirstJob() => _firstJob;

    public void Run(InviteFriendsMainPopupData data) => RunAsync(data).Forget();

    private async Task RunAsync(InviteFriendsMainPopupData data)
    {
        popupRaycastBlocker.Active = true;
        try
        {
            var jobs = GetInOrderJobs(data);
            _firstJob = jobs[0];
            SendOnPopupOpenedAnalytics(data, jobs);
            _news.SaveProgressState(data);
            foreach (var job in jobs)
                await job.GetJob(data, Token);
        }
        catch (Exception error)
        {
            // If the player has closed the popup, the error no longer matters.
            if (error is not OperationCanceledException && !IsDestroyed)
                _logger.Error($"{error}", InviteFriendsConst.InviteFriendsErrorTag);
        }
        finally
        {
            if (!IsDestroyed)
                popupRaycastBlocker.Active = false;
        }
    }

    private List<IInviteFriendsPopupJob> GetInOrderJobs(InviteFriendsMainPopupData data)
    {
        var isFirstVisit = _tutorial.IsTutorialActive(InviteFriendsConst.InviteFriendsTutorialId);
        if (isFirstVisit && data.RequestFrom != RequestFrom.UserClick)
            return [tutorialJob];
        // A player who has found the popup without the tutorial doesn't need it any more.
        if (isFirstVisit)
            _tutorial.SaveTutorialAsShown();
        var news = data.HasNewFriends ? (IInviteFriendsPopupJob)friendsJoinedJob : idleJob;
        return data.FbConnections.Count > 0 ? [facebookFriendJoinedJob, news] : [news];
    }

    private void SendOnPopupOpenedAnalytics(InviteFriendsMainPopupData data, List<IInviteFriendsPopupJob> jobs)
    {
        SignalBus.Get<InviteFriendsPopupImpressionSignal>().Invoke(new(_firstJob, data));
        if (jobs.Contains(friendsJoinedJob))
            SignalBus.Get<InviteFriendsAddedAnimationSignal>().Invoke(new(data));
        foreach (var mission in data.Missions.SkipLast(1))
            SignalBus.Get<InviteFriendsMissionCompletedSignal>().Invoke(new(data, mission.MissionIndex));
    }
}

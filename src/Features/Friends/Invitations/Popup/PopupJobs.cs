using Logger.Services;
using Modules.InviteFriends.View;

namespace Modules.InviteFriends.PopupJobs;

/// <summary>One piece of news that the popup shows when it opens. The task completes when it has been shown.</summary>
public interface IInviteFriendsPopupJob
{
    Task GetJob(InviteFriendsMainPopupData data, CancellationToken cancellationToken);
}

/// <summary>Shows the state without any news.</summary>
public sealed class IdleJob(InvitationStage stage) : IInviteFriendsPopupJob
{
    public Task GetJob(InviteFriendsMainPopupData data, CancellationToken cancellationToken)
    {
        if (data.Missions.Count == 0)
            stage.ShowCompleted();
        stage.SetProgressBarValue(data.Points, data.InitializeMission?.Points ?? data.Points);
        return Task.CompletedTask;
    }
}

/// <summary>Fills the bar, gives what it was for, and goes on with the next mission until the new points are used up.</summary>
public sealed class ProgressRewardAnimationsJob(InvitationStage stage)
{
    public async Task GetJob(InviteFriendsMainPopupData data, int points, CancellationToken token)
    {
        var (start, gained) = (points, points + data.PendingPoints);
        foreach (var (index, mission) in data.Missions.Index())
        {
            var isLast = index == data.Missions.Count - 1;
            // After the last mission, the bar goes on to all points that the player has.
            var target = isLast ? Math.Max(gained, mission.Points) : mission.Points;
            await stage.AnimateProgressBarAsync(start, Math.Min(gained, target), target);
            if (gained < mission.Points)
                return;
            await stage.GiveReward(mission, token);
            if (isLast)
            {
                stage.ShowCompleted();
                return;
            }
            await stage.ShowNextMission(data.Missions[index + 1], token);
            start = 0;
        }
    }
}

/// <summary>Shows the friends who have joined through the player's link.</summary>
public sealed class FriendsJoinedJob(InvitationStage stage, ProgressRewardAnimationsJob progressRewardAnimations) : IInviteFriendsPopupJob
{
    public async Task GetJob(InviteFriendsMainPopupData data, CancellationToken cancellationToken)
    {
        var count = data.PendingInvitees.Count;
        if (count == 0)
        {
            CoreLogger.LogError(
                $"The pending points is {data.PendingPoints} but there aren't any pending invitees. No bad user experience but it's not supposed to happen. The popup will act like 1 friend joined.",
                InviteFriendsConst.InviteFriendsErrorTag);
            count = 1;
        }
        if (count > 1)
            stage.ShowMessage("invite_friends_popup_several_friends", "{0} new friends have joined!", count, data.InviteeGoalLevel);
        else
            stage.ShowMessage("invite_friends_popup_1_friend", "A friend has joined!", data.InviteeGoalLevel);
        stage.SetProgressBarValue(data.Points, data.Missions[0].Points);
        await stage.FlyFaces(count, cancellationToken);
        await stage.HideMessage();
        await progressRewardAnimations.GetJob(data, data.Points, cancellationToken);
    }
}

/// <summary>Invited friends have connected Facebook: each brings a gift of its own.</summary>
public sealed class FacebookFriendJoinedJob(InvitationStage stage, FacebookGift gift, InviteFriendsViewConfigurations timing) : IInviteFriendsPopupJob
{
    public async Task GetJob(InviteFriendsMainPopupData data, CancellationToken cancellationToken)
    {
        var count = data.FbConnections.Count;
        if (count == 1)
            stage.ShowMessage("invite_friends_friend_connected_to_fb", "Your friend\nconnected with <color=#3C8AE1>Facebook</color>");
        else
            stage.ShowMessage(
                "invite_friends_several_friends_connected_to_fb", "{0} new friends\nconnected with <color=#3C8AE1>Facebook</color>", count);
        stage.SetProgressBarValue(data.Points, data.InitializeMission?.Points ?? data.Points);
        if (data.Missions.Count == 0)
            stage.ShowCompleted();
        gift.Open(data.FacebookRewards);
        await Wait.Seconds(timing.DelayAfterFBRewardOpening, cancellationToken);
        gift.Collect();
        await Wait.Seconds(timing.DelayAfterFBRewardAnimation + timing.DelayAfterFBRewardClosing, cancellationToken);
        await stage.HideMessage();
    }
}

/// <summary>At the first visit, an invented friend shows what happens when somebody joins.</summary>
public sealed class InviteFriendsMainPopupTutorialJob(InvitationStage stage, ProgressRewardAnimationsJob progressRewardAnimations)
    : IInviteFriendsPopupJob
{
    public async Task GetJob(InviteFriendsMainPopupData data, CancellationToken cancellationToken)
    {
        stage.ShowMessage("invite_friends_popup_FTUE_1", "Tavrel has joined!");
        stage.SetProgressBarValue(0, data.Missions[0].Points);
        await stage.FlyFaces(1, cancellationToken);
        await stage.HideMessage();
        await progressRewardAnimations.GetJob(data, 0, cancellationToken);
    }
}

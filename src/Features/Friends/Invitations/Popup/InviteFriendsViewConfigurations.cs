namespace Modules.InviteFriends.PopupJobs;

/// <summary>How long things take in the invitations' popup, in seconds.</summary>
public sealed record InviteFriendsViewConfigurations
{
    /// <summary>The largest number of faces that are shown, if many friends have joined at once.</summary>
    public int MaximumAvatarCountToAnimate { get; init; } = 5;
    public float SpaceBetweenAvatars { get; init; } = 182;
    public float DescriptionTextFadeAnimDuration { get; init; } = 0.25f;
    public float ProgressBarFillAnimDuration { get; init; } = 0.35f;
    public float ProgressBarFadeOutDuration { get; init; } = 0.35f;

    /// <summary>Seconds for which a friend's picture is shown before it flies.</summary>
    public float AvatarOffSetFixDuration { get; init; } = 1.1f;
    public float DelayBetweenAvatarFly { get; init; } = 0.1f;
    public float DelayAfterCollectibleRewards { get; init; } = 1.2f;
    public float DelayBetweenBarAndReward { get; init; } = 0.5f;
    public float DelayAfterFBRewardOpening { get; init; } = 0.5f;
    public float DelayAfterFBRewardAnimation { get; init; } = 0.5f;
    public float DelayAfterFBRewardClosing { get; init; } = 0.5f;
    public float FBDescriptionFadeOutDuration { get; init; } = 0.25f;
    public float DescriptionTextAfterFBFadeInDuration { get; init; } = 0.25f;

    /// <summary>In frames.</summary>
    public int DelayBeforeAvatarScalesStart { get; init; } = 4;
}

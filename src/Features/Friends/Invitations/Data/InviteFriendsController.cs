/*
 * Keeps the current data of the invitation events and answers from them what the popups and other
 * callers ask. OnDataUpdated and EndSingleEvent change the dictionary, then
 * AttemptToCreateInviteFriendsCommonData merges it into _inviteFriendsCommonData, and
 * OnAnyStateDataChanged combines that with the device's local record into _authoritativeData. The
 * queries read these two fields along with the toggles, the player's level and the tutorial flags.
 * InitializeAsync must have run for a changed user id or a refreshed local record to have an
 * effect here.
 */
using System.Diagnostics.CodeAnalysis;
using Data.DataBaseNS.RemoteDataNS;
using FeatureToggles.Runtime;
using Nelvora.Game.GameLoop.Environment;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Tutorial;

namespace Modules.InviteFriends;

/// <summary>Receives the data of the events.</summary>
public interface IInviteFriendsController
{
    void OnDataUpdated(IInviteFriendsData data);
    void EndSingleEvent(IInviteFriendsData data);

    /// <summary>Returns null while invitations aren't available.</summary>
    InviteFriendsMainPopupData? CreatePopupData(RequestFrom requestFrom, string impressionSource);

    /// <summary>The look of the bonus event, once it is on the device.</summary>
    bool TryGetMainPopupAsset([NotNullWhen(true)] out IAsset? asset);
    bool TryGetWelcomeChallengePopupAsset([NotNullWhen(true)] out IAsset? asset);
}

/// <summary>Answers how things stand with the invitations.</summary>
public interface IInviteFriendsService
{
    bool IsFeatureFlagActive();
    bool IsFacebookToggleActive();
    bool TryGetCurrentProgress(out int points);
    bool IsUnlockLevelPassed();
    int GetUnlockLevel();

    /// <summary>True if the feature is switched on, and the backend has sent the invitations.</summary>
    bool IsFeatureAvailable();
    bool IsThereUnclaimedFriend();
    bool IsThereUnclaimedFacebookFriend();
    bool TryGetInviteFriendsData([NotNullWhen(true)] out InviteFriendsCommonData? commonData);
    string? GetAnalyticsEventId();
    int GetPriority();
}

public interface IInviteeService
{
    /// <summary>Returns true only if an invited player has news or a gift.</summary>
    bool TryGetInviteeChallengeViewData([NotNullWhen(true)] out InviteFriendsWelcomeChallengeViewData? viewData);
}

/// <summary>Has the current state of the invitations, which is built again after each change.</summary>
public sealed class InviteFriendsController(
    IConfigDefaultsService configDefaults, IReadOnlyPlayerProgress player, ILiveOpModelProvider<InviteFriendsLocalModel> localModels,
    TutorialsDataModel tutorials, InviteFriendsGoalLevelProvider goalLevel, IInviteFriendsAssetService assets,
    InviteFriendsAuthoritativeDataProvider authoritative, ILogger logger, IMetricsReporter metrics)
    : GameService, IInviteFriendsController, IInviteFriendsService, IInviteeService
{
    public const string FeatureToggle = "invite_friends_general", FacebookToggle = "invite_friends_extra_fb_reward";
    public const string IsUnlockedFlag = "is_feature_unlocked", IsWelcomeShownFlag = "is_welcome_popup_shown";
    private const string Tag = InviteFriendsConst.InviteFriendsErrorTag;

    private readonly Dictionary<string, IInviteFriendsData> _inviteFriendsDataByEventType = [];
    private InviteFriendsCommonData? _inviteFriendsCommonData;
    /// <summary>
    /// Has the local record already applied, unlike the progress in _inviteFriendsCommonData, which
    /// is the backend's alone.
    /// </summary>
    private InviteFriendsAuthoritativeData? _authoritativeData;
    private bool _isTemporaryCacheDataCleared;

    /// <summary>
    /// A player with Progress 0 is at level 1; the unlock, show and challenge levels are compared
    /// with this value.
    /// </summary>
    private int CurrentLevel => player.Progress + 1;

    public override Task InitializeAsync()
    {
        Listen<OnPostLoginUserIdChanged>(ClearLocalCache);
        // The local model raises this signal in TriggerStateRefresh. Its setters only save, so
        // their changes don't show in _authoritativeData until the signal or new event data cause
        // a rebuild.
        Listen<OnInviteFriendsStateDataChanged>(OnAnyStateDataChanged);
        return Task.CompletedTask;
    }

    public void OnDataUpdated(IInviteFriendsData data)
    {
        // While the toggle is off, data are dropped, not kept for later.
        if (!IsFeatureFlagActive())
            return;
        _inviteFriendsDataByEventType[data.EventType] = data;
        AttemptToCreateInviteFriendsCommonData();
    }

    public void EndSingleEvent(IInviteFriendsData data)
    {
        // An event that never began, or that another one has replaced, must not end the running one.
        if (!IsFeatureFlagActive() || _inviteFriendsDataByEventType.GetValueOrDefault(data.EventType)?.EventId != data.EventId)
            return;
        // Without the bonus, the permanent event's own values apply again. Without the permanent
        // event there are no common data, even if a bonus is still stored.
        _inviteFriendsDataByEventType.Remove(data.EventType);
        AttemptToCreateInviteFriendsCommonData();
    }

    public InviteFriendsMainPopupData? CreatePopupData(RequestFrom requestFrom, string impressionSource)
    {
        if (_inviteFriendsCommonData is not { InviteFriendsMergedInfo: var info } data || _authoritativeData is not { } known)
            return null;
        var isBonus = !string.IsNullOrEmpty(data.LiveOpEventId);
        // With missions at 1, 3 and 5 points, 1 point known and 2 pending, Missions holds those at
        // 3 and 5. The popup starts with the one at 3, which the new friends complete; without
        // news it starts with the one in progress.
        return new InviteFriendsMainPopupData
        {
            Points = known.Points,
            PendingPoints = known.PendingPoints,
            FbConnections = IsFacebookToggleActive() ? known.FbConnections : [],
            PendingInvitees = known.PendingInvitees,
            Missions = known.Missions,
            InitializeMission = IsThereUnclaimedFriend() ? known.Missions.FirstOrDefault() : known.Missions.LastOrDefault(),
            FacebookRewardsData = info.FbConfig?.Rewards,
            SharingUrl = info.InviteUrl,
            RequestFrom = requestFrom,
            PermanentEventId = data.PermanentEventId,
            InviteeGoalLevel = data.InviteeGoalLevel,
            StartDate = isBonus ? data.StartDate : null,
            EndDate = isBonus ? data.EndDate : null,
            AnalyticEventId = GetAnalyticsEventId(),
            ImpressionSource = impressionSource,
        };
    }

    public bool TryGetMainPopupAsset([NotNullWhen(true)] out IAsset? asset)
    {
        asset = null;
        // The bonus look goes first. If it isn't ready, a metric reports that and the permanent
        // look is tried instead.
        if (_inviteFriendsCommonData?.LiveOpEventId is { Length: > 0 } bonus)
        {
            if (assets.TryGetMainPopupAsset(bonus, out asset))
                return true;
            metrics.Send(
                InviteFriendsAuthoritativeDataProvider.Metric,
                new MetricDimension("action", "no_asset"),
                new("reason", _inviteFriendsCommonData.Theme?.ClientAssets?.FirstOrDefault()?.Url ?? ""));
        }
        if (_inviteFriendsCommonData?.PermanentEventId is not { Length: > 0 } permanent)
        {
            logger.Error("Invite Friends Permanent LiveOp Event ID is null!", Tag);
            return false;
        }
        if (assets.TryGetMainPopupAsset(permanent, out asset))
            return true;
        logger.Error($"Permanent main popup is not ready! - [{permanent}]", Tag);
        return false;
    }

    public bool TryGetWelcomeChallengePopupAsset([NotNullWhen(true)] out IAsset? asset) => assets.TryGetWelcomeChallengePopupAsset(out asset);

    public bool IsFeatureFlagActive() => configDefaults.GetToggle(FeatureToggle);
    public bool IsFacebookToggleActive() => configDefaults.GetToggle(FacebookToggle);
    public bool IsFeatureAvailable() => IsFeatureFlagActive() && _inviteFriendsCommonData != null;

    public bool TryGetCurrentProgress(out int points)
    {
        // This is the backend's count, which can be lower than the popup's Points while the device
        // has shown friends that the backend still lists as pending.
        points = _inviteFriendsCommonData?.InviteFriendsMergedInfo.Progress.Points ?? 0;
        return _inviteFriendsCommonData != null;
    }

    /// <summary>Once unlocked, invitations stay available even if the unlock level is raised.</summary>
    public bool IsUnlockLevelPassed() => _inviteFriendsCommonData != null && (CurrentLevel >= GetUnlockLevel() || HasFlag(IsUnlockedFlag));

    /// <summary>
    /// Zero also stands for missing data, so IsUnlockLevelPassed checks for data first; otherwise
    /// every level would pass.
    /// </summary>
    public int GetUnlockLevel() => _inviteFriendsCommonData?.InviteFriendsMergedInfo.UnlockLevel ?? 0;
    /// <summary>
    /// The same condition as HasNewFriends in the popup data. Change both together, or the mission
    /// shown first won't fit the news.
    /// </summary>
    public bool IsThereUnclaimedFriend() =>
        _authoritativeData is { Missions.Count: > 0 } known && (known.PendingInvitees.Count > 0 || known.PendingPoints > 0);
    public bool IsThereUnclaimedFacebookFriend() => IsFacebookToggleActive() && _authoritativeData is { FbConnections.Count: > 0 };
    public bool TryGetInviteFriendsData([NotNullWhen(true)] out InviteFriendsCommonData? commonData) =>
        (commonData = _inviteFriendsCommonData) != null;

    public string? GetAnalyticsEventId() =>
        _inviteFriendsCommonData is not { } data ? null : string.IsNullOrEmpty(data.LiveOpEventId) ? "permanent" : data.LiveOpEventId;
    public int GetPriority() => _inviteFriendsCommonData?.Priority ?? InviteFriendsCommonData.DefaultPriority;

    public bool TryGetInviteeChallengeViewData([NotNullWhen(true)] out InviteFriendsWelcomeChallengeViewData? viewData)
    {
        viewData = null;
        if (!IsFeatureAvailable() || _authoritativeData is not { ChallengeRewardClaimed: false }
            || _inviteFriendsCommonData is not { InviteFriendsMergedInfo.InviteeChallenge: { Rewards: { } rewards } challenge } data)
            return false;
        // With ShowLevel 3 and ChallengeLevel 10, levels 3 to 9 give the welcome until its flag is
        // set. From level 10 on the gift is offered whatever the flag says, until it is recorded
        // as claimed.
        var isMet = CanShowChallengeMetPopup(challenge);
        if (!isMet && !CanShowWelcomePopup(challenge))
            return false;
        viewData = new(rewards, challenge.ChallengeLevel, isMet, data.PermanentEventId);
        return true;
    }

    private bool CanShowChallengeMetPopup(InviteeChallenge challenge) => CurrentLevel >= challenge.ChallengeLevel;
    private bool CanShowWelcomePopup(InviteeChallenge challenge) => CurrentLevel >= challenge.ShowLevel && !HasFlag(IsWelcomeShownFlag);

    private bool HasFlag(string flag) => tutorials.GetMetaData(InviteFriendsConst.InviteFriendsTutorialId, flag, false);

    /// <summary>
    /// Runs after each change of the dictionary, and its order matters: an invalid local record is
    /// cleared before the state is computed from it, and the signal follows once both fields are up
    /// to date.
    /// </summary>
    private void AttemptToCreateInviteFriendsCommonData()
    {
        if (!_inviteFriendsDataByEventType.ContainsKey(InviteFriendsConst.PermanentInviteFriendsEventType))
        {
            _inviteFriendsCommonData = null;
            return;
        }
        var data = _inviteFriendsCommonData = new InviteFriendsCommonData(_inviteFriendsDataByEventType);
        if (data.InviteFriendsMergedInfo.GoalLevel is { } level)
            goalLevel.SetGoalLevel(level);
        // An invalid record lists payments that the player's states don't contain. Keeping it
        // would hide friends and missions whose rewards are missing from those states.
        if (localModels.Load(data.PermanentEventId) is { IsValid: false } lost)
            lost.ClearData(data.PermanentEventId);
        OnAnyStateDataChanged();
        SignalBus.Get<InviteFriendsCommonDataUpdatedSignal>().Invoke(data);
        if (_isTemporaryCacheDataCleared)
            return;
        _isTemporaryCacheDataCleared = true;
        var (server, local) = (data.InviteFriendsMergedInfo.Progress, localModels.Load(data.PermanentEventId));
        // The state needs no new computation afterwards: only ids outside the backend's pending
        // lists are dropped, and the record's ids serve just to filter those lists.
        ClearClaimedFbConnectionsFromLocalCache(server, local);
        ClearClaimedPendingInviteesFromLocalCache(server, local);
    }

    /// <summary>
    /// Create does more than read: it may raise the record's points to the backend's, mark the
    /// challenge reward as claimed and add a receipt, so a call here can save the record.
    /// </summary>
    private void OnAnyStateDataChanged()
    {
        if (_inviteFriendsCommonData is { } data)
            _authoritativeData = authoritative.Create(data, localModels.Load(data.PermanentEventId));
    }

    /// <summary>Forgets connected friends whom the backend has counted by now.</summary>
    private static void ClearClaimedFbConnectionsFromLocalCache(Progress server, InviteFriendsLocalModel local)
    {
        // ToList takes a snapshot first, because RemoveConnection edits the very list that Except
        // reads, and changing it during the loop would throw.
        foreach (var id in local.GetClaimedFacebookFriendConnections().Except(server.PendingFbConnections ?? []).ToList())
            local.RemoveConnection(id);
    }

    private static void ClearClaimedPendingInviteesFromLocalCache(Progress server, InviteFriendsLocalModel local)
    {
        // If the record holds a, b and c while the backend still lists b as pending, a and c are
        // removed. Dropping b too would present that friend as new again.
        foreach (var id in local.GetClaimedPendingInvitees().Except(server.PendingInvitees ?? []).ToList())
            local.RemovePendingInvitees(id);
    }

    /// <summary>
    /// Runs when the user id changes after login. The record is found by the permanent event's id,
    /// so without common data nothing is cleared.
    /// </summary>
    private void ClearLocalCache()
    {
        if (_inviteFriendsCommonData is not { PermanentEventId: { Length: > 0 } id })
            return;
        localModels.Load(id).ClearData(id);
        OnAnyStateDataChanged();
    }
}

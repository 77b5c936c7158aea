/*
 * Fills the popup from its data, starts the jobs that play the news, and reports what the player
 * does. Initialize prepares rewards, link, stage and timer before it runs the scheduler, whose
 * jobs play on that stage. Clicks on the popup's own buttons and on the Facebook button, which
 * arrive as a signal, meet in ReportClick. Click and closing reports both carry the scheduler's
 * first job and _popupData.
 */
using Modules.InviteFriends.Analytics.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Modules.InviteFriends.View;

/// <summary>Tells who has joined since the last time and what that has brought, and lets the player invite more friends.</summary>
public sealed partial class InviteFriendsMainPopup : PopupViewBase, IPopupDataInitializable<InviteFriendsMainPopupData>
{
    private InviteFriendsMainPopupData _popupData = new();
    private IInviteFriendsService _invitations = null!;
    private IOfflineService _offline = null!;
    private InviteFriendsLiveOpTimeCounterProvider _timeLeft = null!;
    private NativeShareExtension _share = null!;
    private ILocalizationService _words = null!;

    [Inject]
    public void Inject(
        IOfflineService offline, ILocalizationService words, IInviteFriendsService invitations,
        InviteFriendsLiveOpTimeCounterProvider timeLeft, NativeShareExtension share) =>
        (_invitations, _offline, _timeLeft, _share, _words) = (invitations, offline, timeLeft, share, words);

    public void Initialize(InviteFriendsMainPopupData data)
    {
        _popupData = data;
        _extraRewardHolder.Active = _invitations.IsFacebookToggleActive();
        _facebookRewardsHolderView.SetRewards(data.FacebookRewardsData, default);
        _facebookButton.InitializeUrl(data.SharingUrl);
        // All missions but the last count as completed by the news, as the scheduler's reports
        // show. With new friends the stage therefore starts at the first one, where the player
        // stood before, and otherwise at the last. New friends require at least one mission here,
        // while without them an empty list gives null.
        _stage.Prepare(data.HasNewFriends ? data.Missions[0] : data.Missions.LastOrDefault(), data.InviteeGoalLevel);
        // Has to come before BindTimer, so that the timer finds the current remaining time.
        _timeLeft.Initialize();
        _timer.SceneObject.Active = data.EndDate != null;
        _timer.BindTimer(_timeLeft.TimeLeft);
        // Stays last because the run starts within this call, and its jobs need the stage prepared
        // above.
        _inviteFriendsJobScheduler.Run(data);
    }

    /// <summary>Called by the cross. Everything else closes the popup without reporting a click.</summary>
    public void ClosePopup()
    {
        ReportClick("X");
        Close();
    }

    /// <summary>
    /// The closing is reported here, so it is sent whichever way Close is called. The cross sends
    /// its click first and then this signal.
    /// </summary>
    public override void Close()
    {
        SignalBus.Get<InviteFriendsPopupClosedSignal>().Invoke(new(_inviteFriendsJobScheduler.GetFirstJob(), _popupData));
        base.Close();
    }

    protected override void OnWake() => Listen<InviteFriendsFacebookButtonClickedSignal>(OnInviteFriendsFacebookButtonClicked);
    protected override void OnDestroy() => _timeLeft.Stop();

    private void OnInviteFriendsFacebookButtonClicked(bool isLoginButton) => ReportClick(isLoginButton ? "facebook_login" : "facebook_invite");

    /// <summary>
    /// A refusal while offline returns before the report, so such a tap counts neither as a click
    /// nor as an opened share dialog.
    /// </summary>
    private void Share()
    {
        if (_offline.RefuseOffline())
            return;
        ReportClick("generic_invite");
        _share.ShareWithNative(
            _popupData.SharingUrl, _words.GetTranslationOrDefault(NativeShareExtension.InvitationKey, "Come play with me.."));
        SignalBus.Get<InviteFriendsShareDialogOpenSignal>().Invoke("native");
    }

    private void ReportClick(string button) =>
        SignalBus.Get<InviteFriendsPopupClickedSignal>().Invoke(new(_inviteFriendsJobScheduler.GetFirstJob(), button, _popupData));
}

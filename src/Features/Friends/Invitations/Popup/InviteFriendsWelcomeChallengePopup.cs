/*
 * Shows an invited player either the promise of a gift or the gift itself, depending on
 * CanClaimRewards. Initialize fills in rewards and texts, and both buttons lead to ClosePopup,
 * which lets only the first click through, reports it and starts ClosePopupAsync. There the
 * message is hidden, the rewards are claimed if they are due, and the popup is closed. Code that
 * has to wait for all this awaits PopupCloseTask.
 */
using Modules.Gift.Scripts;
using Modules.InviteFriends.Analytics.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tutorial;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.InviteFriends.View;

/// <summary>Promises a gift to an invited player, and gives it when the level is reached.</summary>
public sealed class InviteFriendsWelcomeChallengePopup : PopupViewBase, IPopupDataInitializable<InviteFriendsWelcomeChallengeViewData>
{
    public const string Address = "WelcomeChallengePopup";

    private readonly LocalizedText _headerlocalizationText, _bodyText1, _bodyText2, _ctaText;
    private readonly RisingRewards _rewards;
    /// <summary>
    /// Sinks the message but leaves the popup alive, so the claim can still run in it. The actual
    /// closing has _hideScenario.
    /// </summary>
    private readonly ScenarioBase _hideWithoutClosingScenario;
    /// <summary>
    /// Can be completed both by ClosePopupAsync and by OnDestroy, in either order. TrySetResult
    /// makes the second attempt do nothing, where SetResult would throw.
    /// </summary>
    private readonly TaskCompletionSource _popupCloseTcs = new();
    /// <summary>
    /// Stands in until Initialize is called. With CanClaimRewards false, closing such a popup
    /// claims nothing.
    /// </summary>
    private InviteFriendsWelcomeChallengeViewData _viewData = new(new([]), 0, CanClaimRewards: false, "");
    private IInviteFriendsRewardClaimService _claims = null!;
    private TutorialsDataModel _tutorials = null!;
    private bool _isClosing;

    [Template(Address)]
    public InviteFriendsWelcomeChallengePopup()
    {
        SceneObject ribbon;
        var place = ByMail(IslandLook.Garden, GiftPattern.Dots, Pink, Blue, "guestFox");
        _rewards = new(place);
        _headerlocalizationText = FeastTitle("");
        Screen(
            place.Sky,
            Giving(ribbon = _headerlocalizationText.Whole, ClosePopupButton,
                FeastMessageAbove(_bodyText1 = Label("", Words.At(54).On(Dark), 880), _bodyText2 = Label("", Words.At(54).On(Dark), 880)).Top(428),
                place, _rewards.SceneObject, Button(_ctaText = ButtonLabel(), OkButton)))
            .With(this);
        _showScenario = [.. Unveil(place.Sky, ribbon)];
        _hideWithoutClosingScenario = [Sink(SceneObject)];
        _hideScenario = [Fade(SceneObject, 0, seconds: 0.1f)];
    }

    /// <summary>Completes when the popup has closed and the player has the gift.</summary>
    public Task PopupCloseTask => _popupCloseTcs.Task;

    [Sample("inviteFriendsWelcome")]
    public static InviteFriendsWelcomeChallengeViewData Promised() =>
        new(new([new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, 200),
            new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.LimitlessLife, 1800)]), 10, CanClaimRewards: false, "");

    [Sample("inviteFriendsWelcomeMet")]
    public static InviteFriendsWelcomeChallengeViewData Reached() => Promised() with { CanClaimRewards = true };

    [Inject]
    public void Inject(TutorialsDataModel tutorialsDataModel, IInviteFriendsRewardClaimService inviteFriendsRewardClaimService) =>
        (_claims, _tutorials) = (inviteFriendsRewardClaimService, tutorialsDataModel);

    public void Initialize(InviteFriendsWelcomeChallengeViewData data)
    {
        _viewData = data;
        _rewards.SetRewards(data.Rewards, default);
        // Set as soon as the popup gets its data, for the promise as well as the gift, and without
        // waiting for a click.
        _tutorials.SetMetaData(InviteFriendsConst.InviteFriendsTutorialId, InviteFriendsController.IsWelcomeShownFlag, true);
        if (data.CanClaimRewards)
        {
            _headerlocalizationText.SetLocalization("invite_friends_invitee_challenge_met_header", "Welcome Gift!");
            _bodyText1.SetLocalization("invite_friends_invitee_challenge_met_body_1", "free gift!");
            _bodyText2.SetLocalization("invite_friends_invitee_challenge_met_body_2", "You reached your goal!");
            _ctaText.SetLocalization("invite_friends_invitee_challenge_met_cta", "Claim");
        }
        else
        {
            _headerlocalizationText.SetLocalization("invite_friends_invitee_welcome_title", "Welcome!");
            _bodyText1.SetLocalization("invite_friends_invitee_welcome_challenge_body_1", "free gift");
            // The level fills the placeholder: the sample's 10 turns the default text into "by
            // reaching level 10".
            _bodyText2.SetLocalization("invite_friends_invitee_welcome_challenge_body_2", "by reaching level {0}", data.ChallengeLevel);
            _ctaText.SetLocalization("invite_friends_invitee_welcome_cta", "Let's go!");
        }
        SignalBus.Get<InviteFriendsWelcomeChallengeImpressionSignal>().Invoke(new(data));
    }

    /// <summary>
    /// Releases whoever awaits PopupCloseTask if the popup is destroyed without having been closed
    /// by a button.
    /// </summary>
    protected override void OnDestroy() => _popupCloseTcs.TrySetResult();

    private void ClosePopupButton() => ClosePopup("X");
    /// <summary>
    /// These names go into the reports, so they stay the same whatever language the button's
    /// caption is in.
    /// </summary>
    private void OkButton() => ClosePopup(_viewData.CanClaimRewards ? "Claim" : "Let's Go!");

    private void ClosePopup(string button)
    {
        // The popup stays alive while the message sinks and the gift is claimed, so a second tap
        // is possible. Without this flag it would start another claim.
        if (_isClosing)
            return;
        _isClosing = true;
        SignalBus.Get<InviteFriendsWelcomeChallengeClickedSignal>().Invoke(new(button, _viewData));
        // Not awaited, so the closed signal below doesn't wait for the claim. It tells that
        // closing has begun, and only PopupCloseTask tells that it has ended.
        ClosePopupAsync().Forget();
        SignalBus.Get<InviteFriendsWelcomeChallengeClosedSignal>().Invoke(new(_viewData));
    }

    /// <summary>Closes the popup. The gift flies to the player after the message has disappeared and before the popup ends.</summary>
    private async Task ClosePopupAsync()
    {
        try
        {
            await _hideWithoutClosingScenario.ExecuteCommandsSafe();
            // Awaited before CloseAsync, so the popup is still there while the claim runs. For a
            // mere promise this step is skipped.
            if (_viewData.CanClaimRewards)
                await _claims.ClaimRewardsQueuedForInviteeChallenge(_viewData.EventId, _viewData.Rewards);
            await CloseAsync();
        }
        finally
        {
            // Runs even if hiding, claiming or closing throws, so nobody waits forever. The task
            // then completes normally and doesn't carry the error, so its completion alone is no
            // proof of a successful claim.
            _popupCloseTcs.TrySetResult();
        }
    }
}

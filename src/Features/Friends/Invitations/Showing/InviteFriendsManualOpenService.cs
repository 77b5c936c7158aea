/*
 * Opens the main popup or the native share dialog when the player asks for it. Normally
 * TryShowMainPopupAsync queues an action and waits for its answer; while the tutorial leads here,
 * it opens the popup directly. Two tutorial signals switch between these ways through
 * _useActionForMainPopup, which also makes IsUnlocked true for that time.
 */
using Core.Signal;
using Modules.InviteFriends.Actions;
using Modules.InviteFriends.Analytics.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Friends;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Settings;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Tutorial;

namespace Modules.InviteFriends.Services;

/// <summary>Brings the popup, or the link alone, when the player asks for it.</summary>
public sealed class InviteFriendsManualOpenService(
    IPopupService popups, IInviteFriendsService invitations, IActionSequencerService actions,
    IInviteFriendsController controller, TutorialsDataModel tutorials, NativeShareExtension share, ILocalizationService words)
    : GameService, IInvitations
{
    private const int Priority = 40;

    /// <summary>False while the tutorial leads here: it occupies the queue of actions, so the popup must open without it.</summary>
    private bool _useActionForMainPopup = true;
    /// <summary>
    /// Never goes back to false, so a later display of the tutorial can't turn the queue off again.
    /// </summary>
    private bool _wasTutorialDisplayed;

    public override Task InitializeAsync()
    {
        Listen<LobbyTutorialDisplayedSignal>(OnLobbyTutorialDisplayed);
        Listen<InviteFriendsTutorialActionCompletedSignal>(OnInviteFriendsTutorialActionCompleted);
        Listen<OpenInviteFriendsDialogSignal>(TryOpenNativeDialog);
        return Task.CompletedTask;
    }

    public bool IsFeatureFlagActive() => invitations.IsFeatureFlagActive();

    /// <summary>Always true during the tutorial, which needs the button that it leads to.</summary>
    public bool IsUnlocked() =>
        !_useActionForMainPopup || tutorials.GetMetaData(InviteFriendsConst.InviteFriendsTutorialId, InviteFriendsController.IsUnlockedFlag, false);

    public async Task<bool> TryShowMainPopupAsync(string impressionSource)
    {
        if (!invitations.IsFeatureAvailable() || !controller.TryGetMainPopupAsset(out var asset))
            return false;
        if (!_useActionForMainPopup)
            return await popups.ShowAsync(asset, controller.CreatePopupData(RequestFrom.UserClick, impressionSource)!) != null;
        // The action sets true as soon as the popup is open, not when it closes. If the popup
        // can't open or the action is dropped, its Dispose sets false; without that, the caller
        // would wait forever.
        var opened = new TaskCompletionSource<bool>();
        actions.AddAction(SequenceKinds.Everywhere, new InviteFriendsManualMainPopupGameAction(Priority, impressionSource, opened));
        return await opened.Task;
    }

    public void TryOpenNativeDialog(string source)
    {
        if (!invitations.IsFeatureAvailable() || !invitations.TryGetInviteFriendsData(out var data))
            return;
        share.ShareWithNative(
            data.InviteFriendsMergedInfo.InviteUrl,
            words.GetTranslationOrDefault(NativeShareExtension.InvitationKey, NativeShareExtension.UsualInvitation));
        // Comes after the sharing call, so a request that was turned down above isn't reported. It
        // doesn't tell whether the player has sent the link.
        SignalBus.Get<InviteFriendsShareDialogOpenSignal>().Invoke(source);
    }

    private void OnLobbyTutorialDisplayed(string id)
    {
        if (id != InviteFriendsConst.InviteFriendsTutorialId || _wasTutorialDisplayed)
            return;
        _wasTutorialDisplayed = true;
        _useActionForMainPopup = false;
    }

    private void OnInviteFriendsTutorialActionCompleted() => _useActionForMainPopup = true;
}

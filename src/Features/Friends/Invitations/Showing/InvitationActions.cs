using FeatureToggles.Runtime;
using Modules.InviteFriends.Services;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Lobby.Tutorials;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.OfflineMode;

namespace Modules.InviteFriends.Actions;

/// <summary>Shows one of the feature's popups when it is its turn. Errors don't stop the lobby.</summary>
public abstract class InvitationAction(int priority) : GameAction(priority)
{
    /// <summary>Only blocks the lobby if there is something to show.</summary>
    public override bool ShouldBlockFlow => IsDue;

    protected abstract bool IsDue { get; }

    public override void Run() => RunToTheEnd(() => IsDue ? Show() : Task.CompletedTask);

    protected abstract Task Show();
}

/// <summary>The base of actions that open the main popup of the invitations.</summary>
public abstract class InvitationPopupAction(int priority) : InvitationAction(priority)
{
    private IInviteFriendsController _controller = null!;
    private IPopupService _popups = null!;
    private IOfflineService _offline = null!;

    protected IInviteFriendsService Invitations { get; private set; } = null!;
    protected bool IsOnline => !_offline.IsOffline;
    protected bool CanBeShown => Invitations.IsFeatureAvailable() && Invitations.IsUnlockLevelPassed();

    [Inject]
    public void Receive(IInviteFriendsController controller, IInviteFriendsService invitations, IPopupService popups, IOfflineService offline) =>
        (_controller, Invitations, _popups, _offline) = (controller, invitations, popups, offline);

    /// <summary>Opens the popup, and completes when it is open. Returns null if it can't be opened.</summary>
    protected async Task<IPopupView?> Open(RequestFrom requestFrom, string impressionSource, bool isFirst = false)
    {
        if (_controller.CreatePopupData(requestFrom, impressionSource) is not { } data || !_controller.TryGetMainPopupAsset(out var asset))
            return null;
        if (isFirst)
            SignalBus.Get<Analytics.Signals.InviteFriendsUnlockLevelSignal>().Invoke(Invitations.GetUnlockLevel());
        return await _popups.ShowAsync(asset, data);
    }
}

/// <summary>Opens the popup unasked, so at most once in a pass of the lobby, even if several triggers call for it.</summary>
public abstract class UnaskedInvitationPopupAction(int priority) : InvitationPopupAction(priority), IRunnableOnce
{
    public string Identifier => "InviteFriends";
    public Action<string>? OnActionSuccessfullyRun { get; set; }
    public bool IsRunningPrevented { get; set; }

    protected override bool IsDue => !IsRunningPrevented && CanBeShown && IsOnline;

    protected async Task<bool> ShowOnce(RequestFrom requestFrom, string impressionSource, bool isFirst = false)
    {
        if (await Open(requestFrom, impressionSource, isFirst) is not { } popup)
            return false;
        OnActionSuccessfullyRun?.Invoke(Identifier);
        await popup.UntilClosed();
        return true;
    }
}

/// <summary>
/// Tells the news when the player comes into the lobby. With <c>invite_friends_ftue</c>, the first time also shows where the invitations are
/// found again.
/// </summary>
public sealed class InviteFriendsAutomaticMainPopupGameAction(int priority, RequestFrom requestFrom)
    : UnaskedInvitationPopupAction(priority)
{
    private const string Tutorial = InviteFriendsConst.InviteFriendsTutorialId;

    private TutorialFlowController<InviteFriendsTutorialFlowService> _lessons = null!;
    private InviteFriendsTutorialFlowService _tutorial = null!;
    private AutomaticPopupShowChecker _news = null!;
    private IConfigDefaultsService _toggles = null!;

    protected override bool IsDue => base.IsDue && _news.ShouldShowInviteFriendsPopupAutomatically();

    [Inject]
    public void Receive(
        TutorialFlowController<InviteFriendsTutorialFlowService> lessons, InviteFriendsTutorialFlowService tutorial,
        AutomaticPopupShowChecker news, IConfigDefaultsService toggles) =>
        (_lessons, _tutorial, _news, _toggles) = (lessons, tutorial, news, toggles);

    protected override async Task Show()
    {
        var isFirst = _tutorial.IsTutorialActive(Tutorial);
        var source = requestFrom == RequestFrom.UserClick
            ? ImpressionSources.Settings : isFirst ? ImpressionSources.Tutorial : ImpressionSources.FriendJoined;
        if (!await ShowOnce(requestFrom, source, isFirst) || !isFirst)
            return;
        if (_toggles.GetToggle("invite_friends_ftue"))
        {
            await new WayBackLesson(_lessons).Show();
            return;
        }
        SignalBus.Get<InviteFriendsTutorialActionCompletedSignal>().Invoke();
        _tutorial.SaveTutorialAsShown();
    }
}

/// <summary>Opens the popup because the backend has asked for it, or at one of the event's triggers.</summary>
public sealed class InviteFriendsTriggerMainPopupAction(int priority, string impressionSource) : UnaskedInvitationPopupAction(priority)
{
    protected override Task Show() => ShowOnce(RequestFrom.SessionStart, impressionSource);
}

/// <summary>The same, but only as often as the event wants. An attempt after the popup was already open in this pass doesn't count.</summary>
public sealed class InviteFriendsTriggerMainPopupFrequencyAction(
    string id, InviteFriendsTriggerMainPopupAction action, int frequency, int firstRun, int capping, int priority)
    : FrequencyGameAction(id, action, frequency, firstRun, capping, priority), IRunnableOnce
{
    private readonly InviteFriendsTriggerMainPopupAction _action = action;

    public string Identifier => _action.Identifier;
    public Action<string>? OnActionSuccessfullyRun { get => _action.OnActionSuccessfullyRun; set => _action.OnActionSuccessfullyRun = value; }
    public bool IsRunningPrevented { get => _action.IsRunningPrevented; set => _action.IsRunningPrevented = value; }

    public override void Run()
    {
        if (IsRunningPrevented)
            Complete();
        else
            base.Run();
    }
}

/// <summary>Opens the popup at the player's wish, and tells the caller whether it came.</summary>
public sealed class InviteFriendsManualMainPopupGameAction(
    int priority, string impressionSource, TaskCompletionSource<bool> openPopupCompletionSource)
    : InvitationPopupAction(priority)
{
    protected override bool IsDue => CanBeShown;

    /// <summary>Also called when the action is dropped, because the player has left the lobby.</summary>
    public override void Dispose() => openPopupCompletionSource.TrySetResult(false);

    protected override async Task Show()
    {
        if (await Open(RequestFrom.UserClick, impressionSource) is not { } popup)
            return;
        openPopupCompletionSource.TrySetResult(true);
        await popup.UntilClosed();
    }
}

/// <summary>Greets who was invited, and later brings the gift.</summary>
public sealed class InviteFriendsInviteeWelcomePopupGameAction(int priority) : InvitationAction(priority)
{
    private IInviteeService _invitee = null!;
    private IInviteFriendsController _controller = null!;
    private IPopupService _popups = null!;
    private AutomaticPopupShowChecker _news = null!;

    protected override bool IsDue => _invitee.TryGetInviteeChallengeViewData(out _);

    [Inject]
    public void Receive(IInviteeService invitee, IInviteFriendsController controller, IPopupService popups, AutomaticPopupShowChecker news) =>
        (_invitee, _controller, _popups, _news) = (invitee, controller, popups, news);

    protected override async Task Show()
    {
        if (!_controller.TryGetWelcomeChallengePopupAsset(out var asset) || !_invitee.TryGetInviteeChallengeViewData(out var data)
            || await _popups.ShowAsync(asset, data) is not View.InviteFriendsWelcomeChallengePopup popup)
            return;
        if (data.CanClaimRewards)
            _news.SetInviteeWelcomeMetPopupShown();
        await popup.PopupCloseTask;
    }
}

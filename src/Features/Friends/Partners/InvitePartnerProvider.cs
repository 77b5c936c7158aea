using Modules.InvitePartner.Tutorial.Signals;
using Nelvora.Game.Friends;
using Nelvora.Game.Settings;
using Quillfen.Nelvora.Common.SettingsNotification;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Quillfen.Nelvora.InvitePartner.Runtime;

/// <param name="Ftue">True for players who have never seen an event with partners.</param>
public sealed record InvitePartnerEventData(string EventId, string EventType, string EventSubType, bool Ftue, int Priority);

/// <summary>Knows the one event with partners that runs, and marks its entry in the menu when there is something to see.</summary>
public sealed class InvitePartnerProvider(
    ILogger logger, ITimeProvider time, InvitePartnerDataModel model,
    ISettingsNotification settingsNotification, InvitePartnerGroupsValidator groupsValidator)
    : GameService, IInvitePartnerProvider
{
    private const string InvitePartnerEventType = InvitePartnerConstants.InvitePartnerTag;
    private const int DefaultPriority = 10000;

    private readonly Listeners _ofTheEvent = new();
    private PromotionRegistrationData? _currentRegistrationData, _next;
    private int _claimableRewardsAmount;

    /// <summary>The data of the last event, even after its end.</summary>
    public InvitePartnerEventData? Data { get; private set; }
    public string? EventId => Data?.EventId;
    public bool IsPopupOpen { get; private set; }

    /// <summary>The backend also sends the next event, which can't be opened yet.</summary>
    public bool IsActiveEvent() =>
        _currentRegistrationData is { } current && current.Config.StartDate <= time.ServerTimeInMilliseconds && !HasEnded(current);
    public bool IsButtonActive() => IsActiveEvent() && _currentRegistrationData!.Config.Config is { ButtonEnable: true };

    public override Task InitializeAsync()
    {
        Listen<PromotionRegisterSignal>(OnRegister, InvitePartnerEventType);
        Listen<PromotionRemoveSignal>(OnRemove, InvitePartnerEventType);
        Listen<InvitePartnerSeenGroupChangedSignal>(() => UpdateInvitePartnerNotification(_claimableRewardsAmount));
        Listen<InvitePartnerPopUpOpenedSignal>(() => { IsPopupOpen = true; });
        Listen<InvitePartnerPopUpClosedSignal>(() => { IsPopupOpen = false; });
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        _ofTheEvent.End();
        return base.DeinitializeAsync();
    }

    private bool HasEnded(PromotionRegistrationData data) => data.Config.EndDate < time.ServerTimeInMilliseconds;

    private void OnRegister(PromotionRegistrationData? data)
    {
        if (data == null)
        {
            logger.Error("Attempted to register invite-partner event, but data is null.", InvitePartnerConstants.InvitePartnerTag);
            return;
        }
        if (HasEnded(data) || (IsActiveEvent() && data.Id == EventId))
            return;
        if (!IsActiveEvent())
            // An event that is only announced makes room for one that runs.
            Register(data);
        else if (data.Config.StartDate > time.ServerTimeInMilliseconds)
            // If the device's clock is slightly behind, an event that was ended by hand still runs there.
            _next = data;
        else
            logger.Error(
                $"Attempted to register invite-partner event: {data.Id}, but another event is currently active: {EventId}.",
                InvitePartnerConstants.InvitePartnerTag);
    }

    private void Register(PromotionRegistrationData data)
    {
        Unregister();
        if (model.RegisteredEventId != data.Id)
        {
            model.Reset();
            model.RegisteredEventId = data.Id;
        }
        var config = data.Config;
        _currentRegistrationData = data;
        Data = new(data.Id, config.Type, config.SubType, config.Config is { Ftue: true }, config.Priority ?? DefaultPriority);
        _ofTheEvent.Listen<PromotionClaimableRewardsAmountSignal>(UpdateInvitePartnerNotification, data.Id);
        // Also notices the event's end here, since the backend's last list may be from just before it, and the next one may take a while.
        _ofTheEvent.Listen<PromotionClosePopupIdentitySignal>(MakeRoom, data.Id);
        UpdateInvitePartnerNotification(_claimableRewardsAmount);
    }

    private void Unregister()
    {
        if (_currentRegistrationData == null)
            return;
        _ofTheEvent.End();
        _currentRegistrationData = null;
        // Stops the tutorial, since the partners that it leads to are gone.
        SignalBus.Get<InvitePartnerTutorialAbortSignal>().Invoke();
        UpdateInvitePartnerNotification(0);
    }

    /// <summary>Makes room for the next event, if it is known.</summary>
    private void MakeRoom()
    {
        Unregister();
        if (_next is { } next && !HasEnded(next))
            Register(next);
        _next = null;
    }

    private void OnRemove(PromotionRegistrationData? data)
    {
        if (data == null)
            logger.Error("Failed to remove the active invite-partner event: data is null.", InvitePartnerConstants.InvitePartnerTag);
        else if (_currentRegistrationData?.Id == data.Id)
            MakeRoom();
        else if (_next?.Id == data.Id)
            _next = null;
    }

    private void UpdateInvitePartnerNotification(int amount)
    {
        _claimableRewardsAmount = amount;
        if (IsActiveEvent() && amount > 0)
            settingsNotification.SetNotificationMark(SettingsButton.InvitePartner, amount);
        else if (IsActiveEvent() && _currentRegistrationData!.Config.OffersGroups?.Exists(IsNews) == true)
            settingsNotification.SetNotificationMark(SettingsButton.InvitePartner);
        else
            settingsNotification.RemoveNotificationMark(SettingsButton.InvitePartner);
    }

    private bool IsNews(OffersGroup group) =>
        group.Type != InvitePartnerConstants.FuturePartnerType && !model.IsPartnerSeen(group.ID) && groupsValidator.IsValid(group);
}

/// <summary>Only partners who can be shown count. A partner who has left the game is still shown, with the prizes earned so far.</summary>
public sealed class InvitePartnerGroupsValidator(IFriendsService friends) : IPromotionGroupsValidator
{
    public string ValidatorEventType => InvitePartnerConstants.InvitePartnerTag;

    public bool IsValid(OffersGroup group) =>
        group.Type == InvitePartnerConstants.RemovedPartnerType || (friends.TryGetFriend(group.ID, out var friend) && friend.Profile != null);
}

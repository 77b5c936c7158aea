/*
 * Handles what happens while the partners popup is open. On opening it compares the event's groups
 * with InvitePartnerDataModel, sends signals for partners and departures not yet noted there and
 * stores them, so a later opening stays silent about them. InvitePartnerProvider turns the opened
 * and closed signals into IsPopupOpen. The button here and PromotionInviteFriendsSignal both end
 * in InviteFriends, which reports the click before it asks for the dialog.
 */
using Nelvora.Game.Friends;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.InvitePartner.Runtime;

/// <summary>The player's partners, one below the other, each with the rewards and the levels that bring them.</summary>
public sealed partial class InvitePartnerPopupView : GroupPromotionPopupView<PartnerView>
{
    private InvitePartnerDataModel _seen = null!;

    [Inject]
    public void Inject(InvitePartnerDataModel seen) => _seen = seen;

    protected override void SubscribeToSignals()
    {
        base.SubscribeToSignals();
        Listen<PromotionInviteFriendsSignal>(InviteFriends);
    }

    protected override void OnPopupOpen()
    {
        base.OnPopupOpen();
        foreach (var group in Data.OffersGroups ?? [])
            if (group is { ID: { } id, Type: not InvitePartnerConstants.FuturePartnerType })
                NoteSeen(id, hasGone: group.Type == InvitePartnerConstants.RemovedPartnerType);
        // Comes after the loop, because InvitePartnerProvider recomputes the menu mark on this
        // signal and must find the partners already noted.
        SignalBus.Get<InvitePartnerSeenGroupChangedSignal>().Invoke();
        SignalBus.Get<InvitePartnerPopUpOpenedSignal>().Invoke();
    }

    protected override bool InitializeOffers()
    {
        var titles = Data.GroupsTargetProgress.ConvertAll(static level => new LevelTitleView(level));
        titles.ForEach(title => _titles.Add(title.SceneObject));
        Alike(titles.Select(static title => title.Words));
        return base.InitializeOffers();
    }

    /// <summary>Reports the event's completion, once for each event.</summary>
    protected override void HandleEventCompleted(bool isEventCompleted)
    {
        base.HandleEventCompleted(isEventCompleted);
        // The flag is stored with the event's data, so it outlasts this popup and is cleared when
        // another event is registered.
        if (!isEventCompleted || _seen.IsEventCompletedSend)
            return;
        SignalBus.Get<PromotionEventCompletedSignal>().Invoke(Data);
        _seen.IsEventCompletedSend = true;
    }

    protected override void OnDestroy()
    {
        SignalBus.Get<InvitePartnerPopUpClosedSignal>().Invoke();
        base.OnDestroy();
    }

    /// <summary>
    /// A partner first met as removedGroup causes both signals, added and then removed; one seen
    /// before leaving causes just the second. On the next opening neither is repeated.
    /// </summary>
    private void NoteSeen(string id, bool hasGone)
    {
        if (!_seen.IsPartnerSeen(id))
        {
            SignalBus.Get<PartnerAddedToPartnerListSignal>().Invoke(Data, id);
            _seen.AddSeenPartnerId(id);
        }
        if (hasGone && !_seen.IsRemovedPartnerSeen(id))
        {
            SignalBus.Get<PartnerRemovedSignal>().Invoke(Data);
            _seen.AddRemovedPartnerId(id);
        }
    }

    private void OnInviteFriendsClicked() => InviteFriends("invite_friends");

    private void InviteFriends(string button)
    {
        SignalBus.Get<PromotionButtonClickedSignal>().Invoke(Data, button);
        SignalBus.Get<OpenInviteFriendsDialogSignal>().Invoke("Invite Partner");
    }
}

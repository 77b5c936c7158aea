using Nelvora.Core.Signals;
using Nelvora.Game.Friends;
using Quillfen.Nelvora.Common.SettingsNotification;
using Quillfen.Nelvora.InvitePartner.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Nelvora.Features.Tests.Friends.Partners;

public sealed class PartnerMarkTests
{
    private const string None = "", News = "!", Luna = "friend-luna", Gone = "gone";

    [Fact]
    public void TheMenuMarksPartnersWhoAreNewAndPrizesThatWait()
    {
        using var events = new EventGame();
        events.Befriend("join");
        var provider = events.Get<InvitePartnerProvider>();
        events.Until(() => events.Get<IFriendsService>().FriendsDataModels.Count > 0);
        Tell<PromotionRegisterSignal>("first", "", "somebody unknown");
        Assert.Equal(None, Mark());

        // One who has left the game is no friend any more, but what he has brought still waits.
        Tell<PromotionRegisterSignal>("first", "", Gone);
        Assert.Equal(News, Mark());
        events.Get<InvitePartnerDataModel>().AddSeenPartnerId(Gone);

        // The same event once more: somebody has joined.
        Tell<PromotionRegisterSignal>("first", "", Luna);
        Assert.Equal(News, Mark());
        events.Get<InvitePartnerDataModel>().AddSeenPartnerId(Luna);
        SignalBus.Get<InvitePartnerSeenGroupChangedSignal>().Invoke();
        Assert.Equal(None, Mark());
        SignalBus.Get<PromotionClaimableRewardsAmountSignal>().Invoke("first", 3);
        Assert.Equal("3", Mark());

        // There is only one at a time.
        Tell<PromotionRegisterSignal>("second", Luna);
        Assert.Equal(("first", true), (provider.EventId, provider.IsButtonActive()));
        Tell<PromotionRemoveSignal>("first");
        Assert.Equal((None, false), (Mark(), provider.IsButtonActive()));
        Tell<PromotionRegisterSignal>("second", Luna);
        Assert.Equal(("second", News), (provider.EventId, Mark()));

        // It is ended before its time, and the backend tells at once of the next, which begins only in some days.
        Tell<PromotionRegisterSignal>("second", start: 0, end: 1, Luna);
        Tell<PromotionRegisterSignal>("third", start: long.MaxValue - 1, end: long.MaxValue, Luna);
        Assert.Equal(("third", false), (provider.EventId, provider.IsButtonActive()));
        Tell<PromotionRegisterSignal>("fourth", Luna);
        Assert.Equal(("fourth", true), (provider.EventId, provider.IsButtonActive()));

        // The device's clock is a moment behind: for it the ended one still runs when it hears of the next.
        Tell<PromotionRegisterSignal>("fifth", start: long.MaxValue - 1, end: long.MaxValue, Luna);
        Assert.Equal(("fourth", true), (provider.EventId, provider.IsButtonActive()));
        SignalBus.Get<PromotionClosePopupIdentitySignal>().Invoke("fourth");
        Assert.Equal(("fifth", false), (provider.EventId, provider.IsButtonActive()));

        string Mark()
        {
            events.Get<ISettingsNotification>().GetNotificationByType(SettingsButton.InvitePartner, out var mark);
            return mark == null ? None : mark.Type == NotificationMarkType.General ? News : $"{mark.Value}";
        }
    }

    /// <param name="id">Of the event.</param>
    /// <param name="partners">Their names; a place without one is free.</param>
    private static void Tell<TSignal>(string id, params string[] partners) where TSignal : IdentitySignal<string, PromotionRegistrationData>, new() =>
        Tell<TSignal>(id, start: 0, end: long.MaxValue, partners);

    private static void Tell<TSignal>(string id, long start, long end, params string[] partners) where TSignal : IdentitySignal<string, PromotionRegistrationData>, new() =>
        SignalBus.Get<TSignal>().Invoke("invite_partner", new PromotionRegistrationData(
            new PromotionLiveOpConfig
            {
                Type = "invite_partner",
                StartDate = start,
                EndDate = end,
                Config = new(0, 0, default, false, false, Ftue: false, ButtonEnable: true),
                OffersGroups = [.. partners.Select(static partner => new OffersGroup(partner, 1, 0, partner switch { "" => "futureGroup", Gone => "removedGroup", _ => "activeGroup" }, []))],
            }, id));
}

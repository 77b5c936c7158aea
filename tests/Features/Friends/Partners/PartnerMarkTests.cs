/*
 * Registers and removes invite-partner events through signals and checks what the menu makes of
 * them. The tests start a game with EventGame, use Send to announce an event with partners made up
 * on the spot, and read the outcome from the notification service and the provider, or from the
 * screen. The steps of the first test build on each other: which event the provider holds depends
 * on the signals before, so none of them can be moved or left out alone.
 */
using Nelvora.Core.Signals;
using Nelvora.Game.Friends;
using Quillfen.Nelvora.Common.SettingsNotification;
using Quillfen.Nelvora.InvitePartner.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Nelvora.Features.Tests.Friends.Partners;

public sealed class PartnerMarkTests
{
    /// <summary>
    /// Gone is more than a name. Send puts a partner with this name into removedGroup, one with an
    /// empty name into futureGroup, and other names, such as Luna, into activeGroup.
    /// </summary>
    private const string None = "", News = "!", Luna = "friend-luna", Gone = "gone";

    [Fact]
    public void TheMenuMarksPartnersWhoAreNewAndPrizesThatWait()
    {
        using var events = new EventGame();
        events.Befriend("join");
        var provider = events.Get<InvitePartnerProvider>();
        // The friends list isn't filled at once. The signals wait for it, since the marks below
        // depend on who is a friend.
        events.Until(() => events.Get<IFriendsService>().FriendsDataModels.Count > 0);
        Send<PromotionRegisterSignal>("unknown", "", "somebody unknown");
        Assert.Equal(None, Mark());
        Send<PromotionRemoveSignal>("unknown");

        // This partner has left the game and isn't a friend any more, but their gift still waits.
        Send<PromotionRegisterSignal>("first", "", Gone, Luna);
        Assert.Equal(News, Mark());
        // Only one of the two partners is seen now, so the mark must stay until Gone is seen as
        // well. The id is added before the signal is invoked, so that listeners already find it in
        // the model.
        events.Get<InvitePartnerDataModel>().AddSeenPartnerId(Luna);
        SignalBus.Get<InvitePartnerSeenGroupChangedSignal>().Invoke();
        Assert.Equal(News, Mark());
        events.Get<InvitePartnerDataModel>().AddSeenPartnerId(Gone);
        SignalBus.Get<InvitePartnerSeenGroupChangedSignal>().Invoke();
        Assert.Equal(None, Mark());
        // Nobody is new any more, so the mark turns from the general one into a number, here the 3
        // rewards.
        SignalBus.Get<PromotionClaimableRewardsAmountSignal>().Invoke("first", 3);
        Assert.Equal("3", Mark());

        // Only one event can run at a time.
        Send<PromotionRegisterSignal>("second", Luna);
        Assert.Equal(("first", true), (provider.EventId, provider.IsButtonActive()));
        Send<PromotionRemoveSignal>("first");
        Assert.Equal((None, false), (Mark(), provider.IsButtonActive()));
        // The second event was turned down while the first ran, and it didn't move up when the
        // first was removed. It has to be registered again.
        Send<PromotionRegisterSignal>("second", Luna);
        Assert.Equal(("second", News), (provider.EventId, Mark()));

        // The event is ended early, and the backend announces the next one, which begins in a few days.
        SignalBus.Get<PromotionClosePopupIdentitySignal>().Invoke("second");
        // A start this late lies ahead of the clock, so the provider takes the event's id but the
        // button stays inactive.
        Send<PromotionRegisterSignal>("third", start: long.MaxValue - 1, end: long.MaxValue, Luna);
        Assert.Equal(("third", false), (provider.EventId, provider.IsButtonActive()));
        // An event that runs takes the place of one that is only announced, though the third was
        // never removed.
        Send<PromotionRegisterSignal>("fourth", Luna);
        Assert.Equal(("fourth", true), (provider.EventId, provider.IsButtonActive()));

        // The device's clock is slightly behind. So the ended event still runs for it when it hears of the next one.
        Send<PromotionRegisterSignal>("fifth", start: long.MaxValue - 1, end: long.MaxValue, Luna);
        Assert.Equal(("fourth", true), (provider.EventId, provider.IsButtonActive()));
        // The fifth event moves up by itself as soon as the fourth is closed, without a second
        // registration.
        SignalBus.Get<PromotionClosePopupIdentitySignal>().Invoke("fourth");
        Assert.Equal(("fifth", false), (provider.EventId, provider.IsButtonActive()));

        // Puts the mark into one string that can be compared: no mark gives "", a general one "!",
        // and any other its value, such as "3".
        string Mark()
        {
            events.Get<ISettingsNotification>().GetNotificationByType(SettingsButton.InvitePartner, out var mark);
            return mark == null ? None : mark.Type == NotificationMarkType.General ? News : $"{mark.Value}";
        }
    }

    [Fact]
    public void TheMenuOffersPartnersOnlyWhileTheirEventRuns()
    {
        using var events = new EventGame(level: 6);
        Assert.False(IsOffered());
        Send<PromotionRegisterSignal>("first", "");
        Assert.True(IsOffered());

        bool IsOffered()
        {
            // Opens the profile and closes it again after the look, so that the next call starts
            // from the same place.
            events.TapUntil(() => events.Finger.Sees("Your profile"), "gear", "OK", "Continue");
            var isOffered = !events.Finger.Sees("Coming soon");
            events.TapUntil(() => !events.Finger.Sees("Your profile"), "close");
            return isOffered;
        }
    }

    /// <param name="id">The event's id.</param>
    /// <param name="partners">The partners' names. An empty name is a free place.</param>
    private static void Send<TSignal>(string id, params string[] partners) where TSignal : IdentitySignal<string, PromotionRegistrationData>, new() =>
        Send<TSignal>(id, start: 0, end: long.MaxValue, partners);

    private static void Send<TSignal>(string id, long start, long end, params string[] partners)
        where TSignal : IdentitySignal<string, PromotionRegistrationData>, new() =>
        SignalBus.Get<TSignal>().Invoke("invite_partner", new PromotionRegistrationData(
            new PromotionLiveOpConfig
            {
                Type = "invite_partner",
                StartDate = start,
                EndDate = end,
                Config = new(0, 0, default, false, false, Ftue: false, ButtonEnable: true),
                OffersGroups = [.. partners.Select(static partner =>
                    new OffersGroup(partner, 1, 0, partner switch { "" => "futureGroup", Gone => "removedGroup", _ => "activeGroup" }, []))],
            }, id));
}

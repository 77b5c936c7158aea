/*
 * Fills the partners' popup with made-up partners. Open builds the popup and waits until it is
 * shown, then passes it the result of Event, which makes a group for each name and an offer for
 * each name and goal. Prize derives an offer's state from the goal and the fixed level, so one
 * active partner shows a claimed, a claimable and a still unreached prize.
 */
using Modules.Gift.Scripts;
using Nelvora.Game.Friends;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.InvitePartner.Runtime;

/// <summary>Sample data for the gallery.</summary>
internal static class SamplePartners
{
    private const int Level = 12;

    private static readonly int[] Goals = [5, 10, 20];

    /// <param name="names">The names of the partners, the lowest first. An empty name is a free place, and a dash is a partner who has left.</param>
    public static PromotionViewData Event(params string[] names)
    {
        // Offers are numbered through all names. With three goals, the second name (place 1) has
        // offers 3, 4 and 5, and its group's range starts at 1 * 3 = 3 with 3 entries, so both
        // have to use the same formula.
        var data = new PromotionViewData
        {
            Id = "sample",
            OffersData = [.. names.SelectMany(static (name, place) => Goals.Select((goal, i) => Prize(place * Goals.Length + i, goal, name)))],
            OffersGroups = [.. names.Select(static (name, place) =>
                new OffersGroup(name, Level, place, TypeOf(name), [.. Enumerable.Range(place * Goals.Length, Goals.Length)]))],
            GroupsTargetProgress = [.. Goals],
            OffersHandlingStrategy = new AllOpen(),
        };
        data.TimeLeft.Value = TimeSpan.FromHours(75);
        return data;
    }

    public static SceneObject Open(params string[] names)
    {
        var popup = new InvitePartnerPopupView();
        return popup.SceneObject.With(new WhenShown(() =>
        {
            popup.Initialize(Event(names));
            // Reads GroupData, so Initialize has to come first. The ids are only sample names, so
            // each is shown directly instead of through the friends service.
            foreach (var partner in popup.Partners.Where(static partner => partner.GroupData!.Type == InvitePartnerConstants.ActivePartnerType))
                partner.Show(new FriendDataModel { FriendUserData = new() { UserPayload = new() { NickName = partner.GroupData!.ID } } });
        }));
    }

    private static string TypeOf(string name) => name switch
    {
        "" => InvitePartnerConstants.FuturePartnerType,
        "-" => InvitePartnerConstants.RemovedPartnerType,
        _ => InvitePartnerConstants.ActivePartnerType,
    };

    private static PromotionOfferViewData Prize(int place, int goal, string name)
    {
        // At level 12, goals 5 and 10 are reached and 20 isn't. Goal 5 is then already consumed,
        // and goal 10 can be claimed. A free place has an empty name and reaches nothing.
        var isReached = name.Length > 0 && goal <= Level;
        var offer = new PromotionOfferViewData
        {
            OfferId = $"{place}",
            OfferIndex = place,
            PromotionId = "sample",
            DisplayType = 1,
            IsConsumed = isReached && goal == Goals[0],
            Rewards = new([
                goal == Goals[1]
                    ? new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Booster, 1)
                    : new(GenericRewardData.Basic, 0, (int)GiftType.Coin, 10 * goal)]),
            MissionData = new() { Progress = isReached ? Level : 0, TargetProgress = goal },
            GroupViewData = new(IsLastInGroup: false, name == "-" && !isReached),
        };
        offer.IsOfferLocked.Value = false;
        offer.PaymentData.CurrencyKind = OfferCurrencyKind.Free;
        offer.PaymentData.CanPurchase = isReached && !offer.IsConsumed;
        return offer;
    }

    private sealed class AllOpen : IPromotionOffersHandlingStrategy
    {
        public bool AllOffersConsumed(int completedOffers, int totalOffers) => completedOffers >= totalOffers;
        public bool IsOfferLocked(PromotionLiveOpOffersData offer, List<PromotionOfferViewData> previousOffers) => false;
    }
}

/*
 * Makes promotions by hand for the gallery. The public methods combine offers from small builders:
 * Offer makes the base, Mission and Head start from it and change what differs, WithMore adds a
 * sale mark, and Of wraps the offers into a promotion. An offer's place becomes its id and its
 * index, so places must be unique and follow the order of the array. Locks and purchase flags are
 * written directly here and not worked out by the strategy.
 */
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.Promotions.Looks;

/// <summary>What the gallery shows.</summary>
internal static class SamplePromotions
{
    private static readonly SequentialOffersHandlingStrategy OneByOne = new();

    public static PromotionViewData Row() => Of(
        Offer("", 0, Coins(50)), Offer("100", 1, Booster(0), Booster(1)),
        WithMore(50, Offer("$2.99", 2, Coins(900), Booster(4, 2))), Offer("", 3, Booster(2)), Offer("120", 4, Booster(4, 2)));

    public static PromotionViewData List()
    {
        var data = Of(
            Offer("", 0, Coins(50)), WithMore(20, Offer("$3.99", 1, Coins(480), Booster(2))),
            Offer("160", 2, Booster(0, 3)), Offer("160", 3, Booster(1, 3)), Offer("220", 4, Booster(4, 3)));
        // Offer locks every place but the first, so these must be opened again for a list that can
        // be taken in any order. Five offers with 10 points each make 50, enough for the last goal
        // at 40.
        foreach (var offer in data.OffersData!)
        {
            offer.MilestonePoints = 10;
            offer.IsOfferLocked.Value = false;
            offer.PaymentData.CanPurchase = true;
        }
        data.ProgressBar = new()
        {
            ProgressBarEventData = new() { EventId = data.Id },
            MilestoneGoals =
                [new() { Index = 0, Target = 20, Rewards = new([Coins(50)]) }, new() { Index = 1, Target = 40, Rewards = new([Booster(4, 2)]) }],
        };
        // Equal to the first goal's target and half of the second's, so the bar appears partly
        // filled.
        data.ProgressBar.Progress.Value = 20;
        return data;
    }

    public static PromotionViewData Groups()
    {
        var data = Of(Mission(0, 3, 3), Offer("120", 1, Booster(0), Booster(2)), Mission(2, 1, 8), WithMore(50, Offer("130", 3, Booster(4, 2))));
        foreach (var offer in data.OffersData!)
            offer.IsOfferLocked.Value = false;
        // The lists at the end hold offer indexes, which are the places given above: [2, 3] means
        // the second mission and the offer with the sale mark.
        data.OffersGroups = [new("PROMOTION_SMALL_BASKET", 0, 1, Type: null, [0, 1]), new("PROMOTION_LARGE_BASKET", 0, 2, Type: null, [2, 3])];
        return data;
    }

    public static PromotionViewData Tabs()
    {
        // The last argument puts all three tasks into the first tab, and the other two tabs are
        // locked. A head must stay first, because the cast below expects tab data at index 0. Its
        // count of 1 matches the only complete task, the one with 3 of 3.
        var data = Of(
            Head(0, 1, isLocked: false), Mission(1, 3, 3, 1), Mission(2, 1, 2, 1),
            Mission(3, 0, 4, 1), Head(4, 2, isLocked: true), Head(5, 3, isLocked: true));
        ((TabViewData)data.OffersData![0].MissionData!).ClaimableOffersCount.Value = 1;
        return data;
    }

    /// <summary>
    /// A call without arguments can only mean this method, since the private one of the same name
    /// requires a kind.
    /// </summary>
    public static PromotionViewData Booster() => Of(Offer("80", 0, Booster(0)));

    public static PromotionViewData Shortage(GiftType kind, int amount) =>
        Of(Offer("100", 0, new GenericRewardData(GenericRewardData.Basic, 0, (int)kind, amount)));

    private static PromotionViewData Of(params PromotionOfferViewData[] offers)
    {
        var data = new PromotionViewData { Id = "sample", OffersData = offers, OffersHandlingStrategy = OneByOne };
        data.TimeLeft.Value = TimeSpan.FromHours(31);
        return data;
    }

    private static GenericRewardData Coins(int amount) => new(GenericRewardData.Basic, 0, (int)GiftType.Coin, amount);
    private static GenericRewardData Booster(int kind, int amount = 1) => new(GenericRewardData.Basic, kind, (int)GiftType.Booster, amount);

    /// <summary>
    /// Changes the offer it is given and returns that same one. The key is also what BestPrize
    /// looks for, so the marked offer fills the header's picture.
    /// </summary>
    private static PromotionOfferViewData WithMore(int percent, PromotionOfferViewData offer)
    {
        offer.PromotionalSaleKey = "PROMOTION_MORE";
        offer.PromotionalSaleValue = $"{percent}";
        return offer;
    }

    private static PromotionOfferViewData Offer(string price, int place, params List<IGenericRewardData> rewards)
    {
        var offer = new PromotionOfferViewData
        {
            OfferId = $"{place}",
            OfferIndex = place,
            PromotionId = "sample",
            PurchasesLeft = 1,
            PurchaseLimit = 1,
            Rewards = new(rewards),
        };
        var payment = offer.PaymentData;
        payment.Price = price;
        payment.CanPurchase = place == 0;
        offer.IsOfferLocked.Value = place > 0;
        // The text alone decides: "$2.99" gives Real, "100" gives Virtual, and a price without
        // characters counts as Free.
        payment.PaymentKind = price.StartsWith('$') ? OfferPaymentKind.Real : OfferPaymentKind.Virtual;
        payment.CurrencyKind = price.Length == 0 ? OfferCurrencyKind.Free : OfferCurrencyKind.Coins;
        return offer;
    }

    private static PromotionOfferViewData Mission(int place, int progress, int target, int tab = 0)
    {
        // The reward grows with the place: 50 coins at place 0, 150 at place 2.
        var offer = Offer("", place, Coins(50 * (place + 1)));
        offer.MissionData = new()
        {
            MissionTextKey = "PROMOTION_WIN_LEVELS",
            MissionTextParams = [$"{target}"],
            Progress = progress,
            TargetProgress = target,
            TabIndex = tab,
        };
        offer.DisplayType = OfferShelf.Mission;
        // Replaces what Offer derived from the place, because a mission depends on its progress
        // alone: 3 of 3 can be taken, 1 of 8 can't.
        offer.IsOfferLocked.Value = false;
        offer.PaymentData.CanPurchase = progress >= target;
        return offer;
    }

    private static PromotionOfferViewData Head(int place, int tab, bool isLocked)
    {
        // With no further arguments the rewards are an empty list. Offer would allow a purchase at
        // place 0, so the flag is cleared below for a head at any place.
        var offer = Offer("", place);
        offer.MissionData = new TabViewData { IsTab = true, TabIndex = tab, TabTitleType = TabTitleType.Day, TabNumber = $"{tab}" };
        offer.DisplayType = OfferShelf.Tab;
        offer.IsOfferLocked.Value = isLocked;
        offer.PaymentData.CanPurchase = false;
        return offer;
    }
}

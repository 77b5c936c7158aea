namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>When an offer opens, and when there is nothing left to be had.</summary>
public interface IPromotionOffersHandlingStrategy
{
    bool AllOffersConsumed(int completedOffers, int totalOffers);

    /// <param name="offer">The offer as configured.</param>
    /// <param name="previousOffers">The offers before it, as they are shown now.</param>
    bool IsOfferLocked(PromotionLiveOpOffersData offer, List<PromotionOfferViewData> previousOffers);
}

/// <summary>Lets a feature say which groups of its promotions count.</summary>
public interface IPromotionGroupsValidator
{
    /// <summary>The promotions that it is asked for.</summary>
    string ValidatorEventType { get; }
    bool IsValid(OffersGroup group);
}

/// <summary>Lets a feature say whether its promotions may come by themselves now.</summary>
public interface IPromotionTriggersValidator
{
    /// <inheritdoc cref="IPromotionGroupsValidator.ValidatorEventType"/>
    string ValidatorEventType { get; }
    bool IsValid();
}

/*
 * Decides which offers are locked, when a promotion is finished, and which validator serves an
 * event type. OffersHandlingStrategyFactory turns a kind into one of three strategies, which judge
 * an offer by its own data and the offers before it. The validator providers search their arrays
 * by event type and fall back to the default validators, which accept everything.
 */
namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>One after the other.</summary>
public sealed class SequentialOffersHandlingStrategy : IPromotionOffersHandlingStrategy
{
    public bool AllOffersConsumed(int completedOffers, int totalOffers) => completedOffers >= totalOffers;

    /// <summary>
    /// Only the last previous offer counts: after one that isn't consumed this one is locked, and
    /// with an empty list it is open. A tab also stays locked until its own mission is complete.
    /// </summary>
    public bool IsOfferLocked(PromotionLiveOpOffersData offer, List<PromotionOfferViewData> previousOffers) =>
        offer is { Mission.IsTab: true, IsMissionComplete: false } || previousOffers is [.., { IsConsumed: false }];
}

/// <summary>Side by side, but for those that wait for a block or for all others.</summary>
public sealed class ParallelOffersHandlingStrategy : IPromotionOffersHandlingStrategy
{
    public bool AllOffersConsumed(int completedOffers, int totalOffers) => completedOffers >= totalOffers;

    public bool IsOfferLocked(PromotionLiveOpOffersData offer, List<PromotionOfferViewData> previousOffers)
    {
        if (offer is { Mission.IsTab: true, IsMissionComplete: false })
            return true;
        // An offer that waits for all is locked by any one not consumed. Others look only at the
        // nearest linear offer before them: if A is linear and consumed, B linear and not
        // consumed, and C not linear, B locks the next one. Without a linear offer FindLast
        // returns null, which doesn't match, so the offer is open.
        return offer.IsBlockedByAllPrevious
            ? previousOffers.Exists(static previous => !previous.IsConsumed)
            : previousOffers.FindLast(static previous => previous.IsBlockLinear) is { IsConsumed: false };
    }
}

/// <summary>The player can take only one of the offers.</summary>
public sealed class PickOneOffersHandlingStrategy : IPromotionOffersHandlingStrategy
{
    /// <summary>
    /// A single taken offer finishes the promotion, so the total plays no part.
    /// </summary>
    public bool AllOffersConsumed(int completedOffers, int totalOffers) => completedOffers > 0;
    public bool IsOfferLocked(PromotionLiveOpOffersData offer, List<PromotionOfferViewData> previousOffers) => false;
}

/// <summary>The strategies have no state, so all promotions share them.</summary>
public sealed class OffersHandlingStrategyFactory
{
    private readonly Dictionary<OfferTypeStrategy, IPromotionOffersHandlingStrategy> _offerHandlingStrategyCache = [];

    public IPromotionOffersHandlingStrategy Create(OfferTypeStrategy kind)
    {
        // An unknown kind throws before the assignment, so it leaves no entry behind.
        if (!_offerHandlingStrategyCache.TryGetValue(kind, out var strategy))
            _offerHandlingStrategyCache[kind] = strategy = kind switch
            {
                OfferTypeStrategy.Sequential => new SequentialOffersHandlingStrategy(),
                OfferTypeStrategy.Parallel => new ParallelOffersHandlingStrategy(),
                OfferTypeStrategy.PickOne => new PickOneOffersHandlingStrategy(),
                _ => throw new ArgumentOutOfRangeException(nameof(kind), kind, "There is no such strategy."),
            };
        return strategy;
    }
}

public sealed class DefaultPromotionGroupsValidator : IPromotionGroupsValidator
{
    public const string Default = "default";

    public string ValidatorEventType => Default;
    public bool IsValid(OffersGroup group) => true;
}

public sealed class DefaultPromotionTriggersValidator : IPromotionTriggersValidator
{
    /// <summary>
    /// The same key as for groups, so a change to it affects both fallbacks.
    /// </summary>
    public string ValidatorEventType => DefaultPromotionGroupsValidator.Default;
    public bool IsValid() => true;
}

public sealed class PromotionGroupValidatorProvider(IPromotionGroupsValidator[] validators)
{
    /// <summary>
    /// The first match in the array wins. The array must contain a default validator, or an unknown
    /// type yields null.
    /// </summary>
    public IPromotionGroupsValidator GetValidator(string eventType) =>
        Array.Find(validators, validator => validator.ValidatorEventType == eventType)
        ?? Array.Find(validators, static validator => validator.ValidatorEventType == DefaultPromotionGroupsValidator.Default)!;
}

public sealed class PromotionTriggersValidatorProvider(IPromotionTriggersValidator[] validators)
{
    public IPromotionTriggersValidator GetValidator(string eventType) =>
        Array.Find(validators, validator => validator.ValidatorEventType == eventType)
        ?? Array.Find(validators, static validator => validator.ValidatorEventType == DefaultPromotionGroupsValidator.Default)!;
}

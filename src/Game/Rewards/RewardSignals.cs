using Modules.Gift.Scripts;

namespace Quillfen.Nelvora.CardsInventory.Runtime
{
    using Rewards.Runtime;

    /// <summary>Packs were given: the album opens them when the player looks.</summary>
    public sealed class AddPackToQueueSignal : Signal<IEnumerable<GenericRewardPackData>, InventoryUpdatePayload?>;
}

namespace Modules.CardsLiveOp.Runtime.Signals
{
    /// <summary>Packs that still wait are to be opened without a show.</summary>
    public sealed class CardsSilentClaimStartSignal : Signal;
}

namespace Quillfen.Nelvora.Rewards.Runtime
{
    /// <param name="PackUuid">Distinguishes opened packs. The pack's id if there is nothing else.</param>
    /// <param name="IsSilentClaim">The cards are not shown.</param>
    public sealed record AddCardsToInventoryPayload(
        List<string> Cards, string PackId, string PackUuid, InventoryUpdatePayload? InventoryUpdatePayload, bool IsSilentClaim);

    /// <summary>The key is the card event's id.</summary>
    public sealed class AddCardsToInventorySignal : IdentitySignal<string, AddCardsToInventoryPayload>;

    /// <summary>Grants at once what the player then sees.</summary>
    public sealed class ClaimImmediateRewardsSignal : Signal<List<IGenericRewardData>, InventoryUpdatePayload>;

    /// <summary>A pack was opened elsewhere. Carries its name.</summary>
    public sealed class DequeuePackSignal : Signal<string>;

    /// <summary>The rewards that the backend holds for the player may have changed.</summary>
    public sealed class PendingRewardsReceivedSignal : Signal;
}

namespace Quillfen.Nelvora.Rewards.Runtime.Signals
{
    /// <summary>Shows packs that were given before.</summary>
    public sealed class ImmediateClaimPlayableRewardsSignal : Signal<List<IGenericRewardData>>;
}

namespace Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.Signals
{
    public enum FailedClaimReward
    {
        Card = 0,
        Pack = 1,
    }

    public sealed record TapToClaimClickedPayload(string rewardId, Dictionary<string, object?> extraData);

    /// <summary>Cards of a pack, by its id, were added without being shown.</summary>
    public sealed class CardsSilentClaimedSignal : Signal<string>;

    public sealed class ClaimQueuedRewardFaildSignal : Signal<FailedClaimReward, string>;

    public sealed class TapToClaimClickedSignal : Signal<TapToClaimClickedPayload>;
}

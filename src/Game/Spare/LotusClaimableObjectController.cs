using Data;

namespace Nelvora.Game.Rewards.Views;

/// <summary>For the second currency, which nothing gives any more.</summary>
public sealed class LotusClaimableObjectController() : ClaimableObjectController("lotus")
{
    protected override string TextOf(GiftData gift) => $"{gift.amount}";
}

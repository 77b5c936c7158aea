using Data.DataBaseNS;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Purchases;

/// <summary>
/// Purchases whose goods the player has, by the store's numbers. The numbers are kept and sent together with the goods: where another
/// device's states have come in their place, both are missing, and the store delivers again.
/// </summary>
public static class DeliveredPurchases
{
    private static ClaimableClientRewardsData Receipts => ClaimableClientRewardsData.Instance;

    /// <summary>The purchase whose goods are being given.</summary>
    public static string? InHand { get; private set; }

    /// <summary>Another device's states may still take them away.</summary>
    public static bool IsGiven(string transactionId) => Receipts.IsRewardAlreadyClaimed(transactionId);

    /// <summary>Nothing can take the goods away any more: both the device and the backend keep them.</summary>
    public static bool IsSafe(string transactionId) =>
        IsGiven(transactionId) && !StatesVersionData.Instance.model.IsUnsent(PendingRewardsState.Name) && PlayerPrefs.Current is { IsOwing: false, IsSettled: true };

    /// <summary>
    /// Goods and number reach the disk in one write. False when the player had them already; if the grant throws he has nothing of it, and the
    /// purchase stays open.
    /// </summary>
    public static bool GrantOnce(string transactionId, Action grant)
    {
        if (IsGiven(transactionId))
            return false;
        InHand = transactionId;
        try
        {
            BaseData.SaveOrUndo(() =>
            {
                grant();
                Receipts.AddClaimedReward(transactionId, long.MaxValue);
            });
        }
        finally
        {
            InHand = null;
        }
        return true;
    }
}

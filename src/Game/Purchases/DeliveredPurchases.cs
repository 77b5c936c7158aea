using Data.DataBaseNS;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Purchases;

/// <summary>
/// Remembers which purchases have been delivered, by the store's transaction ids. The ids are stored and sent together with the goods. If another
/// device's states replace both, the store delivers the purchase again.
/// </summary>
public static class DeliveredPurchases
{
    private static ClaimableClientRewardsData Receipts => ClaimableClientRewardsData.Instance;

    /// <summary>The transaction id of the purchase that is being delivered.</summary>
    public static string? BeingDelivered { get; private set; }

    /// <summary>True once the goods were given. Another device's states may still replace them.</summary>
    public static bool IsGiven(string transactionId) => Receipts.IsRewardAlreadyClaimed(transactionId);

    /// <summary>True if the goods can't be lost any more, because both the device and the backend have stored them.</summary>
    public static bool IsSafe(string transactionId) =>
        IsGiven(transactionId)
        && !StatesVersionData.Instance.model.IsUnsent(PendingRewardsState.Name)
        && PlayerPrefs.Current is { HasFailedWrites: false, IsSettled: true };

    /// <summary>
    /// Saves the goods and the transaction id in one write. Returns false if the player already had them. If the grant throws,
    /// nothing is saved, and the purchase stays open.
    /// </summary>
    public static bool GrantOnce(string transactionId, Action grant)
    {
        if (IsGiven(transactionId))
            return false;
        BeingDelivered = transactionId;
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
            BeingDelivered = null;
        }
        return true;
    }
}

using Data.DataBaseNS;

namespace Nelvora.Game.Purchases;

/// <summary>Purchases whose goods the player has, by the store's numbers. The store may deliver one again that it never saw confirmed.</summary>
public sealed class DeliveredPurchasesModel : DataModel
{
    public List<string> transactionIds = [];
}

[LoadedAtStart(104)]
public sealed class DeliveredPurchases : BaseData<DeliveredPurchasesModel, DeliveredPurchases>
{
    /// <summary>Far more than a store ever has open.</summary>
    private const int MostKept = 500;

    private static List<string> Known => Instance.model.transactionIds;

    /// <summary>Goods and number reach the disk in one write. False when the player had them already; what the grant throws leaves the purchase open.</summary>
    public static bool GrantOnce(string transactionId, Action grant)
    {
        if (Known.Contains(transactionId))
            return false;
        BaseData.SaveTogether(() =>
        {
            grant();
            Known.Add(transactionId);
            if (Known.Count > MostKept)
                Known.RemoveAt(0);
            SaveData();
        });
        return true;
    }
}

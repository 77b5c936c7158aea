/*
 * Holds three state services of the store: the player's coins, the progress of the piggy bank, and
 * the purchase history with the starter bundle flag. Each copies its values from the models into a
 * record of its own domain and back. Coins and piggy bank progress are also offered as belongings
 * that can be added to, while the history isn't. The coins and the starter bundle flag both live
 * in PlayerModel, so each service assigns only its own field there.
 */
using Data.DataBaseNS;

namespace Quillfen.Nelvora.States;

/// <summary>Namespace "storeCoin".</summary>
public sealed class StoreCoinStateData : State
{
    public int Coins { get; set; }
}

public sealed class StoreCoinState : StateServiceBase<StoreCoinStateData>
{
    public StoreCoinState(ILogger logger) : base(logger) => DataModelScope = [typeof(PlayerModel)];

    public override string Domain => "storeCoin";
    public override bool IsMigratedFromLegacy => true;

    public override IEnumerable<Belonging> Belongings(IDataModelProvider models)
    {
        var player = models.Get<PlayerModel>()!;
        // The amount is read now, but the delegate works on the live player: if coins go from 100
        // to 120 before it is called with 50, the result is 170.
        return [new("coins", player.coin, more => player.coin += more)];
    }

    protected override StoreCoinStateData SerializeInternal(IDataModelProvider provider) => new() { Coins = provider.Get<PlayerModel>()!.coin };
    /// <summary>
    /// Sets the balance to the record's value, whereas the delegate in Belongings adds to it.
    /// </summary>
    protected override void Deserialize(StoreCoinStateData data, IDataModelProvider provider) => provider.Get<PlayerModel>()!.coin = data.Coins;
}

/// <summary>Namespace "piggyBank".</summary>
public sealed class PiggyBankStateData : State
{
    public int CoinProgress { get; set; }
}

public sealed class PiggyBankState : StateServiceBase<PiggyBankStateData>
{
    public PiggyBankState(ILogger logger) : base(logger) => DataModelScope = [typeof(PiggyBankDataModel)];

    public override string Domain => "piggyBank";
    public override bool IsMigratedFromLegacy => true;

    public override IEnumerable<Belonging> Belongings(IDataModelProvider models)
    {
        var jar = models.Get<PiggyBankDataModel>()!;
        // The sum goes through the jar's Fitting before it is stored, so the progress may grow by
        // less than was asked for. Code that adds to the piggy bank must not count on the full
        // sum.
        return [new("piggyBank", jar.variables.coin, more => jar.variables.coin = jar.Fitting(jar.variables.coin + more))];
    }

    protected override PiggyBankStateData SerializeInternal(IDataModelProvider provider) =>
        new() { CoinProgress = provider.Get<PiggyBankDataModel>()!.variables.coin };
    /// <summary>
    /// The stored progress is assigned as it is, without a call to Fitting.
    /// </summary>
    protected override void Deserialize(PiggyBankStateData data, IDataModelProvider provider) =>
        provider.Get<PiggyBankDataModel>()!.variables.coin = data.CoinProgress;
}

/// <summary>Namespace "storeHistory".</summary>
public sealed class StoreHistoryStateData : State
{
    public bool StarterBundlePurchased { get; set; }
    public List<PurchaseHistoryData>? PurchaseHistory { get; set; }
}

/// <summary>
/// One purchase, with its time in Unix milliseconds. It flattens a BuyHistoryItem and its
/// inAppModel, and holds just what Deserialize needs to rebuild the two.
/// </summary>
public sealed record PurchaseHistoryData(string? InAppId, bool IsSpecialOffer, int Order, long PurchaseTime);

public sealed class StoreHistoryState : StateServiceBase<StoreHistoryStateData>
{
    public StoreHistoryState(ILogger logger) : base(logger) => DataModelScope = [typeof(StoreDataModel), typeof(PlayerModel)];

    public override string Domain => "storeHistory";
    public override bool IsMigratedFromLegacy => true;

    /// <summary>
    /// Purchases of StoreData.NoAdsProduct are left out of the list; the "userInfo" record carries
    /// a NoAdsPurchased flag instead. With purchases X, NoAdsProduct and Y, the record holds X and
    /// Y in that order.
    /// </summary>
    protected override StoreHistoryStateData SerializeInternal(IDataModelProvider provider) => new()
    {
        StarterBundlePurchased = provider.Get<PlayerModel>()!.starterBundlePurchased,
        PurchaseHistory =
        [
            .. provider.Get<StoreDataModel>()!.playerActivityTrackRecord.buyHistory
                .Where(static bought => bought.inAppModel.Id != StoreData.NoAdsProduct)
                .Select(static bought => new PurchaseHistoryData(
                    bought.inAppModel.Id, bought.inAppModel.IsSpecialOffer, bought.inAppModel.Order,
                    StateTimeUtility.UniversalToUnixTimeMillisecondsSafe(bought.dateTime))),
        ],
    };

    protected override void Deserialize(StoreHistoryStateData data, IDataModelProvider provider)
    {
        provider.Get<PlayerModel>()!.starterBundlePurchased = data.StarterBundlePurchased;
        // The history is replaced whole, in the record's order, so purchases that the record lacks
        // are gone from the model afterwards. PurchaseHistory must not be null, but it may be
        // empty.
        provider.Get<StoreDataModel>()!.playerActivityTrackRecord.buyHistory =
        [
            .. data.PurchaseHistory!.Select(static bought => new BuyHistoryItem
            {
                dateTime = StateTimeUtility.ToLocal(bought.PurchaseTime),
                inAppModel = new BuyHistoryInAppModel { Id = bought.InAppId, IsSpecialOffer = bought.IsSpecialOffer, Order = bought.Order },
            }),
        ];
    }
}

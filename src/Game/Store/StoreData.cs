using Data.DataBaseNS.RemoteDataNS;
using DefaultNamespace;
using Modules.InApp.Scripts;
using Nelvora.Game.Store;
using Newtonsoft.Json;
using TimeProvider = Core.TimeProvider;

namespace Data.DataBaseNS;

/// <summary>The products of the store, and the player's purchases.</summary>
public sealed class StoreDataModel : DataModel
{
    [RemoteDataIgnore] public Dictionary<string, InAppModel> newInAppModels = [];
    public PlayerActivityTrackRecord playerActivityTrackRecord = new();
    [RemoteDataIgnore] public int saleStartsNDaysLater = 3;
    [RemoteDataIgnore] public int saleDurationAsHours = 8;
    [RemoteDataIgnore] public bool noAdsOffer = true;

    /// <summary>The rules by which the amounts of a sale are rounded.</summary>
    public GlobalRoundingConfigDataModel globalRoundingConfigDataModel = new();
}

/// <summary>What the player has bought, and the sale that was made for this player. It tracks nothing else.</summary>
public sealed class PlayerActivityTrackRecord
{
    /// <summary>The oldest first.</summary>
    public List<BuyHistoryItem> buyHistory = [];
    public DateTime saleStartTime, saleEndTime;
    public bool inSale, saleInitialized, isCalendricSale;
    public float saleMultiplier = 1.5f;
}

public sealed class BuyHistoryItem
{
    public BuyHistoryInAppModel inAppModel = new();

    /// <summary>Marked as local, or universal time without a mark: <see cref="DateTime.ToLocalTime"/> makes both local.</summary>
    public DateTime dateTime;
}

/// <summary>The record of a bought product.</summary>
public sealed class BuyHistoryInAppModel
{
    [JsonProperty("id")] public string? Id;
    [JsonProperty("isSpecialOffer")] public bool IsSpecialOffer;
    [JsonProperty("order")] public int Order;
}

[LoadedAtStart(17)]
public sealed class StoreData : BaseData<StoreDataModel, StoreData>, RemoteDataParser
{
    public const string NoAdsProduct = "nelvo.noads";

    [Configured]
    public static Dictionary<string, InAppModel> NewInAppModels
    {
        get => Instance.model.newInAppModels;
        set => Set(ref Instance.model.newInAppModels, value);
    }
    [Configured]
    public static int SaleStartsNDaysLater { get => Instance.model.saleStartsNDaysLater; set => Set(ref Instance.model.saleStartsNDaysLater, value); }
    [Configured]
    public static int SaleDurationAsHours { get => Instance.model.saleDurationAsHours; set => Set(ref Instance.model.saleDurationAsHours, value); }

    [Configured] public static bool NoAdsOffer { get => Instance.model.noAdsOffer; set => Set(ref Instance.model.noAdsOffer, value); }

    public static PlayerActivityTrackRecord PlayerActivityTrackRecord => Instance.model.playerActivityTrackRecord;
    public static float SaleMultiplier => PlayerActivityTrackRecord.saleMultiplier;

    /// <summary>By the device's clock: the backend brings it back in universal time.</summary>
    public static DateTime SaleStartTime => PlayerActivityTrackRecord.saleStartTime.ToLocalTime();

    /// <summary>Notes only what the store sells.</summary>
    public static void AddInAppToBuyHistory(string productId)
    {
        if (NewInAppModels.TryGetValue(productId, out var product))
            Remember(product.id, product, TimeProvider.Current.Now);
    }

    /// <summary>By its pack: several packs may share a product.</summary>
    public static void AddDynamicInAppToBuyHistory(InAppModel pack) => Remember(pack.packId, pack, TimeProvider.Current.ServerTimeDate);

    /// <summary>-1 before a sale and after it.</summary>
    public static int GetRemainingSaleDurationInSeconds()
    {
        var (passed, whole) = (TimeProvider.Current.Now.Since(SaleStartTime), TimeSpan.FromHours(SaleDurationAsHours));
        return passed < TimeSpan.Zero || passed > whole ? -1 : (int)(whole - passed).TotalSeconds;
    }

    /// <summary>The purchase without advertisements counts on the device where it was made; the app store knows it on the others.</summary>
    public override void SaveRemoteData(string text, JsonSerializerSettings settings)
    {
        base.SaveRemoteData(text, settings);
        if (model.playerActivityTrackRecord.buyHistory.RemoveAll(static bought => bought.inAppModel.Id == NoAdsProduct) > 0)
            SaveData();
    }

    private static void Remember(string? id, InAppModel product, DateTime time)
    {
        PlayerActivityTrackRecord.buyHistory.Add(
            new() { inAppModel = new() { Id = id, IsSpecialOffer = product.isSpecialOffer, Order = product.order }, dateTime = time });
        SaveData();
    }
}

using Data.DataBaseNS;

namespace Nelvora.Features.Store.Sales;

/// <summary>The times of the store's weekly sales.</summary>
public sealed class StoreSaleConfigDataModel : DataModel
{
    public List<SaleConfigModel> saleList = [];
}

/// <summary>Begins on some days of the week, at a time that counts in UTC.</summary>
public sealed class SaleConfigModel
{
    public List<DayOfWeek> startedDays = [];
    public string startTime = "";
    public int durationInHours;

    /// <summary>The share of additional coins: 0.5 is half as many again.</summary>
    public float promotionRatio = 0.5f;
    public bool saleEnabled = true;
}

[LoadedAtStart(83), Configured("StoreSaleConfigDataModel")]
public sealed class StoreSaleConfigData : ConfigurationData<StoreSaleConfigDataModel, StoreSaleConfigData>;

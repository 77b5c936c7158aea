using Data.DataBaseNS;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;
using Nelvora.Core.Contracts;
using Nelvora.Core.Texts;
using Nelvora.Features.Store.Offers;
using Nelvora.Game.Purchases.Rounding;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Features.Store.Sales;

/// <summary>For a limited time, all offers contain more coins. Checked whenever the store opens.</summary>
public interface IStoreSaleService
{
    void CheckSaleFirstInitialized();

    /// <summary>True when one has just begun.</summary>
    bool TryStartSale();
    int GetRemainingSaleDurationInSeconds();

    /// <summary>Names the sale in the statistics. Empty without one; one of the calendar may end while the store shows it.</summary>
    string GenerateEventId();
}

/// <summary>Keeps to one rule for the whole run. Another rule than last time begins without a sale.</summary>
public sealed class StoreSaleService(
    INewStoreService store, IReadOnlyConfigurationResolver configuration,
    IGlobalRoundingService rounding, NewStoreStatSender reporter, ITimeProvider time)
    : IStoreSaleService, ILocalDataUpdate
{
    private IStoreSaleRule? _rule;

    private static PlayerActivityTrackRecord State => StoreData.PlayerActivityTrackRecord;

    public LocalDataPlace Place => LocalDataPlace.StoreSales;

    public void CheckSaleFirstInitialized() => _rule?.CheckSaleFirstInitialized();
    public int GetRemainingSaleDurationInSeconds() => _rule?.GetRemainingSaleDurationInSeconds() ?? 0;
    public string GenerateEventId() => State.inSale && (!State.isCalendricSale || time.UtcNow < State.saleEndTime)
        ? StringUtils.GenerateEventId("store_sale", State.saleStartTime.ToUniversalTime(), State.saleEndTime.ToUniversalTime()) : "";

    public bool TryStartSale()
    {
        if (_rule?.TryStartSale() != true)
            return false;
        rounding.Reset();
        reporter.SendPromotionActivationStat(GenerateEventId(), State);
        return true;
    }

    /// <summary>Chooses the rule.</summary>
    public void UpdateLocalData()
    {
        var isCalendric = LiveOpsFeatureFlagConfigDataSaveLoad.Load().storeSaleConfigEnabled;
        if (!store.IsDynamicStoreEnable())
            _rule = isCalendric
                ? new CalendricStoreSaleService(static () => StoreSaleConfigData.Instance.model, time)
                : new DefaultStoreSaleService(time);
        else if (configuration.AdminConfiguration?.DynamicStoreConfigSaleDataModel?.ToObject<
            DynamicStoreConfigSaleDataModel>() is { saleEnabled: true } sale)
            _rule = new CalendricStoreSaleService(() => new() { saleList = sale.saleList }, time);
        ResetSaleIfConfigIsChanged(isCalendric);
    }

    private void ResetSaleIfConfigIsChanged(bool isCalendric)
    {
        if (_rule != null && isCalendric == State.isCalendricSale)
            return;
        State.saleInitialized = false;
        State.inSale = false;
        StoreData.SaveData();
    }
}

/// <summary>The dynamic store's own sales.</summary>
public sealed class DynamicStoreConfigSaleDataModel
{
    public bool saleEnabled;
    public List<SaleConfigModel> saleList = [];
}

[RootInstaller]
public sealed class StoreSalesInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<StoreSaleService>().AsInterfaces().Single();
}

/*
 * Answers what a product costs in dollars. Prices registered at run time win over the list in the
 * loaded configuration, and a product with a price in neither yields 0 and a logged exception.
 */
using Data.DataBaseNS;

namespace Modules.InApp.Scripts;

/// <summary>The prices of products in dollars, for the statistics.</summary>
public sealed class InAppConfigDataModel : DataModel
{
    public List<InAppInfo> inAppInfoList = [];
}

public sealed class InAppInfo
{
    public string inAppId = "";

    /// <summary>The attribution knows the product by this key.</summary>
    public string adjustKey = "";
    public double dollarEquivalent;
}

[LoadedAtStart(60), Configured("InAppConfigDataModel")]
public sealed class InAppConfigData : ConfigurationData<InAppConfigDataModel, InAppConfigData>;

public sealed class InAppConfigDataService(ILogger logger)
{
    private readonly Dictionary<string, float> _remoteInAppModelsUsdPrice = [];

    public void RegisterRemoteProduct(string sku, float price) => _remoteInAppModelsUsdPrice[sku] = price;

    /// <summary>0 if the price is unknown.</summary>
    public double GetDollarEquivalent(string inAppId)
    {
        // Rounding also removes the noise of widening a float: 4.99f is about 4.98999977 as a
        // double and becomes 4.99 again. A registered price of 0 is returned without a log entry.
        if (_remoteInAppModelsUsdPrice.TryGetValue(inAppId, out var price))
            return Math.Round((double)price, 2);
        var known = InAppConfigData.Instance.model.inAppInfoList?.Find(info => info?.inAppId == inAppId)?.dollarEquivalent ?? 0;
        if (known <= 0)
            logger.Exception(new KeyNotFoundException($"Could not found DollarEquivalent of {inAppId}"));
        return Math.Round(known, 2);
    }
}

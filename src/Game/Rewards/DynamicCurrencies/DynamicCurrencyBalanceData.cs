using Core.Data.Runtime;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>What the player has of one currency that only lives as long as its event.</summary>
public sealed class DynamicCurrencyModel
{
    /// <summary>From this moment of the server's clock on it is gone.</summary>
    public long Ttl;
    public int amount;
}

public sealed class DynamicCurrencyDataModel
{
    public Dictionary<string, DynamicCurrencyModel>? DynamicCurrencies;
}

public sealed class DynamicCurrencyBalanceData(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : PurseDataModel<DynamicCurrencyDataModel>(dataModelDirtyObserver, fileSystem, logger, nameof(DynamicCurrencyBalanceData));

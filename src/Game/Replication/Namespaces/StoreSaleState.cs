/*
 * Carries the running sale and the rules for rounding amounts between StoreDataModel and the
 * record of the domain "storeSale". SerializeInternal turns both parts into records with times in
 * Unix milliseconds, and Deserialize writes them back field by field. The sale sits in
 * playerActivityTrackRecord, which also holds the purchase history that StoreHistoryState handles.
 */
using Data.DataBaseNS;
using Nelvora.Game.Store;

namespace Quillfen.Nelvora.States;

/// <summary>Namespace "storeSale".</summary>
public sealed class StoreSaleStateData : State
{
    /// <summary>
    /// SerializeInternal fills both parts. Deserialize needs both, and the list of rules too, to be
    /// non-null.
    /// </summary>
    public SaleData? Sale { get; set; }
    public GlobalRoundingRulesData? GlobalRoundingRules { get; set; }
}

public sealed record SaleData(long SaleStartTime, long SaleEndTime, bool InSale, bool SaleInitialized, bool IsCalendricSale, float SaleMultiplier);

public sealed record GlobalRoundingRulesData(bool Enabled, List<RoundingRuleData>? Rules);

public sealed record RoundingRuleData(int FromAmount, int RoundToAmount);

public sealed class StoreSaleState : StateServiceBase<StoreSaleStateData>
{
    public StoreSaleState(ILogger logger) : base(logger) => DataModelScope = [typeof(StoreDataModel)];

    public override string Domain => "storeSale";
    public override bool IsMigratedFromLegacy => true;

    protected override StoreSaleStateData SerializeInternal(IDataModelProvider provider)
    {
        var (sale, rounding) =
            (provider.Get<StoreDataModel>()!.playerActivityTrackRecord, provider.Get<StoreDataModel>()!.globalRoundingConfigDataModel);
        // The rules are copied into a new list in their order, so later changes to the model's
        // list don't reach the record.
        return new StoreSaleStateData
        {
            Sale = new SaleData(
                StateTimeUtility.ToUnixTimeMillisecondsSafe(sale.saleStartTime), StateTimeUtility.ToUnixTimeMillisecondsSafe(sale.saleEndTime),
                sale.inSale, sale.saleInitialized, sale.isCalendricSale, sale.saleMultiplier),
            GlobalRoundingRules = new GlobalRoundingRulesData(
                rounding.globalRoundingRulesEnabled,
                [.. rounding.roundingRules.Select(static rule => new RoundingRuleData(rule.fromAmount, rule.roundToAmount))]),
        };
    }

    protected override void Deserialize(StoreSaleStateData data, IDataModelProvider provider)
    {
        var (sale, rounding) =
            (provider.Get<StoreDataModel>()!.playerActivityTrackRecord, provider.Get<StoreDataModel>()!.globalRoundingConfigDataModel);
        // Fields are set one by one on the existing track record. Putting a new object in its
        // place would lose the buyHistory kept there.
        sale.saleInitialized = data.Sale!.SaleInitialized;
        sale.inSale = data.Sale.InSale;
        sale.isCalendricSale = data.Sale.IsCalendricSale;
        sale.saleMultiplier = data.Sale.SaleMultiplier;
        sale.saleStartTime = StateTimeUtility.ToUniversal(data.Sale.SaleStartTime);
        sale.saleEndTime = StateTimeUtility.ToUniversal(data.Sale.SaleEndTime);
        rounding.globalRoundingRulesEnabled = data.GlobalRoundingRules!.Enabled;
        // The list is replaced, not merged: if the model has rules A and B and the record only B,
        // only B remains. An empty list in the record removes all rules.
        rounding.roundingRules = [.. data.GlobalRoundingRules.Rules!.Select(static rule =>
            new RoundingRule { fromAmount = rule.FromAmount, roundToAmount = rule.RoundToAmount })];
    }
}

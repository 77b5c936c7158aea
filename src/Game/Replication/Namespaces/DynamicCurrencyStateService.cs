/*
 * Carries named currencies, each with an amount and a Ttl, between DynamicCurrencyDataModel and
 * the record of the domain "dynamicCurrency". SerializeInternal writes them all out, Deserialize
 * merges a record into the model by name, and Belongings lists the amounts with a way to add to
 * them. The model's dictionary may be null: writing and reading create it, while Belongings just
 * treats it as empty.
 */
using Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.States;

/// <summary>Namespace "dynamicCurrency".</summary>
public sealed class DynamicCurrenciesStateData : State
{
    /// <summary>
    /// Must not be null when a record is read, though single values in it may be.
    /// </summary>
    public Dictionary<string, DynamicCurrencyStateData?>? Currencies { get; set; }
}

public sealed class DynamicCurrencyStateData
{
    public int Currency { get; set; }
    public long Ttl { get; set; }
}

public sealed class DynamicCurrencyStateService : StateServiceBase<DynamicCurrenciesStateData>
{
    public DynamicCurrencyStateService(ILogger logger) : base(logger) => DataModelScope = [typeof(DynamicCurrencyDataModel)];

    public override string Domain => "dynamicCurrency";
    public override bool IsMigratedFromLegacy => false;

    /// <summary>The next event's may have the same name, but not the same time.</summary>
    public override IEnumerable<Belonging> Belongings(IDataModelProvider models) =>
        (models.Get<DynamicCurrencyDataModel>()!.DynamicCurrencies ?? []).Select(static currency => new Belonging(
            $"{currency.Key} until {currency.Value.Ttl}",
            currency.Value.amount,
            more => currency.Value.amount = Purse.Add(currency.Value.amount, more)));

    protected override DynamicCurrenciesStateData SerializeInternal(IDataModelProvider provider) => new()
    {
        Currencies = (provider.Get<DynamicCurrencyDataModel>()!.DynamicCurrencies ??= []).ToDictionary(
            static currency => currency.Key,
            static currency =>
                (DynamicCurrencyStateData?)new DynamicCurrencyStateData { Currency = currency.Value.amount, Ttl = currency.Value.Ttl }),
    };

    /// <summary>Currencies that the backend doesn't know stay.</summary>
    protected override void Deserialize(DynamicCurrenciesStateData data, IDataModelProvider provider)
    {
        // The new dictionary is assigned to the model as well, or currencies added below would be
        // lost with the local variable.
        var currencies = provider.Get<DynamicCurrencyDataModel>()!.DynamicCurrencies ??= [];
        foreach (var (name, state) in data.Currencies!)
        {
            // A null entry neither changes nor removes the currency of that name.
            if (state == null)
                continue;
            // A currency that the model already has is updated in place, so code that holds the
            // object sees the new amount.
            if (!currencies.TryGetValue(name, out var currency))
                currencies.Add(name, currency = new DynamicCurrencyModel());
            currency.amount = state.Currency;
            currency.Ttl = state.Ttl;
        }
    }
}

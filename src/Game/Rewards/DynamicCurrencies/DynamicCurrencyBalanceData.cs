/*
 * Keeps the player's currency balances by name, each with its expiry time, and saves after every
 * change. SetCurrency and AddCurrency create a missing entry, whereas SetTtl and UseCurrency
 * ignore an unknown name, so a currency has to be set or granted before it gets its own expiry.
 * Reads don't look at the time: an expired entry still counts until ClearExpiredData removes it.
 */
using Core.Data.Runtime;
using Data;
using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Rewards.Runtime
{
    /// <summary>The player's amount of one currency that expires with its event.</summary>
    public sealed class DynamicCurrencyModel
    {
        /// <summary>The entry is gone from this moment of the server's clock on.</summary>
        public long Ttl;
        public int amount;
    }

    public sealed class DynamicCurrencyDataModel
    {
        public Dictionary<string, DynamicCurrencyModel>? DynamicCurrencies;
    }
}

namespace Modules.Reward.Scripts.Service
{
    public interface IDynamicCurrencyBalanceData
    {
        void SetCurrency(string name, int value);
        void SetTtl(string name, long ttl);
        int GetCurrency(string name);
        void AddCurrency(string name, int value);
        void UseCurrency(string name, int value);
        bool IsCurrencyRegistered(string name);

        /// <param name="ttl">Counts only if given.</param>
        bool IsCurrencyRegistered(string name, long? ttl);
    }

    /// <summary>The player's balances. A currency comes into being when it is first set or granted.</summary>
    public sealed class DynamicCurrencyBalanceData(
        IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger, ITimeProvider time)
        : PurseDataModel<DynamicCurrencyDataModel>(dataModelDirtyObserver, fileSystem, logger, nameof(DynamicCurrencyBalanceData)),
        IDynamicCurrencyBalanceData, IExpiredData
    {
        /// <summary>Stands for "never expires": the first of February 2036.</summary>
        public const long LatestTtl = 2085487634000;

        private const string Tag = "DynamicCurrency";

        /// <summary>
        /// Creates the dictionary on first use. Find goes around it, so that a mere question about
        /// a currency leaves the data unchanged.
        /// </summary>
        private Dictionary<string, DynamicCurrencyModel> Currencies => Data.DynamicCurrencies ??= [];

        /// <summary>
        /// Zero can mean an unknown currency or an empty balance; IsCurrencyRegistered tells them
        /// apart.
        /// </summary>
        public int GetCurrency(string name) => Find(name)?.amount ?? 0;
        public bool IsCurrencyRegistered(string name) => IsCurrencyRegistered(name, ttl: null);
        /// <summary>
        /// The wanted time is capped as in SetTtl. Otherwise a currency set to 3000000000000, and
        /// stored as LatestTtl, wouldn't be recognised by the time its owner gave.
        /// </summary>
        public bool IsCurrencyRegistered(string name, long? ttl) =>
            Find(name) is { } currency && (ttl is not { } wanted || currency.Ttl == Math.Min(wanted, LatestTtl));

        public void SetCurrency(string name, int value)
        {
            FindOrCreate(name).amount = value;
            Save();
        }

        public void AddCurrency(string name, int value)
        {
            var currency = FindOrCreate(name);
            currency.amount = Purse.Add(currency.amount, value);
            // Goes out after the balance has changed, so listeners already read the new total; the
            // payload holds only the gain.
            SignalBus.Get<DynamicCurrencyAddedSignal>().Invoke(new DynamicCurrencyAddedPayload(name, value));
            Save();
        }

        /// <summary>
        /// Doesn't compare the value with the balance: 5 less 8 would be stored as -3. The caller
        /// checks first, as TryToUseCurrency does.
        /// </summary>
        public void UseCurrency(string name, int value)
        {
            if (Find(name) is not { } currency)
                return;
            currency.amount -= value;
            Save();
        }

        public void SetTtl(string name, long ttl)
        {
            if (Find(name) is not { } currency)
                return;
            currency.Ttl = Math.Min(ttl, LatestTtl);
            Save();
        }

        public void ClearExpiredData(long currentTime)
        {
            var expired = Currencies.Where(currency => currency.Value.Ttl <= currentTime).Select(static currency => currency.Key).ToList();
            // RemoveCurrencies logs an error for an empty list, and having nothing expired is
            // normal.
            if (expired.Count > 0)
                RemoveCurrencies(expired);
        }

        public void RemoveCurrencies(List<string> names)
        {
            if (names.Count == 0)
            {
                _logger.Error("No dynamic currencies to remove.", Tag);
                return;
            }
            // The filter itself does the removing; the loop body runs only for names that weren't
            // there.
            foreach (var name in names.Where(name => !Currencies.Remove(name)))
                _logger.Error($"Dynamic currency {name} not found.", Tag);
            Save();
        }

        private DynamicCurrencyModel? Find(string name) => string.IsNullOrEmpty(name) ? null : Data.DynamicCurrencies?.GetValueOrDefault(name);

        private DynamicCurrencyModel FindOrCreate(string name)
        {
            // A new entry lasts one month unless SetTtl changes that. Saving is left to the
            // callers, which still have to fill in the amount.
            if (!Currencies.TryGetValue(name, out var currency))
                Currencies.Add(
                    name,
                    currency = new DynamicCurrencyModel { Ttl = new DateTimeOffset(time.UtcNow.AddMonths(1)).ToUnixTimeMilliseconds() });
            return currency;
        }
    }
}

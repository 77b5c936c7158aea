/*
 * Carries currency data to the reports along two separate paths. For gifts, DecorateEvent hands
 * the event's fields to the one controller that Initialize stored, which may add to them in place.
 * For spending, a listener turns the signal that DynamicCurrencyService sends after a successful
 * payment into a soft currency statistic.
 */
using Data;
using Modules.Core.Scripts.Stats;
using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Nelvora.Game.Analytics;

namespace Modules.Reward.Scripts.Service
{
    /// <summary>Lets the feature that owns a currency add fields to the reports of its gifts.</summary>
    public interface IDynamicCurrencyAnalyticsProvider
    {
        void Initialize(IDynamicCurrencyAnalytics analyticsController);
        void DecorateEvent(Dictionary<string, object?> eventData, string eventName, DynamicCurrencyGiftData giftData);
    }

    public sealed class DynamicCurrencyAnalyticsProvider : IDynamicCurrencyAnalyticsProvider
    {
        private IDynamicCurrencyAnalytics? _currencyAnalytics;

        public void Initialize(IDynamicCurrencyAnalytics analyticsController) => _currencyAnalytics = analyticsController;

        /// <summary>
        /// Leaves the event as it is until Initialize has been called; a second Initialize replaces
        /// the first controller.
        /// </summary>
        public void DecorateEvent(Dictionary<string, object?> eventData, string eventName, DynamicCurrencyGiftData giftData) =>
            _currencyAnalytics?.GetGenericData(eventData, eventName, giftData);
    }
}

namespace Modules.Reward.Scripts.DynamicCurrency.Analytics
{
    /// <summary>Tells what players spend of such currencies.</summary>
    public sealed class DynamicCurrencyAnalytics(AppCycleAnalyticsService analytics) : GameService
    {
        public override Task InitializeAsync()
        {
            Listen<DynamicCurrencyAnalyticsSignals.DynamicCurrencySpentSignal>(OnSpent);
            return base.InitializeAsync();
        }

        /// <summary>
        /// The currency's name reaches the statistic only inside AdditionalParams, where
        /// TryToUseCurrency puts it as CurrencyName. Entries without a value are dropped, and the
        /// rest go into a new dictionary.
        /// </summary>
        private void OnSpent(DynamicCurrencySpentPayload spent) => analytics.SendSoftCurrencyStat(
            InventorySpendType.DynamicCurrency, InventorySpendSource.Inventory, InventorySpendReason.DynamicCurrency, spent.Amount, coinAmount: 0,
            spent.AdditionalParams.Where(static info => info.Value != null).ToDictionary(static info => info.Key, static info => info.Value));
    }
}

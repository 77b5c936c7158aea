using Data;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.DynamicCurrency.GameActions;
using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Nelvora.Game.Rewards;
using Quillfen.Nelvora.ActionSequencer;

namespace Modules.Reward.Scripts.Service;

/// <summary>The fields that the owner of a currency adds to reports.</summary>
public interface IDynamicCurrencyAnalytics
{
    Dictionary<string, object?>? GetAdditionalSpentAnalytics();
    Dictionary<string, object?>? GetAdditionalEarnedAnalytics();
    void GetGenericData(Dictionary<string, object?> eventData, string eventName, DynamicCurrencyGiftData giftData);
}

/// <summary>Currencies that features make up while the game runs, known by their names.</summary>
public interface IDynamicCurrencyService
{
    List<IDynamicCurrencyAnalytics> DynamicCurrencyAnalytics { get; }

    /// <summary>Registers a currency whose owner shows by itself what arrives.</summary>
    void RegisterCurrenciesIgnoringGameAction(string currencyName);
    void RegisterDynamicCurrencyAnalytics(IDynamicCurrencyAnalytics dynamicCurrencyAnalytics);
    void Reset(string currencyName);
    void SetCurrencyAmount(string currencyName, int amount);

    /// <param name="currencyName">A currency that the player has.</param>
    /// <param name="ttl">The server's time, in milliseconds, at which it is gone.</param>
    void SetTTL(string currencyName, long ttl);

    /// <param name="currencyName">Comes into being if the player has none.</param>
    /// <param name="value">How much is given.</param>
    /// <param name="useQueue">The player has it at once and sees it arrive in the lobby.</param>
    /// <param name="reason">Counts only without a payload.</param>
    /// <param name="payload">What the statistics are told; nothing if they know already.</param>
    /// <param name="priority">Among what the lobby shows.</param>
    /// <param name="extraInfo">Told to the statistics, too.</param>
    void AddDynamicCurrency(
        string currencyName, int value, bool useQueue, InventoryUpdateReason reason, InventoryUpdatePayload? payload = null, int priority = 0,
        Dictionary<string, object?>? extraInfo = null);

    /// <summary>The amount that the player has seen arrive.</summary>
    int GetCurrencyVisualAmount(string currencyName);

    /// <summary>Spends it, if there is enough.</summary>
    bool TryToUseCurrency(int amount, string currencyName, Dictionary<string, object?>? additionalParams = null);
    int GetCurrencyAmount(string currencyName);
    int GetCurrencyQueue(string currencyName);
    bool IsCurrencyRegistered(string currencyName);

    /// <param name="currencyName">A currency that the player has.</param>
    /// <param name="ttl">The time that was set for it.</param>
    bool IsCurrencyRegistered(string currencyName, long? ttl);
}

public sealed class DynamicCurrencyService(
    IDynamicCurrencyBalanceData balance, IGiftManager giftManager, IActionSequencerService actionSequencer, ILogger logger)
    : GameService, IDynamicCurrencyService
{
    private Dictionary<string, int> CurrenciesQueue { get; } = [];
    private HashSet<string> CurrenciesIgnoringGameAction { get; } = [];

    public List<IDynamicCurrencyAnalytics> DynamicCurrencyAnalytics { get; } = [];

    public override Task InitializeAsync()
    {
        Listen<DynamicCurrencyGiftSignal>(OnGift);
        Listen<DynamicCurrencyCollectedSignal>(OnCollected);
        return base.InitializeAsync();
    }

    public void RegisterCurrenciesIgnoringGameAction(string currencyName) => CurrenciesIgnoringGameAction.Add(currencyName);
    public void RegisterDynamicCurrencyAnalytics(IDynamicCurrencyAnalytics dynamicCurrencyAnalytics) =>
        DynamicCurrencyAnalytics.Add(dynamicCurrencyAnalytics);
    public void Reset(string currencyName) => SetCurrencyAmount(currencyName, 0);
    public void SetCurrencyAmount(string currencyName, int amount) => balance.SetCurrency(currencyName, amount);
    public void SetTTL(string currencyName, long ttl) => balance.SetTtl(currencyName, ttl);
    public int GetCurrencyAmount(string currencyName) => balance.GetCurrency(currencyName);
    public int GetCurrencyQueue(string currencyName) => CurrenciesQueue.GetValueOrDefault(currencyName);
    public int GetCurrencyVisualAmount(string currencyName) => GetCurrencyAmount(currencyName) - GetCurrencyQueue(currencyName);
    public bool IsCurrencyRegistered(string currencyName) => balance.IsCurrencyRegistered(currencyName);
    public bool IsCurrencyRegistered(string currencyName, long? ttl) => balance.IsCurrencyRegistered(currencyName, ttl);

    public void AddDynamicCurrency(
        string currencyName, int value, bool useQueue, InventoryUpdateReason reason, InventoryUpdatePayload? payload = null, int priority = 0,
        Dictionary<string, object?>? extraInfo = null)
    {
        if (useQueue)
            CurrenciesQueue[currencyName] = Purse.Add(GetCurrencyQueue(currencyName), value);
        if (payload != null)
            Report(currencyName, value, payload, extraInfo);
        balance.AddCurrency(currencyName, value);
        // Each gain shows the whole amount that waits. So if two come before the lobby opens, the second shows their sum.
        if (GetCurrencyQueue(currencyName) > 0 && !CurrenciesIgnoringGameAction.Contains(currencyName))
            actionSequencer.AddAction(SequenceKind.Lobby, new DynamicCurrencyGameAction(currencyName, GetCurrencyQueue(currencyName), priority));
        var reasonText = (payload?.Reason ?? reason).AsText();
        SignalBus.Get<DynamicCurrencyInventoryUpdatedSignal>().Invoke(new DynamicInventoryUpdatedPayload(currencyName, value, reasonText, useQueue));
    }

    /// <summary>A negative amount would be a gift.</summary>
    public bool TryToUseCurrency(int amount, string currencyName, Dictionary<string, object?>? additionalParams = null)
    {
        if (amount < 0 || GetCurrencyAmount(currencyName) < amount)
            return false;
        balance.UseCurrency(currencyName, amount);
        additionalParams ??= [];
        additionalParams["CurrencyName"] = currencyName;
        SignalBus.Get<DynamicCurrencyAnalyticsSignals.DynamicCurrencySpentSignal>().Invoke(
            new DynamicCurrencySpentPayload(amount, currencyName, additionalParams));
        return true;
    }

    /// <summary>If the report fails, the player keeps the currency all the same.</summary>
    private void Report(string currencyName, int value, InventoryUpdatePayload payload, Dictionary<string, object?>? extraInfo)
    {
        try
        {
            foreach (var (key, info) in (extraInfo
                ?? []).Concat(DynamicCurrencyAnalytics.SelectMany(static owner => owner.GetAdditionalEarnedAnalytics() ?? [])))
                payload.AddExtraInfoStreaming(key, info);
            giftManager.ProcessInventoryUpdatePayload(
                new DynamicCurrencyGiftData(value, (int)GiftType.DynamicCurrency, GiftType.DynamicCurrency, currencyName),
                payload,
                currencyName);
        }
        catch (Exception error)
        {
            logger.Error($"Unable to report {value} of {currencyName}. Exception: {error}", "DynamicCurrency");
        }
    }

    private void OnGift(DynamicCurrencyGiftPayload gift) => AddDynamicCurrency(gift.Name, gift.Amount, gift.UseQueue, gift.Reason);

    private void OnCollected(DynamicCurrencyCollectedPayload? collected)
    {
        if (collected != null && CurrenciesQueue.TryGetValue(collected.CurrencyName, out var queued))
            CurrenciesQueue[collected.CurrencyName] = Math.Max(0, queued - collected.Amount);
    }
}

using Data;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Modules.Reward.Scripts.LevelFlow;
using Modules.Reward.Scripts.Service;
using Nelvora.Game.MiniGames;
using static Quillfen.Nelvora.MiniGameLiveOp.Runtime.MiniGameConst;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>A currency that is stored with the player's named currencies. Rewards can contain it, and levels can pay it.</summary>
public class MiniGameDynamicCurrencyController(
    IDynamicCurrencyService currencies, IGenericRewardLevelFlowHandler levelRewards, IDynamicCurrencyAnalyticsProvider gifts, ITimeProvider time)
    : IMiniGameCurrencyController
{
    private readonly Listeners _signals = new();
    private MiniGameLiveOpData? _data;
    private MiniGameCurrencyAnalytics _reports = null!;

    public int CurrencyAmount => currencies.GetCurrencyAmount(Name);
    public int CurrencyQueue => currencies.GetCurrencyQueue(Name);

    /// <summary>When the event is over, the currency is only paid out, since it already belongs to the next event.</summary>
    private bool IsOver => time.ServerTimeInMilliseconds >= _data!.EndDate;
    private MiniGameGeneralSettings Settings => _data!.Config!.GeneralSettings!;
    private string Name => Settings.DynamicCurrencyName!;
    private bool IsInPurse => Enum.TryParse<GiftType>(Settings.CurrencyType, out var type) && type == GiftType.DynamicCurrency;

    public void Initialize(MiniGameLiveOpData data, MiniGameLiveOpDataModel state, IMiniGameStrategy game)
    {
        var isKnown = _data != null;
        _data = data;
        // Of two rows that begin at the same level, the first one counts.
        foreach (var row in Settings.CurrencyPerLevel)
            levelRewards.RegisterLevelRewards(Name, row.From, row.RegularLevel, row.HardLevel, row.SuperHardLevel);
        if (isKnown)
        {
            KeepUntilItEnds();
            return;
        }
        currencies.RegisterCurrenciesIgnoringGameAction(Name);
        currencies.RegisterDynamicCurrencyAnalytics(_reports = new(() => _data, game, time));
        gifts.Initialize(_reports);
        Begin(state);
        _signals.Listen<DynamicCurrencyInventoryUpdatedSignal>(OnGained);
        _signals.Listen<MiniGameCurrencyCollectedSignal>(
            (int amount) => SignalBus.Get<DynamicCurrencyCollectedSignal>().Invoke(new(Name, amount)), data.EventId);
    }

    public void Deinitialize()
    {
        _signals.End();
        currencies.DynamicCurrencyAnalytics.Remove(_reports);
    }

    public bool TryUseCurrency(int amount)
    {
        var report = _reports.GetAdditionalSpentAnalytics();
        if (!currencies.TryToUseCurrency(amount, Name, report))
            return false;
        SignalBus.Get<MiniGameDynamicCurrencySpentSignal>().Invoke(new MiniGameSpentPayload(amount, Settings.CurrencyType, report));
        return true;
    }

    /// <summary>Called when the player has got some of the currency, from a level or as a present.</summary>
    private void OnGained(DynamicInventoryUpdatedPayload gained)
    {
        if (gained.CurrencyName == Name && gained.UseQueue)
            SignalBus.Get<MiniGameCurrencyAddedSignal>().Invoke(_data!.EventId);
    }

    /// <summary>
    /// Fills the purse at the event's start. A purse that doesn't end with the event was filled by the one before.
    /// </summary>
    private void Begin(MiniGameLiveOpDataModel state)
    {
        if (IsInPurse && !IsOver && !currencies.IsCurrencyRegistered(Name, state.Ttl))
        {
            var left = Settings.MoveCurrencyBetweenComboEvents && MiniGameUtils.GetIteration(_data!.EventId) != 1 ? CurrencyAmount : 0;
            currencies.SetCurrencyAmount(Name, Math.Max(Settings.Gift, left));
            // The event before may have ended before its last gain was shown. It must not arrive here together with the first one.
            SignalBus.Get<DynamicCurrencyCollectedSignal>().Invoke(new(Name, CurrencyQueue));
        }
        KeepUntilItEnds();
    }

    /// <summary>The end of the event may change while it runs.</summary>
    private void KeepUntilItEnds()
    {
        if (IsInPurse && !IsOver)
            currencies.SetTTL(Name, _data!.RewardsExpiration);
    }
}

/// <summary>Adds the event and what its game knows to reports of its currency.</summary>
public sealed class MiniGameCurrencyAnalytics(Func<MiniGameLiveOpData> data, IMiniGameStrategy game, ITimeProvider time) : IDynamicCurrencyAnalytics
{
    private MiniGameGeneralSettings Settings => data().Config!.GeneralSettings!;
    private string Name => Settings.DynamicCurrencyName!;

    public Dictionary<string, object?> GetAdditionalSpentAnalytics()
    {
        var told = Describe(SpentEventName);
        told["reason"] = "MergeItemProduced";
        return told;
    }

    public Dictionary<string, object?> GetAdditionalEarnedAnalytics() => Describe(EarnedEventName);

    public void GetGenericData(Dictionary<string, object?> eventData, string eventName, DynamicCurrencyGiftData giftData)
    {
        if (giftData.currencyName != Name)
            return;
        AddCurrency(eventData);
        eventData["currency_event_id"] = data().EventId;
        eventData["reward_" + Name] = giftData.amount;
    }

    private Dictionary<string, object?> Describe(string eventName)
    {
        var map = new Dictionary<string, object?>();
        AddCurrency(map);
        MiniGameUtils.AddMergeLiveOpAnalytics(data(), map, time.UtcNow);
        game.AddMiniGameAnalytics(map, eventName);
        return map;
    }

    private void AddCurrency(Dictionary<string, object?> map)
    {
        map["coins_amount"] = 0;
        map["group_type"] = Settings.CurrencyType;
        map["type"] = Name;
    }
}

/*
 * Keeps a small game's currency in the event's state record and announces changes by signal. Level
 * wins and gifts pass through Add, purchases through TryUseCurrency, and both end in Change, which
 * saves the balance and tells the view. CurrencyQueue is the part of the balance that is already
 * counted but not yet shown as arrived; the collected signal lowers it. Initialize must come
 * first, since the other steps read the data and state that it stores.
 */
using Core.Signal;
using Data;
using Modules.Gift.Scripts;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Game.MiniGames;
using Nelvora.Game.Rewards;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>A currency that is stored in the event's own record.</summary>
public sealed class MiniGameCurrencyController(IGiftManager giftManager, MiniGamesBalanceData balance, IRewardMultiplierService multiplier)
    : IMiniGameCurrencyController
{
    private readonly Listeners _signals = new();
    private MiniGameLiveOpData? _data;
    private MiniGameLiveOpDataModel _state = null!;

    public int CurrencyAmount => _state.Currency;
    public int CurrencyQueue { get; private set; }

    private MiniGameGeneralSettings Settings => _data!.Config!.GeneralSettings!;

    /// <summary>
    /// Can be called again with fresh data for the same event: data and state are replaced, but the
    /// listeners are added only the first time, as a second set would pay each win twice.
    /// </summary>
    public void Initialize(MiniGameLiveOpData data, MiniGameLiveOpDataModel state, IMiniGameStrategy game)
    {
        var isKnown = _data != null;
        _data = data;
        _state = state;
        if (isKnown)
            return;
        balance.CurrenciesInPlay.Add(Settings.CurrencyType);
        _signals.Listen<MiniGameCurrencyCollectedSignal>(OnCollected, data.EventId);
        _signals.Listen<MiniGameCurrencyGiftSignal>(OnGift);
        _signals.Listen<PreLevelWinSignal>(OnWin);
    }

    public void Deinitialize()
    {
        _signals.End();
        if (_data != null)
            balance.CurrenciesInPlay.Remove(Settings.CurrencyType);
    }

    public bool TryUseCurrency(int amount)
    {
        if (CurrencyAmount < amount)
            return false;
        // Built before Change, so it reports the balance before the purchase: with 10 in stock and
        // a price of 3, it says 10.
        var report = new Dictionary<string, object?>(_data!.Analytics)
        {
            ["event_id"] = _data.EventId,
            ["current_mission_index"] = _state.StageIndex + 1,
            ["mini_game_inventory_type"] = Settings.CurrencyType,
            ["mini_game_inventory"] = CurrencyAmount,
        };
        SignalBus.Get<MiniGameSpentSignal>().Invoke(new MiniGameSpentPayload(amount, Settings.CurrencyType, report));
        Change(-amount, 0);
        return true;
    }

    private void OnWin(int progress, int nextProgress, LevelDifficulty difficulty)
    {
        // The last row that begins at or below the progress counts, so rows must ascend by From:
        // with rows from 1, 20 and 50, progress 30 uses 20. Without a matching row the amount
        // stays null and nothing is paid.
        var row = Settings.CurrencyPerLevel.FindLast(row => row.From <= progress);
        var amount = difficulty switch
        {
            LevelDifficulty.Hard => row?.HardLevel,
            LevelDifficulty.SuperHard => row?.SuperHardLevel,
            LevelDifficulty.Normal or LevelDifficulty.EGT => row?.RegularLevel,
        } * Math.Max(1, multiplier.GetMultiplier());
        if (amount is not > 0)
            return;
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.PerProgress, isWithCachedDefaults: false);
        payload.AddExtraInfo("mini_game_inventory_type", Settings.CurrencyType);
        payload.AddExtraInfo("mini_game_inventory", CurrencyAmount);
        giftManager.ProcessInventoryUpdatePayload(new GiftData(amount.Value, 0, GiftType.Hammer), payload, currencyName: null);
        Add(amount.Value, useQueue: true);
    }

    private void OnGift(MiniGameCurrencyGiftPayload gift)
    {
        if (gift.Type == Settings.CurrencyType)
            Add(gift.Amount, gift.UseQueue);
    }

    private void Add(int amount, bool useQueue)
    {
        Change(amount, useQueue ? amount : 0);
        SignalBus.Get<MiniGameCurrencyAddedSignal>().Invoke(_data!.EventId);
    }

    /// <summary>
    /// Only the queue shrinks, because Add has already raised the balance. The minimum keeps the
    /// queue from going below zero: 8 collected from a queue of 5 removes 5.
    /// </summary>
    private void OnCollected(int amount) => Change(0, -Math.Min(amount, CurrencyQueue));

    private void Change(int amount, int queue)
    {
        CurrencyQueue = Purse.Add(CurrencyQueue, queue);
        if (amount != 0)
        {
            _state.Currency = Purse.Add(_state.Currency, amount);
            balance.Save();
        }
        SignalBus.Get<MiniGameUpdateCurrencyOnViewSignal>().Invoke(
            _data!.EventId, new MiniGameUpdateCurrencyOnViewPayload(CurrencyAmount, CurrencyQueue));
    }
}

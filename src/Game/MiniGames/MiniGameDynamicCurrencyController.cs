using Core.Signal;
using Modules.Reward.Scripts.LevelFlow;
using Modules.Reward.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Game.MiniGames;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>Lies among the player's named currencies, which rewards can hold and levels pay.</summary>
public class MiniGameDynamicCurrencyController(
    IDynamicCurrencyService currencies, IGenericRewardLevelFlowHandler levelRewards) : IMiniGameCurrencyController
{
    private readonly Listeners _signals = new();
    private MiniGameLiveOpData? _data;

    public int CurrencyAmount => currencies.GetCurrencyAmount(Name);
    public int CurrencyQueue => currencies.GetCurrencyQueue(Name);

    private MiniGameGeneralSettings Settings => _data!.Config!.GeneralSettings!;
    private string Name => Settings.DynamicCurrencyName!;

    public void Initialize(MiniGameLiveOpData data, MiniGameLiveOpDataModel state)
    {
        var isKnown = _data != null;
        _data = data;
        if (isKnown)
            return;
        currencies.RegisterCurrenciesIgnoringGameAction(Name);
        Begin(state);
        foreach (var row in Settings.CurrencyPerLevel)
            levelRewards.RegisterLevelRewards(Name, row.From, row.RegularLevel, row.HardLevel, row.SuperHardLevel);
        _signals.Listen<PreLevelWinSignal>((int _, int _, LevelDifficulty _) => SignalBus.Get<MiniGameCurrencyAddedSignal>().Invoke(data.EventId));
    }

    public void Deinitialize() => _signals.End();

    public bool TryUseCurrency(int amount)
    {
        var report = new Dictionary<string, object?>(_data!.Analytics)
        {
            ["event_id"] = _data.EventId,
            ["group_type"] = Settings.CurrencyType,
            ["type"] = Name,
            ["reason"] = "MergeItemProduced",
        };
        if (!currencies.TryToUseCurrency(amount, Name, report))
            return false;
        SignalBus.Get<MiniGameDynamicCurrencySpentSignal>().Invoke(new MiniGameSpentPayload(amount, Settings.CurrencyType, report));
        return true;
    }

    /// <summary>The event's record knows how much it begins with; from then on the purse does.</summary>
    private void Begin(MiniGameLiveOpDataModel state)
    {
        if (_data!.IsFirstActivation || !currencies.IsCurrencyRegistered(Name))
        {
            var left = Settings.MoveCurrencyBetweenComboEvents && MiniGameUtils.GetIteration(_data.EventId) > 1 ? CurrencyAmount : 0;
            currencies.SetCurrencyAmount(Name, Math.Max(state.Currency, left));
        }
        currencies.SetTTL(Name, _data.RewardsExpiration);
    }
}

using Quillfen.Nelvora.MergeGameEngine.Runtime;
using static Quillfen.Nelvora.MergeChainGame.Runtime.MergeChainLiveOpConst.Multiplier;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>
/// The boosts: for twice the energy, the producer makes the next item of the chain, for four times the one after it.
/// Better items on the board unlock more boosts.
/// </summary>
public sealed class MergeGameMultiplierProvider(MultiplierBalanceData balance) : IMultiplierProvider
{
    private PowerBoostConfig _config = new();
    private Dictionary<string, List<ChainItemData>> _chains = [];

    /// <summary>Raised when another multiplier was chosen.</summary>
    public event Action? MultiplierChanged;
    public event Action<int>? MultiplierUnlocked;

    public bool MultiplierEnabled => _config.Enabled;
    public int SelectedMultiplier => balance.SelectedMultiplier;
    public int UnlockedMultiplier => balance.UnlockedMultiplier;

    /// <summary>The item that the player must make to unlock the first boost.</summary>
    public string? SecondMultiplierUnlockItemId => _config.Multipliers.ElementAtOrDefault(1)?.ItemId;

    private List<ChainItemData>? MainChain => _config.Multipliers is [{ ItemId: var first }, ..] ? ChainOf(first) : null;

    /// <summary>A boost that the backend has removed or switched off can't stay selected.</summary>
    public void Update(PowerBoostConfig config, Dictionary<string, List<ChainItemData>> chains)
    {
        _config = config;
        _chains = chains;
        balance.UnlockedMultiplier = GetMaxSupportedMultiplier(UnlockedMultiplier);
        if (!config.Enabled || PlaceOf(SelectedMultiplier) < 0)
            SetMultiplier(DefaultMultiplier);
    }

    /// <summary>Chooses the next unlocked multiplier; after the last one, the first.</summary>
    public void SetNextMultiplier()
    {
        var selected = PlaceOf(SelectedMultiplier);
        if (MultiplierEnabled && selected >= 0)
            SetMultiplier(_config.Multipliers[selected < PlaceOf(UnlockedMultiplier) ? selected + 1 : 0].Multiplier);
    }

    /// <summary>Reduces the multiplier to what the player can pay.</summary>
    public void SetMaxMultiplier(int energyAmount) => SetMultiplier(GetMaxSupportedMultiplier(energyAmount));

    public (string ItemId, int Cost) GetMultipliedItemData(string itemId)
    {
        var steps = (int)Math.Log2(SelectedMultiplier);
        return MultiplierEnabled && ChainOf(itemId)?.Find(item => item.Index == steps)?.ItemId is { } better
            ? (better, SelectedMultiplier) : (itemId, 1);
    }

    public void OnNewElementCreated(MergeGameEntity item)
    {
        if (!MultiplierEnabled || !item.hasItemId || MainChain?.Find(step => step.ItemId == item.itemId.Id) is not { } made
            || _config.Multipliers.ElementAtOrDefault(PlaceOf(UnlockedMultiplier)) is not { } best || made.Index <= best.UnlockLevel)
            return;
        foreach (var boost in _config.Multipliers)
            best = boost.UnlockLevel <= made.Index && boost.UnlockLevel >= best.UnlockLevel ? boost : best;
        if (best.Multiplier != UnlockedMultiplier)
            SetUnlockedMultiplier(best.Multiplier);
    }

    private int PlaceOf(int multiplier) => _config.Multipliers.FindIndex(boost => boost.Multiplier == multiplier);

    private int GetMaxSupportedMultiplier(int limit) => _config.Multipliers.Where(boost => boost.Multiplier <= limit)
        .Select(static boost => boost.Multiplier)
        .DefaultIfEmpty(DefaultMultiplier)
        .Max();
    private List<ChainItemData>? ChainOf(string? itemId) => _chains.Values.FirstOrDefault(chain => chain.Exists(step => step.ItemId == itemId));

    private void SetUnlockedMultiplier(int multiplier)
    {
        balance.UnlockedMultiplier = multiplier;
        MultiplierUnlocked?.Invoke(multiplier);
    }

    private void SetMultiplier(int multiplier)
    {
        if (multiplier == SelectedMultiplier)
            return;
        balance.SelectedMultiplier = multiplier;
        MultiplierChanged?.Invoke();
    }
}

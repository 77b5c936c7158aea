using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Prebooster;

namespace Quillfen.Nelvora.States;

/// <summary>
/// What came with each level, kept until the backend has the level. When another device's states come here, the levels that only this
/// device has won stay won, and their prizes with them. All other levels have paid there.
/// </summary>
public static class LevelPrizes
{
    /// <summary>Where these things are kept.</summary>
    public static readonly string[] Namespaces = [UserLevelState.Name, StoreCoinState.Name, PiggyBankState.Name, GiftedPacksState.Name];

    private static Dictionary<int, Dictionary<string, int>> ByProgress => StatesVersionData.Instance.model.Prizes;

    private static List<(string Name, int Amount, Action<int> Add)> Belongings =>
    [
        ("coins", PlayerData.Coin, PlayerData.AddToCoin),
        ("piggyBank", PiggyBankData.Coins, PiggyBankData.AddToCoin),
        ("limitlessLife", LifeSystemData.Instance.model.lifeQueue, LifeSystemData.AddToLifeQueue),
        .. BoosterData.Instance.model.InventoryData.Select(static kind => ($"{kind.Key}", kind.Value.Amount, (Action<int>)kind.Value.Add)),
        .. NewPreboosterData.Instance.model.InventoryData.Select(static kind => ($"{kind.Key}", kind.Value.Amount, (Action<int>)kind.Value.Add)),
        // Else the first ones of a kind would come again by themselves.
        .. NewPreboosterData.Instance.model.InventoryData.Select(static kind => (
            $"first{kind.Key}", kind.Value.IsInitialInventoryClaimed ? 1 : 0, (Action<int>)(more => kind.Value.IsInitialInventoryClaimed |= more > 0))),
        .. Enumerable.Range(1, GiftedPacks.MostStars).Select(static stars => (
            $"pack{stars}", GiftedPacks.Count(stars), (Action<int>)(more => GiftedPacks.Add(stars, more, InventoryUpdateReason.LevelChest)))),
    ];

    /// <summary>Whatever the work brings belongs to the level that is played now.</summary>
    public static void Keep(Action work)
    {
        var (level, before) = (PlayerData.Progress + 1, Belongings);
        work();
        var prizes = ByProgress[level] = ByProgress.GetValueOrDefault(level) ?? [];
        foreach (var (had, has) in before.Zip(Belongings))
            prizes[has.Name] = prizes.GetValueOrDefault(has.Name) + Math.Max(0, has.Amount - had.Amount);
        StatesVersionData.SaveData();
    }

    /// <summary>On top of what the other device has left.</summary>
    public static void GiveAgain(int progressThere)
    {
        var won = ByProgress.Where(level => level.Key > progressThere && level.Key <= PlayerData.Progress).ToList();
        foreach (var (name, _, add) in Belongings)
            add(won.Sum(level => level.Value.GetValueOrDefault(name)));
        BoosterData.SaveData();
        NewPreboosterData.SaveData();
    }
}

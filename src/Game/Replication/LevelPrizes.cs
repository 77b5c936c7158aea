using Data.DataBaseNS;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.States;

/// <summary>
/// Remembers the prizes of each level until the backend has received that level. When another device's states are taken over, levels that were won
/// only on this device stay won, so their prizes are added again. All other levels have already paid on the other device.
/// </summary>
public sealed class LevelPrizes(IStateService[] states, StateDataModelProvider.Factory providers, ILogger logger)
{
    private readonly StateDataModelProvider _here = providers.Create();

    /// <summary>The level whose prizes are recorded. Masters' rounds have negative numbers, beginning with -1.</summary>
    private int _level;

    private static Dictionary<int, Dictionary<string, int>> ByProgress => StatesVersionData.Instance.model.Prizes;
    private static Dictionary<int, Dictionary<string, long>> Receipts => StatesVersionData.Instance.model.Receipts;
    private static Dictionary<string, long> Claimed => ClaimableClientRewardsData.Instance.GetClaimedRewards() ?? [];

    /// <summary>
    /// Does the work, and records what the player gains by it for the current level. The work is done even if the gain can't be determined.
    /// </summary>
    public void Keep(Action work)
    {
        _level = PlayerData.Round < 0 ? PlayerData.Progress + 1 : -PlayerData.Round - 1;
        KeepMore(work);
    }

    /// <summary>Like <see cref="Keep"/>, for the same level even if it has been won in the meantime.</summary>
    public void KeepMore(Action work) => BaseData.SaveTogether(() =>
    {
        var (before, claimed) = (CountOwned(), Claimed);
        work();
        if (before == null || CountOwned() is not { } after)
            return;
        var prizes = ByProgress[_level] = ByProgress.GetValueOrDefault(_level) ?? [];
        foreach (var (name, amount) in after)
            prizes[name] = prizes.GetValueOrDefault(name) + Math.Max(0, amount - before.GetValueOrDefault(name));
        foreach (var (id, until) in Claimed.Where(claim => !claimed.ContainsKey(claim.Key)))
            (Receipts[_level] = Receipts.GetValueOrDefault(_level) ?? [])[id] = until;
        StatesVersionData.SaveData();
    });

    /// <summary>
    /// Adds the prizes to what the other device has left. Things that the other device doesn't know haven't
    /// changed here, and still include their prizes.
    /// </summary>
    /// <param name="progressThere">The last level that has paid on the other device.</param>
    /// <param name="roundThere">The last round after all levels that has paid there.</param>
    /// <param name="there">The other device's data.</param>
    /// <returns>The namespaces that can hold prizes.</returns>
    public List<string> GiveAgain(int progressThere, int roundThere, IDataModelProvider there)
    {
        var firstRound = progressThere < PlayerData.Progress ? 0 : roundThere;
        var won = ByProgress.Where(level => level.Key > 0
            ? level.Key > progressThere && level.Key <= PlayerData.Progress
            : -level.Key > firstRound && -level.Key <= PlayerData.Round).ToList();
        List<string> names = [];
        foreach (var state in states)
        {
            var known = state.Belongings(there).Select(static thing => thing.Name).ToHashSet();
            if (known.Count == 0)
                continue;
            foreach (var thing in state.Belongings(_here).Where(thing => known.Contains(thing.Name)))
                thing.Add(won.Sum(level => level.Value.GetValueOrDefault(thing.Name)));
            foreach (var model in state.DataModelScope)
                _here.Save(model);
            names.Add(state.Domain);
        }
        // The receipts must be copied, too, or the same prizes would be paid once more.
        foreach (var (id, until) in won.SelectMany(static level => Receipts.GetValueOrDefault(level.Key) ?? []))
        {
            ClaimableClientRewardsData.Instance.AddClaimedReward(id, until);
            names.Add(PendingRewardsState.Name);
        }
        return names;
    }

    /// <summary>Returns null if a state can't be read, or if two things have the same name.</summary>
    private Dictionary<string, int>? CountOwned()
    {
        try
        {
            return states.SelectMany(state => state.Belongings(_here)).ToDictionary(static thing => thing.Name, static thing => thing.Amount);
        }
        catch (Exception error)
        {
            logger.Error($"{nameof(IStateService.Belongings)} can't be counted, and the level's prizes aren't kept: {error}", StateConst.Tag);
            return null;
        }
    }
}

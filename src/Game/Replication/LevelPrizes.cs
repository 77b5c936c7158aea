using Data.DataBaseNS;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.States;

/// <summary>
/// What came with each level, kept until the backend has the level. When another device's states come here, the levels that only this
/// device has won stay won, and their prizes with them. All other levels have paid there.
/// </summary>
public sealed class LevelPrizes(IStateService[] states, StateDataModelProvider.Factory providers, ILogger logger)
{
    private readonly StateDataModelProvider _here = providers.Create();
    private int _level;

    private static Dictionary<int, Dictionary<string, int>> ByProgress => StatesVersionData.Instance.model.Prizes;
    private static Dictionary<int, Dictionary<string, long>> Receipts => StatesVersionData.Instance.model.Receipts;
    private static Dictionary<string, long> Claimed => ClaimableClientRewardsData.Instance.GetClaimedRewards() ?? [];

    /// <summary>Whatever the work brings belongs to the level that is played now. It is done even if nobody can tell what it brings.</summary>
    public void Keep(Action work)
    {
        _level = PlayerData.Round < 0 ? PlayerData.Progress + 1 : -PlayerData.Round - 1;
        KeepMore(work);
    }

    /// <summary>Of the same level, though it has been won meanwhile.</summary>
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

    /// <summary>On top of what the other device has left. What it doesn't know of hasn't changed here, and has its prizes still.</summary>
    /// <param name="progressThere">How many levels have paid there.</param>
    /// <param name="roundThere">How many rounds have, behind the last level.</param>
    /// <param name="there">What it has left.</param>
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
        // Their receipts come along, or the same prizes would be paid once more.
        foreach (var (id, until) in won.SelectMany(static level => Receipts.GetValueOrDefault(level.Key) ?? []))
        {
            ClaimableClientRewardsData.Instance.AddClaimedReward(id, until);
            names.Add(PendingRewardsState.Name);
        }
        return names;
    }

    /// <summary>Nothing if a state fails to tell, or if two things have the same name.</summary>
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

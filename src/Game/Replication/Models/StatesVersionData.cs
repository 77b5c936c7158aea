using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Quillfen.Nelvora.States;

public sealed class StatesVersionDataModel : DataModel
{
    public Dictionary<string, int> Versions = [];

    /// <summary>The last versions that the backend has confirmed. Newer ones must still be sent, in this run or a later one.</summary>
    [RemoteDataIgnore] public Dictionary<string, int> Acknowledged = [];

    /// <summary>When this device last took over the states, as the backend counts.</summary>
    [RemoteDataIgnore] public int Turn;

    /// <summary>
    /// What came with each level that the backend isn't known to have, by the progress reached with it. Masters' rounds count downwards from -1.
    /// </summary>
    [RemoteDataIgnore] public Dictionary<int, Dictionary<string, int>> Prizes = [];

    /// <summary>The rewards of the game itself that were among them, each with the time until which it is remembered.</summary>
    [RemoteDataIgnore] public Dictionary<int, Dictionary<string, long>> Receipts = [];

    /// <summary>The player whom all this belongs to.</summary>
    [RemoteDataIgnore] public string? Owner;

    public int GetVersion(string namespaceName) => Versions.GetValueOrDefault(namespaceName);
    public bool IsUnsent(string namespaceName) => GetVersion(namespaceName) > Acknowledged.GetValueOrDefault(namespaceName);

    public void ForgetPrizes()
    {
        Prizes.Clear();
        Receipts.Clear();
    }
}

/// <summary>How often each namespace has changed on this device.</summary>
[LoadedAtStart(94)]
public sealed class StatesVersionData : BaseData<StatesVersionDataModel, StatesVersionData>, RemoteDataParser
{
    public int IncrementVersion(string namespaceName, bool save)
    {
        var version = model.GetVersion(namespaceName) + 1;
        SetVersion(namespaceName, version, save);
        return version;
    }

    public void SetVersion(string namespaceName, int version, bool save)
    {
        model.Versions[namespaceName] = version;
        if (save)
            SaveData();
    }

    /// <summary>An answer to an earlier push may come late.</summary>
    public void Acknowledge(string namespaceName, int version)
    {
        if (version > model.Acknowledged.GetValueOrDefault(namespaceName))
            model.Acknowledged[namespaceName] = version;
        if (!model.IsUnsent(UserLevelState.Name))
            model.ForgetPrizes();
    }

    public bool IsOfAnotherThan(string player) => model.Owner is { } owner && owner != player;

    /// <summary>Another player's versions say nothing about which state is newer.</summary>
    /// <returns>Whether they were another's.</returns>
    public bool BelongTo(string player)
    {
        var wereAnothers = IsOfAnotherThan(player);
        if (wereAnothers)
        {
            model.Versions.Clear();
            model.Acknowledged.Clear();
            model.ForgetPrizes();
            model.Turn = 0;
        }
        model.Owner = player;
        SaveData();
        return wereAnothers;
    }
}

using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Quillfen.Nelvora.Common.Common.Service;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>What the device keeps of all islands.</summary>
public interface IVanityIslandDataProvider
{
    /// <summary>True for an island that wasn't there yet: it begins with the tokens that were bought for the one before. A known one keeps its expiration time.</summary>
    bool GetOrCreate(string eventId, long expirationTime, out IVanityIslandData data);
    void ClearAll();
    bool HasVanityFtueBeenShown { get; }
    void MarkVanityFtueAsShown();

    /// <summary>The event of the island that the player has built on, until he knows that it is gone.</summary>
    string? Home { get; set; }

    /// <summary>Tokens that were bought and not spent. Those that levels have brought are spent first, and go with their island.</summary>
    long Bought { get; }
}

/// <summary>What the player has on one island. Each change is kept at once.</summary>
public interface IVanityIslandData
{
    long Tokens { get; }
    int ItemsBuilt { get; }
    void SetTokens(long amount);
    void AddBought(long amount);
    bool IsIslandItemCompleted(string itemId);
    void CompleteIslandItem(string itemId);
}

/// <summary>The islands that the player builds, by their event.</summary>
public sealed class VanityIslandsDataModel : DataModel
{
    public Dictionary<string, VanityIslandDataModel> Islands = [];
    [RemoteDataIgnore] public bool HasVanityFtueBeenShown;
    [RemoteDataIgnore] public string? Home;
    [RemoteDataIgnore] public long Bought;
}

public sealed class VanityIslandDataModel
{
    public long ExpirationTime, Tokens;

    /// <summary>In the order in which they were built.</summary>
    public List<string> CompletedItems = [];
}

[LoadedAtStart(96)]
public sealed class VanityIslandsData : BaseData<VanityIslandsDataModel, VanityIslandsData>, IVanityIslandDataProvider, IExpiredData
{
    public bool HasVanityFtueBeenShown => model.HasVanityFtueBeenShown;

    public string? Home { get => model.Home; set => Set(ref model.Home, value); }
    public long Bought => model.Bought;

    public bool GetOrCreate(string eventId, long expirationTime, out IVanityIslandData data)
    {
        data = new VanityIslandDataWrapper(eventId, expirationTime);
        if (model.Islands.ContainsKey(eventId))
            return false;
        // Another device may have spent them.
        if (model.Islands.Count > 0)
            model.Bought = Math.Min(model.Bought, model.Islands.Values.Max(static island => island.Tokens));
        model.Islands.Add(eventId, new() { ExpirationTime = expirationTime, Tokens = model.Bought });
        SaveData();
        return true;
    }

    public void ClearAll()
    {
        model.Islands.Clear();
        SaveData();
    }

    public void MarkVanityFtueAsShown() => Set(ref model.HasVanityFtueBeenShown, true);

    public void ClearExpiredData(long currentTime)
    {
        var expired = model.Islands.Where(island => island.Value.ExpirationTime <= currentTime).Select(static island => island.Key).ToList();
        expired.ForEach(id => model.Islands.Remove(id));
        if (expired.Count > 0)
            SaveData();
    }
}

/// <summary>One island. Its record is looked up each time: the backend's state may have put another in its place.</summary>
public sealed class VanityIslandDataWrapper(string eventId, long expirationTime) : IVanityIslandData
{
    public long Tokens => Record.Tokens;
    public int ItemsBuilt => Record.CompletedItems.Count;

    private VanityIslandDataModel Record
    {
        get
        {
            var islands = VanityIslandsData.Instance.model.Islands;
            return islands.TryGetValue(eventId, out var known) ? known : islands[eventId] = new() { ExpirationTime = expirationTime };
        }
    }

    public void SetTokens(long amount)
    {
        Record.Tokens = amount;
        var islands = VanityIslandsData.Instance.model;
        islands.Bought = Math.Min(islands.Bought, amount);
        VanityIslandsData.SaveData();
    }

    public void AddBought(long amount)
    {
        Record.Tokens += amount;
        VanityIslandsData.Instance.model.Bought += amount;
        VanityIslandsData.SaveData();
    }

    public bool IsIslandItemCompleted(string itemId) => Record.CompletedItems.Contains(itemId);

    public void CompleteIslandItem(string itemId)
    {
        Record.CompletedItems.Add(itemId);
        VanityIslandsData.SaveData();
    }

    public void ResetAllCompletedItems()
    {
        Record.CompletedItems.Clear();
        VanityIslandsData.SaveData();
    }
}

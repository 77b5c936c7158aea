using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Quillfen.Nelvora.Common.Common.Service;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>What the device keeps of all islands.</summary>
public interface IVanityIslandDataProvider
{
    /// <summary>True for an island that wasn't there yet. A known one keeps its expiration time.</summary>
    bool GetOrCreate(string eventId, long expirationTime, out IVanityIslandData data);
    void ClearAll();
    bool HasVanityFtueBeenShown { get; }
    void MarkVanityFtueAsShown();

    /// <summary>The event of the island that the player has built on, until he knows that it is gone.</summary>
    string? Home { get; set; }
}

/// <summary>What the player has on one island. Each change is kept at once.</summary>
public interface IVanityIslandData
{
    /// <summary>What was left of an island before is in it.</summary>
    long Tokens { get; }
    int ItemsBuilt { get; }
    void SetTokens(long amount);
    bool IsIslandItemCompleted(string itemId);
    void CompleteIslandItem(string itemId);
}

/// <summary>The islands that the player builds, by their event.</summary>
public sealed class VanityIslandsDataModel : DataModel
{
    public Dictionary<string, VanityIslandDataModel> Islands = [];
    [RemoteDataIgnore] public bool HasVanityFtueBeenShown;
    [RemoteDataIgnore] public string? Home;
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

    public bool GetOrCreate(string eventId, long expirationTime, out IVanityIslandData data)
    {
        data = new VanityIslandDataWrapper(eventId, expirationTime);
        if (model.Islands.ContainsKey(eventId))
            return false;
        model.Islands.Add(eventId, new() { ExpirationTime = expirationTime });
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
    public long Tokens => Islands.Values.Sum(static island => island.Tokens);
    public int ItemsBuilt => Record.CompletedItems.Count;

    private static Dictionary<string, VanityIslandDataModel> Islands => VanityIslandsData.Instance.model.Islands;
    private VanityIslandDataModel Record => Islands.TryGetValue(eventId, out var known) ? known : Islands[eventId] = new() { ExpirationTime = expirationTime };

    /// <summary>They lie where they are kept longest: after a clock that went wrong, this may be an island of long ago.</summary>
    public void SetTokens(long amount)
    {
        foreach (var island in Islands.Values)
            island.Tokens = 0;
        Islands.Values.Append(Record).MaxBy(static island => island.ExpirationTime)!.Tokens = amount;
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

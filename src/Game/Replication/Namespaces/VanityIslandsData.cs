/*
 * Keeps the player's islands on the device, one record for each event id. VanityIslandsData
 * creates, clears and expires the records, and gives features a VanityIslandDataWrapper to work
 * with. The wrapper holds only the event id and expiration time and finds its record in the
 * singleton's model on each access, so it keeps working after the dictionary was replaced or
 * cleared. Methods that change something on purpose save right afterwards.
 */
using Data;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.VanityIsland.Runtime;

namespace Modules.VanityIsland.Migration;

/// <summary>The islands that the player builds, by their event.</summary>
public sealed class VanityIslandsDataModel : DataModel
{
    public Dictionary<string, VanityIslandDataModel> Islands = [];
    [RemoteDataIgnore] public bool HasVanityFtueBeenShown;
}

public sealed class VanityIslandDataModel
{
    public long ExpirationTime, Tokens;

    /// <summary>Listed in the order in which they were built.</summary>
    public List<string> CompletedItems = [];
}

[LoadedAtStart(96)]
public sealed class VanityIslandsData : BaseData<VanityIslandsDataModel, VanityIslandsData>, IVanityIslandDataProvider, IExpiredData
{
    public bool HasVanityFtueBeenShown => model.HasVanityFtueBeenShown;

    /// <summary>
    /// Returns true only if the island was new. For a known event the stored expiration time stays
    /// and the one passed in isn't applied. The wrapper can be made before the check because its
    /// constructor doesn't touch any record.
    /// </summary>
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

    /// <summary>
    /// An island expires at the very moment of its expiration time: at 1000, one that ends at 1000
    /// is removed and one that ends at 1001 stays. The ids are collected in a list first, so the
    /// dictionary isn't changed while it is being filtered.
    /// </summary>
    public void ClearExpiredData(long currentTime)
    {
        var expired = model.Islands.Where(island => island.Value.ExpirationTime <= currentTime).Select(static island => island.Key).ToList();
        expired.ForEach(id => model.Islands.Remove(id));
        if (expired.Count > 0)
            SaveData();
    }
}

/// <summary>One island. It looks up its record each time, since the backend's state may have replaced it.</summary>
public sealed class VanityIslandDataWrapper(string eventId, long expirationTime) : IVanityIslandData
{
    public long Tokens => Record.Tokens;
    public int ItemsBuilt => Record.CompletedItems.Count;

    private static Dictionary<string, VanityIslandDataModel> Islands => VanityIslandsData.Instance.model.Islands;
    /// <summary>
    /// Even a read may add a record here, with no tokens and no items, if the island was cleared or
    /// is missing from a received state. That record isn't saved until something else saves.
    /// </summary>
    private VanityIslandDataModel Record =>
        Islands.TryGetValue(eventId, out var known) ? known : Islands[eventId] = new() { ExpirationTime = expirationTime };

    /// <summary>
    /// Sets the amount rather than adding to it. Anything above Purse.Most is cut down to that
    /// limit.
    /// </summary>
    public void SetTokens(long amount)
    {
        Record.Tokens = Math.Min(amount, Purse.Most);
        VanityIslandsData.SaveData();
    }

    public bool IsIslandItemCompleted(string itemId) => Record.CompletedItems.Contains(itemId);

    public void CompleteIslandItem(string itemId)
    {
        Record.CompletedItems.Add(itemId);
        VanityIslandsData.SaveData();
    }

    /// <summary>
    /// Only the list of items is emptied. Tokens and expiration time stay.
    /// </summary>
    public void ResetAllCompletedItems()
    {
        Record.CompletedItems.Clear();
        VanityIslandsData.SaveData();
    }
}

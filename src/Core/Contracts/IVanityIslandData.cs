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

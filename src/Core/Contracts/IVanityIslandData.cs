namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>The stored data of all islands.</summary>
public interface IVanityIslandDataProvider
{
    /// <summary>True for an island that wasn't there yet. A known one keeps its expiration time.</summary>
    bool GetOrCreate(string eventId, long expirationTime, out IVanityIslandData data);
    void ClearAll();
    bool HasVanityFtueBeenShown { get; }
    void MarkVanityFtueAsShown();
}

/// <summary>The player's tokens and items on one island. Each change is saved at once.</summary>
public interface IVanityIslandData
{
    long Tokens { get; }
    int ItemsBuilt { get; }
    void SetTokens(long amount);
    bool IsIslandItemCompleted(string itemId);
    void CompleteIslandItem(string itemId);
}

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The stored data of each pass, by event; perks are stored by season. Reading returns whether anything is stored.</summary>
public interface INelvoPassBalanceDataProvider
{
    bool TryGetPurchased(string eventId, out bool purchased);

    /// <summary>The kept list itself.</summary>
    bool TryGetPerks(string eventId, out List<string> perks);
    bool TryGetTtl(string eventId, out long ttl);
    bool TryGetFirstRewardsClaimed(string eventId, out bool claimed);
    void SetFirstRewardsClaimed(string eventId, bool claimed);
    bool TryGetEligibleForPurchaseAnimation(string eventId, out bool eligible);
    void SetEligibleForPurchaseAnimation(string eventId, bool eligible);
    void SetPurchased(string eventId, bool purchased);

    /// <summary>Adds those that the player doesn't have yet.</summary>
    void SetPerks(string eventId, List<string> perks);

    /// <summary>Sets how long a pass is kept. Passes without a time are deleted with the next list of events.</summary>
    void SetTtl(string eventId, long ttl);
    void RemoveEvent(string eventId);
}

public static class SeasonPassBalanceQuestions
{
    public static bool IsPurchased(this INelvoPassBalanceDataProvider balance, string eventId) =>
        balance.TryGetPurchased(eventId, out var purchased) && purchased;
    public static bool HasFirstRewards(this INelvoPassBalanceDataProvider balance, string eventId) =>
        balance.TryGetFirstRewardsClaimed(eventId, out var claimed) && claimed;
    public static bool IsToBeShown(this INelvoPassBalanceDataProvider balance, string eventId) =>
        balance.TryGetEligibleForPurchaseAnimation(eventId, out var eligible) && eligible;
}

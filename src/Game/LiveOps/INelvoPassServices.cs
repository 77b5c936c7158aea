namespace Nelvora.Game.LiveOps;

public sealed record NelvoPassEventData(string EventId);

/// <summary>The passes of the season.</summary>
public interface INelvoPassEventsManager
{
    NelvoPassEventData? GetMostPriorityEventData();
}

/// <summary>What is kept of each pass; false for one that isn't known.</summary>
public interface INelvoPassBalanceDataProvider
{
    bool TryGetPurchased(string eventId, out bool purchased);
    bool TryGetFirstRewardsClaimed(string eventId, out bool claimed);
}

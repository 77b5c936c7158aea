namespace Quillfen.Nelvora.States;

/// <param name="ttl">From this moment of the server's clock on, the reward need not be remembered.</param>
public sealed record ClaimedClientRewardsData(long ttl);

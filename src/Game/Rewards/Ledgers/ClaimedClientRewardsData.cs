namespace Quillfen.Nelvora.States;

/// <param name="ttl">The time on the server's clock until which the reward must be remembered.</param>
public sealed record ClaimedClientRewardsData(long ttl);

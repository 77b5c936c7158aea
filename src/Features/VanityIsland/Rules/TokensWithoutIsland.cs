using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>
/// Stores tokens that the player gets while there is no island, from the store for example. The next island gets them, however late it comes.
/// </summary>
public sealed class TokensWithoutIsland(IVanityIslandActiveEvent active, IVanityIslandDataProvider islands) : GameService
{
    private const string Nowhere = "none";

    public override Task InitializeAsync()
    {
        Listen<VanityIslandGiftTokensSignal>(Keep);
        return Task.CompletedTask;
    }

    private void Keep((int tokensAmount, bool useQueue) gift)
    {
        if (active.IsActive)
            return;
        islands.GetOrCreate(Nowhere, long.MaxValue, out var kept);
        kept.SetTokens(kept.Tokens + gift.tokensAmount);
    }
}

using Data.DataBaseNS;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>
/// Stores tokens that the player gets while there is no island, from the store for example. The next island gets them, however late it comes.
/// </summary>
public sealed class TokensWithoutIsland(IVanityIslandActiveEvent active, IVanityIslandDataProvider islands) : GameService
{
    private const string Nowhere = "none";

    /// <summary>Hands over what has come together, in one write.</summary>
    public static void GiveTo(IVanityIslandData island, IVanityIslandDataProvider islands) => BaseData.SaveTogether(() =>
    {
        islands.GetOrCreate(Nowhere, long.MaxValue, out var kept);
        if (kept.Tokens <= 0)
            return;
        island.SetTokens(island.Tokens + kept.Tokens);
        kept.SetTokens(0);
    });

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

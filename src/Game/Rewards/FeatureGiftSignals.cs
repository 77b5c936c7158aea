namespace Quillfen.Nelvora.VanityIsland.Runtime
{
    /// <summary>Tokens were given; the island's event keeps them.</summary>
    public sealed class VanityIslandGiftTokensSignal : Signal<(int tokensAmount, bool useQueue)>;

    /// <summary>Tokens are to be seen on their way to their counter.</summary>
    public sealed class VanityIslandStartTokensCollectionSignal : Signal<int>;
}

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime
{
    public sealed record MiniGameCurrencyGiftPayload(string Type, int Amount, bool UseQueue);

    /// <summary>Something was given that only a small game knows; its event keeps it.</summary>
    public sealed class MiniGameCurrencyGiftSignal : Signal<MiniGameCurrencyGiftPayload>;
}

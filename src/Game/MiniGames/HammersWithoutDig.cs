using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Nelvora.Game.MiniGames;

/// <summary>
/// Stores hammers that the player gets while there is no treasure dig to use them in, for instance before the lobby has opened it. The
/// next dig gets them, however late it comes.
/// </summary>
public sealed class HammersWithoutDig(MiniGamesBalanceData balance) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<MiniGameCurrencyGiftSignal>(Keep);
        return Task.CompletedTask;
    }

    private void Keep(MiniGameCurrencyGiftPayload gift)
    {
        if (!balance.CurrenciesInPlay.Contains(gift.Type))
            balance.Keep(gift.Type, gift.Amount);
    }
}

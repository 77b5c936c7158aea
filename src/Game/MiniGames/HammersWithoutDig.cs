using Nelvora.Core.Signals;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Nelvora.Game.MiniGames;

/// <summary>Keeps hammers that come when nobody can dig, as before the lobby has opened its dig. The next one that runs has them, however late it comes.</summary>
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

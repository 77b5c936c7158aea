using Modules.Booster.Scripts;

namespace Nelvora.Game.Economy;

/// <summary>All prices and earnings in coins, for the player's present progress.</summary>
public interface IPriceService
{
    int GetWinEarnings();
    int GetRefillPrice();
    int GetBoosterPrice(BoosterType boosterType);

    /// <summary>The price of the next revive, after this many in the level.</summary>
    int GetContinuePrice(int reviveCount, int continuePrice);
    int GetDefaultContinuePrice();
    int GetMoreTimeContinuePrice(int reviveCount, int defaultPrice);
    int GetDailyQuestWinCoinAmount();
    int GetReviveCount();
    int GetBombReviveCount();
    int GetOutOfTimeReviveCount();
    int GetSkipPrice(float time);
    Dictionary<string, object?>? GetPlayOnAnalyticEnrichmentData();
    bool TryGetLimitedBoosterPrice(LimitedBoosterType limitedBoosterType, int earnedMinutes, out int price);
}

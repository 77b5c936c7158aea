/*
 * Answers price and earnings questions by asking PriceService, adding only the choice of revive
 * count and the adjustment of the daily quest coins.
 */
using Data.DataBaseNS;

namespace Core.EconomyNS;

public partial class LinearPriceCalculator
{
    public int GetWinEarnings() => PriceService.GetWinEarnings();

    /// <summary>The next revive: those after a bomb and those after the time ran out are counted apart.</summary>
    public int GetContinuePrice(bool outOfTime)
    {
        // Read once, so that the count and the default price come from the same service.
        var prices = PriceService;
        return GetContinuePrice(outOfTime ? prices.GetOutOfTimeReviveCount() : prices.GetBombReviveCount(), prices.GetDefaultContinuePrice());
    }

    public int GetContinuePrice(int reviveCount, int continuePrice) => PriceService.GetContinuePrice(reviveCount, continuePrice);
    public int GetSkipPrice(float time) => PriceService.GetSkipPrice(time);
    public Dictionary<string, object?>? GetPlayOnAnalyticEnrichmentData() => PriceService.GetPlayOnAnalyticEnrichmentData();
    /// <summary>
    /// The service's amount is only the input; TimedRewardedButtonsData decides the final one.
    /// </summary>
    public int GetDailyQuestRewardedWinCoinAmount() => TimedRewardedButtonsData.GetRewardAmount(PriceService.GetDailyQuestWinCoinAmount());
}

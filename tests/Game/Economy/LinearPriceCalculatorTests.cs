/*
 * Checks the prices and values worked out on top of the price service: reviving after a loss, the
 * rewarded daily quest and the worth of a chest. The nested Prices answers with fixed, distinct
 * numbers, so a result shows which of its methods was asked.
 */
using Core.EconomyNS;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.DavereVuvuvevido.Tournament.Scripts;
using Modules.Gift.Scripts;
using Modules.UI.Chest.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Economy;

namespace Nelvora.Game.Tests.Economy;

public sealed class LinearPriceCalculatorTests : IDisposable
{
    private readonly GameHost _host = new();
    /// <summary>
    /// Built before the constructor registers Prices, so it has to look the service up when a price
    /// is wanted.
    /// </summary>
    private readonly LinearPriceCalculator _calculator = new();

    public LinearPriceCalculatorTests()
    {
        ServiceLocator.Clear();
        ServiceLocator.Add<IPriceService>(new Prices());
    }

    public void Dispose()
    {
        ServiceLocator.Clear();
        _host.Dispose();
    }

    /// <summary>
    /// The default price of 1000 plus the bomb count 2 or the out-of-time count 5. Using the total
    /// count of 7 would give 1007.
    /// </summary>
    [Fact]
    public void EachCauseOfALossHasItsOwnCountOfRevives() =>
        Assert.Equal((1002, 1005), (_calculator.GetContinuePrice(outOfTime: false), _calculator.GetContinuePrice(outOfTime: true)));

    /// <summary>
    /// The factor is not the coefficient itself: from 40 coins, 1, 3 and 9 lead to one, two and
    /// four times the amount.
    /// </summary>
    [Theory]
    [InlineData(1, 40)]
    [InlineData(3, 80)]
    [InlineData(9, 160)]
    public void TheRewardedWinMultipliesWithinLimits(int coefficient, int coins)
    {
        TimedRewardedButtonsData.Config.winEarningRewardedCoeff = coefficient;
        Assert.Equal(coins, _calculator.GetDailyQuestRewardedWinCoinAmount());
    }

    [Fact]
    public void AChestIsWorthItsCoinsAndItsBoosters()
    {
        // Two magnets at 50 and 30 coins make 130.
        var chest = new ChestInfo([new(2, (int)BoosterType.Magnet, GiftType.Booster), new(30, 0, GiftType.Coin)], ChestType.ChestGold);
        Assert.Equal((130, 2), (chest.GetChestCoinEquivalent(), chest.giftList!.Count));
        Assert.Equal(GiftType.GiftBox, chest.GetGiftDataChestOrGiftData().giftType);
    }

    private sealed class Prices : IPriceService
    {
        public int GetWinEarnings() => 0;
        public int GetRefillPrice() => 0;
        public int GetBoosterPrice(BoosterType boosterType) => 50;
        /// <summary>
        /// Adds the count to the price, so that both arguments can be read from the result.
        /// </summary>
        public int GetContinuePrice(int reviveCount, int continuePrice) => continuePrice + reviveCount;
        public int GetDefaultContinuePrice() => 1000;
        public int GetMoreTimeContinuePrice(int reviveCount, int defaultPrice) => 0;
        public int GetDailyQuestWinCoinAmount() => 40;
        public int GetReviveCount() => 7;
        public int GetBombReviveCount() => 2;
        public int GetOutOfTimeReviveCount() => 5;
        public int GetSkipPrice(float time) => 0;
        public Dictionary<string, object?>? GetPlayOnAnalyticEnrichmentData() => null;

        public bool TryGetLimitedBoosterPrice(LimitedBoosterType limitedBoosterType, int earnedMinutes, out int price)
        {
            price = 0;
            return false;
        }
    }
}

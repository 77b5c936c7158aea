/*
 * Checks the prices that follow from the economy model, the player's progress and the revives used
 * so far. The test class is itself the store, the progress and the play-on counters of the service
 * under test, so a test changes _economy or a property and then asks _prices. The last test looks
 * at the daily limit of the rewarded button, which keeps its own static data.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Economy;

namespace Nelvora.Game.Tests.Economy;

public sealed class PriceServiceTests : IDisposable, ISaveLoadData<LevelBasedEconomyDataModel>, IPlayerProgress, IPlayOnUsage, IPlayOnByVideo
{
    private readonly GameHost _host = new();
    private readonly ConfigDefaultsService _defaults = new(new Container());
    private readonly LevelBasedEconomyDataModel _economy = new();
    private readonly PriceService _prices;

    public PriceServiceTests()
    {
        _prices = new PriceService(this, this, _defaults, videos: this, usage: this);
    }

    public int GetProgress { get; private set; }
    public int GetRound => -1;

    public void Dispose()
    {
        _host.Dispose();
    }

    /// <summary>
    /// Hands out the same model each time, so a test can still change it after the service has been
    /// built.
    /// </summary>
    public LevelBasedEconomyDataModel Load() => _economy;
    void ISaveLoadData<LevelBasedEconomyDataModel>.Save(LevelBasedEconomyDataModel model) { }
    /// <summary>
    /// The four counts differ, so a result tells which one was used.
    /// </summary>
    public int GetPlayOnTotalUsage() => 7;
    public int GetPlayOnOutOfTimeUsage() => 5;
    public int GetPlayOnBombUsage() => 2;
    public int GetSuperUndoUsage() => 3;
    public bool ShouldDecreaseOneRevive { get; private set; }

    /// <summary>
    /// Progress 5 lies in both ranges and takes the first one's price, 1. The end of a range
    /// belongs to it, so 9 gives 2. No range holds 20, so the looping step's 3 counts.
    /// </summary>
    [Theory]
    [InlineData(5, 1)]
    [InlineData(9, 2)]
    [InlineData(20, 3)]
    public void ThePricesFollowThePlayersProgress_AndTheFirstRangeWins(int progress, int refill)
    {
        _economy.levelSteps =
            [new() { startLevel = 0, finishLevel = 5, refillPrice = 1 }, new() { startLevel = 5, finishLevel = 9, refillPrice = 2 }];
        _economy.loopingModelStep.refillPrice = 3;
        GetProgress = progress;
        Assert.Equal(refill, _prices.GetRefillPrice());
    }

    /// <summary>
    /// One revive adds half the price, and halves go to the even number: 7.5 becomes 8, but 10.5
    /// becomes 10. Five revives give no more than double, and -1 leaves the base price.
    /// </summary>
    [Theory]
    [InlineData(-1, 1000, 1000)]
    [InlineData(1, 5, 8)]
    [InlineData(1, 7, 10)]
    [InlineData(5, 1000, 2000)]
    public void PlayingOnGetsDearer(int revives, int basePrice, int price) => Assert.Equal(price, _prices.GetContinuePrice(revives, basePrice));

    /// <summary>
    /// The steps count the revive about to be bought: after 1 revive it is the second, which costs
    /// 10, and after 3 it is the fourth, which still costs 20. The first is below every step and
    /// keeps the base price.
    /// </summary>
    [Theory]
    [InlineData(0, 1000)]
    [InlineData(1, 10)]
    [InlineData(3, 20)]
    [InlineData(9, 30)]
    public void ConfiguredStepsGoBeforeTheRule(int revives, int price)
    {
        _economy.stepContinuePrices =
            [new() { fromReviveUsage = 2, cost = 10 }, new() { fromReviveUsage = 3, cost = 20 }, new() { fromReviveUsage = 6, cost = 30 }];
        Assert.Equal(price, _prices.GetContinuePrice(revives, 1000));
    }

    /// <summary>
    /// Either the three play-on counters are used, or the super undo count of 3 stands for all of
    /// them.
    /// </summary>
    [Theory]
    [InlineData(true, 7, 2, 5)]
    [InlineData(false, 3, 3, 3)]
    public void TheConfigurationTellsWhatCountsAsARevive(bool countsPlayOns, int all, int bomb, int outOfTime)
    {
        _economy.isContinuePriceBasedPlayOn = countsPlayOns;
        Assert.Equal((all, bomb, outOfTime), (_prices.GetReviveCount(), _prices.GetBombReviveCount(), _prices.GetOutOfTimeReviveCount()));
    }

    [Fact]
    public void TheFirstTimeForAVideoDoesNotMakeTheNextDearer()
    {
        ShouldDecreaseOneRevive = true;
        // The super undo count of 3, less the one for the video.
        Assert.Equal(2, _prices.GetReviveCount());
    }

    [Fact]
    public void ABoosterMayHaveAPriceOfItsOwn_AndBeFreeForAWhile()
    {
        // The default comes as text under the booster's own key. Magnet has none and keeps the
        // general price of 900.
        _defaults.Init([], new() { ["timefreeze-default-price"] = "70" });
        Assert.Equal((70, 900), (_prices.GetBoosterPrice(BoosterType.TimeFreeze), _prices.GetBoosterPrice(BoosterType.Magnet)));
        _economy.loopingModelStep.limitedUndoPrice = [new() { minutes = 15, price = 60 }];
        Assert.True(_prices.TryGetLimitedBoosterPrice(LimitedBoosterType.LimitedSizeIncrease, 15, out var price) && price == 60);
        // The minutes must match an entry exactly. For 16 the method has to return false and set
        // the price to 0 as well.
        Assert.False(_prices.TryGetLimitedBoosterPrice(LimitedBoosterType.LimitedSizeIncrease, 16, out price) || price != 0);
    }

    [Fact]
    public void TheOfferAfterAWinHasADailyLimit()
    {
        Assert.False(TimedRewardedButtonsData.ShouldShowRewardedButton());
        TimedRewardedButtonsData.Config.impressionsPerDay = 2;
        TimedRewardedButtonsData.OnImpression();
        Assert.True(TimedRewardedButtonsData.ShouldShowRewardedButton());
        TimedRewardedButtonsData.OnImpression();
        Assert.False(TimedRewardedButtonsData.ShouldShowRewardedButton());
        // Moves the stored day back by one, so the two impressions belong to another day and the
        // count starts afresh.
        TimedRewardedButtonsData.Instance.model.days.impressionDay--;
        Assert.True(TimedRewardedButtonsData.ShouldShowRewardedButton());
    }
}

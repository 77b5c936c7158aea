using Newtonsoft.Json;

namespace Data.DataBaseNS;

/// <summary>Prices and earnings in coins. The names are those of the configuration; some are older than what they price.</summary>
public class PriceModelStep
{
    public int winEarnings = 1;

    /// <summary>The price of the booster that stops time.</summary>
    public int shufflePrice = 500;

    /// <summary>The price of the booster that shrinks things.</summary>
    public int undoPrice = 400;
    public int refillPrice = 2000;
    public int continuePrice = 1000;

    /// <summary>The price of the compass.</summary>
    public int superUndoPrice = 1000;
    public int magnetPrice = 900;
    public int dailyQuestWinCoinAmount = 10, dailyQuestWinLotusAmount = 1;
    public List<LimitedBoosterPriceLookup>? limitedUndoPrice, limitedSuperUndoPrice, limitedShufflePrice, limitedMagnetPrice;
}

/// <summary>Prices for a range of won levels, both ends included.</summary>
public sealed class PriceModelLevelStep : PriceModelStep
{
    public int startLevel, finishLevel;
}

/// <summary>The price of a booster that is free to use for some minutes.</summary>
public sealed class LimitedBoosterPriceLookup
{
    public int minutes, price;
}

/// <summary>What playing on costs from a certain revive on; the first revive is 1.</summary>
public sealed class PlayOnStepContinuePrice
{
    public int cost;
    [JsonProperty("from")] public int fromReviveUsage;
}

/// <summary>
/// Price and seconds for playing on when the time is up. The position in the list is the number of the revive; the
/// last entry also applies to all later ones.
/// </summary>
public sealed class AreYouSureOutOfTimeData : PriceModelStep
{
    public int fromUsage, cost, timeInSeconds, minLevel;
}

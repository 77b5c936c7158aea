/*
 * Decides what a periodic coin chest holds. GetGiftDatas reads the configured model: up to and
 * including progress 6 the coins are a fixed amount, and later they depend on what the player
 * owns, while DrawBooster may add one booster. Either way the gifts then pass through the gift
 * manager's conversion for locked boosters and its uniting of coins.
 */
using Data;
using Data.DataBaseNS;

namespace Modules.Gift.Scripts;

public sealed class CoinChestConfigDataModel : DataModel
{
    /// <summary>Won levels between two chests.</summary>
    public int giftPeriod = 10;
    public int firstChestCoin = 200, firstChestLimitlessLifeDuration = 1800;

    /// <summary>Players with fewer coins than this get more from the chest.</summary>
    public int targetPlayerCoin = 200;
    public int minimumGiftBoxCoin = 20;

    /// <summary>Chances of a hundred.</summary>
    public int shuffleRatio = 30, undoRatio = 30, superUndoRatio = 30;
    public int shuffleCount = 2, undoCount = 3, superUndoCount = 2;
}

/// <summary>The contents of the chest that opens every few levels.</summary>
[LoadedAtStart(27), Configured("CoinChestConfigDataModel")]
public sealed class CoinChestConfigData : ConfigurationData<CoinChestConfigDataModel, CoinChestConfigData>
{
    private const int LastOfFirstLevels = 6;

    public static List<GiftData> GetGiftDatas()
    {
        var model = Instance.model;
        List<GiftData> gifts;
        if (PlayerData.Progress <= LastOfFirstLevels)
        {
            gifts = [new(model.firstChestCoin, 0, GiftType.Coin)];
            if (LifeSystemData.IsLife)
                gifts.Add(new(model.firstChestLimitlessLifeDuration, 0, GiftType.LimitlessLife));
        }
        else
        {
            // Half of what is missing, rounded down, but at least the minimum: with the defaults,
            // 50 coins give 75, while 180 give 10, which the next line lifts to 20.
            var missing = PlayerData.Coin > model.targetPlayerCoin ? 0 : (model.targetPlayerCoin - PlayerData.Coin) / 2;
            gifts = [new(Math.Max(missing, model.minimumGiftBoxCoin), 0, GiftType.Coin)];
            if (DrawBooster(model, GameRandom.Shared.Range(0, 100)) is { } booster)
                gifts.Add(booster);
        }
        return GiftManager.UniteCoinsGiftDataList(GiftManager.ConvertGiftDataToLockedBoosterGiftDatas(gifts));
    }

    internal static GiftData? DrawBooster(CoinChestConfigDataModel model, int drawn)
    {
        // The ratios are stacked into rising limits, with the defaults 30, 60 and 90, so a draw of
        // 45 gives super undo, 75 undo and 95 nothing. The comparisons below must keep the order
        // of these sums.
        var endOfShuffle = model.shuffleRatio;
        var endOfSuperUndo = endOfShuffle + model.superUndoRatio;
        var endOfUndo = endOfSuperUndo + model.undoRatio;
        return drawn <= endOfShuffle ? new(model.shuffleCount, 1, GiftType.Booster)
            : drawn <= endOfSuperUndo ? new(model.superUndoCount, 0, GiftType.Booster)
            : drawn <= endOfUndo ? new(model.undoCount, 2, GiftType.Booster)
            : null;
    }
}

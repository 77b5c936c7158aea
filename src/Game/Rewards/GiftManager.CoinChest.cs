using Data;
using Data.DataBaseNS;

namespace Modules.Gift.Scripts;

/// <summary>The chest that opens after every few levels.</summary>
public static partial class GiftManager
{
    private const int LevelsToFirstChest = 5;

    public static List<GiftData> GetGiftDatas() => CoinChestConfigData.GetGiftDatas();

    /// <summary>Returns the contents of the chest and counts it as opened.</summary>
    public static List<GiftData> GetGiftData()
    {
        var gifts = GetGiftDatas();
        PlayerData.GivenGiftCount++;
        return gifts;
    }

    public static (int Current, int Target) GetCurrentProgressRatio()
    {
        var (progress, period) = (PlayerData.Progress, Math.Max(CoinChestConfigData.Instance.model.giftPeriod, 1));
        return progress <= LevelsToFirstChest ? (progress, LevelsToFirstChest) : ((progress - LevelsToFirstChest - 1) % period + 1, period);
    }
}

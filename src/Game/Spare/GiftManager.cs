/*
 * Works out chest starts, counted in whole periods after the first chest, and turns gift lists
 * into coins.
 */
using Data;
using Data.DataBaseNS;

namespace Modules.Gift.Scripts;

public static partial class GiftManager
{
    public static bool IsGiftLimitlessLife() => PlayerData.GivenGiftCount == 0;

    /// <summary>Where the present chest began.</summary>
    public static int LowerLevel(int progress, int giftPeriod) =>
        progress < LevelsToFirstChest ? 0 : (progress - LevelsToFirstChest) / giftPeriod * giftPeriod + LevelsToFirstChest;

    /// <summary>
    /// Each gift is converted first, then the results are united, leaving the given list untouched.
    /// </summary>
    public static List<GiftData> ConvertGiftListToCoinGiftList(List<GiftData> gifts) =>
        UniteCoinsGiftDataList([.. gifts.Select(ConvertGiftDataToCoinGiftData)]);
}

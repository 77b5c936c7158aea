/*
 * Gives one gift of several kinds each and checks that its amount is taken in the right measure.
 * Pieces are compared with the counts from before, while timed gifts are compared by the time they
 * leave. All of them go through the same helper, which claims them at once without a chest or a
 * popup.
 */
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.Prebooster;
using Modules.RewardMultiplier;
using Nelvora.Core.StartUp;
using Nelvora.Game.Boosters;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Tests.Rewards;

public sealed class GiftMeasureTests
{
    /// <summary>The measures are pieces, seconds and minutes.</summary>
    [Fact]
    public void EachGiftCountsInItsOwnMeasure()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 33);
        game.OpenLobby();
        var (boosters, preBoosters) = (ServiceLocator.Get<IBoosterInventoryService>()!, ServiceLocator.Get<IPreboosterInventoryService>()!);
        var (magnets, compass) =
            (boosters.GetBoosterHandler(BoosterType.Magnet).BoosterViewData.Amount, boosters.GetBoosterHandler(BoosterType.Compass));
        var (lightning, hourglass) = (
            preBoosters.GetPreboosterInventoryHandler(PreBoosterKind.Lightning)!.ViewData,
            preBoosters.GetPreboosterInventoryHandler(PreBoosterKind.Hourglass)!.ViewData);
        // Copies the numbers now, because the amounts held above change as gifts are claimed.
        var before = (Coins: PlayerData.Coin, Magnets: magnets.Value, Lightnings: lightning.Amount.Value);

        Give(GiftType.Coin, 70);
        Give(GiftType.Booster, 2, (int)BoosterType.Magnet);
        Give(GiftType.NewPrebooster, 3, (int)PreBoosterKind.Lightning);
        Assert.Equal((before.Coins + 70, before.Magnets + 2, before.Lightnings + 3), (PlayerData.Coin, magnets.Value, lightning.Amount.Value));

        // Boosters with a time limit take minutes, but lives and the multiplier take seconds: 30
        // minutes and 1800 / 60 = 30 minutes are the same time.
        Give(GiftType.LimitedBooster, 30, (int)BoosterType.Compass);
        Give(GiftType.NewLimitedPrebooster, 30, (int)PreBoosterKind.Hourglass);
        Give(GiftType.LimitlessLife, 1800);
        Give(GiftType.MultiplierBy2, 1800);
        Assert.True(ServiceLocator.Get<IRewardMultiplierService>()!.TryGetRemainingSeconds(out var twice));
        // Some time may have passed since the gifts were given, so anything from 29 to 30 minutes
        // is right. A mixed-up unit would be far outside.
        Assert.All(
            [compass.TimeLeft, hourglass.TimeLeft.Value, TimeSpan.FromSeconds(LifeSystemData.GetTimeLeftForLimitlessLife()), twice],
            static left => Assert.InRange(left.TotalMinutes, 29, 30));
    }

    /// <summary>
    /// The type is the number of the booster or prebooster. Kinds that need none leave it at 0.
    /// </summary>
    private static void Give(GiftType kind, int amount, int type = 0) =>
        GiftManager.ClaimGiftData(
            new(amount, type, kind),
            InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.LevelChest, isWithCachedDefaults: false));
}

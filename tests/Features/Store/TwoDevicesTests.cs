/*
 * Checks that a purchase made on a device with outdated progress isn't lost when the newer
 * progress replaces it, and isn't given twice. The piggy bank holds 440 coins, which is what $1.99
 * buys; $4.99 is bought in the store.
 */
using Data.DataBaseNS;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Store;

namespace Nelvora.Features.Tests.Store;

/// <summary>The player has continued on another device, and buys on the first one.</summary>
public sealed class TwoDevicesTests
{
    [Theory]
    [InlineData("$1.99", 440)]
    [InlineData("$4.99", 600)]
    public void APurchaseOnAnOutdatedDeviceIsDeliveredAgainOnce(string price, int bought)
    {
        using var events = new EventGame(level: 22);
        PiggyBankData.Coins = 440;
        events.Game.Host.Run(2);
        var coins = PlayerData.Coin;
        events.PayWhileGoingOnElsewhere();
        if (price == "$4.99")
            new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
        events.TapUntil(() => PlayerData.Coin == coins + bought, price, "piggy");
        events.Until(() => events.Finger.Sees("Welcome back!"));
        // The first restart must deliver again, and the second must add nothing: with 440 bought,
        // the balance stays at coins + 440 both times.
        for (var i = 0; i < 2; i++)
        {
            events.Restart();
            events.Until(() => PlayerData.Coin == coins + bought);
            events.Game.Host.Run(3);
            Assert.Equal(coins + bought, PlayerData.Coin);
        }
        // Otherwise the store would deliver it for ever.
        var store = events.Get<LocalStore>();
        Assert.DoesNotContain(store.Products, store.IsUnderWay);
    }
}

/*
 * Checks that a late delivery goes to the account that paid. The player buys with DeliverLater,
 * Anna signs in and must get nothing, and after she leaves, the buyer receives the 100 coins,
 * once.
 */
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Platform;

namespace Nelvora.Features.Tests.Store;

/// <summary>Somebody signs in on the device before the store has delivered.</summary>
public sealed class TwoPlayersTests
{
    private const string Coins = "nelvo.coins1";

    [Fact]
    public void WhatWasPaidForWaitsForItsBuyer()
    {
        using var events = new EventGame();
        var (account, coins) = (events.Game.Account, PlayerData.Coin);
        account.SignIn("Papa");
        account.Leave();
        events.Until(() => events.Get<InAppController>().IsInitialized());
        events.Get<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.DeliverLater);
        events.Get<InAppController>().BuyProduct(new(Coins, null, () => events.Get<IStoreGrants>().ApplyPurchase(Coins), null, null, null), Coins);
        events.Game.Host.Run(1);
        events.Finger.Tap("OK");
        events.Game.Host.Run(1);

        account.Ask("Anna");
        account.Change(() => account.Answer("Continue"));
        events.Until(() => events.Get<InAppController>().IsInitialized());
        events.Game.Host.Run(3);
        // Three seconds with the store initialized would be enough to deliver. PayingUser shows a
        // wrong delivery to Anna whatever her own balance is.
        Assert.False(PlayerData.PayingUser);

        account.Leave();
        events.Until(() => PlayerData.Coin == coins + 100);
        // The restart would reveal a purchase that is still open, as coins + 200.
        events.Restart();
        events.Game.Host.Run(3);
        Assert.Equal(coins + 100, PlayerData.Coin);
    }
}

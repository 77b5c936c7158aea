/*
 * Pays for a coin pack with delivery put off in a whole game that runs against a test backend,
 * then checks who gets the coins and that they come once. Both tests go through Start, which opens
 * the lobby, and then PayAhead, which needs a running game. Ending the game and opening the lobby
 * again gives a second delivery its chance, so the coins are compared exactly.
 */
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Platform;

namespace Nelvora.Features.Tests.Store;

/// <summary>A purchase that arrives later belongs to the player who has paid.</summary>
public sealed class BuyerTests
{
    private const string Coins = "nelvo.coins1";
    private const int Worth = 100;

    /// <summary>
    /// Resolved anew at each use, so a call after a restart asks the container of that moment.
    /// </summary>
    private static InAppController Store => NelvoApplication.RootContainer.Resolve<InAppController>();

    [Fact]
    public void AnotherPlayerOnTheDeviceGetsNothingOfThePurchase()
    {
        using var backend = new TestBackend();
        using var game = Start(backend);
        var (account, coins) = (game.Account, PlayerData.Coin);
        account.SignIn("Papa");
        account.Leave();
        PayAhead(game);

        // The payment was made after Leave, so Anna comes to a device on which a purchase still
        // waits.
        account.Ask("Anna");
        account.Change(() => account.Answer("Continue"));
        game.Until(static () => Store.IsInitialized());
        // Gives a wrong delivery time to happen; without it the next check could pass too early.
        game.Host.Run(2);
        Assert.False(PlayerData.PayingUser);

        account.Leave();
        game.Until(() => PlayerData.Coin == coins + Worth);
        game.End();
        game.OpenLobby();
        game.Host.Run(2);
        Assert.Equal(coins + Worth, PlayerData.Coin);
    }

    [Fact]
    public void APurchaseArrivesOnceThoughTheBackendHasLostItsData()
    {
        using var backend = new TestBackend();
        using var game = Start(backend);
        var coins = PlayerData.Coin;
        PayAhead(game);
        game.End();
        // The game got its address once, in Start, so the new backend must take the same port to
        // be found.
        var port = backend.Address.Port;
        backend.Stop();

        using var emptied = new TestBackend(usual => usual with { Port = port });
        game.OpenLobby();
        game.Until(() => PlayerData.Coin == coins + Worth);
        game.End();
        game.OpenLobby();
        game.Host.Run(2);
        Assert.Equal(coins + Worth, PlayerData.Coin);
    }

    private static WholeGame Start(TestBackend backend)
    {
        var game = new WholeGame(static () => PlayerData.Progress = 4) { Backend = backend.Address };
        game.OpenLobby();
        return game;
    }

    private static void PayAhead(WholeGame game)
    {
        game.Until(static () => Store.IsInitialized());
        // Must be set before BuyProduct, as it answers the store's question with a later delivery.
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.DeliverLater);
        Store.BuyProduct(
            new(Coins, null, static () => NelvoApplication.RootContainer.Resolve<IStoreGrants>().ApplyPurchase(Coins), null, null, null),
            Coins);
        game.Host.Run(1);
        game.Finger.Tap("OK");
        game.Host.Run(1);
    }
}

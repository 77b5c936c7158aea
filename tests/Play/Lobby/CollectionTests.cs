/*
 * Plays the whole game with a backend and checks that a pack can't be claimed at 14 wins, pays 250
 * coins at 15, and can't be claimed again.
 */
using Data.DataBaseNS;

namespace Nelvora.Game.Tests.Lobby;

public sealed class CollectionTests
{
    /// <summary>The fifteenth win completes the first pack.</summary>
    [Fact]
    public void ACompletedPackPaysItsPrizeOnce()
    {
        using var backend = new TestBackend();
        using var game = new WholeGame(static () => PlayerData.Progress = 14) { Backend = backend.Address };
        game.OpenLobby();
        game.Finger.Tap("Collection");
        game.Host.Run(1);
        Assert.False(game.Finger.TryTap("Claim"));

        PlayerData.Progress = 15;
        game.End();
        // Read after the game has ended, so the 250 are measured against what the next start
        // begins with.
        var coins = PlayerData.Coin;
        game.OpenLobby();
        game.Until(() => game.Finger.Sees("Area complete!"));
        game.Tap("Claim");
        game.Until(() => PlayerData.Coin == coins + 250);
        game.Until(() => !game.Finger.Sees("Area complete!"));
        // Coins that were swallowed on the board don't fly to the counter again.
        Assert.Equal(0, PlayerData.Instance.model.coinQueue);
        game.Tap("Collection");
        game.Host.Run(1);
        Assert.False(game.Finger.TryTap("Claim"));
        Assert.Equal(coins + 250, PlayerData.Coin);
    }
}

/*
 * Queues two chests, lets them be opened in the lobby and checks that their coins are paid exactly
 * once. The queue is worked off by the animation manager, which calls back when it is done, while
 * the test keeps tapping "Claim".
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.UI.Chest.Scripts;
using Nelvora.Game.Rewards.Collectibles;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.Rewards;

/// <summary>Won chests wait for the lobby, where the player opens each one.</summary>
public sealed class QueuedChestTests : IDisposable
{
    private readonly WholeGame _game = new(static () => PlayerData.Progress = 2);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheyOpenOneAfterTheOther_AndPayOnce()
    {
        _game.OpenLobby();
        var (before, isDone) = (PlayerData.Coin, false);
        foreach (var coins in (ReadOnlySpan<int>)[30, 40])
        {
            // Each chest also holds a multiplier, yet the coins must stay 30 + 40 = 70. Doubling
            // the second chest's would give 110.
            GiftManager.QueueChest(
                [new(coins, 0, GiftType.Coin), new(900, 0, GiftType.MultiplierBy2)],
                ChestType.CoinChestRed,
                InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.PerProgress, false));
        }
        // Only the callback ends the wait below; successful taps are turned into false.
        CollectibleAnimationManager.Instance!.GiveAllGiftsRecursive(() => isDone = true);
        // The player taps impatiently.
        _game.Until(() => isDone || (_game.TryTap("Claim") && false));
        Assert.Equal(before + 70, PlayerData.Coin);
        Assert.Equal(ScreenManager.LobbyScreen, UIContainer.Instance!.screenManager!.Peek()!.GetName());
    }
}

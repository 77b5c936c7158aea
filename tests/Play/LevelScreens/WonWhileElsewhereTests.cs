/*
 * Wins a level after the player has gone on elsewhere, and checks that its prizes are there when
 * the game welcomes the player back, and aren't paid again or lost on the way to the lobby.
 */
using Core.Event;
using Data.DataBaseNS;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Tests.LevelScreens;

public sealed class WonWhileElsewhereTests
{
    /// <summary>Both fill a chest. The first also brings the first boosters of a kind.</summary>
    [Theory]
    [InlineData(4, true)]
    [InlineData(9, false)]
    public void ThePrizesOfALevelStayWithIt(int level, bool bringsLimitlessLife)
    {
        using var events = new EventGame(level);
        events.EnterLevel();
        var (coins, boosters) = Owned;
        events.GoOnElsewhere();
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        events.Until(() => events.Finger.Sees("Welcome back!"));
        events.Game.Host.Run(3);
        var won = Owned;
        // Without this, the comparison below would also pass if the win had paid nothing.
        Assert.True(won.Coins > coins && won.Boosters > boosters, "the level has brought nothing");
        events.TapUntil(() => events.Finger.Sees("Play"), "Continue");
        Assert.Equal((level + 1, won, bringsLimitlessLife), (PlayerData.Progress, Owned, LifeSystemData.IsInLimitlessLife()));
    }

    /// <summary>
    /// Adds up both stores of boosters, so a prize counts whichever of them it goes to.
    /// </summary>
    private static (int Coins, int Boosters) Owned => (
        PlayerData.Coin,
        BoosterData.Instance.model.InventoryData.Values.Sum(static booster => booster.Amount) + NewPreboosterData.Instance.model.InventoryData.Values.Sum(static booster => booster.Amount));
}

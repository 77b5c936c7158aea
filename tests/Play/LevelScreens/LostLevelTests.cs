/*
 * Plays through losing a level and what the player can do then: buy more time, give up or restart.
 * The constructor starts a new game and waits until its first level runs. Lose then fails that
 * level and returns when "Play on" can be tapped, so a test can lose several times in a row. The
 * tests set coins, lives and offers directly in the shared game data, tap the buttons and compare
 * what is left.
 */
using Core.Event;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using Nelvora.Game.Reminders;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.LevelScreens;

/// <summary>Tests the whole game, without a window: a player loses the first level.</summary>
public sealed class LostLevelTests : IDisposable
{
    private readonly WholeGame _game = new();

    public LostLevelTests()
    {
        _game.Start();
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
    }

    /// <summary>
    /// Costs in the order of the offers, read at each use, so they follow a change of the economy
    /// data.
    /// </summary>
    private static int[] Prices => [.. LevelBasedEconomyData.Instance.model.PlayOnOutOfTime!.Select(static offer => offer.cost)];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TimeCanBeBoughtAndGivingUpCostsOneLife()
    {
        (PlayerData.Coin, LifeSystemData.CurrentLifeCount) = (Prices[0] + 10, 5);
        Lose();
        _game.Finger.Tap("Play on");
        _game.Until(() => LevelManager.Instance!.levelState == LevelState.InLevel);
        Assert.Equal((10, 5), (PlayerData.Coin, LifeSystemData.CurrentLifeCount));

        Lose();
        _game.Finger.Tap("Play on");
        _game.Host.Run(1);
        // The 10 coins left don't pay for the second offer: the tap takes nothing and the level
        // stays lost.
        Assert.Equal((LevelState.LevelFailed, 10), (LevelManager.Instance!.levelState, PlayerData.Coin));
        _game.Finger.Tap("close");
        _game.Host.Run(1);
        _game.Finger.Tap("Give up");
        _game.Until(() => _game.Finger.Sees("Restart"));
        // The life goes when the player gives up. The restart below must not take another one.
        Assert.Equal(4, LifeSystemData.CurrentLifeCount);
        _game.Host.Run(1);
        _game.Finger.Tap("Restart");
        _game.Until(() => LevelManager.Instance is { levelState: LevelState.InLevel });
        Assert.Equal(4, LifeSystemData.CurrentLifeCount);
    }

    [Fact]
    public void EachPlayOnBringsWhatItPromisesAndMakesTheNextOneDearer()
    {
        var (continues, freezes) = (0, ServiceLocator.Get<IBoosterInventoryService>()!.GetBoosterHandler(BoosterType.TimeFreeze));
        void Count() => continues++;
        GenericRewardsData Freezes(int amount) =>
            new([new GenericRewardData(GenericRewardData.Basic, (int)BoosterType.TimeFreeze, (int)GiftType.Booster, amount)]);
        // Only the first two entries fit. The third asks for level 50 and the fourth for another
        // game state; if either were used, the last total would be 10 or 9 freezes instead of 3.
        LevelBasedEconomyData.Instance.model.RevivesRewardsConfig =
            [
                new() { Rewards = Freezes(1) },
                new() { PlayOnUsage = 1, Rewards = Freezes(2) },
                new() { PlayOnUsage = 1, MinLevel = 50, Rewards = Freezes(9) },
                new() { GameState = GameState.DAILYQUEST, PlayOnUsage = 1, MinLevel = 1, Rewards = Freezes(8) }];
        // Pays for the first two offers and leaves 40.
        var all = Prices[0] + Prices[1] + 40;
        (PlayerData.Coin, var amount) = (all, freezes.BoosterViewData.Amount.Value);
        // The level must also go on after its first moments.
        _game.Host.Run(1);
        // Count is a named function, so that the same handler can be unsubscribed at the end.
        SignalBus.Get<LevelContinueSignal>().Subscribe(Count);
        // The first bombs don't end the level.
        foreach (var (coins, won) in new[] { (all, 0), (all, 0), (all - Prices[0], 1), (40, 3) })
        {
            // Two bombs cost and bring nothing. The third takes the first price and brings 1
            // freeze, the fourth takes the second price and brings 2, so won, which is a running
            // total, ends at 3. Each of the four continues the level.
            Lose(FailReason.BOMB);
            _game.Finger.Tap("Play on");
            _game.Until(() => !_game.Finger.Sees("Play on"));
            Assert.Equal(
                (LevelState.InLevel, coins, amount + won),
                (LevelManager.Instance!.levelState, PlayerData.Coin, freezes.BoosterViewData.Amount.Value));
        }
        SignalBus.Get<LevelContinueSignal>().Unsubscribe(Count);
        Assert.Equal(4, continues);
    }

    /// <summary>The first bomb doesn't end the level.</summary>
    [Fact]
    public void TimeGetsDearerEachTime_AndABombChangesNothingOfThat()
    {
        // After the free bomb the prices are 150, 250, 350 and 350: 1200 becomes 1050, 800, 450
        // and 100. The price starts at the first step although the bomb came before, and it no
        // longer rises at the fourth purchase.
        PlayerData.Coin = 1200;
        foreach (var (reason, coins) in new[]
        {
            (FailReason.BOMB, 1200), (FailReason.TIMESISUP, 1050), (FailReason.TIMESISUP, 800),
            (FailReason.TIMESISUP, 450), (FailReason.TIMESISUP, 100),
        })
        {
            Lose(reason);
            _game.Finger.Tap("Play on");
            _game.Until(() => !_game.Finger.Sees("Play on"));
            Assert.Equal(coins, PlayerData.Coin);
        }
    }

    /// <summary>A bomb counts for the number of seconds, but not for the price. The rest of the running second is added.</summary>
    [Fact]
    public void TimeBringsTheSecondsThatWereOffered()
    {
        // Each offer has its own cost and seconds, so a mix of two offers can be recognised. After
        // the bomb the first purchase takes 20 coins, from the first offer, but brings 32 seconds,
        // from the second. The next one takes 40 and brings 33.
        LevelBasedEconomyData.Instance.model.PlayOnOutOfTime =
            [new() { cost = 20, timeInSeconds = 31 }, new() { cost = 40, timeInSeconds = 32 }, new() { cost = 60, timeInSeconds = 33 }];
        var time = ServiceLocator.Get<ITimeBaseLevelDataController>()!;
        PlayerData.Coin = 100;
        Lose(FailReason.BOMB);
        _game.Finger.Tap("Play on");
        _game.Until(() => !_game.Finger.Sees("Play on"));
        foreach (var (seconds, coins) in new[] { (32, 80), (33, 40) })
        {
            Lose();
            Assert.True(_game.Finger.Sees($"Get {seconds} more seconds!"));
            var before = time.GetRemainingTime();
            _game.Finger.Tap("Play on");
            _game.Until(() => !_game.Finger.Sees("Play on"));
            // The cast drops the part of a second that is added on top, so 32.4 counts as 32.
            Assert.Equal((seconds, coins), ((int)(time.GetRemainingTime() - before), PlayerData.Coin));
        }
    }

    [Fact]
    public void TheFirstLossBringsACompassWhereThatIsSwitchedOn()
    {
        // Keeps the amount itself and not its value, so that the last line reads the count after
        // both losses.
        var compass = ServiceLocator.Get<IBoosterInventoryService>()!.GetBoosterHandler(BoosterType.Compass).BoosterViewData.Amount;
        (TutorialData.IsBoosterTutorialOpen, PlayerData.Coin, var before) = (true, 100, compass.Value);
        Lose();
        _game.Until(() => _game.Finger.Sees("A Compass for you! It leads to what is missing."));
        _game.Host.Run(1);
        _game.Finger.Tap("next");
        _game.Host.Run(1);
        _game.Finger.Tap("Play on");
        Lose();
        _game.Host.Run(2);
        // One more and not two: the second loss brings no further compass.
        Assert.Equal(before + 1, compass.Value);
    }

    /// <summary>The player is reminded of the hard level, although the attempt was never given up.</summary>
    [Fact]
    public void ClosingTheGameAfterTheThirdLossCausesAReminder()
    {
        (PlayerData.IsNotificationsOn, LevelOptionsData.Instance.model.attemptNumber) = (true, 3);
        Lose();
        // Nothing is tapped after the loss. The reminder must already be planned while the
        // question is still open.
        Assert.Contains(_game.Host.Part<PlannedReminders>().All, static reminder => reminder.Title == "One more try?");
    }

    /// <summary>
    /// Fails the level by a direct call instead of waiting for the clock or a bomb. The game runs
    /// for two seconds first, so that a level just continued is under way again, and one second
    /// after the button appears.
    /// </summary>
    private void Lose(FailReason reason = FailReason.TIMESISUP)
    {
        _game.Host.Run(2);
        LevelManager.Instance!.LevelFail(new LevelLostEventParams(reason, 0, 0, 0));
        _game.Until(() => _game.Finger.Sees("Play on"));
        _game.Host.Run(1);
    }
}

/*
 * Plays through losing and leaving a level with the setting are_you_sure_new_logic turned off. The
 * constructor waits for the first level, turns the setting off and gives the player 5 lives and 10
 * coins more than the first offer costs. Lose fails the level and waits for "Give up", after which
 * the tests tap their way on and compare coins and lives. Every test ends in Dispose, which also
 * demands that the game reported no errors.
 */
using Core.Event;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Game.Ads;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.LevelScreens;

/// <summary>Tests the whole game, without a window: a player loses or leaves a level while the newer question is switched off.</summary>
public sealed class OlderQuestionTests : IDisposable
{
    private readonly WholeGame _game = new();

    public OlderQuestionTests()
    {
        _game.Start();
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        // The service is taken from the running game, so this comes after the start.
        ServiceLocator.Get<IConfigDefaultsService>()!.Init(new() { ["are_you_sure_new_logic"] = false }, null);
        (PlayerData.Coin, LifeSystemData.CurrentLifeCount) = (Price + 10, 5);
    }

    private static int Price => LevelBasedEconomyData.Instance.model.PlayOnOutOfTime![0].cost;

    public void Dispose()
    {
        Assert.Empty(_game.Errors);
        _game.Dispose();
    }

    [Theory]
    [InlineData("Try again")]
    [InlineData("Restart")]
    public void TimeCanBeBoughtAndGivingUpCostsOneLife(string button)
    {
        Lose(FailReason.TIMESISUP);
        _game.Finger.Tap("Play on");
        _game.Until(static () => LevelManager.Instance!.levelState == LevelState.InLevel);
        Assert.Equal((10, 5), (PlayerData.Coin, LifeSystemData.CurrentLifeCount));

        Lose(FailReason.TIMESISUP);
        _game.Finger.Tap("Give up");
        _game.Host.Run(1);
        // Closing the question takes nothing back or away: the level stays lost and all 5 lives
        // are there. Only the second "Give up", confirmed with the button under test, costs one.
        _game.Finger.Tap("close");
        _game.Host.Run(1);
        Assert.Equal((LevelState.LevelFailed, 5), (LevelManager.Instance!.levelState, LifeSystemData.CurrentLifeCount));
        _game.Finger.Tap("Give up");
        _game.Host.Run(1);
        _game.Finger.Tap(button);
        // Waits for the life to go before the next tap, so that the restart can be shown to cost
        // nothing more.
        _game.Until(static () => LifeSystemData.CurrentLifeCount < 5);
        Assert.Equal(4, LifeSystemData.CurrentLifeCount);
        _game.Host.Run(1);
        _game.Finger.Tap("Restart");
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        Assert.Equal(4, LifeSystemData.CurrentLifeCount);
    }

    [Fact]
    public void TheFirstTimeAVideoIsEnough_WhereTheConfigurationSaysSo()
    {
        RewardedBoostersConfigData.Instance.model.playOn = RewardedBoosterState.Mix;
        // The video has to be loaded before the level is lost, or there may be none to offer.
        _game.Until(static () => AdsManager.Instance.IsRewardedAdLoaded());
        Lose(FailReason.TIMESISUP);
        Assert.True(_game.Finger.Sees("More time"));
        _game.Finger.Tap("video");
        _game.Tap("Take it");
        _game.Until(static () => LevelManager.Instance!.levelState == LevelState.InLevel);
        PlayerData.Coin = 10000;
        // The video counts as the first time, so the second time costs more coins.
        foreach (var step in LevelBasedEconomyData.Instance.model.PlayOnOutOfTime!.Take(2))
        {
            // Coins are read anew each round: the first round must cost the first offer's price,
            // the second round the second's. The video may not be offered in either.
            var before = PlayerData.Coin;
            Lose(FailReason.TIMESISUP);
            Assert.False(_game.Finger.TryTap("video"));
            _game.Finger.Tap("Play on");
            _game.Until(static () => LevelManager.Instance!.levelState == LevelState.InLevel);
            Assert.Equal(before - step.cost, PlayerData.Coin);
        }
    }

    [Fact]
    public void ABombIsUndone_NotPlayedOnAfter()
    {
        // Undoing a bomb costs as much as the size booster, not as much as more time, so exactly 1
        // coin is left.
        var price = ServiceLocator.Get<BoosterManager>()!.GetPrice(BoosterType.SizeIncrease);
        PlayerData.Coin = price + 1;
        Lose(FailReason.BOMB);
        Assert.False(_game.Finger.TryTap("Play on"));
        _game.Finger.Tap("Undo");
        _game.Until(static () => LevelManager.Instance!.levelState == LevelState.InLevel);
        Assert.Equal(1, PlayerData.Coin);
    }

    [Fact]
    public void PlayingOnCostsWhatTheButtonSays_AlsoAfterABomb()
    {
        PlayerData.Coin = 10000;
        Lose(FailReason.TIMESISUP);
        _game.Finger.Tap("Play on");
        Lose(FailReason.BOMB);
        _game.Finger.Tap("Undo");
        Lose(FailReason.TIMESISUP);
        // Read after the undo, so that its cost stays out of the sum. The price is the second
        // offer's, because only the first loss was played on and the undone bomb doesn't count.
        var (coins, price) = (PlayerData.Coin, LevelBasedEconomyData.Instance.model.PlayOnOutOfTime![1].cost);
        // The space before the price keeps a longer number from matching: 50 is not found at the
        // end of "150".
        Assert.Contains(_game.Finger.Texts(), text => text.EndsWith($" {price}", StringComparison.Ordinal));
        _game.Finger.Tap("Play on");
        _game.Until(() => PlayerData.Coin == coins - price);
    }

    [Fact]
    public void LeavingALevelAsksFirst()
    {
        PlayerData.Progress = 10;
        _game.Host.Run(2);
        UIContainer.Instance!.screenManager!.OpenScreen("SettingsPopupInLevel", null);
        _game.Host.Run(1);
        // The first round closes the question again, the second leaves it open for "Quit". Asking
        // costs no life in either round; only quitting does.
        for (var i = 0; i < 2; i++)
        {
            _game.Finger.Tap("Home");
            _game.Host.Run(1);
            Assert.Equal(5, LifeSystemData.CurrentLifeCount);
            if (i == 0)
                _game.Finger.Tap("close");
            _game.Host.Run(1);
        }
        _game.Finger.Tap("Quit");
        _game.Until(() => _game.Finger.Sees("Play"));
        Assert.Equal(4, LifeSystemData.CurrentLifeCount);
    }

    private void Lose(FailReason reason)
    {
        _game.Host.Run(2);
        LevelManager.Instance!.LevelFail(new LevelLostEventParams(reason, 0, 0, 0));
        // Waits for "Give up" and not for "Play on", which is missing after a bomb.
        _game.Until(() => _game.Finger.Sees("Give up"));
        _game.Host.Run(1);
    }
}

/*
 * Checks how lives are lost, refilled and paid for, mostly through the popup that opens without
 * lives. LoseAll brings a game to that popup; the tests then tap its buttons, let the host run and
 * compare the static life and coin data. Since animations and rewards take time, the runs between
 * a tap and its check are part of each test. Two tests also restart the game to see what was
 * saved.
 */
using Core.Signal;
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Game.Lives;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.Ads;

public sealed class OutOfLivesTests
{
    [Fact]
    public void TheConfigurationSaysHowManyLivesThereAre()
    {
        using var game = new EventGame();
        StartWith(7);
        Assert.Equal((7, 7), (LifeSystemData.CurrentLifeCount, LifeSystemData.MaxLifeCount));
        // Additional places for lives come filled, but only once.
        LifeSystemData.CurrentLifeCount = 2;
        // The same maximum again must not fill up lives that were lost, so 2 of 7 stay 2 of 7.
        StartWith(7);
        Assert.Equal((2, 7), (LifeSystemData.CurrentLifeCount, LifeSystemData.MaxLifeCount));
        // Starts the next step from 7 of 7, so that the smaller maximum has to cut the current
        // lives to 3, too.
        LifeSystemData.GrantMaxLifeAmount();
        StartWith(3);
        Assert.Equal((3, 3), (LifeSystemData.CurrentLifeCount, LifeSystemData.MaxLifeCount));
        // With a value of 0 nobody could play, so the shipped value is used.
        StartWith(0);
        Assert.Equal((5, 5), (LifeSystemData.CurrentLifeCount, LifeSystemData.MaxLifeCount));

        void StartWith(int most)
        {
            // The restart is needed for the new value to be taken up, and it keeps the saved
            // lives.
            game.Configure("gameplayConfig_lives.MaxLifeCount", most);
            game.Restart();
        }
    }

    [Fact]
    public void WithoutLivesAVideoGivesOne_UpToALimit()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 8);
        game.OpenLobby();
        // The counter moves no clock. Three rewarded videos in a row use up the limit, so the
        // popup that opens after them has no video button.
        for (var day = 0; day < 3; day++)
        {
            LoseAll(game);
            game.Finger.Tap("video");
            game.Until(() => game.Finger.Sees("Take it"));
            // The end of the video alone gives nothing. The life comes after the reward has been
            // taken.
            Assert.Equal(0, LifeSystemData.CurrentLifeCount);
            game.Host.Run(1);
            game.Finger.Tap("Take it");
            game.Host.Run(0.5f);
            Assert.True(game.Finger.Sees("You can play on!"));
            game.Host.Run(1.5f);
            Assert.Equal(1, LifeSystemData.CurrentLifeCount);
        }
        LoseAll(game);
        Assert.False(game.Finger.Sees("video"));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void LeavingAVideoEarlyGivesNothingAndCanBeRepeated()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 8);
        game.OpenLobby();
        LoseAll(game);
        // The second round taps the button without opening the popup again, so leaving early must
        // neither close it nor use up the offer.
        for (var i = 0; i < 2; i++)
        {
            game.Host.Run(4);
            game.Finger.Tap("video");
            game.Until(() => game.Finger.Sees("Tip"));
            game.Host.Run(2);
            game.Finger.Tap("close");
            game.Host.Run(1);
            game.Finger.Tap("Leave without it");
            game.Host.Run(1);
            Assert.Equal(0, LifeSystemData.CurrentLifeCount);
        }
    }

    [Fact]
    public void LivesCanAlsoBeRefilledIfSomeAreLeft()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 1);
        game.OpenLobby();
        (LifeSystemData.CurrentLifeCount, PlayerData.Coin) = (3, GameSettingsData.RefillGoldCost);
        game.Host.Run(1);
        game.Finger.Tap("heart");
        game.Host.Run(2);
        Assert.True(game.Finger.Sees("More lives"));
        game.Finger.Tap("Refill");
        game.Host.Run(4);
        Assert.Equal((LifeSystemData.MaxLifeCount, 0), (LifeSystemData.CurrentLifeCount, PlayerData.Coin));
        Assert.False(UIContainer.Instance!.screenManager!.IsScreenActive(ShowNoLivesLeftPopupCommand.PopupName));
    }

    [Fact]
    public void TheCoinsAreVisibleWhilePayingAfterALostLevel()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 8);
        game.OpenLobby();
        var panel = UIContainer.Instance!.currencyVisualizerContainer;
        // Levels hide the panel in the same way.
        panel.CurrencyPanelVisibility = CurrencyPanelVisibility.HiddenVisibility();
        PlayerData.Coin = 1234;
        LoseAll(game);
        Assert.True(game.Finger.Sees("1,234"));
        game.Finger.Tap("Refill");
        game.Host.Run(4);
        // The popup shows the coins for itself and must put back the hidden state that it found.
        Assert.False(panel.CurrencyPanelVisibility.ShowCoin);
    }

    [Fact]
    public void ALifeThatComesBackIsSeenByWhoWaits()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 1);
        game.OpenLobby();
        (LifeSystemData.CurrentLifeCount, LifeSystemData.MaxLifeCount, LifeSystemData.LifeRefillDurationInSeconds) = (0, 7, 7200);
        UIContainer.Instance!.screenManager!.OpenScreen(ShowNoLivesLeftPopupCommand.PopupName, new NoLivesLeftPopupScreenArguments(true));
        game.Host.Run(2);
        Assert.True(game.Finger.Sees("Out of lives") && game.Finger.Sees("1h 59m"));
        // The popup stays open meanwhile, so its title and number have to follow the data.
        LifeSystemData.CurrentLifeCount = 6;
        game.Host.Run(2);
        Assert.True(game.Finger.Sees("More lives") && game.Finger.Sees("6"));
        // With all of them back, nobody can pay for nothing.
        LifeSystemData.CurrentLifeCount = 7;
        game.Host.Run(2);
        Assert.False(UIContainer.Instance!.screenManager!.IsScreenActive(ShowNoLivesLeftPopupCommand.PopupName));
    }

    [Fact]
    public void KilledWhilePayingOneStillHasTheCoins()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 8);
        game.OpenLobby();
        PlayerData.Coin = GameSettingsData.RefillGoldCost;
        LoseAll(game);
        // Stops the game within the signal for the spent coins, the worst moment between paying
        // and saving.
        SignalBus.Get<SpentCoinSignal>().Subscribe(Die);
        game.Finger.Tap("Refill");
        game.Host.Run(0.5f);
        // The signal bus outlives this step. Still subscribed, the handler would strike again at a
        // later payment.
        SignalBus.Get<SpentCoinSignal>().Unsubscribe(Die);
        // In memory the purchase is complete. What counts is what the next start reads.
        Assert.Equal((LifeSystemData.MaxLifeCount, 0), (LifeSystemData.CurrentLifeCount, PlayerData.Coin));
        game.End();
        game.OpenLobby();
        // Neither half of the purchase was saved: the coins are back and the lives are still 0.
        // One without the other would be a loss or a present.
        Assert.Equal((0, GameSettingsData.RefillGoldCost), (LifeSystemData.CurrentLifeCount, PlayerData.Coin));

        void Die(int coins) => game.DieHere();
    }

    [Fact]
    public void ARefillIsReportedWithThePriceOfTheBundleBesideIt()
    {
        using var events = new EventGame(level: 12);
        // The price of the bundle comes from the shop, so the shop has to be ready before the
        // popup opens.
        events.Until(() => events.Get<InAppController>().IsInitialized());
        PlayerData.Coin = GameSettingsData.RefillGoldCost;
        LoseAll(events.Game);
        events.Finger.Tap("Refill");
        events.Game.Host.Run(0.5f);
        // 99 cents are rounded to 1.
        Assert.Equal([1], events.Told("refill", "price_point_usd"));
    }

    /// <summary>
    /// Sets the lives directly and opens the popup itself, so no level has to be played. The run at
    /// the end lets the popup appear before a button is tapped.
    /// </summary>
    private static void LoseAll(WholeGame game)
    {
        LifeSystemData.CurrentLifeCount = 0;
        UIContainer.Instance!.screenManager!.OpenScreen(ShowNoLivesLeftPopupCommand.PopupName, new NoLivesLeftPopupScreenArguments(true));
        game.Host.Run(4);
    }
}

/*
 * Checks what awaits a player who comes back: gifts from links, daily gifts, chests and reminders.
 * Each test describes the player in the setup given to the game, starts it, and then taps and runs
 * it until the expected words are on the screen. Some tests use Start instead of OpenLobby,
 * because what appears on the way to a free lobby is what they are about.
 */
using Core;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.NotifyRewardSystem.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Reminders;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Tests.Returning;

public sealed class ReturnTests
{
    [Fact]
    public void ALinkBringsItsGiftOnce()
    {
        using var game = new WholeGame(static () =>
        {
            PlayerData.Progress = 5;
            GameHost.Current.Part<DeviceServices>().EnteredBy = "nelvora://welcome?gift=spring";
        });
        game.Start();
        game.Until(() => game.Finger.Sees("200"));
        // Read before "Claim" is tapped, so that the gift's 200 coins are the whole difference.
        var before = PlayerData.Coin;
        game.Host.Run(1);
        game.Finger.Tap("Claim");
        game.Host.Run(6);
        Assert.Equal(before + 200, PlayerData.Coin);
        // Restarts within the same game, without the test resetting EnteredBy, to see whether the
        // gift is offered again.
        new RestartGameCommand("test").Execute();
        game.Host.Run(1);
        // During the restart, the container, its manager or the top screen may be null. The name
        // is then null too, which isn't the lobby's, so the wait goes on.
        game.Until(static () => UIContainer.Instance?.screenManager?.Peek()?.GetName() == ScreenManager.LobbyScreen);
        game.Host.Run(3);
        // Seeing "Play" shows that the lobby is really there. Otherwise, a missing "Claim" could
        // just mean an empty screen.
        Assert.True(game.Finger.Sees("Play"));
        Assert.False(game.Finger.Sees("Claim"));
    }

    [Fact]
    public void TheDailyGiftIsTheOnlyThingInTheWay()
    {
        using var game = new WholeGame(static () => (PlayerData.Progress, PlayerData.SessionCount) = (12, 1)) { HasDailyGifts = true };
        game.Start();
        game.Until(() => game.Finger.Sees("Gift week"));
        game.Host.Run(1);
        game.Finger.Tap("Claim");
        // A second "Claim" may or may not be there, so this tap is allowed to miss.
        game.Finger.TryTap("Claim");
        game.Host.Run(6);
        // Compares all of the player's coins with the gift alone, so this player must begin with
        // none. Single throws unless entry 1 has exactly one coin gift.
        Assert.Equal(DailyLoginRewardData.Config.giftDataDictionary[1].Single(static gift => gift.giftType == GiftType.Coin).amount, PlayerData.Coin);
        // Nothing is closed in between, so any other popup in the way would keep "Bigger start"
        // from appearing.
        game.Finger.Tap("Play");
        game.Host.Run(2);
        Assert.True(game.Finger.Sees("Bigger start"));
    }

    /// <summary>A popup that stays open would block all of the lobby's news.</summary>
    [Fact]
    public void TappingPlayWithoutLivesWhileAGiftFliesOpensOnePopup()
    {
        using var game = new WholeGame(BeOutOfLives) { HasDailyGifts = true };
        game.Start();
        game.Until(() => game.Finger.Sees("Gift week"));
        game.Host.Run(1);
        game.Finger.Tap("Claim");
        game.Finger.TryTap("Claim");
        // Taps during the gift's flight, when a tap could open the popup more than once. It stops
        // as soon as "Refill" is seen, or after 50 rounds of 0.2, which is 10 in game time.
        for (var taps = 0; taps < 50 && !game.Finger.Sees("Refill"); taps++)
        {
            game.Finger.TryTap("Play");
            game.Host.Run(0.2f);
        }
        game.Host.Run(1);
        // Closes exactly one popup. If the taps had opened two, the other would still be over the
        // lobby in the check below.
        game.Finger.Tap("close");
        game.Host.Run(1);
        Assert.False(UIContainer.Instance!.HasPopupOverLobby);

        static void BeOutOfLives()
        {
            (PlayerData.Progress, PlayerData.SessionCount, LifeSystemData.CurrentLifeCount) = (12, 1, 0);
            LifeSystemData.StartRefillingLives(DeviceClock.Now);
        }
    }

    /// <summary>This also applies to players who have a new booster waiting.</summary>
    [Fact]
    public void TodaysGiftComesBeforeAllNews()
    {
        using var game =
            new WholeGame(static () => (PlayerData.Progress, PlayerData.SessionCount) = (14, 1)) { HasDailyGifts = true, MeetsSuperBooster = true };
        game.Start();
        // Waits for whichever comes first, so the check afterwards fails if the news was faster
        // than the gift.
        game.Until(() => game.Finger.Sees("Gift week") || game.Finger.Sees("Let’s go!"));
        Assert.True(game.Finger.Sees("Gift week"));
    }

    [Fact]
    public void TheChestForWhoWasStuckFillsTheCounter()
    {
        using var game = new WholeGame(static () =>
        {
            PlayerData.Progress = 5;
            NotifyRewardSystemData.Instance.model.stuckAtOneLevelData.isNotificationReceived = true;
            NotifyRewardSystemData.SaveData();
        });
        game.OpenLobby();
        var (reminder, before) = (NelvoApplication.RootContainer.Resolve<StuckAtOneLevelReminder>(), PlayerData.Coin);
        Assert.True(reminder.IsDue(NotifySystemRewardCondition.OnLevelWinNormalSequence));
        // The task isn't awaited here, because it only completes after "Claim" is tapped, and the
        // frames for that are run by the Until calls below.
        var given = reminder.Give(NotifySystemRewardCondition.OnLevelWinNormalSequence);
        game.Until(() => game.Finger.Sees("Claim"));
        game.Finger.Tap("Claim");
        game.Until(() => given.IsCompleted);
        // Looks at the number on the screen, not at the saved coins. With 100 coins before, it
        // must show 150.
        Assert.True(game.Finger.Sees($"{before + 50}"));
    }

    [Fact]
    public void WhoIsStuckIsOnlyRemindedIfThatIsAllowed()
    {
        using var game = new WholeGame(static () =>
        {
            (PlayerData.Progress, PlayerData.CurrentSession) = (5, DeviceClock.Now);
            LevelOptionsData.Instance.model.attemptNumber = 3;
            LevelOptionsData.SaveData();
        });
        game.OpenLobby();
        // The forbidden case comes first, since a reminder planned in the allowed case could still
        // be in the list and spoil the result. Assert.Equal goes through the lazy Select in this
        // order.
        Assert.Equal([false, true], new[] { false, true }.Select(IsPlannedIfAllowed));

        bool IsPlannedIfAllowed(bool isAllowed)
        {
            PlayerData.IsNotificationsOn = isAllowed;
            // Invoked again for each case, so that the reminders are planned under the setting
            // just made.
            SignalBus.Get<LoadingFinishedSignal>().Invoke();
            return game.Host.Part<PlannedReminders>().All.Any(static reminder => reminder.Title == "One more try?");
        }
    }
}

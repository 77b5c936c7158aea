/*
 * Plays on one device while the same player goes on elsewhere, and checks that the message
 * "Welcome back!" appears and which progress survives. Each test creates its own game and calls
 * GoOnElsewhere at the moment it is about: before a win, before quitting, after an offline win or
 * before the states are read. What happens here afterwards comes from an outdated device. The
 * tests then wait for the message and, where it matters, tap "Continue" and compare the player's
 * data.
 */
using Core.Event;
using Data.DataBaseNS;
using Modules.HoleGame.Runtime.Balance;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Tests.LevelScreens;

public sealed class PlayedElsewhereTests
{
    /// <summary>Each level fills a chest. The last one also brings the first boosters of a kind.</summary>
    [Theory]
    [InlineData(9, false)]
    [InlineData(19, true)]
    public void ThePrizesOfALevelStayWithIt(int level, bool bringsLimitlessLife)
    {
        using var events = new EventGame(level);
        events.EnterLevel();
        // Taken inside the level and before the other device plays on, so only the win can make
        // the difference.
        var (coins, boosters, stars) = Owned;
        events.GoOnElsewhere();
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        events.Until(() => events.Finger.Sees("Welcome back!"));
        events.Game.Host.Run(3);
        // Noted while the message is open. After "Continue", exactly these amounts must still be
        // there, neither taken back nor paid again.
        var won = Owned;
        Assert.True(won.Coins > coins && won.Boosters > boosters && won.Stars > stars, "the level has brought nothing");
        events.TapUntil(() => events.Finger.Sees("Play"), "Continue");
        // Winning level 9 leads to 10 without limitless life. Winning 19 leads to 20 and brings
        // it.
        Assert.Equal(
            (level + 1, won, bringsLimitlessLife), (PlayerData.Progress, Owned, LifeSystemData.IsInLimitlessLife()));
    }

    /// <summary>The backend refuses the lost life while the curtain closes.</summary>
    [Fact]
    public void AfterQuittingALevelTheLobbyExplainsAndTheGameContinues()
    {
        using var events = new EventGame();
        events.EnterLevel();
        events.TapUntil(() => events.Finger.Sees("Quit"), "Tap to go on", "Home", "gear");
        events.Game.Host.Run(1);
        // Comes when the question about quitting is already open, so the tap on "Quit" is the
        // first thing this device does too late.
        events.GoOnElsewhere();
        events.Finger.Tap("Quit");
        events.Until(() => events.Get<IGameStateManager>().GameState == GameState.LOBBY);
        events.Game.Host.Run(2);
        // The message must be open and reachable in the lobby, not hidden below something else. If
        // the tap fails, the text tells what the finger reaches.
        Assert.True(events.Finger.TryTap("Continue"), events.Finger.Reaches());
        events.Until(() => events.Finger.Sees("Play") && !events.Finger.Sees("Welcome back!"));
    }

    /// <summary>The backend doesn't know of these levels, and the next start here may be another player's.</summary>
    [Fact]
    public void SigningOutBeforeTheMessageKeepsLevelsWonOffline()
    {
        using var events = new EventGame(level: 6);
        events.Game.Account.SignIn("Anna");
        events.Game.Host.Run(3);
        // The order makes the case: the level is won offline, the other device plays on, and only
        // then does the connection return. So this device comes back with a win of its own and
        // outdated states.
        events.GoOffline();
        events.WinLevel();
        events.GoOnElsewhere();
        SignalBus.Get<WebSocketConnectedSignal>().Invoke();
        events.Until(() => events.Get<IOfflineService>().IsOnline);
        // Signs out as soon as the game is online, before the message is there. The message must
        // still come.
        PlayersAccount.SignOut();
        events.Until(() => events.Finger.Sees("Welcome back!"));
        events.Game.Host.Run(6);
        events.Game.Account.Change(() => events.Finger.Tap("Continue"));
        // One win from level 6 makes 7, and it must still be there after the account has changed.
        Assert.Equal(("", 7), (AuthStateData.Instance.UserId, PlayerData.Progress));
    }

    /// <summary>This happens if the connection opens only after the start has stopped waiting for the other device's states.</summary>
    [Fact]
    public void ADeviceThatHasntReadTheStatesDoesntChangeThem()
    {
        using var events = new EventGame();
        events.GoOnElsewhere();
        // The states are requested only after the other device has played, and the request must
        // have ended before the coins change.
        var fetch = events.Get<IStatesRepository>().RequestStates();
        events.Until(() => fetch.IsCompleted);
        // The change makes this device want to save. The message must then appear, since the
        // change is based on states it hasn't taken over.
        PlayerData.Coin += 10;
        events.Until(() => events.Finger.Sees("Welcome back!"));
    }

    /// <summary>
    /// Counted anew at each read, so a stored value is a snapshot. Boosters are the sum of both
    /// inventories, those for use in a level and those chosen before it. As a tuple, two snapshots
    /// compare by their numbers.
    /// </summary>
    private static (int Coins, int Boosters, int Stars) Owned => (
        PlayerData.Coin,
        BoosterData.Instance.model.InventoryData.Values.Sum(static booster => booster.Amount)
            + NewPreboosterData.Instance.model.InventoryData.Values.Sum(static booster => booster.Amount),
        NelvoApplication.RootContainer.Resolve<IHoleGameDataModel>().TotalStarsAmount);
}

/*
 * Plays the picnic through a simulated game: a test begins the event on the backend, joins it by
 * tapping, wins levels and compares the coin balance with the one it noted before. WinLevel raises
 * the win signal directly, while the EventGame helpers cover connections, other devices and the
 * clock. Progress and payment must survive restarts, late answers and a change of player, so
 * several tests restart or wait and then check the same balance again. The Join overloads bring a
 * game to the state in which the backend has confirmed the player.
 */
using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Features.Picnic;

namespace Nelvora.Features.Tests.Picnic;

public sealed class PicnicTests() : FeatureTests(typeof(PicnicLiveOp).Assembly)
{
    private const string Icon = PicnicIcon.Address;

    /// <summary>The shipped prize of the picnic, and the gifts of the level that is won meanwhile.</summary>
    private const int Prize = 150, LevelGift = 150;

    [Fact]
    public void JoiningAndWinningThreeLevelsPaysOnce()
    {
        using var events = new EventGame();
        events.Change("picnic", "begin");
        events.Until(() => events.Finger.Sees("Join"));
        // The line is cut before the tap, so the join is still unconfirmed when the first level is
        // won. That win has to count all the same, which "1/3" proves after the restart.
        events.CutLines();
        events.Tap("Join");
        events.Until(() => !events.Finger.Sees("Join"));
        // The backend hasn't answered yet.
        WinLevel();
        events.Until(() => events.Finger.Sees(Icon) && !events.Finger.Sees("!"));
        // The balance is noted after the first win, so the two wins that follow must add exactly
        // the 150 of the prize.
        var coins = PlayerData.Coin;
        events.Restart();
        events.Tap(Icon);
        // The condition also acts: once the progress is visible it taps OK, and the wait ends only
        // when that tap has found its button.
        events.Until(() => events.Finger.Sees("1/3") && events.TryTap("OK"));
        WinLevel();
        WinLevel();
        Assert.Equal(coins + Prize, PlayerData.Coin);
        events.Until(() => !events.Finger.Sees(Icon));

        // Another start and another win would reveal a prize that is paid twice or an icon that
        // comes back.
        events.Restart();
        WinLevel();
        Assert.False(events.Finger.Sees(Icon));
        Assert.Equal(coins + Prize, PlayerData.Coin);
    }

    [Fact]
    public void ThePicnicIsGoneWhenItsTimeIsUp()
    {
        using var events = new EventGame();
        events.Change("picnic", "begin");
        events.Until(() => events.Finger.Sees("Join"));
        events.LetPass(TimeSpan.FromDays(2));
        events.Until(() => !events.Finger.Sees("Join") && !events.Finger.Sees(Icon));
    }

    /// <summary>The picnic begins during a level, and the player returns from it without a connection.</summary>
    [Fact]
    public void AnInvitationThatNobodyHasSeenComesAtTheNextStart()
    {
        const string invitation = "Win 3 levels before the picnic ends!";
        using var events = new EventGame();
        // The level is entered before the picnic begins, so the invitation can't appear at once.
        // The five seconds after the beginning give the news time to arrive before the line goes.
        events.EnterLevel();
        events.Change("picnic", "begin");
        events.Game.Host.Run(5);
        events.GoOffline();
        events.WinRunningLevel();
        Assert.False(events.Finger.Sees(invitation));
        events.Restart();
        events.TapUntil(() => events.Finger.Sees(invitation), "OK", "Continue", "hand");
    }

    [Fact]
    public void AFailedAttemptToJoinIsExplained()
    {
        using var events = new EventGame();
        events.Change("picnic", "begin");
        events.Until(() => events.Finger.Sees("Join"));
        events.GoOffline();
        events.Tap("Join");
        events.Until(() => events.Finger.Sees("Connect to the internet!"));
        Assert.True(events.Finger.Sees(Icon));
    }

    [Fact]
    public void TheNextPlayerOnTheDeviceIsntPaid()
    {
        using var events = new EventGame();
        var account = events.Game.Account;
        account.SignIn("Papa");
        Join(events);
        account.Leave();
        account.Ask("Anna");
        account.Change(() => account.Answer("Continue"));
        events.Game.Host.Run(5);
        // This is read after the change of player. Three wins would complete the picnic for
        // somebody who had joined, so an unchanged balance shows that the first player's join
        // doesn't count here.
        var coins = PlayerData.Coin;
        for (var wins = 0; wins < 3; wins++)
            WinLevel();
        Assert.Equal(coins, PlayerData.Coin);
    }

    /// <summary>Levels that were won only on this device keep their prizes.</summary>
    [Fact]
    public void APrizeKeptWithItsLevelIsntPaidAgain_AfterThePlayerContinuedOnAnotherDevice()
    {
        using var events = Join();
        WinLevel();
        WinLevel();
        events.WinLevelWhileGoingOnElsewhere();
        var coins = PlayerData.Coin;
        // The balance itself is checked, not a difference: 150 + 150 = 300 is the least, and 449
        // the most, because a second prize would lead to 450.
        Assert.InRange(coins, LevelGift + Prize, LevelGift + 2 * Prize - 1);
        events.Game.Host.Run(3);
        WinLevel();
        Assert.Equal(coins, PlayerData.Coin);
    }

    /// <summary>The other device has won the same levels, but doesn't know of the prize.</summary>
    [Fact]
    public void APrizeThatIsGoneWithWhatWasPlayedOfflineComesAgain()
    {
        using var events = Join();
        var coins = PlayerData.Coin;
        events.GoOffline();
        for (var wins = 0; wins < 3; wins++)
            WinLevel();
        Assert.Equal(coins + Prize, PlayerData.Coin);
        events.GoOnElsewhere();
        events.Restart();
        // Going on elsewhere has replaced the balance, and the prize went with it. A single win
        // below brings it back, so the earlier wins still count and the player doesn't begin at
        // zero.
        Assert.Equal(coins, PlayerData.Coin);
        events.Game.Host.Run(5);
        events.Restart();
        events.Until(() => events.Finger.Sees(Icon));
        WinLevel();
        Assert.Equal(coins + Prize, PlayerData.Coin);
    }

    private static EventGame Join()
    {
        // The caller owns the game and has to dispose of it.
        var events = new EventGame();
        Join(events);
        return events;
    }

    /// <summary>The popup closes at once, but the player has joined only after the backend's answer, which also removes the icon's mark.</summary>
    private static void Join(EventGame events)
    {
        events.Change("picnic", "begin");
        events.Tap("Join");
        events.Until(() => events.Finger.Sees(Icon) && !events.Finger.Sees("Join") && !events.Finger.Sees("!"));
    }

    /// <summary>
    /// No level is played here. Handlers of the signal run inside SaveTogether. Tests that need a
    /// running level use EnterLevel and WinRunningLevel instead.
    /// </summary>
    private static void WinLevel() => BaseData.SaveTogether(static () => SignalBus.Get<PreLevelWinSignal>().Invoke(4, 5, LevelDifficulty.Normal));
}

/*
 * Follows a balloon trip from its start on the backend to the payment of its prizes, with
 * restarts, lost connections and passing time in between. Each test starts with Begin, which
 * starts a trip, stores its id in _trip and clears the greeting away; Play and the checks need
 * that id. Play reports won and lost levels to the attempt tracking without playing them, then
 * waits until points and lives are as expected. After that the tests act through the finger,
 * signals or services, and compare coins, waiting prizes or visible texts.
 */
using System.Diagnostics;
using Core.Event;
using Data.DataBaseNS;
using Modules.Level.Scripts;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.GenericProgressLiveOp.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.DeliveryGuarantee;

namespace Nelvora.Features.Tests.MissionTrack;

/// <summary>Tests the whole game with its backend. The first cloud is two levels up, the second five.</summary>
public sealed class BalloonTripTests() : FeatureTests(typeof(GenericProgressLiveOp).Assembly)
{
    private const string Icon = GenericProgressIconView.Address;

    /// <summary>The shipped prize of the first cloud.</summary>
    private const int Prize = 50;

    /// <summary>
    /// Empty until Begin has found the trip. Anything that asks for the trip's state or prizes must
    /// come after it.
    /// </summary>
    private string _trip = "";

    [Fact]
    public void WonLevelsLiftTheDuckAndLostOnesPopItsBalloons()
    {
        using var events = Begin();
        Play(events, "WW", points: 2, lives: 3);
        // The duck stands on the first cloud, where a lost level costs no balloon.
        Play(events, "L", points: 2, lives: 3);
        // The win leaves the cloud, so a loss could cost a balloon now, but a lost daily level
        // doesn't count.
        Play(events, "WD", points: 3, lives: 3);
        Play(events, "WLL", points: 4, lives: 1);
        // This takes the last balloon. The duck falls from 4 to the cloud at 2 and has all three
        // balloons again.
        Play(events, "L", points: 2, lives: 3);
        Play(events, "WWL", points: 4, lives: 2);
        // Five points are the second cloud, and reaching it brings back the balloon that was lost
        // on the way.
        Play(events, "W", points: 5, lives: 3);
    }

    [Fact]
    public void ACloudPaysOnce_EvenAfterAFall()
    {
        using var events = Begin();
        var coins = PlayerData.Coin;
        // Three wins lead past the first cloud, three losses back down to it, and two more wins
        // past it again. That gives 4 points, and the last loss leaves 2 balloons.
        Play(events, "WWWLLLWWL", points: 4, lives: 2);
        events.TapUntil(() => PlayerData.Coin > coins, "Collect", "OK", "info", Icon);
        events.Tap("Continue");
        events.Game.Host.Run(3);
        events.Game.AssertTold(
            "special_event_activated", "badge_in", "badge_clicked", "special_event_popup_displayed",
            "special_event_popup_clicked", "special_event_mission_completed");
        // A prize that still counted as waiting would be offered again at the next start. The sum
        // must be exactly one prize, not just higher than before.
        events.Restart();
        events.Game.Host.Run(3);
        Assert.Equal(coins + Prize, PlayerData.Coin);
    }

    /// <summary>Four clouds further up, the prize would be out of sight, and so would the next goal.</summary>
    [Fact]
    public void TheWayOpensWhereTheOldestPrizeWaits_AndGoesBackToTheDuckAsTheyAreTaken()
    {
        using var events = Begin();
        Play(events, "WWWWWWWWWWWW", points: 12, lives: 3);
        events.TapUntil(() => events.Finger.Sees("0/4"), "OK", "info", Icon);
        // The counter of the next goal, "0/4", comes into sight first and must then leave it, as
        // the view moves to the oldest prize. That prize, of mission 0, must still be waiting at
        // this point.
        events.Until(() => !events.Finger.Sees("0/4"));
        Assert.Contains(0, events.Get<IGenericProgressRewardsService>().GetUnclaimedMissions(_trip));
        events.TapUntil(() => !events.Get<IGenericProgressRewardsService>().GetUnclaimedMissions(_trip).Contains(0), "Collect", "OK", "info", Icon);
        // Taking the first prize isn't enough to return to the duck, since other prizes still wait
        // further up. Only as those are taken may the next goal appear.
        Assert.False(events.Finger.Sees("0/4"));
        events.TapUntil(() => events.Finger.Sees("0/4"), "Collect", "OK");
    }

    [Fact]
    public void ReportsTellFromThenOnIntoWhichPrizeThePlayerHasLooked()
    {
        using var events = Begin();
        // The result is dropped on purpose: the call itself makes the service remember mission 3,
        // and the report of the next click must name it.
        events.Get<IGenericProgressAnalyticsService>().GetTooltipAnalyticData(_trip, 3);
        SignalBus.Get<GenericProgressIconClickedSignal>().Invoke(_trip);
        Assert.Equal([3], events.Told("badge_clicked", "mission_index_clicked"));
    }

    [Fact]
    public void ClosingTheTripWhileItOpensStopsItsAnimations()
    {
        using var events = Begin();
        GenericProgressPopupView? popup = null;
        // The popup is caught as soon as it exists, before it has finished opening, and is closed
        // at once. The three seconds that follow let an animation that still runs write its error
        // to the log.
        events.TapUntil(() => (popup = events.Game.Host.World.Find<GenericProgressPopupView>()) != null, "OK", "close", Icon);
        popup!.Close();
        events.Game.Host.Run(3);
        Assert.DoesNotContain(events.Game.Errors, static error => error.Contains("ShowProgress"));
    }

    [Fact]
    public void WhenTheTimeIsUpWhatWaitsIsGiven()
    {
        using var events = Begin();
        var coins = PlayerData.Coin;
        Play(events, "WW", points: 2, lives: 3);
        // Three days are enough for the trip to end while the lobby is open and the first cloud's
        // prize hasn't been taken.
        events.LetPass(TimeSpan.FromDays(3));
        events.Until(() => events.Finger.Sees("Time is up!"));
        events.TapUntil(() => !events.Finger.Sees(Icon), "Collect all", "Claim", "Tap to collect", "Continue");
        Assert.Equal(coins + Prize, PlayerData.Coin);
    }

    [Fact]
    public void WhoReturnsSoonAfterTheEndSeesOnceHowItHasEnded()
    {
        using var events = Begin();
        Play(events, "WW", points: 2, lives: 3);
        // The game is closed before the time passes, so the end of the trip falls into a time when
        // nothing runs. The next start has to find out about it.
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(3.1));
        events.Game.OpenLobby();
        events.Until(() => events.Finger.Sees("Time is up!"));
        events.TapUntil(() => !events.Finger.Sees(Icon), "Collect all", "Claim", "Tap to collect", "Continue");
        // The end was shown and its prize taken, so one more start must not bring the trip back.
        events.Restart();
        events.Game.Host.Run(5);
        Assert.DoesNotContain(_trip, events.Get<IGenericProgressService>().States.Keys);
    }

    /// <summary>Each new connection brings a new list of events, which no longer has the trip.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WaitingPrizesArePaidEvenIfTheTripEndsWhileTheGameSleeps(bool isInLevel)
    {
        using var events = Begin();
        Play(events, "WW", points: 2, lives: 3);
        // The prize has to be registered as waiting before the trip ends. Otherwise there would be
        // nothing to lose, and the last check would pass at once.
        events.Until(() => Waiting() == 1);
        if (isInLevel)
            events.EnterLevel();
        events.LetPass(TimeSpan.FromDays(3.1));
        // Asks for the list of events at once, so the test needn't wait for the game to do it by
        // itself.
        SignalBus.Get<UpdateLiveOpsSignal>().Invoke();
        events.Game.Host.Run(3);
        if (isInLevel)
            LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        // The labels cover both ways, out of a level and straight from the lobby. Not each of them
        // appears in each case.
        events.TapUntil(() => Waiting() == 0, "Collect all", "Claim", "Tap to collect", "Tap to go on", "hand", "Continue", "OK");

        int Waiting() => events.Get<ILiveOpsRewardsService>().GetPendingRewardsOfEvent(_trip).Count;
    }

    /// <summary>They are there again at the next start, and the prizes with them.</summary>
    [Fact]
    public void ATripWhosePicturesCantBeLoadedIsntSaidToBeOver()
    {
        using var events = Begin();
        Play(events, "WW", points: 2, lives: 3);
        events.Game.End();
        // The pictures must be gone before the lobby opens, since opening it is what loads them.
        events.LoseLooks();
        events.Game.OpenLobby();
        events.Until(() => events.Get<ILiveOpsRewardsService>().GetPendingRewardsOfEvent(_trip).Count == 1);
        // That a text doesn't come can't be waited for, so the game gets five seconds in which it
        // could show it.
        events.Game.Host.Run(5);
        Assert.False(events.Finger.Sees("The trip is over. These prizes are yours:"));
    }

    [Fact]
    public void TheTripsPrizesComeAfterTheNextLevelIfThePlayerPlaysOn()
    {
        using var events = Begin();
        Play(events, "WW", points: 2, lives: 3);
        events.TapUntil(static () => !UIContainer.Instance!.HasPopupOverLobby, "close", "OK");
        var queue = events.Get<IActionSequencerService>();
        // While the queue stands still, the end of the trip can't be announced in the lobby. It is
        // resumed only inside the level, so the message has to wait for the return, which here
        // follows a lost level.
        queue.Pause(this);
        events.LetPass(TimeSpan.FromDays(3));
        events.Game.Host.Run(2);
        events.EnterLevel();
        queue.Resume(this);
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelFailed);
        events.TapUntil(() => events.Finger.Sees("The trip is over. These prizes are yours:"), "Tap to go on", "hand");
    }

    [Fact]
    public void WithoutAConnectionTheDuckIsWhereItWas()
    {
        using var events = Begin();
        Play(events, "WWW", points: 3, lives: 3);
        events.Game.End();
        // The backend can't be asked now, so the three points must come from what the device has
        // kept.
        events.StartWithoutLine();
        events.Until(() => events.Get<IGenericProgressService>().GetData(_trip)?.State?.CurrentAmount == 3);
    }

    /// <summary>Otherwise its prizes could be won again.</summary>
    [Fact]
    public void ATripThatEndedOnABrokenLineDoesNotComeBackWithTheNextStart()
    {
        using var events = Begin();
        var unsent = events.Game.PathOf("OfflineBuffer.json");
        events.CutLines();
        events.Until(() => !events.Get<IWebSocketService>().IsOpen);
        // The line is already cut, so the message about the end can't leave at once and has to be
        // kept for later.
        events.Get<ILiveOpsActivationService>().DeactivateLiveOps(_trip, null, completed: true);
        // It is on the disk, or the connection is back and the backend has it.
        events.Until(
            () => (File.Exists(unsent) && File.ReadAllText(unsent).Contains(LiveOpsActivationService.DEACTIVATE_ACTION))
                || !events.Get<IWebSocketDeliveryGuaranteeService>().GetBuffer().Any());
        // The game dies without an orderly end. What is only in its memory is lost, which is why
        // the message had to be on the disk or delivered before.
        events.Game.DieHere();
        events.Restart();
        events.Game.Host.Run(5);
        Assert.DoesNotContain(_trip, events.Get<IGenericProgressService>().States.Keys);
    }

    [Fact]
    public void AMissionThatIsNotOnTheTrackIsAnErrorAndIsntReported()
    {
        const string report = "special_event_mission_completed";
        using var events = Begin();
        // The track has no mission 99. The signal must not throw here: the error goes to the log
        // and no report is sent.
        SignalBus.Get<GenericProgressMissionCompletedShownSignal>().Invoke(_trip, 99);
        Assert.DoesNotContain(report, events.Game.Told);
        events.Game.AssertFailed("Error reporting OnGenericProgressMissionCompletedShown");
    }

    /// <summary>
    /// Returns a game whose lobby shows the trip's icon and no greeting. The caller owns it and has
    /// to dispose it.
    /// </summary>
    private EventGame Begin()
    {
        var events = new EventGame(level: 52);
        events.Change("balloonTrip", "begin");
        // A trip that was started by hand has its start time as its number.
        events.Until(
            () => (_trip = events.Get<IGenericProgressService>()
                .States.Keys.FirstOrDefault(static id => id.Length > "balloonTrip-".Length + 10, "")).Length > 0);
        events.Until(() => events.Finger.Sees(Icon));
        // Otherwise it would depend on the machine whether levels are won before the greeting, which then doesn't come.
        events.Tap("Continue");
        events.Game.Host.Run(2);
        return events;
    }

    /// <param name="levels">W for a won level, L for a lost one, D for a lost daily level.</param>
    private void Play(EventGame events, string levels, int points, int lives)
    {
        var attempts = events.Get<ILevelAttemptTrackingService>();
        foreach (var level in levels)
        {
            // The kind of level is all that distinguishes D from L. Both end in the same call for
            // a failed attempt.
            attempts.AttemptStarted(level == 'D' ? new DailyPuzzleProgressionStrategy() : new RegularProgressionLevelStrategy());
            if (level == 'W')
                attempts.AttemptSucceedLevel(null, 0);
            else
                attempts.AttemptFailedOrCancelLevel(null);
        }
        GenericProgressStateData? state = null;
        // The backend's clock differs from the game's.
        var (until, begun) = (events.Game.Host.Clock.Now + 5, Stopwatch.StartNew());
        // The wait also ends without the expected values, once five seconds of the game and ten
        // real ones are over. Then the comparison below names the values that were found instead
        // of a mere timeout.
        events.Until(() =>
            (state = events.Get<IGenericProgressService>().GetData(_trip)?.State)?.CurrentAmount == points
            && GenericProgressLifeData.Of(state)?.LifeItem == lives
            || (events.Game.Host.Clock.Now > until && begun.Elapsed.TotalSeconds > 10));
        Assert.Equal((points, lives), (state?.CurrentAmount, GenericProgressLifeData.Of(state)?.LifeItem));
    }
}

/*
 * Plays the whole game at the point where a player runs out of levels and goes on with rounds, up
 * to the score in the world's leaderboard. Some tests block the last content pack by moving its
 * release time, enter the rounds, and release the levels again to see whether a win counts as a
 * round or as a level. Others break off a round, continue on another device, or let the scripted
 * player go through. Many steps end some frames later, so the tests wait for a condition instead
 * of reading a value at once.
 */
using Core.Analytics;
using Core.Event;
using Data.DataBaseNS;
using Levels;
using Modules.HoleGame.Runtime.Balance;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Features.Masters.Boards;
using Nelvora.Game.Autoplay;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Levels;
using Nelvora.Game.Levels.Recovery;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Masters;
using Nelvora.Game.Outside;

namespace Nelvora.Features.Tests.Masters;

/// <summary>From the last level to the world's leaderboard, in the whole game.</summary>
public sealed class MastersTests() : FeatureTests(typeof(NelvoMasterController).Assembly)
{
    private const int LastLevel = 60;

    [Fact]
    public void BehindTheLastLevelTheRoundsBeginAtOnce_AndTheTablesKnowThePlayer()
    {
        using var events = new EventGame(LastLevel);
        // The backend runs on this computer, and needs no network.
        GameHost.Current.Part<DeviceServices>().ForcedReachability = Reachability.None;
        var (masters, progress) = (events.Get<NelvoMasterController>(), events.Get<INelvoMasterProgressService>());
        // HasJoined is passed as a method, so it is asked again after each step rather than once
        // before the first tap.
        events.TapUntil(progress.HasJoined, "Continue", "Nelvora Masters");
        events.Until(() => events.Finger.Sees("Round 1"));

        // Both tables must contain the player before the rows are counted, since they may arrive
        // at different times.
        events.Until(() => masters.LeaderboardState.TryGetPlayerInWorld(out _) && masters.LeaderboardState.TryGetPlayerInCountry(out _));
        Assert.Equal(201, masters.LeaderboardState.WorldPlayers.Count);

        events.Get<IHoleGameDataModel>().AddStars(3);
        events.WinLevel();
        Assert.Equal(1, progress.GetProgress());
        // The score of 6 is made of the 3 stars added above and 3 for the win. It has to travel
        // through the backend, so it is waited for.
        events.Until(() => masters.LeaderboardState.TryGetPlayerInWorld(out var own) && own!.TotalScore == 6);
        events.Until(() => events.Finger.Sees("Round 2"));

        var told = new Dictionary<string, object?>();
        Array.ForEach(events.Get<IEventKeys[]>(), keys => keys.AddTo(told));
        Assert.Equal((true, 1), (told["ever_in_jx"], told["round_progress"]));
        // The reported progress stays at 60, because a won round raises round_progress and not the
        // player's level progress.
        Assert.Contains(events.Get<OutsideServices>().Last, static call =>
            call is { What: "level_event_jx", Values: var values } && values.Contains("\"Lotus\":") && values.Contains("\"progress\":60"));
    }

    /// <summary>New levels are released while the player plays a round.</summary>
    [Fact]
    public void PlayingNewLevelsAfterARoundMakesProgressInThem()
    {
        const int firstOfLastPack = 45;
        using var events = new EventGame(firstOfLastPack);
        var pack = events.Get<IContentPacksDataController>().ContentPacksConfig.Find(static pack => pack.fromLevel == firstOfLastPack)!;
        // The player stands exactly at the first level of this pack. Putting its release as far
        // away as possible leaves no level to play, which is what opens the way to the rounds.
        pack.releaseTime = long.MaxValue;
        events.Get<IContentBlockService>().EnterEGT();
        events.EnterLevel();
        Assert.True(events.Finger.Sees("Round 1"));

        // The pack is released while the round is still open. Quitting and restarting must then
        // start a level, so the win raises the progress from 45 to 46. Had a round been started
        // again, the progress would stay at 45.
        pack.releaseTime = null;
        new QuitLevelCommand().Execute();
        new RestartEndPointCommand(ButtonLocation.Other, GameState.NORMALSEQUENCE).Execute();
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        Assert.Equal(firstOfLastPack + 1, PlayerData.Progress);
    }

    /// <summary>New levels are there after the start, and the interrupted round isn't one of them.</summary>
    [Fact]
    public void ARoundThatWasBrokenOffIsPlayedToItsEndThoughNewLevelsHaveCome()
    {
        const int firstOfLastPack = 45;
        using var events = new EventGame(firstOfLastPack);
        events.Get<IContentPacksDataController>()
            .ContentPacksConfig.Find(static pack => pack.fromLevel == firstOfLastPack)!.releaseTime = long.MaxValue;
        events.Get<IContentBlockService>().EnterEGT();
        events.EnterLevel();
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        var isKept = false;
        // The subscription comes before the taps, so that the save can't be missed. The game may
        // be ended only after the snapshot was saved, or the next start would have nothing to
        // recover. The same local function is used to unsubscribe, which is what makes the bus
        // find it again.
        SignalBus.Get<LevelRecoverySnapShotSavedSignal>().Subscribe(Note);
        events.TapUntil(() => isKept, "Tap to go on");
        SignalBus.Get<LevelRecoverySnapShotSavedSignal>().Unsubscribe(Note);
        events.Game.End();

        events.Game.Start();
        events.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        // A progress of 45 would be shown as Level 46 if the new pack had been started instead of
        // the interrupted round.
        Assert.Equal((true, false), (events.Finger.Sees("Nelvora Masters"), events.Finger.Sees("Level 46")));
        var coins = PlayerData.Coin;
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        events.TapUntil(() => events.Finger.Sees("Play"), "Tap to collect", "Tap to go on", "OK", "Continue");
        // The recovered round pays its coins but leaves the progress at 45. The next win is the
        // first that counts as a level.
        Assert.Equal((firstOfLastPack, coins + PaidFor(events)), (PlayerData.Progress, PlayerData.Coin));
        events.WinLevel();
        Assert.Equal(firstOfLastPack + 1, PlayerData.Progress);

        void Note(string result, string error) => isKept = true;
    }

    [Fact]
    public void ARoundAndItsPrizesAreKept_AfterThePlayerContinuedOnAnotherDevice()
    {
        using var events = new EventGame(LastLevel);
        events.Get<IContentBlockService>().EnterEGT();
        events.WinLevel();
        // Taken after the first round, so that the comparison below covers only the second one.
        // Its prize must be there exactly once, with 3 stars and the coins of one win, although
        // the player went on elsewhere meanwhile.
        var (coins, stars) = Owned();
        events.WinLevelWhileGoingOnElsewhere();
        Assert.Equal((2, (coins + PaidFor(events), stars + 3)), (PlayerData.Round, Owned()));

        (int Coins, int Stars) Owned() => (PlayerData.Coin, events.Get<IHoleGameDataModel>().TotalStarsAmount);
    }

    private static int PaidFor(EventGame events) => events.Get<IHoleGameConfigService>().GetLevelCoins(default);

    /// <summary>The scripted player once opened and closed the gate forever.</summary>
    [Fact]
    public void TheScriptedPlayerGoesThroughTheGateToo()
    {
        using var events = new EventGame(LastLevel);
        // Play is started without being awaited. It advances while Until runs the game, so the
        // test must keep waiting for the round instead of asking at once.
        new ScriptedPlayer(events.Game.Host, levels: 1, static _ => { }).Play().Forget();
        events.Until(() => LevelManager.Instance is { levelState: LevelState.InLevel } && events.Finger.Sees("Round 1"));
        Assert.True(events.Get<INelvoMasterProgressService>().HasJoined());
    }
}

/*
 * Drives the running game by simulated taps and frames: Win goes from the lobby into a level and
 * ends it as won, and the tests then compare what the screen shows with what the player's data
 * holds. Player data, services and signals are static, so the tests read and set them directly.
 * Win has to run before anything that needs a screen, because it opens the lobby. Listeners that
 * must hear the win itself are registered before it.
 */
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Analytics.Scripts.Model;
using Modules.Reward.Scripts.Coin;
using Modules.Reward.Scripts.NelvoPassCup;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.Rewards.ContentChests;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.LevelScreens;

/// <summary>
/// Tests the whole game, without a window: a level of the other manager is won while the newer win screen and the newer offers are switched off.
/// </summary>
public sealed class OlderWinScreenTests : IDisposable
{
    private readonly WholeGame _game = new(static () => PlayerData.Progress = 10);

    /// <summary>
    /// Returns two seconds after "Continue" has appeared, so a test can tap at once. The wait only
    /// asks for that word, so it also ends on a win screen other than the older one.
    /// </summary>
    private void Win(string manager = "LifeSystemLevelManager")
    {
        _game.OpenLobby();
        GameStateManager.Instance!.holeGameLevelManagerSo = manager;
        _game.Finger.Tap("Play");
        _game.Host.Run(2);
        _game.Finger.Tap("Play");
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        // Both switches are set while the level already runs and before LevelWin, so the win finds
        // them in place.
        ServiceLocator.Get<IConfigDefaultsService>()!.Init(new() { ["new_level_complete_screen_510"] = false }, null);
        TimedRewardedButtonsData.Config.impressionsPerDay = 1;
        _game.Host.Run(2);
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        _game.Until(() => _game.Finger.Sees("Continue"));
        _game.Host.Run(2);
    }

    public void Dispose()
    {
        // Runs after each test, so an error during the run fails a test whose own checks have
        // passed.
        Assert.Empty(_game.Errors);
        _game.Dispose();
    }

    /// <summary>The older screen can't show everything that a board gives.</summary>
    [Fact]
    public void TheHolesLevelsNeverEndInIt()
    {
        Win("HoleGameLevelManager");
        Assert.False(UIContainer.Instance!.screenManager!.IsScreenActive("WinScreen"));
    }

    /// <summary>The next win begins another one.</summary>
    [Fact]
    public void TheFullJourneyChestIsPaidWithTheWin()
    {
        Win();
        // From a stored progress of 0, the arguments must still report 10 of 10: the win shows the
        // chest it has filled, not the empty start of the next one.
        ContentChestData.Instance.model.offSeasonLevelProgress = 0;
        var coins = PlayerData.Coin;
        var won = new WinScreenArguments(new CoinReward(0, 1), new NelvoPassCupReward(0, 1), 1, isOffSeason: true);
        NelvoApplication.RootContainer.Resolve<IWinScreenRevampService>().TakeChests(won, null);
        Assert.True(PlayerData.Coin >= coins + 100);
        Assert.Equal((10, 10), won.ContentChest!.CurrentProgress);
        Assert.Equal([100], won.ContentChest.Gifts!.Select(static gift => gift.amount));
    }

    [Fact]
    public void AVideoMultipliesTheCoinsOnce_IfItIsSeenToItsEnd()
    {
        // Leaving the video early must keep the coins as they were and let "Claim" be tapped
        // again. Seeing it to its end must raise them and take the button away.
        Win();
        var coins = PlayerData.Coin;
        _game.Finger.Tap("Claim");
        _game.Host.Run(2);
        _game.Finger.Tap("close");
        _game.Host.Run(1);
        _game.Finger.Tap("Leave without it");
        _game.Host.Run(4);
        Assert.Equal(coins, PlayerData.Coin);

        _game.Finger.Tap("Claim");
        _game.Host.Run(0.5f);
        // While the video is under way, a second tap must find no button, or one win could be
        // multiplied twice.
        Assert.False(_game.Finger.TryTap("Claim"));
        _game.Until(() => _game.Finger.Sees("Take it"));
        _game.Finger.Tap("Take it");
        _game.Host.Run(2);
        Assert.True(PlayerData.Coin > coins);
        Assert.False(_game.Finger.Sees("Claim"));
    }

    [Fact]
    public void TheWinScreenLeadsHome_AndReportsTheFirstVisitOnce()
    {
        var (visits, steps, signals) = (new List<FtueEventData>(), new List<int>(), new Listeners());
        // Steps are recorded from before the win, but visits only after it, so just the way home
        // can add a visit.
        signals.Listen<LevelWinStepSignal>((int step, string _) => steps.Add(step));
        Win();
        signals.Listen<FtueStepCompletedAnalyticSignal>(visits.Add);
        PlayerData.Progress = 2;
        _game.Finger.Tap("Continue");
        _game.Until(() => _game.Finger.Sees("Play"));
        signals.End();
        Assert.Single(visits);
        // Steps up to 11 are left out. The rest must come in this order, without a 14 and without
        // repeats.
        Assert.Equal([12, 13, 15, 16], steps.Where(static step => step > 11));
    }
}

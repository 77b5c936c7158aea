/*
 * Carries a won level from the last move to the win screen. LevelWin lets only a running level
 * through; Win then stops play, and Record saves progress and prizes in one write before anything
 * is animated. After the wait for late items, Win adds the in-level gains to the screen's
 * arguments, closes the play screens and shows the win screen. _winScreenArguments links these
 * steps: PreLevelWin replaces the object, and later steps fill it, so nothing may be set on it
 * earlier. The virtual methods let a derived manager change single steps.
 */
using Analytics.GameStats;
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels.Difficulty;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Balance;
using Modules.Level.Scripts.Service;
using Modules.Level.Scripts;
using Modules.NelvoPass.Scripts;
using Modules.Prebooster;
using Modules.Reward.Scripts.Coin;
using Modules.Reward.Scripts.NelvoPassCup;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Prizes;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.LevelScreens.Win;
using Nelvora.Game.Replication;
using Nelvora.Game.Rewards.ContentChests;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using LevelResultKind = Nelvora.Game.Levels.LevelResultKind;
using PreboosterResult = Modules.Prebooster.LevelResultKind;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>A won level: progress and prizes at once, then a moment to enjoy, then the win screen.</summary>
public partial class HoleGameLevelManager
{
    private static readonly AddressableAsset HoleWinScreen = new("WinScreenHole");

    /// <summary>
    /// Zero coins and cups at multiplier 1, so that Record and the win screen have something to
    /// read if PreLevelWin fails before it sets the real arguments.
    /// </summary>
    private WinScreenArguments _winScreenArguments = new(new CoinReward(0, 1), new NelvoPassCupReward(0, 1), 1, isOffSeason: false);
    /// <summary>
    /// Set by OnGoalsReached just before it calls LevelWin; a bonus level whose time is up gives 1.
    /// </summary>
    private float _waitBeforeShowingWinScreen;
    private IWinScreenRevampService _winScreens = null!;
    private IRewardMultiplierService _multiplier = null!;
    private ILevelDifficultyService _difficulty = null!;
    private IConfigDefaultsService _toggles = null!;
    /// <summary>
    /// Null if none is injected; it is passed on to the cup reward as it is.
    /// </summary>
    private IWeeklyPass? _weeklyPass;
    private ILevelAttemptController _levelAttemptController = null!;
    private ILevelAttemptNumberService _levelAttemptNumberService = null!;
    private IHoleGameStarsController _holeGameStarsController = null!;
    private IHoleGameDataModel _holeGameDataModel = null!;

    [Inject]
    public void ReceivePrizes(
        IWinScreenRevampService winScreens, IRewardMultiplierService multiplier, ILevelDifficultyService difficulty, IConfigDefaultsService toggles,
        IWeeklyPass? weeklyPass = null) =>
        (_winScreens, _multiplier, _difficulty, _toggles, _weeklyPass) = (winScreens, multiplier, difficulty, toggles, weeklyPass);

    [Inject]
    public void ReceiveCounts(
        ILevelAttemptController attempts, ILevelAttemptNumberService attemptNumber, IHoleGameStarsController stars, IHoleGameDataModel totals) =>
        (_levelAttemptController, _levelAttemptNumberService, _holeGameStarsController, _holeGameDataModel) =
            (attempts, attemptNumber, stars, totals);

    /// <summary>Null for the usual win screen.</summary>
    protected virtual IAsset? WinScreen => HoleWinScreen;

    private LevelDifficulty Difficulty => _difficulty.GetLevelDifficultyForProgress();

    public override void LevelWin(LevelWinParams won)
    {
        // Record moves levelState to LevelWon, so a second win, or a loss that comes after it, is
        // ignored. The caller doesn't wait for Win to finish.
        if (levelState == LevelState.InLevel)
            Win(won).Forget();
    }

    private async Task Win(LevelWinParams won)
    {
        StopPlay();
        // Both steps go into one save, so progress and prizes can't be stored without each other.
        BaseData.SaveTogether(() =>
        {
            Try(() => _levelPrizes.Keep(() => Record(won)));
            // Has to follow Record, which sets levelState to LevelWon; run earlier, it would note
            // the level as still being played.
            Try(() => LevelHistoryData.SetLevelStateOfLastLevelHistory(levelState));
        });
        Try(() => LevelController.LevelWin(won));
        Try(() => LevelHistoryData.OnLevelWin(won));
        Try(GameStatsManager.OnLevelWon);
        Try(UpdateBalancing);
        // Set only now because PreLevelWin, called through Record, replaces the arguments object;
        // a flag set before would be lost.
        _winScreenArguments.IsBonusLevel = _holeGameController.CurrentLevelState?.IsBonusLevel == true;
        await _prizes.HandleLateConsumeItems(_waitBeforeShowingWinScreen, _winScreenArguments.IsBonusLevel, _levelPrizes.KeepMore);
        // These three are read after the wait, so that whatever was added during it appears on the
        // win screen too.
        _winScreenArguments.CollectedGoldenTileCount = _prizes.GoldenTiles;
        _winScreenArguments.InLevelCoins = _prizes.Coins;
        _winScreenArguments.InLevelPacks = _prizes.Packs;
        CloseScreens();
        ShowWinScreen();
        Try(SignalBus.Get<LevelWonSignal>().Invoke);
        Try(SignalBus.Get<LevelAttemptOverSignal>().Invoke);
        // Comes last, so the level's signal handlers stay subscribed through the wait and the two
        // signals above.
        UnsubscribeLevelSignals();
    }

    protected virtual void StopPlay()
    {
        Try(BeforeLevelWon);
        Try(SignalBus.Get<TriggerLevelWinSignal>().Invoke);
        Try(SignalBus.Get<LevelPauseSignal>().Invoke);
    }

    protected virtual void IncreaseProgress() => Try(new DefaultOnLevelWinComponent(_snapshotProvider).IncreaseProgress);

    protected virtual void TellOfWin(LevelWinParams won) => EventManager.InvokeLevelWonEvent(won, _logger);

    protected virtual void EndStreaks()
    {
        // A negative Round counts as 0: Progress 120 with Round -1 gives 120, with Round 3 gives
        // 123. Record calls this after IncreaseProgress, so Progress is read after that step.
        _winScreenArguments.WinScreenAction = new WinScreenFlowController()
            .GetCurrentWinScreenAction(PlayerData.Progress + Math.Max(PlayerData.Round, 0));
        _levelWinStreakService?.ValidateActiveStatusOnProgressUpdated();
        _multiplier.EndLevel();
    }

    /// <summary>The confetti falls on and the counters stay readable until the win screen covers them.</summary>
    protected virtual void CloseScreens()
    {
        // The play screen gets the win screen's opening time for its closing; the call below then
        // closes the screens in general.
        Try(() => Screens?.CloseScreen(PlayScreen, new CloseScreenArguments(WinScreenRevamp.OpeningSeconds)));
        Try(() => Screens?.CloseAllScreens());
    }

    protected virtual void ShowWinScreen()
    {
        // Sent after Record's save has ended and the late items are handled, so the backend gets
        // the state with the win in it.
        Try(SignalBus.Get<ReplicateStateToBackendSignal>().Invoke);
        _winScreens.Show(_winScreenArguments, WinScreen);
    }

    /// <summary>Reports a step of the win. The names are old: no step updates or sends what its name says.</summary>
    protected void ReportStep(int step, string name) => Try(() => SignalBus.Get<LevelWinStepSignal>().Invoke(step, name));

    /// <summary>Saves everything that the win brings, so that the player has it whatever happens to the animations that follow.</summary>
    private void Record(LevelWinParams won)
    {
        Try(() => _generalLevelWinStreakService?.IncrementStep());
        Try(() => _levelWinStreakService?.IncrementStep());
        // Must run before the two steps that follow: it reads the attempt number for the cups and
        // announces the progress as it was before the win.
        Try(() => PreLevelWin(won));
        Try(() => _levelAttemptNumberService.ResetLevelAttemptNumber());
        IncreaseProgress();
        TellOfWin(won);
        Try(new LevelResultCommand(LevelKind.Normal, LevelResultKind.Win).Execute);
        Try(SignalBus.Get<LevelConcludedSignal>().Invoke);
        // From here on LevelWin and LevelFail do nothing, and the history written after Record
        // gets the won state.
        levelState = LevelState.LevelWon;
        Try(EndStreaks);
        // Uses the multiplier that PreLevelWin put into the arguments, so it can't move ahead of
        // that call.
        _prizes.Give(_winScreenArguments.Multiplier);
        Try(new PreboosterInventoryOnLevelResultCommand(PreboosterResult.Win).Execute);
        Try(() => _winScreens.TakeChests(_winScreenArguments, WinScreen));
    }

    /// <summary>Pays the coins and cups for the win, and notes them for the win screen.</summary>
    private void PreLevelWin(LevelWinParams won)
    {
        GameStatsManager.PreLevelWon();
        // Progress hasn't been raised yet: at 41 the listeners get 41 and 42. Each listener is
        // invoked with the logger at hand.
        Try(() => SignalBus.Get<PreLevelWinSignal>().InvokeEach(_logger, PlayerData.Progress, PlayerData.Progress + 1, Difficulty));
        var multiplier = _multiplier.GetMultiplier();
        // The claimable cups depend on the attempt number, which Record resets right after this
        // method.
        var claimableCups = PassCups.GetClaimableCupsAccordingToRetryCountInLevel(_levelAttemptNumberService.GetLevelAttemptNumber());
        var cups = new NelvoPassCupReward(claimableCups, multiplier) { Pass = _weeklyPass };
        Try(cups.Apply);
        ReportStep(1, "update_nelvo_pass");
        // The toggle affects coins only. With a multiplier of 2, the coin reward is built with 1
        // if it is on and with 2 if it is off, while the cups get 2 either way.
        var keepsCoins = _toggles.GetToggle("disable_legacy_coin_multiply");
        var coins = new CoinReward(_settings.GetLevelCoins(Difficulty), keepsCoins ? 1 : multiplier);
        // Replaces the arguments of the field as a whole. IncreaseOneLevelCount also advances the
        // chest's count, so this line must run once per win.
        _winScreenArguments = new WinScreenArguments(coins, cups, multiplier, ContentChestData.IncreaseOneLevelCount());
        // The report includes what the player had before.
        Try(() => WonPrizes.Report(coins.GetTotalAmount(), InventoryUpdateReason.PerProgress, $"{won.GameState}"));
        // Paid after the report above: paid earlier, these coins would already be part of what the
        // player had. A reward of 0 isn't paid.
        if (coins.Amount > 0)
            _prizes.Pay(coins);
        if (multiplier > 1)
            Try(() => _levelAnalytics.SendLevelWinWithX2Stat());
        // Both statistics are sent only for a multiplied win; a negative Round is reported as 0.
        if (multiplier > 1)
            Try(() => RewardMultiplierStatSender.SendLevelWinWithX2Stat(
                0, coins.GetTotalAmount(), cups.GetTotalAmount(), Math.Max(PlayerData.Round, 0), HasJoinedNelvoMasters));
        Try(() => WonPrizes.ReportCups(cups.GetTotalAmount(), $"{won.GameState}"));
        ReportStep(2, "send_earned");
        Try(_prizes.ReportGoldenTiles);
        // Read once, so that the total and the attempt's report get the same number of stars.
        var stars = _holeGameStarsController.CurrentStarsAmount;
        _holeGameDataModel.AddStars(stars);
        _levelAttemptController.SendAttemptSucceedLevel(stars);
    }

    /// <summary>If one step fails, the others must still run: the player must never be stuck in a finished level.</summary>
    private void Try(Action step) => _logger.Guard(step, "level");
}

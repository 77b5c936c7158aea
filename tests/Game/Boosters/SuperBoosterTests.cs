/*
 * Leads a super booster through its states by level results: locked, gathering wins, active, and
 * switched off. The test class is both the player's progress and the store, so the kept model
 * carries the state over a Restart, which builds a new handler on it. Win raises the progress and
 * reports the result, and the signals are written into a list that shows what the player was told
 * and in which order.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.NelvoMaster.Scripts.Service;
using Modules.SuperBooster;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Levels;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.Boosters;

public sealed class SuperBoosterTests : IDisposable, IPlayerProgress, ISaveLoadData<SuperBoosterModel>
{
    /// <summary>
    /// The locked state ends at progress 9, three counted wins make the booster active, and the
    /// level announced to the player is 11, one more than UnlockLevel.
    /// </summary>
    private static readonly SuperBoosterSpeederConfigData Config = new() { UnlockLevel = 10, UnlockLevelState = 9, WinsRequired = 3 };

    private readonly GameHost _host = new();
    private readonly SuperBoosterModel _kept = new();
    private readonly Listeners _signals = new();
    private readonly List<string> _told = [];
    private SuperBoosterHandler _booster;

    public SuperBoosterTests()
    {
        // Not initialized yet: a test that uses the handler calls Restart first.
        _booster = new SuperBoosterHandler("it", this, this);
        _signals.Listen<SuperBoosterShowLockedStateSignal>((int level) => _told.Add($"comes at {level}"));
        _signals.Listen<SuperBoosterUnlockedSignal>((SuperBoosterUnlockedSignal.Payload _) => _told.Add("here"));
        _signals.Listen<SuperBoosterEnabledSignal>((SuperBoosterEnabledSignal.Payload news) => _told.Add(news.IsEnabled ? "won" : "lost"));
    }

    public int GetProgress { get; set; }
    public int GetRound => -1;

    public void Dispose()
    {
        _signals.End();
        _host.Dispose();
    }

    [Fact]
    public void TheSuperBoosterIsWonByThreeWins_AndLostWithALevel()
    {
        GetProgress = 7;
        Restart();
        // Four wins take the progress from 7 to 11, but the streak is only 2, because wins don't
        // count while the booster is locked.
        Win(4);
        Assert.Equal(["comes at 11", "here"], _told);
        Assert.Equal((SuperBoosterStateKind.AccumulatingState, 2), (_booster.State, _booster.GetAccumulationData().Streak));

        // The progress of the super booster is never lost.
        _booster.OnLevelResult(LevelResultKind.Lose);
        _booster.OnLevelResult(LevelResultKind.Revive);
        // 2 + 1 reaches the required 3, so the loss and the revival before it took nothing from
        // the streak.
        Win(1);
        Assert.True(_booster.IsActiveState());
        Win(2);
        // The streak stops at the required 3, while the unlimited one goes on to 3 + 2 = 5.
        Assert.Equal((3, 5), (_booster.GetAccumulationData().Streak, _booster.GetAccumulationData().UnlimitedStreak));
        // Once the booster is active, a loss costs everything and the gathering begins again at 0.
        _booster.OnLevelResult(LevelResultKind.Lose);
        Assert.Equal((SuperBoosterStateKind.AccumulatingState, 0), (_booster.State, _booster.GetAccumulationData().Streak));
        // Becoming active is told once; the two wins after it add nothing to the list.
        Assert.Equal(["comes at 11", "here", "won", "lost"], _told);
    }

    /// <summary>A player who plays on gets it for winning that level.</summary>
    [Theory]
    [InlineData(8, SuperBoosterStateKind.LockedState)]
    [InlineData(9, SuperBoosterStateKind.AccumulatingState)]
    public void AStartWithinItsLevelHasItAtOnce(int progress, SuperBoosterStateKind expected)
    {
        GetProgress = progress;
        Restart();
        Assert.Equal((expected, 0), (_booster.State, _booster.GetAccumulationData().Streak));
        // The unlock signal belongs to reaching the level by a win. A start at 9 gathers wins at
        // once without it.
        Assert.DoesNotContain("here", _told);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void ALevelThatWasLeftCountsAsLost_UnlessItGoesOn(bool hasLeftLevel, bool isStillThere)
    {
        GetProgress = 9;
        Restart();
        Win(4);
        Assert.True(_booster.IsActiveState());
        // A level that was left is told to the new handler as it starts, and works like a loss for
        // an active booster.
        Restart(hasLeftLevel: hasLeftLevel);
        Assert.Equal(isStillThere, _booster.IsActiveState());
    }

    [Theory]
    [InlineData(5)]
    [InlineData(2)]
    public void AnActiveSuperBoosterIsKept_WhenTheNumberOfWinsChanges(int winsRequired)
    {
        GetProgress = 9;
        Restart();
        Win(4);
        // The new number lies once above and once below the four wins so far. The booster stays
        // active either way, and MaxStreak takes over the new number.
        Restart(Config with { WinsRequired = winsRequired });
        Assert.Equal((true, winsRequired), (_booster.IsActiveState(), _booster.GetAccumulationData().MaxStreak));
        // Switched off, the handler ignores the win that follows and its state stays put.
        Restart(isOn: false);
        Win(1);
        Assert.Equal(SuperBoosterStateKind.FeatureNotActiveState, _booster.State);
    }

    [Fact]
    public void TheGameStartsWithoutIt_IfItCannotBegin()
    {
        var (logger, toggles) = (new FakeLogger(), new ConfigDefaultsService(new()));
        toggles.Init(new() { ["qv_super_booster"] = true }, []);
        // The toggle is on, but the services are null, so the start fails. That has to end in one
        // logged error and a booster that is switched off, not in an exception from OnAppLoad.
        var service = new SuperboosterService(
            this, this, toggles, configuration: null!, gameState: null!, results: null!, recovery: null!, attempts: null!, logger);
        service.OnAppLoad();
        Assert.Equal((SuperBoosterStateKind.FeatureNotActiveState, 1), (service.Handler.State, logger.Errors.Count));
    }

    SuperBoosterModel ISaveLoadData<SuperBoosterModel>.Load() => _kept;
    /// <summary>
    /// Nothing to write: Load gives out the kept model itself, and the handler changes that.
    /// </summary>
    void ISaveLoadData<SuperBoosterModel>.Save(SuperBoosterModel model) { }

    private void Restart(SuperBoosterSpeederConfigData? config = null, bool isOn = true, bool hasLeftLevel = false)
    {
        _booster = new SuperBoosterHandler("it", this, this);
        _booster.Initialize(config ?? Config, isOn, hasLeftLevel);
    }

    private void Win(int levels)
    {
        for (; levels > 0; levels--)
        {
            // The progress goes up before the result is told, so the handler sees the new level
            // while it deals with the win.
            GetProgress++;
            _booster.OnLevelResult(LevelResultKind.Win);
        }
    }
}

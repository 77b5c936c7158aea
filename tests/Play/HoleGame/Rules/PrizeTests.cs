/*
 * Checks which prizes lie on the board, what they are worth and when they are paid out and shown.
 * The constructor builds the rewards controller with faked services, whose answers read the fields
 * of the test. Rewards handed over end up in _given or _shown, and actions queued for the lobby
 * wait in _lobby until a test runs them. Items and state must be prepared before the controller
 * starts, because that is when it sorts out what may stay on the board.
 */
using Levels;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Recovery.Data;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Signals;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.HoleGame.Rules;

public sealed class PrizeTests : RulesFixture
{
    private bool _hasAlbum = true, _isOffline;
    private readonly List<IAction> _lobby = [];
    private readonly List<string?> _given = [], _shown = [];
    /// <summary>
    /// Links the item pack_s to one bronze pack, the name that the tests later look for.
    /// </summary>
    private readonly LevelStateData _fromBackend = new()
    {
        InLevelRewardsMap = [new() { Id = "pack_s", Rewards = new GenericRewardsData([new GenericRewardPackData("pack", "bronze", 1)]) }],
    };
    private readonly HoleGameGoalController _goals;
    private readonly HoleGameInLevelRewardsController _prizes;
    private LevelRecoverySnapshot? _kept;

    public PrizeTests()
    {
        Reward("coin_s", "coin", 1, size: 0);
        Reward("coin_l", "coin", 8, size: 9, smaller: "coin_s");
        Reward("pack_s", "pack", 0, size: 0);
        Know("apple");
        var clock = new StandingClock();
        _goals = new HoleGameGoalController(clock, clock, Logger);
        // The functions read the fields when they are called, so a test can still change the
        // album, the connection or the snapshot after this.
        _prizes = new HoleGameInLevelRewardsController(
            FakeLevel.Answering<ILevelStateService>((_, _) => _fromBackend),
            Logger,
            FakeLevel.Answering<IGenericRewardsDataFlowHandler>(Give),
            Catalogue,
            FakeLevel.Answering<IHoleGameRecoveryController>((_, _) => _kept),
            FakeLevel.Answering<IActionSequencerService>((_, arguments) => Queue((IAction)arguments[1]!)),
            FakeLevel.Answering<IAreYouSureService>((_, _) => null), FakeLevel.Answering<IPlayerProgress>((_, _) => 4), new RegularLevels(),
            FakeLevel.Answering<IOfflineService>((_, _) => _isOffline), _goals,
            FakeLevel.Answering<ICardsActiveEvent>((_, _) => _hasAlbum));
    }

    [Fact]
    public void PrizesSwallowedAfterTheWinArePaid_AndShownInTheNextLevel()
    {
        Put("coin_s", 2);
        Put("pack_s", 3);
        Start(_prizes);
        Swallow(0, 2);
        _prizes.OnLevelWin(null);
        Swallow(1, 3);
        // The second win pays the pack swallowed since the first. Paying everything again would
        // make three.
        _prizes.OnLevelWin(null);
        Assert.Equal((2, 2), (_prizes.GetCoinsAmount(), _prizes.GetPackAmount()));
        Assert.Equal(["bronze", "bronze"], _given);
        // Ending the level must not drop the packs: they are shown by the one action found in the
        // lobby after the next start.
        _prizes.DeinitializeLevel();
        Start(_prizes);
        Assert.Single(_lobby).Run();
        Assert.Equal(["bronze", "bronze"], _shown);
    }

    [Fact]
    public void APackIsKeptThoughTheConnectionWasLostBeforeTheWin()
    {
        Put("pack_s");
        Start(_prizes);
        Swallow(0);
        // The connection is lost after swallowing but before the win. The pack is still handed
        // over; running the queued actions then shows nothing.
        _isOffline = true;
        _prizes.OnLevelWin(null);
        Assert.Equal(["bronze"], _given);
        foreach (var action in _lobby)
            action.Run();
        Assert.Empty(_shown);
    }

    [Fact]
    public void TheBackendsCoinsComeInASizeThatTheHoleCanTake()
    {
        Put("apple", 5);
        _fromBackend.ProgressionLevels = [new()
        {
            // Matches the progress of 4 that the constructor's fake reports.
            LevelIndex = 4,
            InLevelRewardsRef = new()
            {
                Coins = [new() { Weight = 0, Items = [] }, new()
                {
                    Weight = 1, Items = [new() { ItemId = "coin_l", ItemsAmount = 2 }, new() { ItemId = "ghost", ItemsAmount = 1 }],
                }],
            },
        }];
        Start(_prizes);
        // The five apples come first. Both large coins need a hole of size 9 and are replaced by
        // coin_s, while the unknown ghost is left out and logged.
        Assert.Equal(["coin_s", "coin_s"], State.Items.Values.Skip(5).Select(item => item.Id));
        Assert.Contains("ghost", Assert.Single(Logger.Errors));
    }

    [Fact]
    public void WithoutAnAlbumNoPackLiesOnTheBoard()
    {
        _hasAlbum = false;
        Put("pack_s");
        Put("coin_s");
        Start(_prizes);
        Assert.Equal([true, false], State.Items.Values.Select(item => item.Hidden));
        Assert.Empty(_prizes.SpecialItemsGoalsIds);
        _prizes.DeinitializeLevel();
        // The resumed start gets no snapshot, as _kept is still null, and it must not bring the
        // pack's goal back.
        State.IsRecoveryMode = true;
        Start(_prizes);
        Assert.Empty(_prizes.SpecialItemsGoalsIds);
    }

    [Fact]
    public void AResumedLevelKeepsItsRewards_ExceptUnknownOnes()
    {
        Reward("relic", "coin", 0, size: 0);
        Put("coin_s", 2);
        Put("relic");
        foreach (var item in State.Items.Values)
            item.IsInLevelReward = true;
        (State.Items[0].Consumed, State.IsRecoveryMode) = (true, true);
        // The kept amount of 10 goes before the configured 1. The coin already consumed counts at
        // the start, so the next one makes 20.
        _kept = new LevelRecoverySnapshot
        {
            HoleGameRecoverySnapshotData = new()
            {
                InLevelRewardsMap =
                    new() { ["coin_s"] = [new() { Type = "basic", Name = "coin", Amount = 10 }], ["relic"] = [new() { Type = "spell" }] },
            },
        };
        Start(_prizes);
        Assert.Equal(10, _prizes.GetCoinsAmount());
        Assert.Equal(["coin"], _prizes.SpecialItemsGoalsIds);
        // The relic's kept reward has a type that isn't known, so the item is hidden, although it
        // is configured as a coin.
        Assert.True(State.Items[2].Hidden);
        Swallow(1);
        Assert.Equal(20, _prizes.GetCoinsAmount());
    }

    /// <summary>A normal goal of the same name doesn't count there.</summary>
    [Fact]
    public void ABonusLevelIsWonWithItsLastCoin()
    {
        State.IsBonusLevel = true;
        Know("coin");
        Put("coin_s", 2);
        Put("coin");
        // The goals start first, since the rewards controller adds its coin goal to them.
        Start(_goals);
        Start(_prizes);
        var wins = Hear<HoleGameGoalsReachedSignal, float>();
        // Index 2 is the plain coin. Only index 0 lowers the goal, from 2 to 1.
        Swallow(0, 2);
        Assert.Equal(1, State.Goals!["coin"].Value);
        Assert.Empty(wins);
        Swallow(1);
        Assert.Equal(2, _prizes.GetCoinsAmount());
        Assert.NotEmpty(wins);
    }

    /// <summary>
    /// Registers the item and then fills in its reward. It can be replaced just when a smaller item
    /// is named.
    /// </summary>
    private void Reward(string id, string group, int coins, int size, string? smaller = null)
    {
        var item = Know(id);
        item.MinHoleSize = size;
        item.InLevelRewardCapability = new ItemInLevelRewardCapability
        {
            Enabled = true,
            GoalGroupId = group,
            DefaultCoinsAmount = coins,
            Replaceable = smaller != null,
            ReplaceWithId = smaller,
        };
    }

    private object? Queue(IAction action)
    {
        _lobby.Add(action);
        return null;
    }

    /// <summary>
    /// QueueRewards counts as given and any other call as shown. The first argument must be a list
    /// of rewards, or the cast throws.
    /// </summary>
    private object? Give(string call, object?[] arguments)
    {
        (call == nameof(IGenericRewardsDataFlowHandler.QueueRewards) ? _given : _shown)
            .AddRange(((List<IGenericRewardData>)arguments[0]!).Select(reward => reward.Name));
        return Task.CompletedTask;
    }
}

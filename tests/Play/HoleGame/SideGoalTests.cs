/*
 * Checks when the side-goal bars of a level change and which goals get one. The test class is
 * itself the goal manager that the holder view asks for ids, goals and amounts, so a test edits
 * the shared data objects, raises the matching signal and runs the host for as long as the flying
 * picture needs. The constructor has already raised the level-started signal and run half a
 * second, so each test begins with the bars in place.
 */
using Core.ObjectPool;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Gallery;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Tests.HoleGame.Rules;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class SideGoalTests : RulesFixture, IHoleGameSideGoalManager
{
    private readonly HoleGameSpecialItemData _tiles = new() { Goal = 4, CollectedAmount = 1 }, _coins = new() { Goal = 30 };
    private readonly ScreenHost _screen;

    public SideGoalTests()
    {
        _screen = new ScreenHost(Host);
        var pool = new ObjectPoolImpl(Logger, []);
        pool.InitializeAsync().Forget();
        pool.Register(new ObjectPoolConfiguration<SceneObject>
        {
            Id = "HoleGamePool",
            ActivateOnGet = true,
            PoolElements = [new() { id = "FlyingItem", Template = new HoleGameGoalFlyingItem().SceneObject }],
        });
        var flights = Group(0, 0);
        var holder = new HoleGameSideGoalsHolderView(flights);
        holder.Construct(Catalogue, pool, this);
        Host.World.Add(Screen(holder, flights));
        SignalBus.Get<HoleGameLevelStartedSignal>().Invoke(State);
        Host.Run(0.5f);
    }

    /// <summary>
    /// Coins are missing from this list, so a bar for them can only come from the reward signal.
    /// </summary>
    public List<string> SpecialItemsGoalsIds => ["GoldenTile"];

    [Fact]
    public void ABarFollowsWhatWasCollected_AfterItsPictureHasArrived()
    {
        Assert.True(_screen.Shows("1/4"));
        _tiles.CollectedAmount = 2;
        SignalBus.Get<HoleGameSpecialItemAdvancedSignal>().Invoke("GoldenTile", _tiles);
        // After 0.3 seconds the picture is still on its way and the bar must show the old 1/4,
        // although the data already says 2.
        Host.Run(0.3f);
        Assert.True(_screen.Shows("1/4"));
        Host.Run(1);
        Assert.True(_screen.Shows("2/4"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CoinsOfTheBoardGetABarWithTheFirstOne_ButAreTheGoalOfABonusLevel(bool isBonusLevel)
    {
        State.IsBonusLevel = isBonusLevel;
        _coins.CollectedAmount = 5;
        SignalBus.Get<HoleGameInLevelRewardConsumedSignal>().Invoke(new HoleGameInLevelRewardConsumedPayload("coin_5", "coin_", 5, _coins));
        Host.Run(1.5f);
        Assert.Equal(!isBonusLevel, _screen.Shows("5/30"));
    }

    /// <summary>
    /// Any id but the tile's gives the coins, so the result is never null and the two methods below
    /// can rely on it.
    /// </summary>
    public HoleGameSpecialItemData? GetSpecialItemData(string itemId) => itemId == "GoldenTile" ? _tiles : _coins;
    public int GetSpecialItemGoal(string itemId) => GetSpecialItemData(itemId)!.Goal;
    public int GetSpecialItemCollectedAmount(string itemId) => GetSpecialItemData(itemId)!.CollectedAmount;
}

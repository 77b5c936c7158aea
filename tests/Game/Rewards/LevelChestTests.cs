/*
 * Checks which level chest comes next, how far the player is on the way to it, and how coin gifts
 * reach the balance. The class itself supplies ImprovedLevelChestService with the progress, the
 * list of chests and the saved state, so a test changes GetProgress or _kept and looks at what the
 * service makes of it.
 */
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.LevelChest.Scripts.ImprovedLevelChest.Data;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Streaks;

namespace Nelvora.Game.Tests.Rewards;

public sealed class LevelChestTests : IPlayerProgress, ISaveLoadData<ImprovedLevelChestDataModel>, ISaveLoadData<ImprovedLevelChestConfigDataModel>
{
    private readonly ImprovedLevelChestConfigDataModel _chests = new()
    {
        loopingLastChestCount = 2,
        levelChestRewards =
            [.. new[] { 5, 10, 20, 35, 50 }.Select(level => new LevelChestReward { level = level, gifts = [new GiftData(level, 0, GiftType.Coin)] })],
    };

    private ImprovedLevelChestDataModel _kept = new();

    public int GetProgress { get; private set; }
    public int GetRound => -1;

    /// <summary>The number of coins shows which chest of the list it is.</summary>
    [Theory]
    [InlineData(0, 5, 5)]
    [InlineData(12, 20, 20)]
    [InlineData(50, 65, 35)]
    [InlineData(65, 80, 50)]
    [InlineData(80, 95, 35)]
    public void TheLastChestsComeAgainAndAgain(int progress, int level, int coins)
    {
        // The last two chests repeat at their old distances, 15 levels each: after 50 come 65 with
        // 35 coins, 80 with 50 and 95 with 35. A chest counts as reached at its own level, so
        // progress 50 asks for 65.
        var next = ServiceAt(progress).GetNextReward();
        Assert.Equal((level, coins), (next.level, next.gifts[0].amount));
    }

    [Fact]
    public void WithoutRepeatingChestsTheLastOneIsRepeated()
    {
        // Without a loop the last chest returns at its last distance: 50 + (50 - 35) = 65.
        _chests.loopingLastChestCount = 0;
        var next = ServiceAt(50).GetNextReward();
        Assert.Equal((65, 50), (next.level, next.gifts[0].amount));
    }

    [Fact]
    public void AnOpenedChestMakesRoomForTheNext()
    {
        var service = ServiceAt(10);
        service.Initialize();
        GetProgress = 20;
        // Initialize took the chest at 10 as opened, so at 20 the way is full. Claiming moves the
        // start to 20, and the chest at 35 is 15 levels away.
        Assert.Equal((10, 10), service.GetCurrentProgressRatio());
        service.ClaimedLevelChest();
        Assert.Equal((0, 15), service.GetCurrentProgressRatio());
        // Another player plays here now.
        GetProgress = 7;
        // Progress 7 lies below the saved chest at 20, so the chest at 5 takes its place: 2 of the
        // 5 levels up to 10.
        service.Initialize();
        Assert.Equal((2, 5), service.GetCurrentProgressRatio());
        // The chest at 10 was reached on another device.
        GetProgress = 12;
        service.Initialize();
        Assert.Equal((2, 10), service.GetCurrentProgressRatio());
        (GetProgress, _kept) = (70, new());
        service.InitializeForDebugger();
        Assert.Equal(65, _kept.previousChestClaimedLevel);
    }

    /// <summary>
    /// At progress 3 the gift is 200 even with 500 coins. At progress 30 the balance decides: 150
    /// coins bring 25, but 190 bring 20.
    /// </summary>
    [Theory]
    [InlineData(3, 500, 200)]
    [InlineData(30, 150, 25)]
    [InlineData(30, 190, 20)]
    [InlineData(30, 500, 20)]
    public void PlayersWithFewCoinsGetMore(int progress, int coins, int found)
    {
        using var host = new GameHost();
        (PlayerData.Instance.model.Progress, PlayerData.Instance.model.coin) = (progress, coins);
        Assert.Equal(found, GiftManager.GetGiftDatas().Single(static gift => gift.giftType == GiftType.Coin).amount);
    }

    [Fact]
    public void AQueuedGiftIsThePlayersBeforeItArrives()
    {
        using var host = new GameHost();
        var (before, payload) = (PlayerData.Coin, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.LevelChest, false));
        GiftManager.QueueGiftData(new GiftData(30, 0, GiftType.Coin), payload, addToCollectibles: false);
        GiftManager.ClaimGiftData(new GiftData(12, 0, GiftType.Coin), payload);
        // Both gifts count in Coin at once, 30 + 12 = 42, but the claimed one skips the queue, so
        // 30 wait.
        Assert.Equal((before + 42, 30), (PlayerData.Coin, PlayerData.Instance.model.coinQueue));
        GiftManager.QueueGiftData(new GiftData(900, 0, GiftType.LimitlessLife), payload);
        Assert.True(LifeSystemData.IsInLimitlessLife());
    }

    /// <summary>
    /// The two Load methods differ by return type alone, so they have to be explicit
    /// implementations.
    /// </summary>
    ImprovedLevelChestDataModel ISaveLoadData<ImprovedLevelChestDataModel>.Load() => _kept;
    void ISaveLoadData<ImprovedLevelChestDataModel>.Save(ImprovedLevelChestDataModel model) => _kept = model;
    void ISaveLoadData<ImprovedLevelChestConfigDataModel>.Save(ImprovedLevelChestConfigDataModel model) { }
    ImprovedLevelChestConfigDataModel ISaveLoadData<ImprovedLevelChestConfigDataModel>.Load() => _chests;

    private ImprovedLevelChestService ServiceAt(int progress)
    {
        GetProgress = progress;
        return new ImprovedLevelChestService(this, this, this);
    }
}

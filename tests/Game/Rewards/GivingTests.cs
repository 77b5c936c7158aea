/*
 * Checks what a gift does to the player's belongings: multipliers, dynamic currencies, tokens and
 * the right to play offline. Gifts enter through the static GiftManager, so the constructor sets
 * up the services that receive them first, and Dispose shuts the currencies down again. The class
 * itself is the clock and the settings of these services, so a test moves time by changing _now.
 * Lobby animations are collected in a FakeSequencer until a test runs them.
 */
using Core.Data.Runtime;
using Core;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Level.Scripts.Stats;
using Modules.Reward.Scripts.LevelFlow;
using Modules.Reward.Scripts.Service;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Rewards;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.VanityIsland.Runtime;
using Utilies;

namespace Nelvora.Game.Tests.Rewards;

public sealed class GivingTests : IDisposable, IDateTimeProvider, IGenericRewardAssetsService
{
    private static readonly InventoryUpdatePayload Payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.LevelChest, false);

    private readonly GameHost _host = new();
    private readonly RewardMultiplierService _multiplier;
    private readonly DynamicCurrencyBalanceData _balance;
    private readonly DynamicCurrencyService _currencies;
    private readonly FakeSequencer _lobby = new();
    private DateTime _now = new(2026, 3, 1, 12, 0, 0);

    public GivingTests()
    {
        // Plain Core would mean Nelvora.Core inside this namespace, hence global. The provider is
        // static and one test feeds it a server time, so it is reset before and after each test.
        global::Core.TimeProvider.ResetToDefault();
        var analytics = new LevelAnalyticsService(
            new OutsideSender().Events, null!, null!, null!, null!, null!, new FakeToggles());
        _multiplier = new RewardMultiplierService(new RewardDataSaveLoad(), this, this, analytics, new NoLevelRecovery(), new FakeLogger());
        ServiceLocator.Add<IRewardMultiplierService>(_multiplier);
        // Nothing is loaded here, as the file system is null, so Data has to be filled by hand.
        _balance = new DynamicCurrencyBalanceData(new DataModelDirtyObserver(), null!, new FakeLogger(), new DefaultTimeProvider())
        {
            Data = new DynamicCurrencyDataModel(),
        };
        _currencies = new DynamicCurrencyService(_balance, new GiftManagerWrapper(), _lobby, new FakeLogger());
        _currencies.InitializeAsync();
    }

    public void Dispose()
    {
        global::Core.TimeProvider.ResetToDefault();
        _currencies.DeinitializeAsync();
        _host.Dispose();
    }

    [Fact]
    public void AGiftDoublesTheNextLevels_ThoughItEndsMeanwhile()
    {
        // The clock starts at 12:00:00, so this gift ends at 12:10:00. The next one is claimed at
        // 11:59:59 and still moves the end to 12:15:00, which leaves 900 seconds at noon.
        GiftManager.ClaimGiftData(new GiftData(600, 0, GiftType.MultiplierBy2), Payload);
        // The server's answers may turn its clock back a little. The second gift still adds to the first.
        _now -= TimeSpan.FromSeconds(1);
        GiftManager.QueueGiftData(new GiftData(300, 0, GiftType.MultiplierBy2), Payload);
        _now += TimeSpan.FromSeconds(1);
        Assert.True(_multiplier.TryGetRemainingSeconds(out var left) && left.TotalSeconds == 900);
        // Time left doesn't multiply by itself: StartLevel fixes the factor, and it holds until
        // EndLevel.
        Assert.Equal(1, _multiplier.GetMultiplier());
        _multiplier.StartLevel();
        _now += TimeSpan.FromSeconds(900);
        // It is 12:15:00 and the time is used up, but this level began earlier and keeps its
        // factor. Shells stay at 1 because GetDynamicCurrencyMultiplierSetting allows gems alone.
        Assert.Equal(
            (2, 2, 1),
            (_multiplier.GetMultiplier(), _multiplier.GetDynamicCurrencyMultiplier("gems"), _multiplier.GetDynamicCurrencyMultiplier("shells")));
        _multiplier.EndLevel();
        _multiplier.StartLevel();
        Assert.Equal(1, _multiplier.GetMultiplier());

        // The end lies a day ahead again, but a clock set back this far must not revive the gift,
        // unlike the single second above.
        _now -= TimeSpan.FromDays(1);
        Assert.False(_multiplier.TryGetRemainingSeconds(out _));
        // If the server says so, the clock was ahead before.
        global::Core.TimeProvider.Current.OnServerTimeUpdated(global::Core.TimeProvider.ReceivedServerTime / 1000 + 1);
        // 901 seconds is the span from 11:59:59, when the second gift was claimed, to the end at
        // 12:15:00. The day by which the clock went back isn't added.
        Assert.True(_multiplier.TryGetRemainingSeconds(out left) && left.TotalSeconds == 901);
        _now += TimeSpan.FromDays(2);
        // The earlier gifts have run out by now, so this one counts from the present moment and
        // nothing is added to its 60 seconds.
        GiftManager.ClaimGiftData(new GiftData(60, 0, GiftType.MultiplierBy2), Payload);
        Assert.True(_multiplier.TryGetRemainingSeconds(out left));
        Assert.Equal(60, left.TotalSeconds);
    }

    [Fact]
    public void AGiftThatCantBeReportedIsGivenAllTheSame()
    {
        GiftManager.ClaimGiftData(new GiftData(70, 0, GiftType.Coin), payload: null!);
        Assert.Equal(70, PlayerData.Coin);
    }

    /// <summary>These gifts belong to features that may be missing.</summary>
    [Fact]
    public void GiftsWithoutAnOwnerAreLogged()
    {
        List<string> log = [];
        void Hear(LogEntry entry) => log.Add(entry.Text);
        Log.Written += Hear;
        // Nobody is subscribed to the tokens' signal yet, so the gift finds no taker and the log
        // has to say so.
        GiftManager.ClaimGiftData(new GiftData(3, 0, GiftType.VanityTokenCurrency), Payload);
        Assert.Contains(log, static line => line.Contains("Nobody keeps"));
        List<(int, bool)> tokens = [];
        SignalBus.Get<VanityIslandGiftTokensSignal>().Subscribe(tokens.Add);
        GiftManager.QueueGiftData(new GiftData(3, 0, GiftType.VanityTokenCurrency), Payload);
        SignalBus.Get<VanityIslandGiftTokensSignal>().Unsubscribe(tokens.Add);
        Log.Written -= Hear;
        Assert.Equal([(3, true)], tokens);
    }

    [Fact]
    public void ACurrencyIsThePlayersBeforeTheLobbyHasShownIt()
    {
        // A gift and a direct call add up to 3 + 5 = 8 at once. The visual amount stays at 0 until
        // the collected lobby actions run.
        GiftManager.QueueGiftData(new DynamicCurrencyGiftData(3, 0, GiftType.DynamicCurrency, "gems"), Payload);
        _currencies.AddDynamicCurrency("gems", 5, useQueue: true, InventoryUpdateReason.MiniGame);
        Assert.Equal((8, 0), (_currencies.GetCurrencyAmount("gems"), _currencies.GetCurrencyVisualAmount("gems")));
        foreach (var action in _lobby.Actions)
            action.Run();
        Assert.Equal(8, _currencies.GetCurrencyVisualAmount("gems"));
    }

    /// <summary>This gift has no place in the lobby to fly to.</summary>
    [Fact]
    public void TheRightToPlayOfflineIsAGift()
    {
        var right = new OfflineModeDynamicCurrencyService(new Lazy<IDynamicCurrencyService>(_currencies));
        right.InitializeAsync();
        Assert.False(right.IsPurchased);
        // The right is a dynamic currency with a name of its own, and IsPurchased turns true once
        // the player has one.
        GiftManager.QueueGiftData(new DynamicCurrencyGiftData(1, 0, GiftType.DynamicCurrency, "play_offline"), Payload);
        Assert.True(right.IsPurchased);
        Assert.Empty(_lobby.Actions);
    }

    /// <summary>
    /// Each row starts with 5 gems. A refused amount takes nothing, 0 succeeds without effect, and
    /// -4 is refused because subtracting it would add 4 gems.
    /// </summary>
    [Theory]
    [InlineData(5, true, 0)]
    [InlineData(6, false, 5)]
    [InlineData(0, true, 5)]
    [InlineData(-4, false, 5)]
    public void OnlyWhatIsThereCanBeSpent(int amount, bool isSpent, int left)
    {
        _currencies.SetCurrencyAmount("gems", 5);
        Assert.Equal(isSpent, _currencies.TryToUseCurrency(amount, "gems"));
        Assert.Equal(left, _currencies.GetCurrencyAmount("gems"));
        // An unknown currency behaves like a balance of 0, so spending 0 is the one amount that
        // works.
        Assert.Equal(amount == 0, _currencies.TryToUseCurrency(amount, "unknown"));
    }

    [Fact]
    public void ACurrencyEndsAtItsMoment()
    {
        _currencies.SetCurrencyAmount("gems", 5);
        _currencies.SetCurrencyAmount("ever", 1);
        // The moment itself is already too late: at 999 the gems are there, at 1000 they are gone.
        // long.MaxValue means no end, so that currency is registered even at that very moment.
        _currencies.SetTTL("gems", 1000);
        _currencies.SetTTL("ever", long.MaxValue);
        _balance.ClearExpiredData(999);
        Assert.True(_currencies.IsCurrencyRegistered("gems"));
        _balance.ClearExpiredData(1000);
        Assert.Equal((false, true, true),
            (_currencies.IsCurrencyRegistered("gems"),
                _currencies.IsCurrencyRegistered("ever"),
                _currencies.IsCurrencyRegistered("ever", long.MaxValue)));
    }

    /// <summary>
    /// The level reached, progress + 1, picks the row. 18 leads to 19 and the row from 1, where
    /// Hard pays 3. 19 leads to 20 and the row from 20, where SuperHard pays 10 and Normal 4,
    /// doubled to 8. The row from 30 isn't reached.
    /// </summary>
    [Theory]
    [InlineData(18, LevelDifficulty.Hard, false, 3)]
    [InlineData(19, LevelDifficulty.SuperHard, false, 10)]
    [InlineData(19, LevelDifficulty.Normal, true, 8)]
    public void AWonLevelPaysTheCurrenciesOfRunningEvents(int progress, LevelDifficulty difficulty, bool isDoubled, int paid)
    {
        var flow = new GenericRewardLevelFlow(_currencies, _multiplier);
        flow.InitializeAsync();
        flow.RegisterLevelRewards("gems", 1, 2, 3, 5);
        flow.RegisterLevelRewards("gems", 20, 4, 6, 10);
        flow.RegisterLevelRewards("late", 30, 1, 1, 1);
        if (isDoubled)
            _multiplier.ApplyMultiplier(TimeSpan.FromMinutes(1));
        // A multiplier has to be applied before this call, as the level keeps the factor it starts
        // with.
        _multiplier.StartLevel();
        SignalBus.Get<global::Core.Signal.PreLevelWinSignal>().Invoke(progress, progress + 1, difficulty);
        // The signal bus is static, so the flow must leave it before the check, which may throw.
        flow.DeinitializeAsync();
        Assert.Equal((paid, 0), (_currencies.GetCurrencyAmount("gems"), _currencies.GetCurrencyAmount("late")));
    }

    /// <summary>
    /// Keeps the actions instead of playing them, so that a test can compare the state before and
    /// after the lobby has shown them.
    /// </summary>
    internal sealed class FakeSequencer : IActionSequencerService
    {
        public List<IAction> Actions { get; } = [];
        public void AddAction(SequenceKind sequenceKind, IAction action) => Actions.Add(action);
        public void ChangeSequenceKind(SequenceKind sequenceKind) { }
        public bool IsActiveActionsInSequence(SequenceKind sequenceKind) => false;
        public void CancelActionsInSequence(SequenceKind sequenceKind) { }
        public void Pause(object obj) { }
        public void Resume(object obj) { }
    }

    public DateTime Now() => _now;
    public DateTime LosAngelesNow() => _now;
    public DateTime NowServerTime() => _now;
    public IAsset? GetAsset(string? rewardId, string assetKey) => null;
    /// <summary>
    /// No test here needs this asset, so a call fails loudly instead of passing a null on.
    /// </summary>
    public IAsset GetFallbackClaimAsset() => throw new NotSupportedException();
    public bool GetDynamicCurrencyMultiplierSetting(string currencyName) => currencyName == "gems";
}

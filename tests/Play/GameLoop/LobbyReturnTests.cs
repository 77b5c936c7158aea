using Core.Signal;
using Data;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Animations;
using Modules.Reward.Scripts.Animations.Service;
using Modules.Reward.Scripts.Coin;
using Modules.UI.Chest.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Rewards.Collectibles;
using Nelvora.Game.Rewards.Flights;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Common.Common.BetweenLevels;
using Quillfen.Nelvora.TriggerResolver.Signals;
using GenericRewardData = Quillfen.Nelvora.Rewards.Runtime.GenericRewardData;
using GenericRewardsData = Quillfen.Nelvora.Rewards.Runtime.GenericRewardsData;

namespace Nelvora.Game.Tests.GameLoop;

public sealed class LobbyReturnTests : IDisposable
{
    private readonly WholeGame _game = new(static () => PlayerData.Progress = 4);
    private LobbyReturnActions? _actions;
    private bool _hasEnded;

    public LobbyReturnTests() => SignalBus.Get<LobbyReturnActionsEndSignal>().Subscribe(NoteEnd);

    public void Dispose()
    {
        SignalBus.Get<LobbyReturnActionsEndSignal>().Unsubscribe(NoteEnd);
        _actions?.Dispose();
        _game.Dispose();
    }

    private static bool CanTouchLobby => UIContainer.Instance!.menuManager.swipeMenuManager.isEnabled;

    [Fact]
    public void TheLobbyCanBeTouchedWhenAllCoinsHaveArrived()
    {
        _game.OpenLobby();
        Earn(20);
        PlayTheSequence();
        Assert.False(CanTouchLobby);
        _game.Until(() => _hasEnded);
        Assert.True(CanTouchLobby);
        Assert.Equal(0, PlayerData.Instance.model.coinQueue);
    }

    [Fact]
    public void PrizesArriveBeforeNewsAreShown()
    {
        _game.OpenLobby();
        Earn(20);
        var waiting = -1;
        // In the real game, each frame has more work after this.
        _game.Host.Main.Post(_ =>
        {
            PlayTheSequence();
            NelvoApplication.RootContainer.Resolve<IActionSequencerService>().AddAction(
                SequenceKind.Lobby, new RunCallbackGameAction(1000, () => waiting = PlayerData.Instance.model.coinQueue));
        }, null);
        _game.Until(() => waiting >= 0);
        Assert.Equal(0, waiting);
    }

    /// <summary>Each event has its own popup. Whoever doesn't wait for the last one has everything, and sees the rest after the level.</summary>
    [Fact]
    public void BeginningALevelBetweenTwoPrizesPaysAllOnce()
    {
        _game.OpenLobby();
        var (coins, taken) = (PlayerData.Coin, 0);
        foreach (var id in (string[])["dig", "garden", "market"])
        {
            SignalBus.Get<ShowUnclaimedRewardsSignal>().Invoke(new(
                new(id, "", "", long.MaxValue, null, null), InventoryUpdateReason.MiniGame, id,
                [new(new GenericRewardsData([new GenericRewardData("basic", 0, (int)GiftType.Coin, 100)]), null)],
                SequenceKind.Lobby, null, () => taken++, null));
        }
        _game.Until(() =>
        {
            _game.Finger.TryTap("Continue");
            return taken == 1;
        });
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        EnvironmentManager.Instance!.SetEnvironmentGameStateChanger(GameState.NORMALSEQUENCE);
        Assert.Equal(coins + 300, PlayerData.Coin);
        _game.Host.Run(1);
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelWon);
        _game.Until(() =>
        {
            _game.Finger.TryTap("Continue");
            return taken == 3;
        });
        _game.Host.Run(3);
        Assert.Equal((coins + 300, 3), (PlayerData.Coin, taken));
    }

    [Fact]
    public void EventsThatEndedWithoutAPrizeShareOnePopup()
    {
        _game.OpenLobby();
        var ended = NelvoApplication.RootContainer.Resolve<EndedEvents>();
        Task[] told = [ended.Tell(new("trophy", "Star Cup", "Your place: {0}. Next time!", 14)), ended.Tell(
            new("chestOpen", "Season Pass", "The season is over. The next one brings new rewards!"))];
        _game.Until(() => _game.Finger.Sees("Your place: 14. Next time!"));
        Assert.True(_game.Finger.Sees("The season is over. The next one brings new rewards!"));
        told = [.. told, ended.Tell(new("stalk", "Beanstalk", "Next time to the top!"))];
        Assert.True(_game.Finger.Sees("Next time to the top!"));
        Assert.DoesNotContain(told, static one => one.IsCompleted);
        _game.Tap("OK");
        _game.Until(() => Array.TrueForAll(told, static one => one.IsCompleted));
    }

    [Fact]
    public void AMessageWhosePopupCouldNotOpenComesWithTheNext()
    {
        _game.OpenLobby();
        var container = NelvoApplication.RootContainer;
        var popups = new FailsOnce(container.Resolve<IPopupService>());
        var ended = new EndedEvents(container.Resolve<IActionSequencerService>(), popups);
        var first = ended.Tell(new("trophy", "Star Cup", "Your place: {0}. Next time!", 14));
        _game.Until(() => popups.HasFailed);
        _game.Host.Run(1);
        Assert.False(first.IsCompleted);
        var second = ended.Tell(new("stalk", "Beanstalk", "Next time to the top!"));
        _game.Until(() => _game.Finger.Sees("Your place: 14. Next time!") && _game.Finger.Sees("Next time to the top!"));
        _game.Tap("OK");
        _game.Until(() => first.IsCompleted && second.IsCompleted);
    }

    /// <summary>The popup opens over "Play" while the player is about to tap it.</summary>
    [Fact]
    public void AnUnaskedPopupTakesNoTapInItsFirstMoment()
    {
        _game.OpenLobby();
        _game.Host.Part<Pointer>().Reaction = 0.4f;
        var told = NelvoApplication.RootContainer.Resolve<EndedEvents>().Tell(new("trophy", "Star Cup", "Your place: {0}. Next time!", 14));
        _game.Until(() => _game.Finger.TryTap("OK"));
        _game.Host.Run(1);
        Assert.False(told.IsCompleted);
        _game.Finger.Tap("OK");
        _game.Until(() => told.IsCompleted);
    }

    [Fact]
    public void AStepThatBlocksHoldsPlayUntilAllHasEnded()
    {
        _game.OpenLobby();
        Earn(70);
        // Before the fifth level, Lightning must be explained, and waits for its turn.
        PlayerData.Progress = 9;
        for (var popup = 0; popup < 2; popup++)
            NelvoApplication.RootContainer.Resolve<IActionSequencerService>().AddAction(
                SequenceKind.Lobby, new RunTaskGameAction(static () => Wait.Seconds(0.3f), 0));
        PlayTheSequence();
        _game.Until(CanBegin);
        Assert.True(_hasEnded);
    }

    /// <summary>The chest would open over the popup that the player has chosen.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyAChestKeepsTheNextLevelWaiting(bool hasChest)
    {
        _game.OpenLobby();
        Earn(70);
        PlayerData.Progress = 9;
        if (hasChest)
            GiftManager.QueueChest(
                [new(30, 0, GiftType.Coin)],
                ChestType.CoinChestRed,
                InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.PerProgress, false));
        PlayTheSequence();
        if (!hasChest)
            _game.Until(() => _hasEnded || CanBegin());
        for (var tap = 0; hasChest && tap < 10; tap++)
        {
            Assert.False(CanBegin());
            _game.Host.Run(0.1f);
        }
        Assert.False(_hasEnded);
    }

    /// <summary>The level's popup covers the lobby.</summary>
    [Fact]
    public void NewsWaitUntilThePlayerHasClosedWhatHeAskedFor()
    {
        _game.OpenLobby();
        PlayerData.Progress = 9;
        Assert.True(_game.Finger.TryTap("Play"));
        _game.Until(static () => UIContainer.Instance!.screenManager!.IsScreenActive("PreBoosterPopUp"));
        var isTold = false;
        NelvoApplication.RootContainer.Resolve<IActionSequencerService>().AddAction(
            SequenceKind.Lobby, new RunCallbackGameAction(0, () => isTold = true));
        _game.Host.Run(2);
        Assert.False(isTold);
        UIContainer.Instance!.screenManager!.CloseScreen("PreBoosterPopUp");
        _game.Until(() => isTold);
    }

    [Fact]
    public void LeavingWhileThePrizesFlyDoesntLockTheLobby()
    {
        _game.OpenLobby();
        Earn(20);
        PlayTheSequence();
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        Assert.True(CanTouchLobby);
        _game.Host.Run(3);
        Assert.False(_hasEnded);
    }

    /// <summary>
    /// Listeners may fail while the player returns to the lobby. The player must arrive there all the same, and be able to play on.
    /// </summary>
    [Fact]
    public void AFailingListenerDoesNotKeepThePlayerFromTheLobby()
    {
        _game.OpenLobby();
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        EnvironmentManager.Instance!.SetEnvironmentGameStateChanger(GameState.NORMALSEQUENCE);
        SignalBus.Get<GameStateChangedSignal>().Subscribe(Fail);
        try
        {
            EnvironmentManager.Instance!.ReturnToLobbyFromNormal(new ScreenArguments(), LevelState.LevelWon);
            _game.Until(() => _hasEnded);
            _game.Host.Run(1);
        }
        finally
        {
            SignalBus.Get<GameStateChangedSignal>().Unsubscribe(Fail);
        }
        _game.AssertFailed("a listener is broken");
        Assert.Equal(GameState.LOBBY, GameStateManager.Instance!.GetGameState());
        _game.Finger.Tap("Play");
        _game.Until(() => _game.Finger.Texts().Any(static text => text.Contains("Level 5")));

        static void Fail(GameState from, GameState to) => throw new InvalidOperationException("a listener is broken");
    }

    /// <summary>After a daily level, the player sees the calendar. So the lobby's popups wait.</summary>
    [Theory]
    [InlineData(GameState.NORMALSEQUENCE, 1)]
    [InlineData(GameState.DAILYQUEST, 0)]
    public void OnlyANormalLevelLeadsToTheLobby(GameState from, int greetings)
    {
        _game.OpenLobby();
        var (signals, count) = (new Listeners(), 0);
        signals.Listen<ReturnToLobbySignal>(() => { count++; });
        GameStateManager.Instance!.SetGameState(from);
        EnvironmentManager.Instance!.SetEnvironmentGameStateChanger(from);
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelWon);
        _game.Until(() => _hasEnded);
        _game.Host.Run(1);
        signals.End();
        Assert.Equal(greetings, count);
    }

    /// <summary>A minigame's stage also leads to the lobby, but the last level was already reported when it ended.</summary>
    [Theory]
    [InlineData(LevelState.LevelWon, true)]
    [InlineData(LevelState.Other, false)]
    public void OnlyWhoComesFromALevelHearsWhatItHasChanged(LevelState state, bool hears)
    {
        _game.OpenLobby();
        var isAmongLevels = false;
        NelvoApplication.RootContainer.Resolve<IBetweenLevelsEventsProvider>().Register(new("climb", 0, static _ => true, _ => isAmongLevels = true));
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        EnvironmentManager.Instance!.SetEnvironmentGameStateChanger(GameState.NORMALSEQUENCE);
        GameStateManager.ReturnToLobbyAccordingToGameState(state);
        _game.Until(() => _hasEnded);
        Assert.Equal(hears, isAmongLevels);
    }

    [Fact]
    public void PrizesThatStillFlyWhenTheGameClosesAreCountedAtTheNextStart()
    {
        _game.OpenLobby();
        Earn(20);
        _game.End();
        _game.OpenLobby();
        Assert.Equal((20, 0), (PlayerData.Coin, PlayerData.Instance.model.coinQueue));
    }

    /// <summary>Some prizes have landed, some are flying, and the heart hasn't started.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.8f)]
    [InlineData(2.4f)]
    public void FlyingPrizesAreThereOnceAfterTheNextStart(float seconds)
    {
        _game.OpenLobby();
        Earn(70);
        GiftManager.QueueGiftData(
            new GiftData(3600, 0, GiftType.LimitlessLife), InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.LevelChest, false));
        PlayTheSequence();
        _game.Host.Run(seconds);
        _game.End();
        _game.OpenLobby();
        Assert.Equal((70, 0, 0), (PlayerData.Coin, PlayerData.Instance.model.coinQueue, LifeSystemData.Instance.model.lifeQueue));
        Assert.InRange(LifeSystemData.GetTimeLeftForLimitlessLife(), 3400, 3600);
    }

    [Theory]
    [InlineData(27, new[] { 9, 3, 3, 3, 3, 3, 3 })]
    [InlineData(6, new[] { 6 })]
    [InlineData(0, new int[0])]
    public void CoinsFlyInSevenPiecesAtMost(int coins, int[] pieces) => Assert.Equal(pieces, RewardAmountDivider.GetDividedAmounts(coins, 7));

    private sealed class FailsOnce(IPopupService popups) : IPopupService
    {
        public bool HasFailed { get; private set; }
        public SceneObject PopupsContainer => popups.PopupsContainer;

        public void AssignPopupsContainer(IPopupsContainer popupsContainer) { }

        public Task<IPopupView?> ShowAsync<T>(IAsset asset, T data, CancellationToken token = default)
        {
            if (HasFailed)
                return popups.ShowAsync(asset, data, token);
            HasFailed = true;
            return Task.FromResult<IPopupView?>(null);
        }
    }

    private bool CanBegin()
    {
        _game.Finger.TryTap("Play");
        return UIContainer.Instance!.screenManager!.IsScreenActive("PreBoosterPopUp");
    }

    private void PlayTheSequence(LevelState state = LevelState.LevelWon)
    {
        _actions = NelvoApplication.RootContainer.Create<LobbyReturnActions>();
        _actions.PlayTheSequence(new ScreenArguments(), state);
        ServiceLocator.Get<IActionSequencerService>()!.ChangeSequenceKind(SequenceKind.Lobby);
    }

    private static void Earn(int coins) => ServiceLocator.Get<ILobbyRewardAnimationService>()!.LobbyRewardQueue.AddToQueue(new CoinReward(coins));

    private void NoteEnd() => _hasEnded = true;
}

using System.Numerics;
using Core.Signal;
using Data;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.FBCommunity.Scripts.Data;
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
using Nelvora.Game.LevelScreens.SuperBoosters;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Feast;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Returning;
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

    [Fact]
    public void TheRestOfThreeEventsIsClaimedInOnePopup()
    {
        _game.OpenLobby();
        var coins = PlayerData.Coin;
        foreach (var id in (string[])["dig", "garden", "market"])
        {
            SignalBus.Get<ShowUnclaimedRewardsSignal>().Invoke(new(
                new(id, "", "", long.MaxValue, null, null), InventoryUpdateReason.MiniGame, id,
                [new(new GenericRewardsData([new GenericRewardData("basic", 0, (int)GiftType.Coin, 100)]), null)],
                SequenceKind.Lobby, null, null, null));
        }
        _game.Until(() => _game.Finger.Sees("300"));
        _game.Until(() =>
        {
            _game.Finger.TryTap("Continue");
            return PlayerData.Coin == coins + 300;
        });
    }

    /// <summary>The player has seen all prizes together.</summary>
    [Fact]
    public void BeginningALevelDuringTheFirstPrizePaysTheOthers()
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
        _game.Until(() => _game.Finger.Sees("300"));
        _game.Until(() =>
        {
            _game.Finger.TryTap("Continue");
            return PlayerData.Coin > coins;
        });
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        _game.Host.Run(5);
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

    /// <summary>Coins are still flying then.</summary>
    [Fact]
    public void TheNextLevelCanBeBegunWhenTheLastPopupHasGone()
    {
        _game.OpenLobby();
        Earn(70);
        // Before the fifth level, Lightning must be explained, and waits for its turn.
        PlayerData.Progress = 9;
        for (var popup = 0; popup < 2; popup++)
            NelvoApplication.RootContainer.Resolve<IActionSequencerService>().AddAction(
                SequenceKind.Lobby, new RunTaskGameAction(static () => Wait.Seconds(0.3f), 0));
        PlayTheSequence();
        Assert.False(CanBegin());
        _game.Until(() => _hasEnded || CanBegin());
        Assert.False(_hasEnded);
    }

    /// <summary>The player needn't tap again, and no event's invitation comes first.</summary>
    [Theory]
    [InlineData("Play", "Bigger start")]
    [InlineData("gear", "Settings")]
    public void ATapWhileCoinsFlyCounts(string button, string opens)
    {
        _game.OpenLobby();
        PlayerData.Progress = 9;
        var place = _game.Finger.PlaceOf(button)!.Value;
        Earn(70);
        for (var news = 0; news < 2; news++)
            NelvoApplication.RootContainer.Resolve<IActionSequencerService>().AddAction(
                SequenceKind.Lobby, new RunTaskGameAction(static () => Wait.Seconds(0.3f), 0));
        var isInvited = false;
        NelvoApplication.RootContainer.Resolve<IActionSequencerService>().AddAction(
            SequenceKind.Lobby, new EventPopupAction("cove", 50, Invite) { CanWait = true });
        PlayTheSequence();
        _game.Finger.TapAt(place);
        _game.Host.Run(0.1f);
        Assert.False(_game.Finger.Sees(opens));
        _game.Until(() => _game.Finger.Sees(opens));
        Assert.False(isInvited);

        Task<IPopupView?> Invite()
        {
            isInvited = true;
            return Task.FromResult<IPopupView?>(null);
        }
    }

    /// <summary>Players who want to play on shouldn't have to say so twice.</summary>
    [Theory]
    [InlineData("Play")]
    [InlineData("Collection")]
    public void ATapCountsAfterThePopupThatComesInBetween(string button)
    {
        _game.OpenLobby();
        PlayerData.Progress = 9;
        var place = _game.Finger.PlaceOf(button)!.Value;
        var queue = NelvoApplication.RootContainer.Resolve<IActionSequencerService>();
        queue.AddAction(SequenceKind.Lobby, new RunTaskGameAction(static () => Wait.Seconds(0.5f), 0));
        queue.AddAction(SequenceKind.Lobby, new RunTaskGameAction(Tell, 1));
        PlayTheSequence();
        _game.Finger.TapAt(place);
        _game.Tap("Continue");
        _game.Until(() =>
            button == "Play" ? _game.Finger.Sees("Bigger start") : !UIContainer.Instance!.menuManager.IsInScreen(MenuManager.MainScreenIndex));

        static async Task Tell()
        {
            var news = new AddressableAsset(SuperBoosterFeatureActivatedPopup.Address);
            if (await NelvoApplication.RootContainer.Resolve<IPopupService>().ShowAsync(news, new SuperBoosterActivationPopupData()) is { } popup)
                await popup.UntilClosed();
        }
    }

    [Fact]
    public void WhoeverHasSeenANewAreaArriveHasForgottenTheTapBeforeIt()
    {
        _game.OpenLobby();
        var (signals, hasArrived) = (new Listeners(), false);
        signals.Listen<AreaEnteredSignal>(() => { hasArrived = true; });
        var place = _game.Finger.PlaceOf("gear")!.Value;
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        EnvironmentManager.Instance!.SetEnvironmentGameStateChanger(GameState.NORMALSEQUENCE);
        PlayerData.Progress = 15;
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelWon);
        _game.Host.Run(0.5f);
        _game.Finger.TapAt(place);
        _game.Until(() => _hasEnded);
        _game.Host.Run(1);
        signals.End();
        Assert.Equal((true, false), (hasArrived, _game.Finger.Sees("Settings")));
    }

    /// <summary>Each event counts what the level has brought, and the lobby is locked until the last has done so.</summary>
    [Fact]
    public void ATapIsAnsweredSoonThoughManyIconsCount()
    {
        _game.OpenLobby();
        PlayerData.Progress = 9;
        var place = _game.Finger.PlaceOf("gear")!.Value;
        for (var icon = 0; icon < 6; icon++)
            NelvoApplication.RootContainer.Resolve<IActionSequencerService>().AddAction(SequenceKind.Lobby, new CountingIcon());
        PlayTheSequence();
        _game.Host.Run(0.5f);
        _game.Finger.TapAt(place);
        var tapped = GameHost.Current.Clock.UnscaledNow;
        _game.Until(() => _game.Finger.Sees("Settings"));
        Assert.InRange(GameHost.Current.Clock.UnscaledNow - tapped, 0, 2.5);
        Assert.Equal(1, GameHost.Current.Clock.Scale);
    }

    /// <summary>Events open their windows by the lobby's queue, behind the player's earnings.</summary>
    [Fact]
    public void AnEventOpensAtOnceThoughCoinsFly()
    {
        _game.OpenLobby();
        PlayerData.Progress = 9;
        Earn(70);
        PlayTheSequence();
        _game.Host.Run(0.3f);
        var isOpen = false;
        SignalBus.Get<LobbyChoiceSignal>().Invoke();
        NelvoApplication.RootContainer.Resolve<IActionSequencerService>().AddAction(
            SequenceKind.Lobby, new RunCallbackGameAction(1201, () => isOpen = true));
        var start = GameHost.Current.Clock.Now;
        _game.Until(() => isOpen);
        Assert.InRange(GameHost.Current.Clock.Now - start, 0, 0.5);
    }

    /// <summary>
    /// Before the fourth level, something new is explained, so "Play" waits for the coins. Players who have tapped it don't have to.
    /// </summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(1.1f)]
    public void ATapOnPlayDoesntWaitForFlyingCoins(float seconds)
    {
        _game.OpenLobby();
        PlayerData.Progress = 3;
        var play = _game.Finger.PlaceOf("Play")!.Value;
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        EnvironmentManager.Instance!.SetEnvironmentGameStateChanger(GameState.NORMALSEQUENCE);
        Earn(70);
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelWon);
        _game.Host.Run(seconds);
        _game.Finger.TapAt(play);
        _game.Host.Run(2.2f - seconds);
        Assert.True(UIContainer.Instance!.screenManager!.IsScreenActive("PreBoosterPopUp"));
        Assert.Equal(70, PlayerData.Coin);
    }

    /// <summary>The player taps before the first coin starts, or while they fly.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.5f)]
    public void PlayingOnPaysAtOnce_AndNothingFliesOverTheLevelsPopup(float seconds)
    {
        _game.OpenLobby();
        PlayerData.Progress = 9;
        Earn(70);
        GiftManager.QueueGiftData(
            new GiftData(1, (int)BoosterType.Magnet, GiftType.Booster),
            InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.LevelChest, false));
        PlayTheSequence();
        _game.Host.Run(seconds);
        _game.Until(CanBegin);
        Assert.True(_game.Finger.Sees("70"));
        for (var moment = 0; moment < 20; moment++)
        {
            Assert.Empty(CollectibleAnimationManager.Instance!.SceneObject.GetAllInChildren<FlyingView>());
            _game.Host.Run(0.1f);
        }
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

    /// <summary>
    /// A minigame's stage also leads to the lobby, but the last level was already reported when it ended. And whoever goes on is asked nothing.
    /// </summary>
    [Theory]
    [InlineData(LevelState.LevelWon, false, true)]
    [InlineData(LevelState.LevelWon, true, false)]
    [InlineData(LevelState.Other, false, false)]
    public void OnlyWhoComesFromALevelAndStaysIsAskedForAnOpinion(LevelState state, bool touches, bool isAsked)
    {
        const string Question = "Do you like Nelvora?";
        _game.OpenLobby();
        RateUsConfigData.Instance.model.progressListToShow = [PlayerData.Progress];
        var isAmongLevels = false;
        NelvoApplication.RootContainer.Resolve<IBetweenLevelsEventsProvider>().Register(new("climb", 0, static _ => true, _ => isAmongLevels = true));
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        EnvironmentManager.Instance!.SetEnvironmentGameStateChanger(GameState.NORMALSEQUENCE);
        GameStateManager.ReturnToLobbyAccordingToGameState(state);
        // A question among flying prizes would be tapped away unread.
        _game.Until(() => _hasEnded || _game.Finger.Sees(Question));
        Assert.Equal((false, state == LevelState.LevelWon), (_game.Finger.Sees(Question), isAmongLevels));
        _game.Host.Run(1);
        if (touches)
            _game.Finger.TapAt(new Vector2(225, 400));
        _game.Host.Run(4);
        Assert.Equal(isAsked, _game.Finger.Sees(Question));
    }

    /// <summary>The minigame's page covers the lobby first. Invitations would open when the player closes it to go on.</summary>
    [Theory]
    [InlineData(LevelState.LevelWon, true)]
    [InlineData(LevelState.Other, false)]
    public void InvitationsComeAfterALevel_NotAfterAMinigame(LevelState state, bool isInvited)
    {
        _game.OpenLobby();
        var hasCome = false;
        NelvoApplication.RootContainer.Resolve<IActionSequencerService>().AddAction(
            SequenceKind.Lobby, new FrequencyGameAction("offer", new RunCallbackGameAction(0, () => hasCome = true), 1, 1, 0, 0));
        PlayTheSequence(state);
        _game.Until(() => _hasEnded);
        _game.Host.Run(1);
        Assert.Equal(isInvited, hasCome);
    }

    /// <summary>The lost level may have ended a streak.</summary>
    [Theory]
    [InlineData(LevelState.LevelWon, true)]
    [InlineData(LevelState.LevelFailed, false)]
    public void NoInvitationComesRightAfterALostLevel(LevelState state, bool isInvited)
    {
        _game.OpenLobby();
        var community = CommunityConfigData.Instance.model;
        (community.firstLevelToShow, community.communitylink, PlayerData.Progress) = (0, "https://friends.example/groups/42", 4);
        Assert.False(NelvoApplication.RootContainer.Resolve<CommunityService>().ShouldShowAtSessionStart());
        LevelHistoryData.AddToLevelHistory(new(GameState.NORMALSEQUENCE));
        LevelHistoryData.SetLevelStateOfLastLevelHistory(state);
        PlayTheSequence(state);
        _game.Until(() => _hasEnded);
        _game.Host.Run(4);
        Assert.Equal(isInvited, _game.Finger.Sees("Join us!"));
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

    private sealed class CountingIcon() : RunTaskGameAction(static () => Wait.Seconds(1.2f), 50)
    {
        public override bool ShouldBlockFlow => false;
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

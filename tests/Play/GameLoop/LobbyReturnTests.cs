/*
 * Checks the way back from a level to the lobby: prizes are paid once, popups wait for their turn,
 * and the player can always go on playing. Some tests play LobbyReturnActions alone through
 * PlayTheSequence, others send the game through its own return with GameStateManager or
 * EnvironmentManager. Both ways end with LobbyReturnActionsEndSignal, which sets _hasEnded and is
 * what the tests wait for. Earn puts coins in the queue that the sequence then pays out.
 */
using Core.Signal;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Animations;
using Modules.Reward.Scripts.Animations.Service;
using Modules.Reward.Scripts.Coin;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.LevelScreens.SuperBoosters;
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
    /// <summary>
    /// Set by the end signal and never set back, so a test can wait for one return to the lobby and
    /// no more.
    /// </summary>
    private bool _hasEnded;

    /// <summary>
    /// Subscribed before any test opens the lobby, so that no end of the sequence can be missed.
    /// </summary>
    public LobbyReturnTests() => SignalBus.Get<LobbyReturnActionsEndSignal>().Subscribe(NoteEnd);

    public void Dispose()
    {
        SignalBus.Get<LobbyReturnActionsEndSignal>().Unsubscribe(NoteEnd);
        // Null if the test never called PlayTheSequence. The actions are disposed before the game
        // whose container created them.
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
        // The lobby is locked as soon as the sequence begins, which makes the check after its end
        // meaningful.
        Assert.False(CanTouchLobby);
        _game.Until(() => _hasEnded);
        Assert.True(CanTouchLobby);
        Assert.Equal(0, PlayerData.Instance.model.coinQueue);
    }

    /// <summary>Each event has its own popup. Whoever doesn't wait for the last one has everything, and sees the rest after the level.</summary>
    [Fact]
    public void BeginningALevelBetweenTwoPrizesPaysAllOnce()
    {
        _game.OpenLobby();
        var (coins, taken) = (PlayerData.Coin, 0);
        foreach (var id in (string[])["dig", "garden", "market"])
        {
            // Each of the three events brings 100 coins and raises "taken" when its prize has been
            // accepted, so the counter tells how many popups are done.
            SignalBus.Get<ShowUnclaimedRewardsSignal>().Invoke(new(
                new(id, "", "", long.MaxValue, null, null), InventoryUpdateReason.MiniGame, id,
                [new(new GenericRewardsData([new GenericRewardData("basic", 0, (int)GiftType.Coin, 100)]), null)],
                SequenceKind.Lobby, null, () => taken++, null));
        }
        // Taps on until the first prize is taken and stops there, which leaves two popups waiting
        // when the level begins.
        _game.Until(() =>
        {
            _game.Finger.TryTap("Continue");
            return taken == 1;
        });
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        EnvironmentManager.Instance!.SetEnvironmentGameStateChanger(GameState.NORMALSEQUENCE);
        // All 300 coins are there although one popup was seen. The other two prizes were paid when
        // the lobby was left.
        Assert.Equal(coins + 300, PlayerData.Coin);
        _game.Host.Run(1);
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelWon);
        _game.Until(() =>
        {
            _game.Finger.TryTap("Continue");
            return taken == 3;
        });
        _game.Host.Run(3);
        // The two late popups have now been seen as well, and they must not pay their 200 coins a
        // second time.
        Assert.Equal((coins + 300, 3), (PlayerData.Coin, taken));
    }

    /// <summary>The popup opens over "Play" while the player is about to tap it.</summary>
    [Fact]
    public void AnUnaskedPopupTakesNoTapInItsFirstMoment()
    {
        _game.OpenLobby();
        // Makes the pointer respect the time a player needs to react, so a tap that lands within
        // the popup's first 0.4 seconds isn't taken as meant for it.
        _game.Host.Part<Pointer>().Reaction = 0.4f;
        IPopupView? popup = null;
        NelvoApplication.RootContainer.Resolve<IActionSequencerService>().AddAction(SequenceKind.Lobby, new RunTaskGameAction(ShowPopup, 0));
        // Ends at the first moment the button can be found and tapped, which is still too early
        // for the popup. The tap must leave it open, and the one a second later must close it.
        _game.Until(() => _game.Finger.TryTap("Continue"));
        _game.Host.Run(1);
        Assert.False(popup!.IsClosed);
        _game.Finger.Tap("Continue");
        _game.Until(() => popup.IsClosed);

        async Task ShowPopup() => popup = await NelvoApplication.RootContainer.Resolve<IPopupService>().ShowAsync(
            new AddressableAsset(SuperBoosterFeatureActivatedPopup.Address), new SuperBoosterActivationPopupData());
    }

    [Fact]
    public void AStepThatBlocksHoldsPlayUntilAllHasEnded()
    {
        _game.OpenLobby();
        Earn(70);
        // Before the fifth level, Lightning must be explained, and waits for its turn.
        PlayerData.Progress = 9;
        // Two steps of 0.3 seconds each, so that there is also a gap between steps in which "Play"
        // could wrongly become free.
        for (var popup = 0; popup < 2; popup++)
            NelvoApplication.RootContainer.Resolve<IActionSequencerService>().AddAction(
                SequenceKind.Lobby, new RunTaskGameAction(static () => Wait.Seconds(0.3f), 0));
        PlayTheSequence();
        // Tries "Play" in every pass. If it worked at any moment before the end, the popup would
        // open early and the check of _hasEnded would fail.
        _game.Until(CanBegin);
        Assert.True(_hasEnded);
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
        // The action had two seconds to run and must not have done so, because the popup the
        // player asked for is still open. Closing it sets the queue going.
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
        // Leaves while the coins are still on their way. The lobby must be unlocked at once, since
        // the sequence is broken off and won't do it at its end.
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        Assert.True(CanTouchLobby);
        _game.Host.Run(3);
        // A broken sequence must not report its end, even after the time it would have needed.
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
        var news = new Listeners();
        // Two listeners fail at different points of the return, one when the actions start and one
        // when the game's state changes. Neither may stop what comes after it.
        news.Listen<LobbyReturnActionsStartSignal>((ScreenArguments _) => Fail(default, default));
        SignalBus.Get<GameStateChangedSignal>().Subscribe(Fail);
        try
        {
            EnvironmentManager.Instance!.ReturnToLobbyFromNormal(new ScreenArguments(), LevelState.LevelWon);
            _game.Until(() => _hasEnded);
            _game.Host.Run(1);
        }
        finally
        {
            // Taken off even if the wait fails, so that the broken listener can't disturb other
            // tests.
            SignalBus.Get<GameStateChangedSignal>().Unsubscribe(Fail);
            news.End();
        }
        _game.AssertFailed("a listener is broken");
        Assert.Equal(GameState.LOBBY, GameStateManager.Instance!.GetGameState());
        _game.Finger.Tap("Play");
        // Progress is 4, so the popup must offer level 5. Seeing it proves that the lobby still
        // reacts to taps.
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
        // The sequence also ends after a daily level, so both cases can wait for it. What differs
        // is whether ReturnToLobbySignal was raised before.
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
        // The event accepts every situation, so whether it runs depends on the state the player
        // returns with and on nothing else.
        NelvoApplication.RootContainer.Resolve<IBetweenLevelsEventsProvider>().Register(new("climb", 0, static _ => true, _ => isAmongLevels = true));
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        EnvironmentManager.Instance!.SetEnvironmentGameStateChanger(GameState.NORMALSEQUENCE);
        GameStateManager.ReturnToLobbyAccordingToGameState(state);
        _game.Until(() => _hasEnded);
        Assert.Equal(hears, isAmongLevels);
    }

    /// <summary>Whoever goes there at once after the start has left the lobby before the gift came.</summary>
    [Fact]
    public void AfterAStageOfASmallGameTodaysGiftIsStillThere()
    {
        _game.OpenLobby();
        (PlayerData.SessionCount, DailyLoginRewardData.Config.isEnabled) = (2, true);
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        EnvironmentManager.Instance!.SetEnvironmentGameStateChanger(GameState.NORMALSEQUENCE);
        // LevelState.Other stands for a return that comes from no level. The gift, which was due
        // at the start, must still appear.
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.Other);
        _game.Until(() => _game.Finger.Sees("Gift week"));
    }

    [Fact]
    public void PrizesThatStillFlyWhenTheGameClosesAreCountedAtTheNextStart()
    {
        _game.OpenLobby();
        Earn(20);
        _game.End();
        _game.OpenLobby();
        // The coins begin at 0, so 20 and an empty queue show that the prize was paid once,
        // without its flight having ended.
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
        // At 0 nothing has had time to land, while the later moments fall into the middle of the
        // flights. Wherever the break comes, the totals below must be the same.
        _game.Host.Run(seconds);
        _game.End();
        _game.OpenLobby();
        Assert.Equal((70, 0, 0), (PlayerData.Coin, PlayerData.Instance.model.coinQueue, LifeSystemData.Instance.model.lifeQueue));
        // The hour of unlimited lives runs from the moment it is granted, so a little less than
        // 3600 seconds is fine. Being paid twice would show as more.
        Assert.InRange(LifeSystemData.GetTimeLeftForLimitlessLife(), 3400, 3600);
    }

    /// <summary>
    /// What doesn't divide evenly goes into the first piece: 27 in 7 pieces is 3 each with 6 left
    /// over, so 9 and six times 3. Fewer coins than pieces stay together, and 0 gives no piece at
    /// all.
    /// </summary>
    [Theory]
    [InlineData(27, new[] { 9, 3, 3, 3, 3, 3, 3 })]
    [InlineData(6, new[] { 6 })]
    [InlineData(0, new int[0])]
    public void CoinsFlyInSevenPiecesAtMost(int coins, int[] pieces) => Assert.Equal(pieces, RewardAmountDivider.GetDividedAmounts(coins, 7));

    private bool CanBegin()
    {
        _game.Finger.TryTap("Play");
        return UIContainer.Instance!.screenManager!.IsScreenActive("PreBoosterPopUp");
    }

    private void PlayTheSequence(LevelState state = LevelState.LevelWon)
    {
        _actions = NelvoApplication.RootContainer.Create<LobbyReturnActions>();
        _actions.PlayTheSequence(new ScreenArguments(), state);
        // Queued actions belong to a kind of sequence, and those for the lobby get their turn once
        // this kind is set.
        ServiceLocator.Get<IActionSequencerService>()!.ChangeSequenceKind(SequenceKind.Lobby);
    }

    /// <summary>
    /// Puts the coins in the lobby's queue, not directly in the player's purse, so they count as
    /// earned but not yet arrived.
    /// </summary>
    private static void Earn(int coins) => ServiceLocator.Get<ILobbyRewardAnimationService>()!.LobbyRewardQueue.AddToQueue(new CoinReward(coins));

    private void NoteEnd() => _hasEnded = true;
}

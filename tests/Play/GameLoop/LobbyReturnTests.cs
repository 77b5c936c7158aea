using Core.Signal;
using Data.DataBaseNS;
using Modules.Reward.Scripts.Animations;
using Modules.Reward.Scripts.Animations.Service;
using Modules.Reward.Scripts.Coin;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;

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
    public void WhoLeavesBeforeThatFindsTheLobbyOpenLater()
    {
        _game.OpenLobby();
        Earn(20);
        PlayTheSequence();
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        Assert.True(CanTouchLobby);
        _game.Host.Run(3);
        Assert.False(_hasEnded);
    }

    /// <summary>Whoever hears of the way home may fail: the player still comes home, and can play on.</summary>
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
        Assert.Equal(GameState.LOBBY, GameStateManager.Instance!.GetGameState());
        _game.Finger.Tap("Play");
        _game.Until(() => _game.Finger.Texts().Any(static text => text.Contains("Level 5")));

        static void Fail(GameState from, GameState to) => throw new InvalidOperationException("a listener is broken");
    }

    [Fact]
    public void WhoEndsTheGameBeforeThatFindsThemCountedAtTheNextStart()
    {
        _game.OpenLobby();
        Earn(20);
        _game.End();
        _game.OpenLobby();
        Assert.Equal((20, 0), (PlayerData.Coin, PlayerData.Instance.model.coinQueue));
    }

    [Theory]
    [InlineData(27, new[] { 9, 3, 3, 3, 3, 3, 3 })]
    [InlineData(6, new[] { 6 })]
    [InlineData(0, new int[0])]
    public void CoinsFlyInSevenPiecesAtMost(int coins, int[] pieces) => Assert.Equal(pieces, RewardAmountDivider.GetDividedAmounts(coins, 7));

    private void PlayTheSequence()
    {
        _actions = NelvoApplication.RootContainer.Create<LobbyReturnActions>();
        _actions.PlayTheSequence(new ScreenArguments(), GameState.NORMALSEQUENCE);
        ServiceLocator.Get<IActionSequencerService>()!.ChangeSequenceKind(SequenceKind.Lobby);
    }

    private static void Earn(int coins) => ServiceLocator.Get<ILobbyRewardAnimationService>()!.LobbyRewardQueue.AddToQueue(new CoinReward(coins));

    private void NoteEnd() => _hasEnded = true;
}

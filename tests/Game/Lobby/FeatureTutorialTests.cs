/*
 * Drives tutorial flows by sending the signals that their features would send, and records in
 * _shown what the flows send back. Begin starts a flow and keeps it for Dispose. The sequencer
 * used here runs actions immediately, so a test can check the record right after its last signal.
 * Steps move on when Complete reports them as done.
 */
using Core.Signal;
using Modules.CardsLiveOp.Runtime.Signals;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Lobby.Tutorials.Flows.Cards;
using Nelvora.Game.Lobby.Tutorials.Flows.MergeChain;
using Nelvora.Game.Lobby.Tutorials.Flows.Picking;
using Nelvora.Game.Lobby.Tutorials.Flows.StreakQuest;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.MergeChainGame.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.PickingGame.Runtime;
using Quillfen.Nelvora.Tournament.Runtime;

namespace Nelvora.Game.Tests.Lobby;

/// <summary>Tests the tutorials of features through their signals alone, without the features.</summary>
public sealed class FeatureTutorialTests : IDisposable
{
    /// <summary>Runs all actions at once.</summary>
    private sealed class Sequencer : IActionSequencerService
    {
        /// <summary>
        /// The action runs inside the call, whatever its sequence is, so nothing waits for a frame.
        /// </summary>
        public void AddAction(SequenceKind sequenceKind, IAction action) => action.Run();
        public void ChangeSequenceKind(SequenceKind sequenceKind) { }
        public bool IsActiveActionsInSequence(SequenceKind sequenceKind) => false;
        public void CancelActionsInSequence(SequenceKind sequenceKind) { }
        public void Pause(object obj) { }
        public void Resume(object obj) { }
    }

    /// <summary>Shows no canvas, since only the order of the steps matters.</summary>
    private sealed class Offline : IOfflineService
    {
        public bool IsEnable => true;
        public GameplayMode CurrentMode => GameplayMode.Offline;
        public bool IsOffline => true;
        public bool IsOnline => false;
        public bool OfflineModeIsReadyToUse => true;
        public void OnLoginFailure() { }
    }

    private readonly GameHost _host = new();
    private readonly Listeners _signals = new();
    private readonly List<string> _shown = [];
    private GameService? _flow;

    public void Dispose()
    {
        // The signal bus is static, so a listener or flow left behind would hear the signals of
        // the next test.
        _signals.End();
        _flow?.DeinitializeAsync();
        _host.Dispose();
    }

    private void Begin(GameService flow) => (_flow = flow).InitializeAsync();
    /// <summary>
    /// The null dependencies are those that the steps tested here must get by without.
    /// </summary>
    private static TutorialFlowController<T> Canvases<T>(T service) where T : class, ITutorialFlowService =>
        new(service, null!, null!, null!, null!, new Offline(), null!);
    private static void Complete(string step) => SignalBus.Get<TutorialStepCompletedAnalyticSignal>().Invoke(step, "", "");
    /// <summary>
    /// Each asset gets its step's name as its identifier, so a test can tell from the asset which
    /// canvas was asked for.
    /// </summary>
    private static Dictionary<string, IAsset> Assets(params string[] steps) =>
        steps.ToDictionary(static step => step, static step => (IAsset)new AddressableAsset(step));

    [Theory]
    [InlineData(false, "1 2 3 4 5 6")]
    [InlineData(true, "1 2 4 5 6")]
    public void ThePlayerWhoCanDragIsntTaughtTo(bool knowsDragging, string steps)
    {
        // Only the last character is kept, so MergeChainFTUE_Step_03 is recorded as 3.
        _signals.Listen<TriggerMergeChainGameTutorialCanvasSignal>((IAsset _, string step) => _shown.Add(step[^1..]));
        Begin(new MergeChainGameTutorialController(new Sequencer(), Canvases(new MergeChainGameTutorialFlowService()), new FakeLogger()));
        var assets = Assets([.. Enumerable.Range(1, 6).Select(static step => $"MergeChainFTUE_Step_0{step}")]);
        var first = new MergeChainGameShowTutorialGameAction(5, "MergeChainFTUE_Step_01", assets["MergeChainFTUE_Step_01"], "merge");
        // The canvases are part of the feature.
        SignalBus.Get<MergeChainGameShowTutorialSignal>().Invoke(new("merge", "chain", SequenceKind.Lobby, new NoAction(), assets, 5));
        // The feature's own action asks for the first canvas, after the signal above has handed
        // over all six.
        first.Run();
        Complete("MergeChainStep1");
        SignalBus.Get<MergeChainGameInnerTutorialStartedSignal>().Invoke();
        // The skip comes after the start and before step 2 is done. Step 3 is then never shown, so
        // nothing completes it below either.
        if (knowsDragging)
            SignalBus.Get<MergeChainGameInnerTutorialSkipSignal>().Invoke();
        Complete("MergeChainStep2");
        if (!knowsDragging)
            Complete("MergeChainStep3");
        Complete("MergeChainStep4");
        Complete("MergeChainStep5");
        SignalBus.Get<MergeChainCloseRewardMapSignal>().Invoke();
        Assert.Equal(steps, string.Join(' ', _shown));
    }

    [Fact]
    public void ThePickersFifthStepIsSaidByTheThirdCanvas()
    {
        _signals.Listen<TriggerPickingGameTutorialCanvasSignal>((IAsset asset) => _shown.Add(((AddressableAsset)asset).AssetGUID));
        Begin(new PickingGameTutorialFlowController(new Sequencer(), Canvases(new PickingGameTutorialFlowService())));
        SignalBus.Get<PickingGameShowTutorialSignal>().Invoke(
            new("pick", "pick", SequenceKind.Lobby, new NoAction(), Assets("ftue_01", "ftue_02", "ftue_03"), 5));
        Complete("ftue_01");
        SignalBus.Get<PickingGameInnerTutorialStartedSignal>().Invoke();
        Complete("ftue_02");
        Complete("ftue_03");
        Complete("ftue_04");
        // The first canvas isn't asked for through this signal, and ftue_04 has none of its own,
        // so two requests are left.
        Assert.Equal(["ftue_02", "ftue_03"], _shown);
    }

    /// <summary>While the tutorial runs, the album can't be scrolled.</summary>
    [Fact]
    public void WithoutALineTheAlbumIsFreeAgain()
    {
        _signals.Listen<CardsTutorialFinishedSignal>(() => _shown.Add("finished"));
        Begin(new CardsTutorialFlowController(new Sequencer(), null!, new MenuNavigationService()));
        // The flow has to free the album by itself, as no tutorial step is shown or completed
        // here.
        SignalBus.Get<OfflineModeChangedSignal>().Invoke(GameplayMode.Offline);
        Assert.Equal(["finished"], _shown);
    }

    [Theory]
    [InlineData(SequenceKind.Level, true)]
    [InlineData(SequenceKind.Lobby, false)]
    public void AQuestIsExplainedOnlyInTheLobby(SequenceKind screen, bool isAborted)
    {
        _signals.Listen<AbortTutorialSignal>(() => _shown.Add("aborted"), "quest");
        Begin(new StreakQuestTutorialFlowController(new Sequencer(), null!, null!));
        SignalBus.Get<StartStreakQuestFtueSignal>().Invoke(new("quest", "streak_quest", SequenceKind.Lobby, new NoAction(), 0));
        SignalBus.Get<SequenceKindChangedSignal>().Invoke(screen);
        // Neither the start nor a change to the lobby may abort the tutorial, while a change to a
        // level must do so exactly once.
        Assert.Equal(isAborted, _shown.Count == 1);
    }

    private sealed class NoAction() : GameAction(0)
    {
        /// <summary>
        /// Completes itself within Run, so a sequence that waits for it can go on at once.
        /// </summary>
        public override void Run()
        {
            base.Run();
            Complete();
        }
    }
}

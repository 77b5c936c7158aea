/*
 * Runs a lobby tutorial from its trigger action to its end and checks that it finishes once,
 * whatever ends it. Lesson is both the asset handler and the tutorial service, so it builds the
 * scene and counts what is saved and released. Begin starts the action and notes its completion in
 * a flag, while completed ids are gathered from the signal bus. The tests then move on step by
 * step or raise abort and error signals.
 */
using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.Tutorial;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Lobby;

public sealed class TutorialFlowTests : IDisposable
{
    /// <summary>Provides a tutorial of two steps, or none.</summary>
    private sealed class Lesson(GameHost host) : ITutorialAssetHandler, ITutorialFlowService
    {
        public TutorialController? Controller;
        public LobbyTutorialCanvas? Canvas;
        public bool IsMissing;
        public int Seen, Released;

        public Task<LobbyTutorialCanvas?> InstantiateTemplate(string? lobbyTutorialCanvasRef, CancellationToken token)
        {
            // A missing template is reported as a finished task with null, not as an exception.
            if (IsMissing)
                return Task.FromResult<LobbyTutorialCanvas?>(null);
            SceneObject first = Group(0, 0), second = Group(0, 0), back = Screen(), front = Screen(), hand = Screen();
            var view = new TutorialView(back.Get<Canvas>(), front.Get<Canvas>());
            Controller = new TutorialController(view, first.Add(new TutorialStep()), second.Add(new TutorialStep()));
            Canvas = new LobbyTutorialCanvas(back.Get<Canvas>()!, front.Get<Canvas>()!, hand.Get<Canvas>()!, view);
            var root = Screen(back, front, hand, first, second);
            // View, canvas and controller share one root, so the test can tell from the canvas
            // whether the whole tutorial has been destroyed.
            root.Add(view);
            root.Add(Canvas);
            root.Add(Controller);
            host.World.Add(root);
            return Task.FromResult<LobbyTutorialCanvas?>(Canvas);
        }

        public void Release() => Released++;
        public bool IsSupportedInOfflineMode => true;
        public bool IsTutorialActive(string tutorialId) => true;
        public void SaveTutorialAsShown(string tutorialId) => Seen++;
        public string[]? GetTutorialIdList() => null;
    }

    private readonly GameHost _host = new();
    private readonly Lesson _lesson;
    private readonly List<string> _completed = [];
    private bool _isOver;

    public TutorialFlowTests()
    {
        // The injector has to be in place before Lesson adds its scene to the world, as the
        // controller gets its logger through it.
        _host.World.Injector = component => (component as TutorialController)?.Receive(new FakeLogger());
        _lesson = new Lesson(_host);
        SignalBus.Get<LobbyTutorialCompletedSignal>().Subscribe(_completed.Add);
    }

    public void Dispose()
    {
        // The signal bus outlives the test, so a list left subscribed would go on collecting ids
        // from later ones.
        SignalBus.Get<LobbyTutorialCompletedSignal>().Unsubscribe(_completed.Add);
        _host.Dispose();
    }

    private void Begin()
    {
        var action = new TutorialTriggerAction(1, "magnet", null, _lesson, _lesson);
        action.Completed += _ => _isOver = true;
        action.Run();
        // Gives the action time to fetch its template and start before a test goes on.
        _host.Run(0.2f);
    }

    [Fact]
    public void ATutorialEndsWithItsLastStepAndCountsFromWhereItSaysSo()
    {
        Begin();
        // This leads from the first step to the second, so nothing is over yet. The tutorial
        // counts as seen only through SaveTutorial below, and the next call leaves the last step
        // and ends it.
        _lesson.Controller!.NextStep();
        Assert.Equal((0, false), (_lesson.Seen, _isOver));
        _lesson.Canvas!.SaveTutorial();
        _lesson.Controller.NextStep();
        _host.Run(0.2f);
        Assert.Equal((1, true), (_lesson.Seen, _isOver));
        Assert.Equal(["magnet"], _completed);
        Assert.True(_lesson.Canvas.SceneObject.IsDestroyed);
    }

    [Fact]
    public void ATutorialEndsOnlyOnce()
    {
        Begin();
        // Completion now raises an abort with the same id, so a second ending arrives while the
        // first is still under way. One release shows that the cleanup didn't run twice.
        SignalBus.Get<LobbyTutorialCompletedSignal>().Subscribe(SignalBus.Get<AbortTutorialSignal>().Invoke);
        _lesson.Controller!.NextStep();
        _lesson.Controller.NextStep();
        _host.Run(0.2f);
        SignalBus.Get<LobbyTutorialCompletedSignal>().Unsubscribe(SignalBus.Get<AbortTutorialSignal>().Invoke);
        Assert.Equal((1, true), (_lesson.Released, _isOver));
    }

    /// <summary>Otherwise the lobby's queue would be blocked forever.</summary>
    [Theory]
    [InlineData("missing")]
    [InlineData("aborted")]
    [InlineData("broken")]
    public void ATutorialThatCantGoOnMakesRoomForTheNextThing(string why)
    {
        // Set before Begin, because the action asks for the template as it starts.
        _lesson.IsMissing = why == "missing";
        Begin();
        if (why == "aborted")
            SignalBus.Get<AbortTutorialSignal>().Invoke("magnet");
        else if (why == "broken")
            SignalBus.Get<TutorialExceptionSignal>().Invoke("the button has gone");
        _host.Run(0.2f);
        Assert.True(_isOver);
        Assert.Equal(0, _lesson.Seen);
        // A missing or broken tutorial is still announced as completed, but an aborted one isn't.
        // In all three cases the action ends, the assets are released and nothing is saved as
        // seen.
        Assert.Equal(why != "aborted", _completed.Count == 1);
        Assert.True(_lesson.Released > 0);
    }
}

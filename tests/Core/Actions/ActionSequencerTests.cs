/*
 * Checks the order in which ActionSequencerService plays actions on the lobby and level screens.
 * Each test calls Begin, adds actions and then drives the service with LateTick, with Complete on
 * the running step and with changes of screen. Steps write their names into _order, which the
 * tests compare. The fakes at the end stand for the feature toggles, the connection and the view
 * of the lobby, and a test changes them while the service runs.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Core.Tests.Foundation;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Core.Tests.Actions;

public sealed class ActionSequencerTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly List<string> _order = [];
    private readonly Toggles _toggles = new();
    private readonly Mode _mode = new();
    private readonly Sight _sight = new();
    private readonly ActionSequencerService _service;

    public ActionSequencerTests()
    {
        var root = new RootContext(_host);
        root.Container.Bind<FakeLogger>().As<ILogger>().Single();
        // The service gets these from the container, so they must be bound before it is created.
        // The tests keep the same instances and change them later.
        root.Container.BindInstance(_toggles).As<IConfigDefaultsService>();
        root.Container.BindInstance(_mode).As<IOfflineService>();
        root.Container.BindInstance(_sight).As<ILobbySight>();
        NelvoApplication.RootContext = root;
        _service = root.Container.Create<ActionSequencerService>();
        _service.InitializeAsync();
    }

    public void Dispose()
    {
        // The service is shut down while its context and host still exist.
        _service.DeinitializeAsync();
        NelvoApplication.RootContext = null;
        _host.Dispose();
    }

    [Fact]
    public void ActionsRunOneAtATimeByPriorityOnTheActiveScreen()
    {
        Begin(SequenceKind.Lobby);
        var (a, b, c) = (Add(SequenceKind.Lobby, "a", 40), Add(SequenceKind.Lobby, "b", 10), Add(SequenceKind.Lobby, "c", 40));
        Add(SequenceKind.Level, "level", 0);
        // The second tick must change nothing, because "b" is still running. "level" has the
        // lowest number but belongs to the other screen.
        _service.LateTick();
        _service.LateTick();
        Assert.Equal(["b"], _order);
        // Completing a step starts the next one at once, without a tick, so "a" and "c" are
        // already running when they are completed here. Equal priorities keep the order of adding.
        b.Complete();
        a.Complete();
        c.Complete();
        _service.LateTick();
        Assert.Equal(["b", "a", "c"], _order);
    }

    /// <summary>But what a level brings waits for the return, to play together with all the rest.</summary>
    [Theory]
    [InlineData(SequenceKind.Lobby, new[] { "hammers", "tiles" })]
    [InlineData(SequenceKind.Level, new string[0])]
    public void ActionsAddedInTheLobbyDontWaitForTheNextReturn(SequenceKind place, string[] order)
    {
        _toggles.On.Add("lobby_fast_accumulation");
        Begin(place);
        var batcher = new ActionBatcher(_service, _toggles);
        foreach (var name in new[] { "tiles", "hammers" })
            batcher.BatchAction(new Step(0, () => _order.Add(name)), SequenceKind.Lobby);
        // Lets time pass for the batch. Neither step ever completes, yet both names appear, so a
        // batch plays its steps together. Gathered in a level, it has still played nothing one
        // tick after the return.
        _host.Run(0.1f);
        _service.ChangeSequenceKind(SequenceKind.Lobby);
        _service.LateTick();
        Assert.Equal(order, _order);
    }

    [Fact]
    public void ANewScreenWaitsForWhatStillRunsOnTheOldOne()
    {
        Begin(SequenceKind.Lobby);
        var popup = Add(SequenceKind.Lobby, "popup", 0);
        Add(SequenceKind.Lobby, "later", 1);
        var both = Add(SequenceKind.Lobby | SequenceKind.Level, "both", 2);
        _service.LateTick();
        _service.ChangeSequenceKind(SequenceKind.Level);
        _service.LateTick();
        // The popup of the lobby is still running, so the level's first tick starts nothing.
        Assert.Equal(["popup"], _order);
        popup.Complete();
        _service.LateTick();
        // "later" has the lower number but belongs only to the lobby, so it is kept until the
        // player is back there.
        Assert.Equal(["popup", "both"], _order);
        both.Complete();
        _service.ChangeSequenceKind(SequenceKind.Lobby);
        _service.LateTick();
        Assert.Equal(["popup", "both", "later"], _order);
    }

    [Fact]
    public void WithoutAConnectionOnlineActionsAreSkippedEverywhereAndFailingOnesCountAsDone()
    {
        Begin(SequenceKind.Lobby);
        _mode.IsOffline = true;
        var (online, isToldOfIt) = (Add(SequenceKind.Lobby | SequenceKind.Level, "online", 0), false);
        // Set after adding but before the tick, so the need for a connection is judged when the
        // action's turn comes.
        online.RequiresOnlineConnection = true;
        online.Cancelled += _ => isToldOfIt = true;
        _service.AddAction(SequenceKind.Lobby, new Step(1, () => throw new InvalidDataException()));
        Add(SequenceKind.Lobby, "offline", 2);
        _service.LateTick();
        // One tick gets past the skipped action and the one that throws, and still starts the
        // third.
        Assert.Equal(["offline"], _order);
        Assert.True(isToldOfIt);
        _service.ChangeSequenceKind(SequenceKind.Level);
        // The action was queued for both screens. Skipping it in the lobby must remove it from the
        // level, too.
        Assert.False(_service.IsActiveActionsInSequence(SequenceKind.Level));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OneThatFailsAfterItsEndDoesNotPushTheNextAside(bool isOrdered)
    {
        if (isOrdered)
            _toggles.On.Add("fast_accumulation_animations_385");
        Begin(SequenceKind.Lobby);
        _service.AddAction(SequenceKind.Lobby, new Step(0, static () =>
        {
            // This starts "popup" inside the call, so the exception comes when another action is
            // already the running one. If the failure ended that one, "later" would start.
            Step.Current!.Complete();
            throw new InvalidDataException();
        }));
        Add(SequenceKind.Lobby, "popup", 1);
        Add(SequenceKind.Lobby, "later", 2);
        _service.LateTick();
        _service.LateTick();
        Assert.Equal(["popup"], _order);
    }

    [Fact]
    public void EveryHolderMustResume()
    {
        Begin(SequenceKind.Lobby);
        var (a, b) = (new object(), new object());
        Add(SequenceKind.Lobby, "x", 0);
        // Pauses are kept by holder: after one of the two has resumed, the service must still
        // stand still.
        _service.Pause(a);
        _service.Pause(b);
        _service.Resume(a);
        _service.LateTick();
        Assert.Empty(_order);
        _service.Resume(b);
        _service.LateTick();
        Assert.Equal(["x"], _order);
    }

    [Fact]
    public void InTheLobbyAFeaturesBadgeComesRightBeforeItsPopup()
    {
        _toggles.On.Add("fast_accumulation_animations_385");
        Begin(SequenceKind.Lobby);
        Add(SequenceKind.Lobby, "first", 10);
        // All four share priority 40, so only the pairing decides. The tournament's badge moves up
        // before its popup, and the island's badge, which has no popup, comes before that of the
        // pass.
        foreach (var (name, kind) in new[]
        {
            ("tournament", HandlerKind.Popup), ("pass", HandlerKind.Popup), ("tournament", HandlerKind.Badge), ("island", HandlerKind.Badge),
        })
            _service.AddAction(SequenceKind.Lobby, new Feature(name, kind, _order));
        Add(SequenceKind.Lobby, "last", 50);
        for (var i = 0; i < 10; i++)
        {
            _service.LateTick();
            // Only "first" and "last" need this, as a Feature completes itself. Completing a
            // finished step again does nothing.
            Step.Current?.Complete();
        }
        Assert.Equal(["first", "tournament Badge", "tournament Popup", "island Badge", "pass Popup", "last"], _order);
    }

    [Fact]
    public void NothingOfTheLobbyOpensOverAPopup_ButWhatThePlayerAsksForThere()
    {
        Begin(SequenceKind.Lobby);
        _service.Pause(this);
        Add(SequenceKind.Lobby | SequenceKind.Level, "offer", 0);
        // "offer" is queued before the lobby is covered, but held back by the pause.
        _service.LateTick();
        _service.Resume(this);
        _sight.IsCovered = true;
        Add(SequenceKind.Lobby, "news", 1);
        Add(SequenceKind.Lobby | SequenceKind.Level, "the store", 50);
        _service.LateTick();
        // Only an action that is added while the lobby is covered and also belongs to the level
        // may open there. "news" fails the second condition and "offer" the first, although its
        // priority comes earlier.
        Assert.Equal(["the store"], _order);
        Step.Current!.Complete();
        _service.LateTick();
        Assert.Single(_order);
        _sight.IsCovered = false;
        _service.LateTick();
        Step.Current!.Complete();
        Assert.Equal(["offer", "news"], _order[1..]);
    }

    /// <summary>Between two popups of the same event, the player may already have gone on.</summary>
    [Fact]
    public void TheRestOfASequenceWaitsUntilThePopupIsClosed()
    {
        Begin(SequenceKind.Lobby);
        var sequence = new ActionSequence { IsInterruptible = true };
        sequence.AddAction(new Step(0, () => _order.Add("a full set")));
        sequence.AddAction(new Step(0, () => _order.Add("another")));
        _service.AddAction(SequenceKind.Lobby, sequence);
        _service.LateTick();
        _sight.IsCovered = true;
        // The sequence would go on here, but the lobby is covered, so its second step has to wait
        // for a tick after the cover is gone.
        Step.Current!.Complete();
        _service.LateTick();
        Assert.Equal(["a full set"], _order);
        _sight.IsCovered = false;
        _service.LateTick();
        Assert.Equal("another", _order[^1]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoLeavesTheLobbyMissesItsNews_ButNoPrize(bool isOrdered)
    {
        if (isOrdered)
            _toggles.On.Add("fast_accumulation_animations_385");
        Begin(SequenceKind.Lobby);
        for (var i = 1; i <= 3; i++)
        {
            var name = $"prize {i}";
            Add(SequenceKind.Lobby, "news", i);
            // A prize is given as a way to make its step, not as a step, since a cancelled action
            // can't be played any more. The name is declared inside the loop, so each prize keeps
            // its own.
            _service.AddPrize(SequenceKind.Lobby, () => new Step(i, () => _order.Add(name)));
        }
        for (var visit = 0; visit < 2; visit++)
        {
            _service.CancelActionsInSequence(SequenceKind.Lobby);
            _service.ChangeSequenceKind(SequenceKind.Level);
            _service.ChangeSequenceKind(SequenceKind.Lobby);
        }
        // Five turns for three prizes, so that leftover news or a prize paid twice would show up.
        // The names are sorted before the comparison: the order of the prizes is not checked.
        for (var i = 0; i < 5; i++)
        {
            _service.LateTick();
            Step.Current!.Complete();
        }
        Assert.Equal(["prize 1", "prize 2", "prize 3"], _order.Order());
    }

    private void Begin(SequenceKind kind)
    {
        // The profile is announced before the screen is set. Toggles that a test needs are
        // switched on before this call.
        SignalBus.Get<OnProfileFetchedSignal>().Invoke();
        _service.ChangeSequenceKind(kind);
    }

    private Step Add(SequenceKind kind, string name, int priority)
    {
        var step = new Step(priority, () => _order.Add(name));
        _service.AddAction(kind, step);
        return step;
    }

    private sealed class Step(int priority, Action run) : GameAction(priority)
    {
        /// <summary>
        /// The step that started last, so that a test can complete one it has no variable for. It
        /// is set before the callback runs, which may therefore use it. A step stays running until
        /// somebody completes it.
        /// </summary>
        public static Step? Current { get; private set; }
        public override void Run()
        {
            base.Run();
            Current = this;
            run();
        }
    }

    private sealed class Feature(string name, HandlerKind kind, List<string> order) : GameAction(40), IBadgeAndPopupActionHandler
    {
        public HandlerKind HandlerKind => kind;
        public string EventName => name;
        public bool HasNewVisualUpdate() => true;
        public override void Run()
        {
            base.Run();
            order.Add($"{name} {kind}");
            Complete();
        }
    }

    private sealed class Sight : ILobbySight
    {
        public bool IsCovered { get; set; }
    }

    private sealed class Toggles : IConfigDefaultsService
    {
        public HashSet<string> On { get; } = [];
        public bool IsInitialized => true;
        public void Init(Dictionary<string, bool>? featureToggles, Dictionary<string, string?>? gameplayDefaults) { }
        public bool GetToggle(string key) => On.Contains(key);
        public T GetClientDefault<T>(string key, T defaultValue) => defaultValue;
        /// <summary>
        /// Does not look at On, so a test can't switch such a toggle off.
        /// </summary>
        public bool GetToggleWithDefaultValueTrue(string key) => true;
    }

    private sealed class Mode : IOfflineService
    {
        public bool IsEnable => true;
        public GameplayMode CurrentMode => IsOffline ? GameplayMode.Offline : GameplayMode.Online;
        public bool IsOffline { get; set; }
        public bool IsOnline => !IsOffline;
        public bool OfflineModeIsReadyToUse => true;
        public void OnLoginFailure() { }
    }
}

using Core.Signal;
using FeatureToggles.Runtime;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Core.Tests.Foundation;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.TriggerResolver.Signals;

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
        root.Container.BindInstance(_toggles).As<IConfigDefaultsService>();
        root.Container.BindInstance(_mode).As<IOfflineService>();
        root.Container.BindInstance(_sight).As<ILobbySight>();
        NelvoApplication.RootContext = root;
        _service = root.Container.Create<ActionSequencerService>();
        _service.InitializeAsync();
    }

    public void Dispose()
    {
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
        _service.LateTick();
        _service.LateTick();
        Assert.Equal(["b"], _order);
        b.Complete();
        a.Complete();
        c.Complete();
        _service.LateTick();
        Assert.Equal(["b", "a", "c"], _order);
    }

    [Fact]
    public void ActionsAddedInTheLobbyDontWaitForTheNextReturn()
    {
        _toggles.On.Add("lobby_fast_accumulation");
        Begin(SequenceKind.Lobby);
        var batcher = new ActionBatcher(_service, _toggles);
        foreach (var name in new[] { "tiles", "hammers" })
            batcher.BatchAction(new Step(0, () => _order.Add(name)), SequenceKind.Lobby);
        _host.Run(0.1f);
        _service.LateTick();
        Assert.Equal(["hammers", "tiles"], _order);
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
        Assert.Equal(["popup"], _order);
        popup.Complete();
        _service.LateTick();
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
        online.RequiresOnlineConnection = true;
        online.Cancelled += _ => isToldOfIt = true;
        _service.AddAction(SequenceKind.Lobby, new Step(1, () => throw new InvalidDataException()));
        Add(SequenceKind.Lobby, "offline", 2);
        _service.LateTick();
        Assert.Equal(["offline"], _order);
        Assert.True(isToldOfIt);
        _service.ChangeSequenceKind(SequenceKind.Level);
        Assert.False(_service.IsActiveActionsInSequence(SequenceKind.Level));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AResultComesWhenThereIsAConnection_AndDoesntHoldThePlayerBefore(bool playsMeanwhile)
    {
        Begin(SequenceKind.Lobby);
        _mode.IsOffline = true;
        _service.AddAction(
            SequenceKind.Lobby,
            new Invitation("result", _order) { IsOwed = true, WaitsForConnection = true, RequiresOnlineConnection = true });
        _service.LateTick();
        Assert.False(_service.HoldsPlayer(SequenceKind.Lobby));
        if (playsMeanwhile)
        {
            _service.CancelActionsInSequence(SequenceKind.Lobby);
            PlayLevel();
            _service.LateTick();
        }
        Assert.Empty(_order);
        _mode.IsOffline = false;
        _service.LateTick();
        Assert.Equal(["result"], _order);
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
        foreach (var (name, kind) in new[]
        {
            ("tournament", HandlerKind.Popup), ("pass", HandlerKind.Popup), ("tournament", HandlerKind.Badge), ("island", HandlerKind.Badge),
        })
            _service.AddAction(SequenceKind.Lobby, new Feature(name, kind, _order));
        Add(SequenceKind.Lobby, "last", 50);
        for (var i = 0; i < 10; i++)
        {
            _service.LateTick();
            Step.Current?.Complete();
        }
        Assert.Equal(["first", "tournament Badge", "tournament Popup", "island Badge", "pass Popup", "last"], _order);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AfterOnePopupInvitationsWaitForTheNextReturn(bool isOrdered)
    {
        if (isOrdered)
            _toggles.On.Add("fast_accumulation_animations_385");
        Begin(SequenceKind.Lobby);
        for (var i = 1; i <= 2; i++)
            _service.AddAction(SequenceKind.Lobby, new Invitation($"invitation {i}", _order));
        _service.AddAction(SequenceKind.Lobby, new Step(50, () => _order.Add("prize")));
        _service.LateTick();
        Assert.Equal(["invitation 1", "prize"], _order);
        Step.Current!.Complete();
        _service.LateTick();
        Assert.Equal(2, _order.Count);
        PlayLevel();
        _service.LateTick();
        Assert.Equal("invitation 2", _order[^1]);
    }

    /// <summary>A monthly offer comes at every return, but often there is no room for it.</summary>
    [Fact]
    public void ARepeatedActionWaitsForOneMoreVisitOnly()
    {
        Begin(SequenceKind.Lobby);
        var waiting = 0;
        for (var visit = 0; visit < 5; visit++)
        {
            var offer = new Invitation("offer", _order) { ComesAgain = true };
            offer.Cancelled += _ => waiting--;
            waiting++;
            SignalBus.Get<NewsElsewhereSignal>().Invoke();
            _service.AddAction(SequenceKind.Lobby, offer);
            _service.LateTick();
            _service.CancelActionsInSequence(SequenceKind.Lobby);
            PlayLevel();
        }
        Assert.Equal((1, 0), (waiting, _order.Count));
        _service.LateTick();
        Assert.Single(_order);
    }

    /// <summary>Otherwise actions with the lowest priority would never be shown.</summary>
    [Fact]
    public void TheActionThatHasWaitedLongestComesFirst()
    {
        Begin(SequenceKind.Lobby);
        _service.AddAction(SequenceKind.Lobby, new Invitation("daily news", _order));
        _service.AddAction(SequenceKind.Lobby, new Invitation("album", _order) { Priority = 10000 });
        _service.LateTick();
        _service.CancelActionsInSequence(SequenceKind.Lobby);
        PlayLevel();
        _service.AddAction(SequenceKind.Lobby, new Invitation("more news", _order));
        _service.LateTick();
        Assert.Equal(["daily news", "album"], _order);
        PlayLevel();
        _service.LateTick();
        Assert.Equal("more news", _order[^1]);
    }

    [Fact]
    public void WhatThePlayerHasTappedComesBeforeInvitations_ButAfterWhatIsOwed()
    {
        Begin(SequenceKind.Lobby);
        _sight.IsTapped = true;
        _service.AddAction(SequenceKind.Lobby, new Invitation("invitation", _order));
        _service.AddAction(SequenceKind.Lobby, new Invitation("prize", _order) { IsOwed = true });
        _service.AddAction(SequenceKind.Lobby, new Invitation("ended event", _order) { IsOwed = true, KeepsWell = true });
        _service.LateTick();
        Assert.Equal(["prize"], _order);
        (_sight.IsTapped, _sight.IsCovered) = (false, true);
        _service.LateTick();
        Assert.Equal(["prize"], _order);
        _sight.IsCovered = false;
        _service.LateTick();
        Assert.Equal("ended event", _order[^1]);
    }

    [Fact]
    public void ARequestComesAfterNews_EvenIfItHasWaitedLonger()
    {
        Begin(SequenceKind.Lobby);
        _service.AddAction(SequenceKind.Lobby, new Invitation("invite friends", _order) { Asks = true });
        _service.AddAction(SequenceKind.Lobby, new Invitation("first event", _order) { Priority = 50 });
        _service.LateTick();
        PlayLevel();
        _service.AddAction(SequenceKind.Lobby, new Invitation("second event", _order) { Priority = 50 });
        _service.LateTick();
        Assert.Equal(["first event", "second event"], _order);
        PlayLevel();
        _service.LateTick();
        Assert.Equal("invite friends", _order[^1]);
    }

    [Fact]
    public void AReminderNeverComesOnTheVisitAfterAPopup()
    {
        Begin(SequenceKind.Lobby);
        _service.AddAction(SequenceKind.Lobby, new Invitation("new event", _order));
        Assert.False(_service.MayAsk);
        Assert.Equal("new event", Visit());
        foreach (var expected in (string[])["", "race", "", "race"])
        {
            _service.AddAction(SequenceKind.Lobby, Reminder("race"));
            Assert.Equal(expected, Visit());
        }

        Invitation Reminder(string name) => new(name, _order) { ComesAgain = true };

        string Visit()
        {
            _order.Clear();
            _service.LateTick();
            _service.CancelActionsInSequence(SequenceKind.Lobby);
            PlayLevel();
            return string.Join(", ", _order);
        }
    }

    /// <summary>The win screen has just shown a new booster, or the next level's popup will explain one.</summary>
    [Fact]
    public void BesideNewsElsewhereTheLobbyHasNoneOfItsOwn()
    {
        Begin(SequenceKind.Level);
        SignalBus.Get<NewsElsewhereSignal>().Invoke();
        _service.ChangeSequenceKind(SequenceKind.Lobby);
        SignalBus.Get<ReturnToLobbySignal>().Invoke();
        _service.AddAction(SequenceKind.Lobby, new Invitation("invitation", _order));
        _service.AddAction(SequenceKind.Lobby, new Invitation("prize", _order) { IsOwed = true });
        _service.LateTick();
        Assert.Equal(["prize"], _order);
        _service.CancelActionsInSequence(SequenceKind.Lobby);
        PlayLevel();
        _service.LateTick();
        Assert.Equal("invitation", _order[^1]);
    }

    [Fact]
    public void AWaitingInvitationDoesntDelayThePlayersChoice()
    {
        Begin(SequenceKind.Lobby);
        List<Invitation> invitations = [.. Enumerable.Range(0, 2).Select(i => new Invitation($"{i}", _order))];
        var hasEnded = false;
        invitations[1].Cancelled += _ => hasEnded = true;
        invitations.ForEach(invitation => _service.AddAction(SequenceKind.Lobby, invitation));
        _service.LateTick();
        Assert.False(hasEnded);
        SignalBus.Get<LobbyChoiceSignal>().Invoke();
        Assert.True(hasEnded);
        _service.AddAction(SequenceKind.Lobby, new Invitation("asked for", _order));
        _service.LateTick();
        Assert.Equal(["0", "asked for"], _order);
    }

    [Fact]
    public void AllEndedEventsAreShown_AfterTheNextLevelIfThePlayerLeavesBefore()
    {
        Begin(SequenceKind.Lobby);
        for (var i = 1; i <= 3; i++)
            _service.AddAction(SequenceKind.Lobby, new Invitation($"prize {i}", _order) { IsOwed = true });
        _service.AddAction(SequenceKind.Lobby, new Invitation("invitation", _order));
        _service.LateTick();
        Assert.Equal(["prize 1", "prize 2", "prize 3"], _order);
        _service.AddAction(SequenceKind.Lobby, new Invitation("late prize", _order) { IsOwed = true });
        _service.AddAction(
            SequenceKind.Lobby,
            new ParallelRunningGameAction(
                [new Invitation("hammers", _order) { IsOwed = true }, new Invitation("energy", _order) { IsOwed = true }], 0));
        _service.CancelActionsInSequence(SequenceKind.Lobby);
        _service.LateTick();
        Assert.Equal(3, _order.Count);
        PlayLevel();
        _service.LateTick();
        Assert.Empty(((string[])["late prize", "hammers", "energy"]).Except(_order));
    }

    [Fact]
    public void KeptRewardsComeTwoAVisit_ButAtOnceIfOthersWaitForThem()
    {
        Begin(SequenceKind.Lobby);
        // A popup that thanks for a purchase.
        SignalBus.Get<PopupOpenedSignal>().Invoke();
        SignalBus.Get<PurchaseAnsweredSignal>().Invoke();
        for (var i = 1; i <= 4; i++)
            _service.AddAction(SequenceKind.Lobby, new Invitation($"prize {i}", _order) { IsOwed = true, KeepsWell = true });
        _service.AddAction(SequenceKind.Lobby, new Invitation("a round's end", _order) { IsOwed = true });
        _service.LateTick();
        Assert.Equal(["prize 1", "prize 2", "a round's end"], _order);
        PlayLevel();
        _service.LateTick();
        Assert.Equal(["prize 3", "prize 4"], _order[3..]);
    }

    [Fact]
    public void NothingOfTheLobbyOpensOverWhatThePlayerHasOpened()
    {
        Begin(SequenceKind.Lobby);
        Add(SequenceKind.Lobby, "prize", 0);
        _sight.IsCovered = true;
        Add(SequenceKind.Lobby, "news", 1);
        Add(SequenceKind.Lobby | SequenceKind.Level, "what the level's popup explains", 50);
        _service.LateTick();
        Assert.Equal(["what the level's popup explains"], _order);
        Step.Current!.Complete();
        _service.LateTick();
        Assert.Single(_order);
        _sight.IsCovered = false;
        _service.LateTick();
        Step.Current!.Complete();
        Assert.Equal(["prize", "news"], _order[1..]);
    }

    [Fact]
    public void ALessonThatNobodyHadTimeForComesAfterTheLevel()
    {
        Begin(SequenceKind.Lobby);
        _sight.IsCovered = true;
        var lesson = new ActionSequence { CanWait = true };
        lesson.AddAction(new Step(0, () => _order.Add("lesson")));
        _service.AddAction(SequenceKind.Lobby, lesson);
        Add(SequenceKind.Lobby, "greeting", 0);
        _service.LateTick();
        _service.CancelActionsInSequence(SequenceKind.Lobby);
        _sight.IsCovered = false;
        _service.LateTick();
        Assert.Empty(_order);
        PlayLevel();
        _service.LateTick();
        Assert.Equal(["lesson"], _order);
    }

    private void Begin(SequenceKind kind)
    {
        SignalBus.Get<OnProfileFetchedSignal>().Invoke();
        _service.ChangeSequenceKind(kind);
    }

    private void PlayLevel()
    {
        _service.ChangeSequenceKind(SequenceKind.Level);
        _service.ChangeSequenceKind(SequenceKind.Lobby);
    }

    private Step Add(SequenceKind kind, string name, int priority)
    {
        var step = new Step(priority, () => _order.Add(name));
        _service.AddAction(kind, step);
        return step;
    }

    private sealed class Step(int priority, Action run) : GameAction(priority)
    {
        public static Step? Current { get; private set; }
        public override void Run()
        {
            base.Run();
            Current = this;
            run();
        }
    }

    private sealed class Invitation(string name, List<string> order) : GameAction(40), ICanWait
    {
        public bool CanWait => true;
        public bool IsOwed { get; init; }
        public bool ComesAgain { get; init; }
        public bool KeepsWell { get; init; }
        public bool Asks { get; init; }
        public bool WaitsForConnection { get; init; }
        public override bool ShouldBlockFlow => WaitsForConnection;
        public override void Run()
        {
            base.Run();
            order.Add(name);
            SignalBus.Get<PopupOpenedSignal>().Invoke();
            Complete();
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
        public bool IsTapped { get; set; }
    }

    private sealed class Toggles : IConfigDefaultsService
    {
        public HashSet<string> On { get; } = [];
        public bool IsInitialized => true;
        public void Init(Dictionary<string, bool>? featureToggles, Dictionary<string, string?>? gameplayDefaults) { }
        public bool GetToggle(string key) => On.Contains(key);
        public T GetClientDefault<T>(string key, T defaultValue) => defaultValue;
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

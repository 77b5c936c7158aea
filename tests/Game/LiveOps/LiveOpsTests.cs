/*
 * Tests how live events are registered, started, ended and cleared away, by driving a
 * LiveOpsService and a small Registry step by step. Event data reach the service directly through
 * RegisterEvent, or as signals that the registry reads, which Fetch waits for. Each event becomes
 * a Party, which the test finds by its id in the static Party.All, to complete its start by hand,
 * end it or read its story. Ticks of the service move events from one state to the next, so
 * changes and ticks alternate. The tests of saved data step through days instead.
 */
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Outside;
using Nelvora.Game.Tests.Network;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using DeviceClock = Core.DeviceClock;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Tests.LiveOps;

/// <summary>Events whose steps take as long as the test wants. The server's time is 0.</summary>
public sealed class LiveOpsTests : IDisposable
{
    private readonly GameHost _host = new();
    /// <summary>
    /// Collects what the host reports as failed, so that a test can check that an error was
    /// reported and not just swallowed.
    /// </summary>
    private readonly List<Exception> _errors = [];
    private readonly AlwaysOnline _mode = new();
    private readonly LiveOpsService _service;
    private readonly Registry _registry;

    public LiveOpsTests()
    {
        var container = new Container();
        container.BindInstance<ILogger>(new FakeLogger());
        container.BindInstance<IAssetManager>(new FakeAssets());
        container.BindInstance<IMetricsReporter>(new OutsideServices());
        _service = new LiveOpsService(new FakeLogger(), new Clock(), container, new LiveOpsIdentifierLookupService(), _mode);
        _registry = new Registry(_service);
        _service.InitializeAsync();
        _registry.InitializeAsync();
        _host.Failed += _errors.Add;
        // The dictionary is static and outlives the test instance, so parties of an earlier test
        // would otherwise still be found.
        Party.All.Clear();
    }

    /// <summary>
    /// Takes things down in the reverse order of the constructor: the registry uses the service,
    /// and both run inside the host.
    /// </summary>
    public void Dispose()
    {
        _registry.DeinitializeAsync();
        _service.DeinitializeAsync();
        _host.Dispose();
    }

    [Fact]
    public void AnEventThatEndsDuringItsStartIsRemovedAfterwards()
    {
        _service.RegisterEvent<Party>("a", new PartyData());
        var party = Party.All["a"];
        _service.Tick();
        party.End();
        Assert.Equal((LiveOpEventState.Ending, "set up, starting"), (party.State, party.Story));
        // The rest of StartAsync and the postponed end both run inside this call, as the next
        // assertion needs: it sees "started, ended" without another tick. Only the removal waits
        // for the tick after it.
        party.Starting.SetResult();
        Assert.Equal((LiveOpEventState.Ended, "set up, starting, started, ended"), (party.State, party.Story));
        _service.Tick();
        Assert.False(_service.IsEventActive("a"));
    }

    /// <summary>The list often comes with a new connection, while an event still ends that couldn't begin without one.</summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("the player has ended it", false)]
    [InlineData("it is gone from the next list", false)]
    public void AnEventThatIsListedWhileItEndsBeginsAgainAfterwards(string unless, bool beginsAgain)
    {
        Fetch(("a", 0, 8));
        var first = Party.All["a"];
        _service.Tick();
        first.End();
        // The second version differs in its end, 9 instead of 8. It must neither replace the party
        // that is still ending nor get lost, so after the tick the same object is expected.
        Fetch(("a", 0, 9));
        _service.Tick();
        Assert.Same(first, Party.All["a"]);
        if (unless == "the player has ended it")
            SignalBus.Get<EndLiveOpSentSignal>().Invoke("a");
        else if (unless != "")
            Fetch();
        first.Starting.SetResult();
        _service.Tick();
        // Both values change together: either the event is active and a new Party has taken the
        // place of the first, or it is gone and the first is still the last one created.
        Assert.Equal((beginsAgain, beginsAgain), (_service.IsEventActive("a"), Party.All["a"] != first));
    }

    /// <summary>Only the backend knows whether an event that the device has kept still lets players in.</summary>
    [Fact]
    public void AnEventThatThePlayerHasNotEnteredWaitsForTheBackendsList()
    {
        _mode.IsOffline = true;
        _service.RegisterEvent<Party>("new", new PartyData { Status = LiveOpConst.Eligible });
        _service.RegisterEvent<Party>("entered", new PartyData { Status = LiveOpConst.Active });
        // Offline, the status decides: the entered event starts from its kept data, the one that
        // is merely eligible stays pending.
        _service.Tick();
        Assert.Equal((LiveOpEventState.PendingStart, LiveOpEventState.Starting), (Party.All["new"].State, Party.All["entered"].State));
        _mode.IsOffline = false;
        _service.Tick();
        // Being online again is not enough, since the data of "new" were still registered offline.
        Assert.Equal(LiveOpEventState.PendingStart, Party.All["new"].State);
        _service.RegisterEvent<Party>("new", new PartyData { Status = LiveOpConst.Eligible });
        _mode.IsOffline = true;
        _service.Tick();
        // Now the data are fresh but the connection is gone. An eligible event needs both at once,
        // which is first the case in the last step.
        Assert.Equal(LiveOpEventState.PendingStart, Party.All["new"].State);
        _mode.IsOffline = false;
        _service.Tick();
        Assert.Equal(LiveOpEventState.Starting, Party.All["new"].State);
    }

    /// <summary>The device's clock may be ahead, and the backend lets nobody into an event again that has ended for them.</summary>
    [Fact]
    public void AnEventIsOnlyOverOnceTheBackendHasToldTheTime()
    {
        TimeProvider.ResetToDefault();
        _mode.IsOffline = true;
        _service.RegisterEvent<Party>("a", new PartyData { EndDate = 0 });
        Assert.False(_service.IsEventActive("a"));
        TimeProvider.Current.OnServerTimeUpdated(new DateTimeOffset(DeviceClock.UtcNow).ToUnixTimeSeconds());
        _service.RegisterEvent<Party>("a", new PartyData { EndDate = 0 });
        Assert.True(_service.IsEventActive("a"));
    }

    /// <summary>
    /// The starts are completed before the first tick, so that tick starts both events at once. The
    /// second calls Party.Tick, where "bad" throws. The single tick of "good" shows that the
    /// exception did not cut the round short for the others.
    /// </summary>
    [Fact]
    public void OneThatFailsEndsAndTheOthersGoOn()
    {
        _service.RegisterEvent<Party>("bad", new PartyData { Fails = true });
        _service.RegisterEvent<Party>("good", new PartyData());
        foreach (var party in Party.All.Values)
            party.Starting.SetResult();
        _service.Tick();
        _service.Tick();
        Assert.Equal((false, true, 1), (_service.IsEventActive("bad"), _service.IsEventActive("good"), Party.All["good"].Ticks));
    }

    /// <summary>Priorities follow the times. Events that aren't in the next list end, and pushed events replace their earlier version.</summary>
    [Fact]
    public void TheListDecidesWhatRunsAndInWhichOrder()
    {
        Fetch(("late", 5, 9), ("long", 3, 8), ("broken", 4, 4), ("short", 3, 7));
        // Sorted by start, and by end where the starts are equal: "short" (3 to 7) comes before
        // "long" (3 to 8), then "late" (5 to 9). They take the range from MinPriority 10 to
        // MaxPriority 12.
        Assert.Equal("short 10, long 11, late 12", Running());
        Assert.Single(_errors);

        SignalBus.Get<PushedLiveOpsDataFetchedSignal<LiveOpsResponse>>().Invoke(List(("late", 5, 6)));
        // A push is merged into the known events: "late" is replaced, not added, and the others
        // stay. The count of 4 includes "broken", which the registry lists although its
        // registration threw.
        Assert.Equal((4, 6), (_registry.Count, Party.All["late"].EndTime));
        Fetch(("long", 3, 8));
        // A fetched list, unlike a push, is complete: what it lacks has ended, and "long" moves up
        // to priority 10.
        Assert.Equal("long 10", Running());

        // After this signal the id is barred, so the list that still contains "long" does not
        // bring it back.
        SignalBus.Get<EndLiveOpSentSignal>().Invoke("long");
        _service.RemoveEvent("long");
        Fetch(("long", 3, 8));
        Assert.Equal("", Running());
    }

    [Fact]
    public void AnEventPushedWhileAnOlderListIsReadContinues()
    {
        // Deliberately not Fetch, which would wait until the list is read. The push has to arrive
        // in the middle of that.
        SignalBus.Get<LiveOpsDataFetchedSignal<LiveOpsResponse>>().Invoke(List(("old", 3, 8)));
        SignalBus.Get<PushedLiveOpsDataFetchedSignal<LiveOpsResponse>>().Invoke(List(("new", 4, 9)));
        _host.WaitFor(() => _registry.Count == 2);
        // Merged events end in the next frame.
        _host.RunFrame(0);
        Assert.Equal("old 10, new 11", Running());
    }

    /// <summary>The list may have been requested before the backend accepted the player.</summary>
    [Fact]
    public void AnOlderListDoesNotTakeBackWhatTheEntranceHasBrought()
    {
        _service.RegisterEvent<Party>("a", new PartyData { Status = LiveOpConst.Eligible, EndDate = 5 });
        Party.All["a"].Enter();
        _service.RegisterEvent<Party>("a", new PartyData { Status = LiveOpConst.Eligible, EndDate = 6 });
        // The player is already Active here, so data that still say Eligible are outdated and the
        // end stays 5. The next registration says Active, and its end of 7 is taken over.
        Assert.Equal(5, Party.All["a"].EndTime);
        _service.RegisterEvent<Party>("a", new PartyData { Status = LiveOpConst.Active, EndDate = 7 });
        Assert.Equal(7, Party.All["a"].EndTime);
    }

    /// <summary>When another event arrives, known events are registered again. That is no new data from the backend.</summary>
    [Fact]
    public void OnlyNewDataReplaceThoseThatTheDeviceHasKept()
    {
        _mode.IsOffline = true;
        Fetch(("a", 3, 8));
        _mode.IsOffline = false;
        // The push for "b" makes the registry register "a" again with the data it got offline.
        // That must not make "a" look fresh; only the fetch below, made online, does.
        SignalBus.Get<PushedLiveOpsDataFetchedSignal<LiveOpsResponse>>().Invoke(List(("b", 4, 9)));
        Assert.Equal((true, false), (Party.All["a"].IsOld, Party.All["b"].IsOld));
        Fetch(("a", 3, 8));
        Assert.False(Party.All["a"].IsOld);
    }

    /// <summary>This also applies if no code knows the event any more, as after an update of the game.</summary>
    [Fact]
    public void SavedDataOfAnEventIsDeletedAfterTwoMonths()
    {
        var preferences = PlayerPrefs.Current;
        // One id is the beginning of the other, so clearing "cup-12" must not touch "cup-1", nor
        // the reverse. "lesson_shown" belongs to no event and has to survive.
        foreach (var key in (string[])[
            "cup-1_OOC_showAttempt", "cup-1_OOC_shown", "lastMission_cup-1",
            "cup-12_OOC_showAttempt", "lastMission_cup-12", "lesson_shown"])
            preferences.Set(key, 1);
        Keep(new LiveOpModel<LiveOpModelData>(IdleService.Of<ILogger>()), "papa_cup-1");
        Keep(new LiveOpModel<LiveOpModelData>(IdleService.Of<ILogger>()), "papa_cup-12");
        Keep(new LastingModel(), "all cups");
        var traces = new EventTraces(_service, preferences);
        // As long as "cup-1" is registered, its traces do not age, while "cup-12" is known only
        // from its saved keys.
        _service.RegisterEvent<Party>("cup-1", new PartyData());
        StartForTheFirstTime(day: 99);
        Assert.Equal(11, KeptOn(day: 100));
        Assert.Equal(11, KeptOn(day: 159));
        // After about sixty days without its event, "cup-12" loses its four keys, which takes the
        // count from 11 to 7.
        Assert.Equal(7, KeptOn(day: 161));
        Assert.True(preferences.Has("papa_cup-1"));
        // The clock is wrong once.
        Assert.Equal(7, KeptOn(day: 3));
        _service.RemoveEvent("cup-1");
        // "cup-1" was last seen on day 161. Day 220 is 59 days later and keeps its keys, day 222
        // is 61 days later and removes all five, which leaves the two keys checked below.
        Assert.Equal(7, KeptOn(day: 220));
        Assert.Equal(2, KeptOn(day: 222));
        Assert.True(preferences.Has("lesson_shown") && preferences.Has("all cups"));

        static void Keep(LiveOpModel<LiveOpModelData> model, string key)
        {
            model.Load(key);
            model.MarkFirstAppearance();
        }

        void StartForTheFirstTime(int day)
        {
            var service = new ExpiredDataService(new Clock { ServerTimeInMilliseconds = day * TimeSpan.MillisecondsPerDay }, [traces], preferences);
            service.InitializeAsync();
            service.OnUserAuthenticated();
            service.DeinitializeAsync();
        }

        int KeptOn(int day)
        {
            traces.ClearExpiredData(day * TimeSpan.MillisecondsPerDay);
            // Leaves out the two keys of the expiry's own bookkeeping, so that the numbers above
            // count just the data under test.
            return preferences.Keys.Count(static key => key is not ("EventTraces" or "ExpiredDataTime"));
        }
    }

    /// <summary>Each number is the day of a start. Data that expires tomorrow outlives some starts with a clock that is far ahead.</summary>
    [Theory]
    [InlineData(102, "100 101 102 103")]
    [InlineData(101, "100 160 100 160 100")]
    [InlineData(103, "100 160 161 162 163")]
    [InlineData(103, "100 3 101 102 103 104")]
    public void OnlyAClockThatStaysAheadLetsDataExpire(int latest, string starts)
    {
        // Expired remembers the latest time it was told to clear up to, and the preferences are
        // what one start hands to the next, since each start gets a new service.
        var (expired, preferences) = (new Expired(), new Preferences());
        foreach (var day in starts.Split(' '))
        {
            var service = new ExpiredDataService(
                new Clock { ServerTimeInMilliseconds = int.Parse(day) * TimeSpan.MillisecondsPerDay }, [expired], preferences);
            service.InitializeAsync();
            service.OnUserAuthenticated();
            service.DeinitializeAsync();
        }
        // Following a correct clock, the time passed on stays a day behind: starts on days 100 to
        // 103 reach 102. A jump to 160 does not count in full: the four starts from 160 to 163 get
        // only as far as 103. A single start on day 3 takes nothing back.
        Assert.Equal(latest, expired.Latest / TimeSpan.MillisecondsPerDay);
    }

    /// <summary>
    /// Adds an event of the type "race" to each list. The registry handles "party", so it has to
    /// pass over this one, and even a list without arguments is not empty.
    /// </summary>
    private static LiveOpsResponse List(params (string Id, long Start, long End)[] events) => new()
    {
        events = [.. events.Select(static entry => new LiveOpResponse
        {
            eventId = entry.Id, eventType = "party", data = new JObject { ["startDate"] = entry.Start, ["endDate"] = entry.End },
        }), new LiveOpResponse { eventId = "other", eventType = "race", data = [] }],
    };

    private void Fetch(params (string Id, long Start, long End)[] events)
    {
        SignalBus.Get<LiveOpsDataFetchedSignal<LiveOpsResponse>>().Invoke(List(events));
        // The registry goes on reading after the signal has returned, so checks made without
        // waiting could see a half-registered list.
        _host.WaitFor(() => !_registry.DuringRegistration);
    }

    /// <summary>
    /// Party.All also keeps parties that have ended, hence the filter by what the service calls
    /// active. The result reads like "short 10, long 11".
    /// </summary>
    private string Running() => string.Join(
        ", ",
        Party.All.Values.Where(party => _service.IsEventActive(party.Id))
            .OrderBy(static party => party.Priority)
            .Select(static party => $"{party.Id} {party.Priority}"));

    /// <summary>
    /// Its data are not tied to a passing event, so they must outlive the clearing under any key.
    /// </summary>
    private sealed class LastingModel() : LiveOpModel<LiveOpModelData>(IdleService.Of<ILogger>())
    {
        protected override bool IsPassing => false;
    }

    private sealed class Expired : IExpiredData
    {
        public long Latest { get; private set; }
        public void ClearExpiredData(long currentTime) => Latest = Math.Max(Latest, currentTime);
    }

    private sealed class Clock : ITimeProvider
    {
        public DateTime Now => default;
        public DateTime UtcNow => default;
        /// <summary>
        /// Stays 0 unless a test sets it, so an event with a start date of 0 has already begun.
        /// </summary>
        public long ServerTimeInMilliseconds { get; init; }
        public DateTime ServerTimeDate => default;
        public float AppRunTime => 0;
        public long GetServerTimeStartOfDay(long offset) => offset;
    }

    private sealed record PartyData : ITimedLiveOpData
    {
        public long StartDate { get; init; }
        /// <summary>
        /// Without an explicit end an event does not run out, so tests about other matters need no
        /// dates.
        /// </summary>
        public long EndDate { get; init; } = LiveOpsUtility.EndlessTimeStamp;
        public int? Priority { get; set; }
        public string? Status { get; set; }
        public bool Fails { get; init; }
    }

    private sealed class Party(ILogger logger, IAssetManager assets, IMetricsReporter metrics) : ScheduledLiveOp<PartyData>(logger, assets, metrics)
    {
        /// <summary>
        /// Filled in InitializeAsync. A later party with the same id replaces the earlier one, by
        /// which tests recognise that an event has begun anew.
        /// </summary>
        public static readonly Dictionary<string, Party> All = [];

        public TaskCompletionSource Starting { get; } = new();
        public string Story { get; private set; } = "";
        public int Ticks { get; private set; }
        public int? Priority => Data.Priority;
        public bool IsOld => IsKept;
        public override long StartTime => Data.StartDate;
        public override long EndTime => Data.EndDate;

        public void Enter() => Data.Status = LiveOpConst.Active;

        public override void Tick()
        {
            // Fails while running and not while starting, so the event gets through its start
            // first.
            if (Data.Fails)
                throw new InvalidOperationException();
            Ticks++;
        }

        protected override Task<bool> InitializeAsync()
        {
            (All[Id], Story) = (this, "set up");
            return Task.FromResult(true);
        }

        protected override async Task StartAsync()
        {
            Story += ", starting";
            // Holds the event in its Starting state until the test completes the source, which
            // makes it possible to end it halfway.
            await Starting.Task;
            Story += ", started";
        }

        protected override Task EndAsync()
        {
            Story += ", ended";
            return Task.CompletedTask;
        }

        protected override ILiveOpAssetDownloadHandler? GetAssetDownloadHandler() => null;
        /// <summary>
        /// Asks to wait for assets although there is no download handler. Events start
        /// nevertheless, so a missing handler must not block them.
        /// </summary>
        protected override bool ShouldWaitForAssetDownload() => true;
    }

    private sealed class Registry(ILiveOpsService liveOps)
        : LiveOpRegistry<Party, PartyData>("party", liveOps, new Nelvora.Core.Files.JsonSerializer(new FakeLogger()), new OutsideServices())
    {
        public int Count => ActiveLiveOps.Count;
        protected override int MinPriority => 10;
        protected override int MaxPriority => 12;

        protected override void RegisterLiveOp(LiveOpData<PartyData> response, int defaultPriority)
        {
            // Fails for one entry in the middle of a list, to show that the remaining entries are
            // still registered.
            if (response.Id == "broken")
                throw new InvalidOperationException();
            base.RegisterLiveOp(response, defaultPriority);
        }
    }
}

/*
 * Takes the prebooster inventory through restarts of the game and checks its locked, free, counted
 * and time-limited states, and what is reported about a level. The kept model and the container
 * outlive each StartGame, which ends the old service and creates a new one, so whatever survives a
 * restart comes from those two or from static data. The tests set the player's progress, tell the
 * service of level results directly or by events, and read the handler's view data.
 */
using Core;
using Core.Analytics;
using Core.Event;
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Core.Scripts.Stats;
using Modules.NelvoMaster.Scripts.Service;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Outside;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Tests.Boosters;

public sealed class PreboosterInventoryTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly Container _container = new();
    /// <summary>
    /// Plays the part of the saved file: each service loads this same object, so the tests can read
    /// what was stored and also change it behind the service's back.
    /// </summary>
    private readonly PreboosterModel _kept = new();
    private PreboosterInventoryService? _service;

    public PreboosterInventoryTests()
    {
        _container.BindInstance<ILogger>(new FakeLogger());
        _container.Bind<ConfigDefaultsService>().As<IConfigDefaultsService>().Single();
        _container.Bind<DefaultTimeProvider>().As<ITimeProvider>().Single();
        _container.Bind<PlayerProgress>().AsInterfaces().Single();
        _container.BindInstance<ISaveLoadData<PreboosterModel>>(new Kept(_kept));
        _container.Bind<PreBoosterProviderContainer>().AsInterfaces().Single();
        _container.Bind<UserInfo>().AsInterfaces().Single();
        // Lightning and Hourglass are switched on and XpExtra is not, which is why the latter
        // reads as Unavailable. Lightning begins with 2 in the inventory.
        _container.Resolve<IConfigDefaultsService>().Init(
            new() { ["prebooster_lightning"] = true, ["prebooster_hourglass"] = true }, new() { ["prebooster_lightning_initial_inventory"] = "2" });
    }

    /// <summary>
    /// Looked up again on each read, because StartGame replaces the service, and a handler held
    /// from before would belong to the ended one.
    /// </summary>
    private PreboosterInventoryHandler Lightning => _service!.GetPreboosterInventoryHandler(PreBoosterKind.Lightning)!;
    private string State => Lightning.ViewData.CurrentState.Value.StateName;

    public void Dispose()
    {
        _service?.DeinitializeAsync();
        _container.Dispose();
        _host.Dispose();
    }

    [Fact]
    public void TheLevelThatBringsItIsFreeUntilItIsWon_HoweverOftenTheGameStarts()
    {
        StartGame(progress: 0);
        Assert.Equal(("Locked", 0), (State, _kept.InventoryData[PreBoosterKind.Lightning].Amount));
        Assert.Equal("Unavailable", _service!.GetPreboosterInventoryHandler(PreBoosterKind.XpExtra)!.ViewData.CurrentState.Value.StateName);

        // The progress has to be in place before the result is told, because the service decides
        // by it whether Lightning leaves the Locked state. The amount goes from 0 to the
        // configured 2.
        PlayerData.Progress = 4;
        _service.OnLevelResult(LevelResultKind.Win);
        Assert.Equal(("Free", 2), (State, Lightning.ViewData.Amount.Value));
        // A use while it is free takes nothing: after a loss and a restart the amount is still 2.
        Lightning.Use();
        _service.OnLevelResult(LevelResultKind.Lose);
        StartGame(progress: 4);
        Assert.Equal(("Free", 2), (State, Lightning.ViewData.Amount.Value));
        List<string> told = [];
        SignalBus.Get<PreboosterFreeUsedSignal>().Subscribe(told.Add);
        // Entering a level while Lightning is free reports one free use, under its name in small
        // letters.
        EventManager.InvokeLevelInitializeEvent(new LevelEntranceDetails(GameState.NORMALSEQUENCE));
        SignalBus.Get<PreboosterFreeUsedSignal>().Unsubscribe(told.Add);
        Assert.Equal(["lightning"], told);

        // This win ends the free use. The restart at the same progress shows that it was
        // remembered and not just held by the old service.
        EventManager.InvokeLevelWonEvent(new LevelWinParams(GameState.NORMALSEQUENCE));
        StartGame(progress: 4);
        Assert.Equal("Amount", State);
        // With another user at the same progress it is free again, so the remembered win counts
        // only for the user who had it.
        _container.Resolve<IWritableUserInfo>().UserId = "another";
        StartGame(progress: 4);
        Assert.Equal("Free", State);
        // One level further the free use is over, even though this user hasn't won with it.
        StartGame(progress: 5);
        Assert.Equal("Amount", State);
        Lightning.Use();
        _service.OnLevelResult(LevelResultKind.Win);
        // Past the free level a use does cost: 2 - 1 = 1.
        Assert.Equal(1, _kept.InventoryData[PreBoosterKind.Lightning].Amount);
        // Two uses with 1 left: the amount stops at 0 and doesn't become -1.
        Lightning.Use();
        Lightning.Use();
        Assert.Equal((false, 0), (Lightning.CanUse(), _kept.InventoryData[PreBoosterKind.Lightning].Amount));
    }

    [Fact]
    public void AWhileThatIsGivenBeginsAtOnce_CanBeLengthened_AndOutlivesTheGame()
    {
        StartGame(progress: 20);
        List<int> spent = [];
        SignalBus.Get<PreboosterSpentFromTheInventorySignal>().Subscribe(Note);
        Lightning.AddTimeLimited(TimeSpan.FromMinutes(30));
        Lightning.AddTimeLimited(TimeSpan.FromMinutes(30));
        // The signal carries the whole time left in seconds, so the second half hour is added to
        // the first (1800 + 1800) and doesn't replace it.
        Assert.Equal([1800, 3600], spent);
        StartGame(progress: 21);
        Assert.Equal(("TimeLimited", true), (State, Lightning.CanUse()));
        // A range, because the clock goes on between the gift and the check.
        Assert.InRange(Lightning.ViewData.TimeLeft.Value.TotalMinutes, 59, 60);
        // The clock was a year ahead when the time began.
        _kept.InventoryData[PreBoosterKind.Lightning].TimeLimitedActivationDateMs += 365 * TimeSpan.MillisecondsPerDay;
        // Counted plainly, a beginning a year ahead would leave a year and an hour. The update has
        // to bring this back to the hour that was given.
        Lightning.EverySecondUpdate();
        Assert.InRange(Lightning.ViewData.TimeLeft.Value.TotalMinutes, 59, 60);

        // 3,600,000 ms are the whole hour, so the time is used up and the state falls back to the
        // 2 that were in the inventory all along.
        _kept.InventoryData[PreBoosterKind.Lightning].TimeLimitedActivationDateMs -= 3_600_000;
        Lightning.EverySecondUpdate();
        Assert.Equal(("Amount", 2), (State, Lightning.ViewData.Amount.Value));
        SignalBus.Get<PreboosterSpentFromTheInventorySignal>().Unsubscribe(Note);

        void Note(PreboosterSpentFromTheInventorySignal.Payload payload) => spent.Add(payload.TimeLeft);
    }

    [Theory]
    [InlineData(PreBoosterKind.Lightning, "Locked")]
    [InlineData(PreBoosterKind.XpExtra, "Unavailable")]
    public void MinutesThatComeTooEarlyWaitForThePlayer(PreBoosterKind kind, string state)
    {
        StartGame(progress: 0);
        // A function and not a variable, because the handler is another one after the restart.
        PreboosterInventoryHandler Booster() => _service!.GetPreboosterInventoryHandler(kind)!;
        Assert.Equal(state, Booster().ViewData.CurrentState.Value.StateName);
        Booster().AddTimeLimited(TimeSpan.FromMinutes(30));
        // Lightning was waiting for progress, XpExtra for its toggle. The new toggles and the
        // start at 20 clear both obstacles, and nearly the full 30 minutes must be left, so none
        // ran off while waiting.
        _container.Resolve<IConfigDefaultsService>().Init(new() { ["prebooster_lightning"] = true, ["prebooster_xpextra"] = true }, []);
        StartGame(progress: 20);
        Assert.Equal("TimeLimited", Booster().ViewData.CurrentState.Value.StateName);
        Assert.InRange(Booster().ViewData.TimeLeft.Value.TotalMinutes, 29, 30);
    }

    [Fact]
    public async Task ALevelTellsWhatItBeganWith_AndWhatWasOfUseInIt()
    {
        StartGame(progress: 20);
        var (outside, sources) = (new OutsideServices(), _container.Resolve<IPreBoosterProviderContainer>());
        var sender = new OutsideSender(outside);
        var reports = new PreboosterAnalyticService(
            sender.Events, outside, new AppCycleAnalyticsService(sender.Events, sender.BeginSession()),
            sources, _service!, new Strengths(), new FakeLogger());
        await reports.InitializeAsync();
        // Only Lightning is chosen for the level, and the signal on the next line passes the
        // counts on to the reports. Hourglass therefore shows 0 at the start.
        sources.Add(PreBoosterKind.Lightning, PreBoosterSource.Inventory);
        sources.SendLevelPreBoosterCountSignal();
        // This use comes before the attempt begins, so it must not count for it: the end event
        // shows 0 for Hourglass and 1 for Lightning, which is used after the signal.
        SignalBus.Get<PreBoosterUsedInLevelSignal>().Invoke(PreBoosterKind.Hourglass);
        SignalBus.Get<LevelPreAttemptSignal>().Invoke();
        // Lightning strikes while the board is built.
        SignalBus.Get<PreBoosterUsedInLevelSignal>().Invoke(PreBoosterKind.Lightning);
        var start = new AnalyticsEvent("level_event");
        reports.DecorateLevelEvent(start, isStart: true);
        // The 10 units are the xpIncrease from the configuration in Strengths.
        Assert.Equal("""{"num_of_pre_booster":1,"units":10,"duration":0}""", start.AsDictionary()["in_level_prebooster_1_unit_details"]);
        Assert.Equal("""{"num_of_pre_booster":0,"units":0,"duration":null}""", start.AsDictionary()["in_level_prebooster_2_unit_details"]);
        Assert.Equal(
            (1, 0),
            (start.AsDictionary()["total_active_prebooster_1_in_level"], start.AsDictionary()["total_active_prebooster_2_in_level"]));

        var end = new AnalyticsEvent("level_event");
        reports.DecorateLevelEvent(end, isStart: false);
        Assert.Equal((1, 0), (end.AsDictionary()["Lightning_prebooster_usage"], end.AsDictionary()["Hourglass_prebooster_usage"]));
        await reports.DeinitializeAsync();
    }

    /// <summary>The services start before the configuration arrives, and decide again when it is there.</summary>
    private void StartGame(int progress)
    {
        PlayerData.Progress = progress;
        // The old service is ended first, so that it doesn't go on hearing events beside the new
        // one.
        _service?.DeinitializeAsync();
        _service = _container.Create<PreboosterInventoryService>();
        _service.InitializeAsync();
        _service.OnAppLoad();
    }

    private sealed class Strengths : IReadOnlyConfigurationResolver
    {
        public GameConfig? AdminConfiguration { get; } = JsonConvert.DeserializeObject<GameConfig>(
            """{"preBoostersConfig":{"Lightning":{"metadata":{"xpIncrease":10}}}}""");
    }

    /// <summary>
    /// Save can do nothing because Load hands out the model itself, and changes to it are there at
    /// once for the next service.
    /// </summary>
    private sealed class Kept(PreboosterModel model) : ISaveLoadData<PreboosterModel>
    {
        public PreboosterModel Load() => model;
        public void Save(PreboosterModel newModel) { }
    }
}

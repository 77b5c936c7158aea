using Nelvora.Game.HoleGame.Hole;
using System.Numerics;
using Core.ObjectPool;
using Modules.ContentBlocks.Runtime;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Tests.HoleGame.Rules;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.HoleGame;

/// <summary>A cannon among the other items of a board.</summary>
public sealed class ThrowTests : IDisposable
{
    private readonly ItemsFixture _board = new();
    private readonly RunningClock _clock = new();
    private readonly HoleGameProducerController _producers;

    public ThrowTests()
    {
        var pool = new ObjectPoolImpl(_board.Logger, []);
        pool.InitializeAsync();
        var settings = new HoleGameConfigService(_board.Logger, new FakeToggles());
        settings.Apply(null);
        _producers = new HoleGameProducerController(
            _board.Catalogue, settings, _clock, pool, FakeLevel.Answering<IHoleGameBombExemptionProvider>(static (_, _) => null));
        // The controller is ticked by the board's host, so running the host also moves the cannon
        // forward.
        _board.Host.On(FramePhase.Tick, _producers.Tick);
    }

    /// <summary>
    /// The cannon is added first, so number 1 is the apple. It is null until the first throw, which
    /// the pattern in RunUntil allows for.
    /// </summary>
    private HoleGameItemView? Thrown => _board.Items.GetSpawnedItem(1);

    public void Dispose()
    {
        _producers.DeinitializeLevel();
        _board.Dispose();
    }

    [Fact]
    public void APauseHoldsFlyingItemsInTheAir()
    {
        Start();
        Assert.True(_board.Host.RunUntil(() => Thrown is { Body.Position.Y: > 2 }));
        Pause(true);
        // Four seconds would be ample for the apple to come down if the pause did not hold it.
        _board.Host.Run(4);
        var place = Thrown!.Body.Position;
        Assert.True(place.Y > 2);
        Pause(false);
        _board.Host.Run(0.1f);
        Assert.NotEqual(place, Thrown.Body.Position);
        _board.Host.Run(5);
        // The lowest point of the apple is measured, not its centre, so the range means lying on
        // the floor.
        Assert.InRange(Thrown.GetWorldBounds().Min.Y, -0.1f, 0.3f);
    }

    private void Start()
    {
        _board.Catalogue.GetConfig("cannon")!.MovementCapability = new() { Enabled = true, Rules = new ProducerDynamicItemsRules() };
        _board.Add("cannon", Vector3.Zero, cannon => cannon.ProducedItemIds = ["apple"]);
        var view = new HoleGameLevelView
        {
            ItemsView = _board.Items,
            PlayerView = _board.Marker,
            SurfaceView = _board.Items.SurfaceView,
            Camera = _board.Camera,
        };
        // Calls are matched by method name, and a property getter is named with the prefix "get_".
        // Calls other than these two are answered with null.
        var level = FakeLevel.Answering<IHoleGameController>((call, arguments) => call switch
        {
            "get_LevelView" => view,
            nameof(IHoleGameController.CreateExternalItem) => _board.Items.AddDynamicItem(
                _board.Add((string)arguments[0]!, (Vector3)arguments[1]!, static item => item.IsInFlight = true)),
            _ => null,
        });
        _producers.StartLevel(level, new() { UsedItems = ["apple"], ProducerElements = [new() { ItemId = "cannon" }] }, _board.State);
        _board.Start();
    }

    /// <summary>
    /// The clock and the signal are switched together, so that both tell the same state.
    /// </summary>
    private void Pause(bool isPaused)
    {
        _clock.IsTimerActive.Value = !isPaused;
        SignalBus.Get<HoleGameTogglePauseBoostersSignal>().Invoke(isPaused);
    }
}
